// From the press of a flip button until all that it caused has been shown. Touches are blocked
// throughout, except while a reward panel or another popup waits for the player.
#include "engine/draw/GroupAlpha.h"
#include "engine/motion/Sequence.h"
#include "events/bingo/WC26ActivityModel.h"
#include "events/bingo/card/WC26FlipBingoFullClearPictureView.h"
#include "events/bingo/card/WC26FlipBingoGridLayoutBranch.h"
#include "events/bingo/screens/WC26FlipBingoChestRewardPanel.h"
#include "events/bingo/screens/WC26FlipBingoEndMenu.h"
#include "events/bingo/screens/WC26FlipBingoMenu.h"
#include "events/bingo/screens/WC26StagePackScreens.h"
#include "rewards/RewardManager.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"

namespace {
using Menu = WC26FlipBingoMenu;
// Shared by all steps: Play blocks touches under this reason, and whatever hands the screen to the
// player must lift the same one.
constexpr GlobalMaskReason Interaction = GlobalMaskReason::WC26FlipBingoInteraction;
constexpr float FlipRevealDuration = 0.8f, RevealEffectDuration = 1;
constexpr float StageTransitionFadeOut = 0.25f, StageTransitionFadeIn = 0.35f;

WC26ActivityModel& Model() {
    return WC26ActivityModel::Instance();
}
}  // namespace

// Bound to the current showing, so a step still pending when the menu closes is dropped and cannot
// touch a cleared card.
Action<> WC26FlipBingoMenu::Then(Step next) {
    return On(Showing(), [this, next] { (this->*next)(); });
}

void WC26FlipBingoMenu::Play(Tween animation, Step next) {
    // Set anew for each animation, because the step before may have lifted it for a panel.
    Showing().Mask(Interaction);
    Showing().Own(animation.OnComplete(Then(next)));
}

void WC26FlipBingoMenu::ShowRewards(RewardPanelType panel, Step next) {
    // The sequence goes on only when the panel is done, and the player needs touches to get
    // through it.
    Showing().Unmask(Interaction);
    RewardManager::Instance().ShowNeedGetRewards(panel, false, Then(next));
}

// An offer that cannot be shown ends the sequence; it comes again when the menu is next opened.
void WC26FlipBingoMenu::OfferStagePack(Step next) {
    Showing().Unmask(Interaction);
    // Two ways lead out of the offer: the decision runs `next`, and a failure to open runs
    // EndSequence.
    const WC26StagePackMenuUserData request{WC26StagePackMenuMode::StageCompleteGate, Then(next)};
    GameManager::UI->ShowUIFormWithGlobalMask<WC26StagePackRewardMenu>({}, Then(&Menu::EndSequence),
                                                                       Value(request));
}

void WC26FlipBingoMenu::Flip(int count) {
    if (isBusy || !CanFlip(count)) return;
    const std::vector<int> cells = Model().TryFlipRandomCells(count);
    if (cells.empty()) return;
    // Pays for the cells that were really turned: if a count of 5 yields 3 cells, 3 flips are
    // charged. Model and tokens are settled before the animation, so closing the menu midway loses
    // no flip.
    const int price = static_cast<int>(cells.size()) * WC26ActivityModel::TokenCostPerFlip;
    Model().SetTokenCount(Model().TokenCount() - price);

    isBusy = true;
    Sequence turning(*this);
    for (const int cell : cells)
        turning.Insert(0, card->Cell(cell).PlayRevealAnimation(FlipRevealDuration));
    Play(turning.Wait(RevealEffectDuration), &Menu::PayLines);
}

void WC26FlipBingoMenu::PayLines() {
    RefreshStageProgressDisplay(true);
    const std::vector<int> lines = Model().GetNewlyCompletedUnclaimedLines();
    // The claim is made before anything is shown. With no new lines it fails, and the sequence
    // passes on to the full clear.
    if (!Model().TryClaimLineRewardsMerged(lines, WC26ActivityModel::LineSource))
        return PayFullClear();
    // The model already counts these lines as paid; they are named here so that their look can
    // wait for the highlight.
    card->lineRewards->RefreshClaimedState(lines);
    Play(card->PlayLineHighlight(lines), &Menu::ShowLineRewards);
}

