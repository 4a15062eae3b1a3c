// The bingo card for one grid size: its cells, and the rewards beside its lines. The menu has one
// for each size and shows that of the current stage.
#pragma once

#include <vector>

#include "events/bingo/card/WC26FlipBingoBranchLineRewards.h"
#include "events/bingo/card/WC26FlipBingoCellView.h"

class WC26FlipBingoGridLayoutBranch : public Component {
public:
    int gridSize = 5;
    float spacing = 8;           // between cells
    float cellSizeOverride = 0;  // 0: the cells fill `gridRoot`
    // Where the menu puts what it shows with each card: the plate, the card itself, the pack's
    // button, and the mark that takes the button's place.
    Vector2 flipBackAreaSize{960, 1110};
    Vector2 boardRootAnchor, stagePackPurchaseAnchor, purchasedMarkAnchor;
    Ref<Transform> gridRoot;
    Ref<WC26FlipBingoBranchLineRewards> lineRewards;
    HAS_FIELDS

    // Lays out the model's current card.
    void Build(const WC26FlipBingoCellView& cellTemplate);
    void Clear();
    WC26FlipBingoCellView& Cell(int cellIndex) const { return *cells.at(cellIndex); }
    void ApplyPicture(const PicturePtr& picture);

    // Lights the cells of these lines one after another, and each line's rewards with its last cell.
    Tween PlayLineHighlight(const std::vector<int>& lineIds);
    // Closes the gaps, so that the slices join into the picture.
    Tween PlayGridPictureMerge();

private:
    // From the middle of the grid to the cell, in cells.
    Vector2 StepsFromCentre(int cellIndex) const;
    void LightCell(int cellIndex, const std::vector<int>& lineIds);

    std::vector<Ref<WC26FlipBingoCellView>> cells;  // by cell index
};
