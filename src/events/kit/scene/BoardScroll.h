// The two animations that take props off an event's board and back into its drop queue. In a move
// the lowest rows slide out and the next rows of the layout slide in; a clearing empties a board
// that has no move left. The board changes in one step near the end, so an animation that is broken
// off has changed nothing and is played again.
#pragma once

#include <deque>

#include "engine/base/Action.h"
#include "engine/base/Geometry.h"
#include "engine/base/Ref.h"
#include "engine/data/Fields.h"
#include "events/kit/run/EventTables.h"
#include "events/kit/scene/BoardPiece.h"
#include "merge/board/BoardProps.h"
#include "ui/widgets/ImageSlot.h"

class PropLogic;
class SceneObject;
class Transform;
struct MergeItemData;

class BoardScroll : public BoardPiece {
public:
    static constexpr float AnimTimePerRow = 0.75f;

    Ref<Transform> chessBoardAnimRoot;  // carries squares, props and lock
    Ref<SceneObject> fakePropRoot;      // its first child is the sample of a coming square
    HAS_FIELDS

    void PlayMoveAnim(int rowDelta, Action<> moved);
    void PlayHideAllPropsAnim(const PropList& props);
    // Only the picture: whoever calls it has changed the queue, or will.
    void FlyItemToGenerator(const MergeItemData& item, Vector2 from, bool mute, Action<> landed);

    void OnInit() override;
    void OnRelease() override { StopBoardMoveEffect(); }
    bool IsPlaying() const override { return isPlaying; }

protected:
    // If the board would be full after the move, it moves one row more.
    virtual bool PredictBoardIsFullAfterMoveDown(int rowDelta) const;
    // The layout's cell so many rows above the board, from 0.
    EventLevelInitRow::Cell ComingCell(int above, int column) const;

private:
    void ShowComingRows(int count);
    void ShowComingCell(SceneObject& cell, int above, int column);
    void SendOff(PropLogic& prop, bool mute);
    void SendOffRow(int row);
    void TakeBack(PropLogic& prop);
    void Flush(int rowDelta, int leavingRows);
    // Breaks what holds the props there, without leaving webs.
    void FreeLowestRows() const;
    void MakeComingProps(int rowDelta);
    void SwapSquareColours();
    void StopBoardMoveEffect();

    std::deque<ImageSlot> pictures;
    int moveSound = 0;
    bool isPlaying = false;
    bool countsFlights = false;  // until the queue has the props that fly
};