void WC26FlipBingoMenu::ShowLineRewards() {
    ShowRewards(RewardPanelType::DefaultRewardPanel, &Menu::PayFullClear);
}

void WC26FlipBingoMenu::PayFullClear() {
    if (!Model().TryClaimFullClearReward(WC26ActivityModel::FullClearSource)) return AdvanceRound();
    Play(card->PlayGridPictureMerge(), &Menu::RevealPicture);
}

void WC26FlipBingoMenu::RevealPicture() {
    // There is no picture when the stage names none or its load failed.
    if (!picture) return ShowChest();
    Play(fullClearPictureView->PlayRevealAndFloatUp(picture, *card->gridRoot), &Menu::ShowChest);
}

void WC26FlipBingoMenu::ShowChest() {
    // Taken before the panel opens, since its Enter uses the position up and clears it. The button
    // is then hidden, so that the chest does not appear twice.
    WC26FlipBingoChestRewardPanel::externalChestStartPos =
        stageFullClearRewardButton->GetTransform().GetPosition();
    stageFullClearRewardButton->GetObject().SetActive(false);
    ShowRewards(RewardPanelType::WC26FlipBingoChestRewardPanel, &Menu::AdvanceRound);
}

// Runs again after an offer: the decision has changed the model by then, so the second pass gets
// beyond the offer and on to the next round.
void WC26FlipBingoMenu::AdvanceRound() {
    // Checked before the offer, because the last card's pack is offered by the end popup instead.
    if (Model().IsAllStagesComplete()) return ShowEndMenu();
    if (Model().IsAwaitingStagePackDecision()) {
        if (Model().CanPurchaseCurrentStagePack()) return OfferStagePack(&Menu::AdvanceRound);
        Model().DeclineCurrentStagePackOffer();  // the event is over, and its packs with it
    }
    if (Model().TryAdvanceToNextRound()) return PlayStageTransition();
    EndSequence();
}

void WC26FlipBingoMenu::PlayStageTransition() {
    fullClearPictureView->HideImmediate();
    Sequence change(*this);
    // The cards are swapped while the group is invisible: 0.25 s out, the reload, then 0.35 s in.
    change.Append(Motion::Fade(*cardGroup, 0, StageTransitionFadeOut).Ease(Ease::InQuad))
        .Call(Then(&Menu::ReloadStageFromModel))
        .Append(Motion::Fade(*cardGroup, 1, StageTransitionFadeIn));
    Play(change, &Menu::EndSequence);
}

void WC26FlipBingoMenu::ShowEndMenu() {
    if (!Model().ShouldShowFlipBingoAllCompleteEndMenu()) return EndSequence();
    // Marked before it opens, so the popup is not tried again even if it fails to show.
    Model().MarkFlipBingoAllCompleteEndMenuShown();
    Showing().Unmask(Interaction);
    // Serves both as the answer to a failed opening and as the popup's OnClosed, so the sequence
    // ends either way.
    const Action<> dismissed = Then(&Menu::OnEndMenuDismissed);
    const WC26StagePackMenuUserData request{WC26StagePackMenuMode::StageCompleteGate, dismissed};
    GameManager::UI->ShowUIFormWithGlobalMask<WC26FlipBingoEndMenu>({}, dismissed, Value(request));
}

// Taking the last pack closes the menu, through OnStagePackPurchaseChange.
void WC26FlipBingoMenu::OnEndMenuDismissed() {
    if (Model().ShouldFinishFlipBingoAfterAllCompleteDismiss())
        return FinishAllStagesCompleteDismiss();
    EndSequence();
}

void WC26FlipBingoMenu::EndSequence() {
    isBusy = false;
    Showing().Unmask(Interaction);
    RefreshTokenDisplay();
    // The tutorial waits for the first sequence that ends with a stage present, when touches are
    // free again.
    if (Model().Stage() < 0 || Model().FlipBingoTutorialShown()) return;
    Model().MarkFlipBingoTutorialShown();
    if (tutorial) tutorial->Show();
}

// Ends the sequence like EndSequence, but leaves out the tutorial and closes the menu.
void WC26FlipBingoMenu::FinishAllStagesCompleteDismiss() {
    Model().HideFlipBingoEntranceAfterAllComplete();
    isBusy = false;
    Showing().Unmask(Interaction);
    HideThisForm();
}
