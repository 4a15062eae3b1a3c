// RazizudiMenu: touches, what is shown of a move, and the steps of the guide level.
#include "engine/frame/Clock.h"
#include "minigame/RazizudiManager.h"
#include "minigame/RazizudiModel.h"
#include "minigame/board/RazizudiBoardView.h"
#include "minigame/board/RazizudiCatSkeletonPlayer.h"
#include "minigame/board/RazizudiEncouragementPlayer.h"
#include "minigame/board/RazizudiStatusViews.h"
#include "minigame/board/RazizudiTutorialView.h"
#include "minigame/screens/RazizudiMenu.h"

namespace {
// Seconds between the guide's last confirmation and the switch to campaign play.
constexpr float InTutorialAutoAdvanceDelay = 0.8f;
}

// ---- Touches

void RazizudiMenu::OnCellPointerDown(int cell) {
    if (!TakesMoves()) return;
    tutorialView->tutorialFingerGuide->Hide();
    touch.Press(cell, Clock::UnscaledTime());
}

// Unlike a press or an enter, a release is passed on even when TakesMoves is false. A finger that
// went down before a hint or a result covered the board still gets its end that way.
void RazizudiMenu::OnCellPointerUp(int cell) {
    touch.Release(cell, Clock::UnscaledTime());
}

void RazizudiMenu::OnCellPointerEnter(int cell) {
    if (TakesMoves()) touch.Enter(cell);
}

// ---- Moves

void RazizudiMenu::TryMarkCell(int cell) {
    // A mark that the game refuses ends here, with no sound, no haptics and no step of the guide.
    if (!game.TryMark(cell)) return;
    RazizudiHaptics::PlayMarkToggle();
    sounds.PlayMarkX();
    encouragement.RecordMarked(cell);
    // Asked last, because the guide was built on this same game and has to find the new mark in
    // it.
    if (guide.TryAdvance()) BeginTutorialStepTransition();
}

// Taking a mark away never moves the guide on, unlike marking a cell or placing a cat.
void RazizudiMenu::TryUnmarkCell(int cell) {
    if (!game.TryUnmark(cell)) return;
    RazizudiHaptics::PlayMarkToggle();
    sounds.PlayUnmarkX();
}

void RazizudiMenu::TryPlaceCat(int cell) {
    // A true result does not prove that a cat now stands in the cell, so the state is read as
    // well. Without a cat there is no praise and the guide stays where it is.
    if (!game.TryPlaceCat(cell) || game.GetCellState(cell) != RazizudiCellState::Cat) return;
    // ResolveDoubleTap runs before CelebrateCat records this cat, so the encouragement is picked
    // from the session as it stood before the move.
    encouragementPlayer->Play(encouragement.ResolveDoubleTap().Type,
                              board->Cell(cell).GetTransform());
    CelebrateCat(cell);
    if (guide.TryAdvance()) BeginTutorialStepTransition();
}

// Shared by the player's double tap, the reveal tool and an applied hint, so cats from the tools
// count in the encouragement session too. Only the double tap also plays an encouragement.
void RazizudiMenu::CelebrateCat(int cell) {
    RazizudiHaptics::PlayCatAction();
    sounds.PlayMarkCat();
    board->Cell(cell).PlayMergeEffect(*catEffects);
    encouragement.RecordCorrectCat();
}

void RazizudiMenu::OnWrongPlacement(int cell, RazizudiRuleType rule) {
    encouragement.RecordWrong(cell);
    RazizudiHaptics::PlayCatAction();
    sounds.PlayMarkWrong();
    ruleBar->PlayHighlight(rule);
    board->Shake();
    for (const auto& each : board->Cells()) each->PlayCatUpset(game.IsFailed());
    RazizudiCatSkeletonPlayer& counterCat = *placedCatsCountCatSkeleton;
    if (game.IsFailed()) {
        counterCat.PlayCryLoop();
    } else {
        counterCat.PlayFrustratedOnce();
    }
}

// ---- The guide level

void RazizudiMenu::OnTutorialConfirmClicked() {
    if (!guide.TryNotifyConfirm()) return;
    if (guide.IsActive()) return BeginTutorialStepTransition();
    tutorialView->HideImmediate();
    // Reported at once and not after the delay, so the guide counts as completed even if the timer
    // below never fires.
    RazizudiManager::Instance().OnTutorialCompleted();
    // The current level is read when the delay ends, not when the button is clicked.
    nextStage.Start(InTutorialAutoAdvanceDelay, On(this, [this] {
                        BeginPlayMode(RazizudiPlayMode::Campaign,
                                      RazizudiModel::Instance().GetCurrentLevel());
                    }));
}

void RazizudiMenu::BeginTutorialStepTransition() {
    tutorialView->BeginTransitionTo(guide.CurrentStep());
    const float delay = guide.PendingStepTransitionDelay();
    // With no delay the step is committed inside this call, so its messages and mask are up before
    // the move that led to it returns.
    if (delay <= 0) return CommitTutorialStepTransition();
    nextStage.Start(delay, On(this, &RazizudiMenu::CommitTutorialStepTransition));
}

void RazizudiMenu::CommitTutorialStepTransition() {
    // Has to come first: the messages, the mask and the finger below are all drawn from
    // CurrentStep.
    guide.CommitPendingStep();
    touch.Reset();  // a finger that is still down belongs to the step before
    tutorialView->ShowMessages(guide.CurrentStep());
    tutorialView->ShowMaskAndFinger(guide.CurrentStep(), *board, game);
}
