/*
 * Lays out one copied cell view per cell of a level, scales the plate to fit, and runs the entry
 * animation. Build clears the old board first, then sizes the plate, binds the cells and starts
 * the entry. The entry ends through CancelEntry, whether by its timer or early, so the board
 * reaches the same resting state both ways. After that Refresh passes the game's states on to the
 * cells, which animate the changes themselves.
 */
#include "minigame/board/RazizudiBoardView.h"

#include "engine/draw/GroupAlpha.h"
#include "engine/motion/Sequence.h"
#include "engine/scene/SceneObject.h"
#include "minigame/rules/RazizudiGame.h"

FIELDS_OF(RazizudiBoardView, boardImg, cellTemplate)

namespace {
constexpr float EntryListDelay = 0.18f, EntryDiagInterval = 0.04f;
constexpr float EntryCellFadeDuration = 0.4f, EntryCellScaleDuration = 1;
constexpr float EntryGridScaleDuration = 0.48f, MaxEntryGridScaleOvershoot = 1.06f;
constexpr float EntryGridScreenWidthMargin = 0.96f;
constexpr float WrongShakeOffsetStrong = 8, WrongShakeOffsetWeak = 5;
}  // namespace

void RazizudiBoardView::Build(const RazizudiGame& game, const RazizudiCellView::Touches& touches,
                              Action<> entered) {
    Clear();
    const RazizudiPuzzleLevel& level = game.GetLevel();
    ApplyBoardLayout(level.Size());
    // Cells are placed around the centre of the plate, with row 0 at the top. At size 5 the middle
    // is 2, so cell 0 sits at (-2, 2) slots, which is (-256, 256).
    const float middle = static_cast<float>(level.Size() - 1) / 2;
    for (int index = 0; index < level.CellCount(); ++index) {
        SceneObject& object = cellTemplate->GetObject().Copy(&boardImg->GetObject());
        object.SetActive(true);
        const Vector2 place(level.ColOf(index) - middle, middle - level.RowOf(index));
        object.GetTransform().SetLocalPosition(place * BoardSlotPx);
        cells.push_back(object.Find<RazizudiCellView>());
        cells.back()->Bind(index, level.ResolvePaletteIndex(level.RegionOf(index)),
                           game.GetCellState(index), touches);
    }
    PlayEntry(level.Size(), std::move(entered));
}

void RazizudiBoardView::ApplyBoardLayout(int size) {
    const float side = size * BoardSlotPx + 2 * BoardPadding;
    boardImg->SetSize({side, side});
    // The shorter side decides. At size 5 the plate is 5 * 128 + 2 * 18 = 676 wide, so a square of
    // 1014 gives a scale of 1.5.
    layoutScale = std::min(GetTransform().GetWidth(), GetTransform().GetHeight()) / side;
}

void RazizudiBoardView::PlayEntry(int size, Action<> entered) {
    isEntering = true;
    boardImg->GetObject().FindOrAdd<GroupAlpha>().blocksTouches = false;
    const float room = GetObject().GetParent()->GetTransform().GetWidth();
    // Starts at up to 1.06 times the final scale, or less where that would pass 96% of the
    // parent's width.
    boardImg->SetScale(std::min(room * EntryGridScreenWidthMargin / boardImg->GetWidth(),
                                layoutScale * MaxEntryGridScaleOvershoot));
    Motion::Scale(*boardImg, layoutScale, EntryGridScaleDuration)
        .Ease(Ease::OutCirc)
        .Delay(EntryListDelay);

    // From the lower left corner; no cell grows beyond the middle of the gap.
    const auto delayOf = [](int diagonal) { return EntryListDelay + EntryDiagInterval * diagonal; };
    // Half the gap is (128 - 118) / 2 = 5, so a cell may grow to 1 + 5 / 118, about 1.042.
    const float maxScale = 1 + (BoardSlotPx - BoardCellPx) / 2 / BoardCellPx;
    for (int index = 0; index < size * size; ++index) {
        // Counts diagonals from the lower left. At size 5, index 20 (row 4, column 0) gives 0 and
        // index 4 (row 0, column 4) gives 8, the last.
        cells[index]->PlayEntryVisual(delayOf(size - 1 - index / size + index % size),
                                      EntryCellFadeDuration, EntryCellScaleDuration, maxScale);
    }
    // Waits for the last diagonal to finish: at size 5, 0.18 + 0.04 * 8 + 1 = 1.5 seconds. Touches
    // are back on before `entered` runs. A CancelEntry from elsewhere drops this timer, and
    // `entered` with it.
    entryEnd.Start(delayOf(2 * (size - 1)) + EntryCellScaleDuration, On(this, [this, entered] {
                       CancelEntry();
                       entered();
                   }));
}

void RazizudiBoardView::CancelEntry() {
    if (!std::exchange(isEntering, false)) return;
    entryEnd.Cancel();
    Motion::Kill(*boardImg);
    boardImg->SetScale(layoutScale);
    boardImg->GetObject().FindOrAdd<GroupAlpha>().blocksTouches = true;
    for (const auto& cell : cells) cell->KillEntryVisual();
}

void RazizudiBoardView::Clear() {
    // Must come while the cells still exist, since it settles each of them.
    CancelEntry();
    shake.Kill();
    boardImg->SetLocalPosition({});
    for (const auto& cell : std::exchange(cells, {})) {
        // Gives back a borrowed merge effect before the cell that holds it is destroyed.
        cell->OnRelease();
        cell->GetObject().Destroy();
    }
}

void RazizudiBoardView::Refresh(const RazizudiGame& game) {
    for (int index = 0; index < std::ssize(cells); ++index)
        cells[index]->Refresh(game.GetCellState(index));
}

// Around the place of rest, so that a shake within a shake leaves no offset.
void RazizudiBoardView::Shake() {
    shake.Kill();
    shake = Sequence(*boardImg)
                .Append(Motion::MoveLocalX(*boardImg, WrongShakeOffsetStrong, 0.05f))
                .Append(Motion::MoveLocalX(*boardImg, -WrongShakeOffsetStrong, 0.05f))
                .Append(Motion::MoveLocalX(*boardImg, WrongShakeOffsetWeak, 0.04f))
                .Append(Motion::MoveLocalX(*boardImg, -WrongShakeOffsetWeak, 0.04f))
                .Append(Motion::MoveLocalX(*boardImg, 0, 0.03f));
}
