// The descent of the excavation's board: it slides up by whole rows while the depth counts on, the
// props of the rows that leave fly into the generator, and new rows of stone come from below. The
// board changes in one step near the end, so a descent that is broken off has changed nothing and is
// played again.
#pragma once

#include <deque>

#include "engine/draw/RectMask.h"
#include "engine/scene/Component.h"
#include "ui/widgets/ImageSlot.h"

class ExcavationActivityMainMenu;
class Particles;
class RectMask;
class Text;

class ExcavationAnimHelper : public Component {
public:
    static constexpr float AnimTimePerRow = 0.75f;

    Ref<Transform> chessBoardAnimRoot;  // carries squares and props
    Ref<RectMask> window;               // cuts them off at the frame while they move
    Ref<SceneObject> fakePropRoot;      // its first child is the sample of a coming square
    Ref<Text> currDepthText;
    Ref<Particles> boardMoveEffect1, boardMoveEffect2;
    bool useChessBoardShakeAnim = true;
    HAS_FIELDS

    void OnInit(ExcavationActivityMainMenu& parent);
    // `rowDelta` is at most the height of the board, and the shaft has that many more rows.
    void PlayMoveAnim(int rowDelta, Action<> finished);
    bool IsPlaying() const { return isPlaying; }
    void OnRelease();

private:
    void ShowComingRows(int count);
    void ShowComingCell(SceneObject& cell, int row, int column);
    void ShowWay(float rows, int startDepth);
    void SendOffRow(int row);
    void Flush(int rowDelta);
    void PlayBoardMoveEffect();
    void StopBoardMoveEffect();
    void ComeToRest();

    Ref<ExcavationActivityMainMenu> board;
    std::deque<ImageSlot> pictures;
    int boardMoveSoundCache = 0;
    bool isPlaying = false;
    bool countsFlights = false;  // until the queue has the props that fly
};
