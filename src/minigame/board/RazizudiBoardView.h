// The grid of cells on its plate, scaled so that every size of board fills this object's rectangle.
#pragma once

#include <vector>

#include "minigame/board/DelayedCall.h"
#include "minigame/board/RazizudiCellView.h"

class RazizudiGame;

class RazizudiBoardView : public Component {
public:
    static constexpr float BoardCellPx = 118, BoardSlotPx = 128, BoardPadding = 18;

    Ref<Transform> boardImg;  // the plate, and parent of the cells
    Ref<RazizudiCellView> cellTemplate;
    HAS_FIELDS

    // Makes the cells of the game's level. They come in diagonal by diagonal; then `entered` runs.
    void Build(const RazizudiGame& game, const RazizudiCellView::Touches& touches,
               Action<> entered);
    bool IsEntering() const { return isEntering; }
    void CancelEntry();
    void Clear();

    void Refresh(const RazizudiGame& game);
    void Shake();
    RazizudiCellView& Cell(int index) const { return *cells.at(index); }
    const std::vector<Ref<RazizudiCellView>>& Cells() const { return cells; }

private:
    void ApplyBoardLayout(int size);
    void PlayEntry(int size, Action<> entered);

    std::vector<Ref<RazizudiCellView>> cells;
    float layoutScale = 1;
    bool isEntering = false;
    DelayedCall entryEnd;
    Tween shake;
};
