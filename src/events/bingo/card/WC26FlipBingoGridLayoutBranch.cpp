/*
 * Builds the cells of the current card from a template, places them around the middle of the grid
 * and runs the animations that involve several cells. Cells are created by Build and destroyed by
 * Clear, while the reward slots are kept between cards. StepsFromCentre serves both the layout and
 * the closing of the gaps, so the two agree.
 */
#include "events/bingo/card/WC26FlipBingoGridLayoutBranch.h"

#include <cmath>

#include "engine/motion/Sequence.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/bingo/WC26ActivityModel.h"
#include "framework/sound/SoundExtension.h"

FIELDS_OF(WC26FlipBingoGridLayoutBranch, gridSize, spacing, cellSizeOverride, flipBackAreaSize,
          boardRootAnchor, stagePackPurchaseAnchor, purchasedMarkAnchor, gridRoot, lineRewards)

namespace {
constexpr float LineHighlightSweepStagger = 0.06f, GridPictureMergeDuration = 0.35f;
}

// Appends to the cell list, so a previous card must be cleared first.
void WC26FlipBingoGridLayoutBranch::Build(const WC26FlipBingoCellView& cellTemplate) {
    const float count = static_cast<float>(gridSize);
    // The shorter side decides, less the gaps. With 800 by 900, 5 cells and a spacing of 8, the
    // room is 800 - 32 = 768, and 768 / 5 is rounded down to 153.
    const float room =
        std::min(gridRoot->GetWidth(), gridRoot->GetHeight()) - spacing * (count - 1);
    const float side = cellSizeOverride > 0 ? cellSizeOverride : std::floor(room / count);
    for (int index = 0; index < gridSize * gridSize; ++index) {
        SceneObject& cell = cellTemplate.GetObject().Copy(&gridRoot->GetObject());
        cell.GetTransform().SetSize({side, side});
        cell.GetTransform().SetAnchoredPosition(StepsFromCentre(index) * (side + spacing));
        cell.SetActive(true);
        cells.push_back(cell.Find<WC26FlipBingoCellView>());
        // Cell looks in the list, so the cell has to be stored before this.
        Cell(index).SetRevealed(WC26ActivityModel::Instance().IsCellRevealed(index));
    }
    lineRewards->Bind(gridSize);
    gridRoot->GetObject().SetActive(true);
    GetObject().SetActive(true);
}

void WC26FlipBingoGridLayoutBranch::Clear() {
    for (const auto& cell : std::exchange(cells, {})) cell->GetObject().Destroy();
    lineRewards->Release();
    GetObject().SetActive(false);
}

// In a grid of 5 the cell at row 0, column 0 gives (-2, 2), as y points up; in a grid of 4 it
// gives (-1.5, 1.5).
Vector2 WC26FlipBingoGridLayoutBranch::StepsFromCentre(int cellIndex) const {
    const auto [row, col] = FlipBingoCellIndex::Decode(cellIndex, gridSize);
    const float middle = static_cast<float>(gridSize - 1) / 2;
    return {static_cast<float>(col) - middle, middle - static_cast<float>(row)};
}

void WC26FlipBingoGridLayoutBranch::ApplyPicture(const PicturePtr& picture) {
    for (int index = 0; index < std::ssize(cells); ++index) {
        const auto [row, col] = FlipBingoCellIndex::Decode(index, gridSize);
        Cell(index).ApplyPictureSlice(picture,
                                      FlipBingoUvUtility::ComputeUvRect(row, col, gridSize));
    }
}

Tween WC26FlipBingoGridLayoutBranch::PlayLineHighlight(const std::vector<int>& lineIds) {
    Sequence sweep(*this);
    float at = 0;
    for (const int cell : FlipBingoLineIds::GetSweepOrder(lineIds, gridSize)) {
        // The calls run after this method has returned, so the line ids are captured by value.
        sweep.InsertCall(at, On(this, [=, this] { LightCell(cell, lineIds); }));
        at += LineHighlightSweepStagger;
    }
    // Leaves time for the last pulse: with 5 cells it starts at 0.24 seconds and needs another
    // 0.46.
    sweep.Wait(WC26FlipBingoCellView::LineHighlightPulseDuration);
    return sweep;
}

void WC26FlipBingoGridLayoutBranch::LightCell(int cellIndex, const std::vector<int>& lineIds) {
    WC26FlipBingoCellView::PlayLineHighlightPulseOn(*Cell(cellIndex).lineHighlight);
    for (const int line : lineIds) {
        // A cell can close several lines at once; each of them then plays its sound and lights its
        // rewards.
        if (FlipBingoLineIds::GetCellIndices(line, gridSize).back() != cellIndex) continue;
        SoundExtension::PlayAudio("SFX_FlipBingo_LineEffect");
        lineRewards->PlayLineHighlightForLine(line);
    }
}

Tween WC26FlipBingoGridLayoutBranch::PlayGridPictureMerge() {
    Sequence merge(*this);
    for (int index = 0; index < std::ssize(cells); ++index)
        merge.Insert(0, Cell(index).PlayGridMergeOffset(StepsFromCentre(index) * -spacing,
                                                        GridPictureMergeDuration));
    return merge;
}
