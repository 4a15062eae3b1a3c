/*
 * Shows a hint over the dimmed board and waits for a tap to apply it. Show resets what an earlier
 * hint left, builds the highlighted copies, starts the fade-in and arms the tap when that is over.
 * Hide disarms the tap at once and fades out, and HideImmediate then clears the copies and
 * switches the object off. The two hide methods call each other, and isVisible ends that circle.
 */
#include "minigame/board/RazizudiHintOverlay.h"

#include "engine/draw/GroupAlpha.h"
#include "engine/draw/Image.h"
#include "engine/scene/SceneObject.h"
#include "minigame/board/RazizudiCellCopies.h"
#include "minigame/hints/RazizudiHintLocalization.h"
#include "minigame/rules/RazizudiGame.h"
#include "services/language/LocalizedText.h"
#include "ui/buttons/DelayButton.h"

FIELDS_OF(RazizudiHintOverlay, dimImage, cellRoot, descLocalize, tapToContinueRoot,
          tapToApplyButton)

namespace {
constexpr float TapToContinueScaleDuration = 0.24f;
constexpr float SurroundingsInterval = 0.06f, UnitInterval = 0.04f;  // from one X to the next
}  // namespace

GroupAlpha& RazizudiHintOverlay::Group() const {
    return GetObject().FindOrAdd<GroupAlpha>();
}

void RazizudiHintOverlay::Show(const RazizudiHintResult& hint, const RazizudiBoardView& board,
                               const RazizudiGame& game, Action<> apply) {
    // Also drops the copies, the motions and the pending arming of a hint still on show or fading
    // out, whose end would otherwise hide the new one.
    HideImmediate();
    isVisible = true;
    GetObject().SetActive(true);
    BuildHighlights(hint, board, game);
    RazizudiHintLocalization::ApplyDescription(*descLocalize, hint);

    Group().alpha = 1;
    Group().blocksTouches = true;
    dimImage->SetAlpha(0);
    Motion::Fade(*dimImage, DimTargetAlpha, FadeDuration);
    tapToContinueRoot->SetScale(0);
    Motion::Scale(*tapToContinueRoot, 1, TapToContinueScaleDuration).Ease(Ease::OutBack);

    // The action is taken out before it runs, so a second tap finds nothing.
    tapToApplyButton->OnInit(On(this, [this] { std::exchange(applyRequested, nullptr)(); }));
    arming.Start(FadeDuration, On(this, [this, apply] { applyRequested = apply; }));
}

void RazizudiHintOverlay::BuildHighlights(const RazizudiHintResult& hint,
                                          const RazizudiBoardView& board,
                                          const RazizudiGame& game) {
    const auto frame = [&](int cell) {
        if (auto* copy = cellRoot->Add(cell, board, game)) copy->PlayTutorialHint();
    };
    int previews = 0;
    const auto previewMark = [&](int cell, float interval) {
        // Only cells that got a copy use up a turn, so no gap appears in the rhythm. Three marks
        // at 0.06 start at 0, 0.06 and 0.12 seconds.
        if (auto* copy = cellRoot->Add(cell, board, game))
            copy->PlayHintMarkPreview(interval * previews++);
    };
    switch (hint.Strategy) {
        case RazizudiHintStrategy::R1Mark:
            frame(hint.CatCellIndex);
            for (const int cell : hint.UnitCells) previewMark(cell, SurroundingsInterval);
            break;
        case RazizudiHintStrategy::R1:
            // Framed before the loop: if the unit contains this cell too, Add returns null there
            // and it gets no X.
            frame(hint.CellIndex);
            for (const int cell : hint.UnitCells) {
                if (game.GetCellState(cell) == RazizudiCellState::Empty)
                    previewMark(cell, UnitInterval);
                if (game.GetCellState(cell) == RazizudiCellState::Cat) frame(cell);
            }
            break;
        case RazizudiHintStrategy::R4Chain:
        case RazizudiHintStrategy::R5Chain:
            // Added before the highlights for the same reason: if the cell is among them, its copy
            // keeps the cat prompt and is not started again.
            if (auto* copy = cellRoot->Add(hint.CellIndex, board, game)) copy->PlayHintCatPrompt();
            [[fallthrough]];
        default:
            for (const int cell : hint.HighlightIndices) frame(cell);
    }
}

void RazizudiHintOverlay::Hide() {
    // Makes a second call do nothing, including the one from HideImmediate at the end of the fade.
    if (!std::exchange(isVisible, false)) return;
    // Without this, a hint hidden during its fade-in would still arm the tap later.
    arming.Cancel();
    applyRequested = nullptr;
    Motion::Kill(*tapToContinueRoot);
    tapToContinueRoot->SetScale(0);
    Group().blocksTouches = false;
    Motion::Fade(Group(), 0, FadeDuration)
        .OnComplete(On(this, &RazizudiHintOverlay::HideImmediate));
}

void RazizudiHintOverlay::HideImmediate() {
    // When the overlay is visible this starts a fade-out, which the next line kills, so what
    // counts here is the disarming.
    Hide();
    Motion::Kill(Group());
    Motion::Kill(*dimImage);
    cellRoot->Clear();
    GetObject().SetActive(false);
}
