/*
 * Shows the score and milestones, and runs an opening sequence when the activity is on. OnOpen
 * draws the present state, RaiseScore counts up from the score last seen here, and
 * ClaimNextMilestone then presents and claims one reached milestone after another, calling itself
 * again through callbacks until none is left. While openSequenceRunning is set, score events, the
 * close button and the regular check of the time window are held back, so that nothing disturbs
 * the sequence. shownScore follows what is on screen, and is what OnRelease stores for the next
 * opening.
 */
#include "events/airdrop/screens/AirDropActivityMainMenu.h"

#include <algorithm>

#include "engine/base/Numbers.h"
#include "engine/draw/Text.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/airdrop/AirDropActivityBehaviours.h"
#include "events/airdrop/AirDropActivityModel.h"
#include "events/airdrop/DTAirDropActivity.h"
#include "events/airdrop/screens/AirDropActivityMainMenuHeliRoot.h"
#include "events/airdrop/screens/AirDropMilestoneView.h"
#include "events/airdrop/screens/AirDropProgress.h"
#include "events/airdrop/screens/AirDropScreens.h"
#include "framework/core/TimeUtil.h"
#include "framework/events/EventComponent.h"
#include "framework/util/InputExtension.h"
#include "player/MergeGuideType.h"
#include "player/fronts/TutorialFront.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/popups/FormChain.h"
#include "ui/popups/Popup.h"
#include "ui/widgets/sliders/RectMaskSlider.h"

FIELDS_OF_AFTER(AirDropActivityMainMenu, Popup, confirmButton, tokenButton,
                heliDetailPromptBoxFullScreenCloseButton, milestones, progressSlider, progressText,
                textPromptBox_TokenInfo, heliRoot, airDropGuideStep2FocusRect1,
                airDropGuideStep2FocusRect2, scoreRiseDuration)

namespace {
AirDropActivityModel& Model() {
    return AirDropActivityModel::Instance();
}
}  // namespace

void AirDropActivityMainMenu::OnOpen(const Value&) {
    Bind(confirmButton, &AirDropActivityMainMenu::OnCloseClicked);
    Bind(heliDetailPromptBoxFullScreenCloseButton, &AirDropActivityMainMenu::HideDetailBoxes);
    Bind(tokenButton, On(this, [this] {
             // The press behind this click has just closed the box, so opening it again would make
             // the button unable to close it.
             if (isTouchClosingPrompt) return;
             textPromptBox_TokenInfo->GetObject().SetActive(true);
             textPromptBox_TokenInfo->SetScale(0);
             Motion::Scale(*textPromptBox_TokenInfo, 1, 0.2f).Ease(Ease::OutBack);
         }));
    for (int tier = 1; tier <= std::ssize(milestones); ++tier) BindMilestone(tier);
    heliDetailPromptBoxFullScreenCloseButton->GetObject().SetActive(false);
    textPromptBox_TokenInfo->GetObject().SetActive(false);
    GameManager::Event->Subscribe<AirDropEventArgs>(On(Showing(), [this] {
        // A refresh during the sequence would jump to the final score and spoil the rise.
        if (!openSequenceRunning) Refresh();
    }));

    // If the activity is over, the flag stays false: there is no rise and no claim, and the popup
    // can be closed at once.
    openSequenceRunning = Model().RefreshAndIsActivityRunning();
    CountDownTo(Model().Data.activityEndTimestamp);
    Refresh();
    if (openSequenceRunning) RaiseScore();
}

// Tiers count from 1 and the views from 0, so tier 1 is milestones[0].
void AirDropActivityMainMenu::BindMilestone(int tier) {
    AirDropMilestoneView& view = *milestones[tier - 1];
    view.detailPromptBox->GetObject().SetActive(false);
    Bind(view.detailButton, On(view, [this, &view] {
             // They are wider than the way from one helicopter to the next.
             for (auto& other : milestones) other->detailPromptBox->GetObject().SetActive(false);
             // The full-screen button catches the next tap outside the box and leads to
             // HideDetailBoxes.
             heliDetailPromptBoxFullScreenCloseButton->GetObject().SetActive(true);
             view.ShowDetailBox();
         }));
    Bind(view.promptBoxInfoButton, Always([tier] {
             GameManager::UI->ShowUIFormWithGlobalMask<AirDropActivityHeliRewardDetailMenu>({}, {},
                                                                                            tier);
         }));
}

void AirDropActivityMainMenu::HideDetailBoxes() {
    heliDetailPromptBoxFullScreenCloseButton->GetObject().SetActive(false);
    for (auto& view : milestones) view->HideDetailBox();
}

void AirDropActivityMainMenu::Refresh() {
    const AirDropActivityConfigRow* row = Model().GetActivityConfigRowForCurrentSession();
    for (int tier = 1; tier <= std::ssize(milestones); ++tier) {
        AirDropMilestoneView& view = *milestones[tier - 1];
        // Without a row the threshold keeps its old text, but the claimed state is still shown.
        if (row) view.thresholdText->SetText(std::to_string(row->Milestone(tier).point));
        view.Show(tier, Model().IsMilestoneRewardClaimed(tier));
    }
    ShowScore(Model().Data.activityScore);
}

void AirDropActivityMainMenu::ShowScore(int score) {
    // Set on every step of the rise too, so OnRelease knows how far the player has seen it.
    shownScore = score;
    progressText->SetText(std::to_string(score));
    const AirDropActivityConfigRow* row = Model().GetActivityConfigRowForCurrentSession();
    // A missing row or a last threshold below 1 gives no scale to map the score on, so the bar
    // stays empty.
    if (!row || row->milestone3Point < 1) return progressSlider->SetValue(0);
    progressSlider->SetValue(AirDropProgress::RemapAirDropActivityScoreToSliderValue(
        score, row->milestone1Point, row->milestone2Point, row->milestone3Point));
}

void AirDropActivityMainMenu::RaiseScore() {
    const int from = Model().Data.lastObservedActivityScoreInMainMenu,
              to = Model().Data.activityScore;
    ShowScore(from);
    // The tween runs in fractions, and the text needs whole numbers; a half goes to the even
    // neighbour, so 12.5 shows as 12.
    const auto step = [this](float score) { ShowScore(ToInt(RoundHalfEven(score))); };
    const auto risen = [=, this] {
        // Ends on the exact target whatever the last step showed, before the first claim begins.
        ShowScore(to);
        Model().SetLastObservedActivityScoreInMainMenu(Model().Data.activityScore);
        ClaimNextMilestone();
    };
    // Without a rise it still waits for the popup to stand: the claim starts at a helicopter's place.
    const float seconds = from == to ? 0.35f : std::max(scoreRiseDuration, 0.05f);
    Showing().Own(Motion::Number(*this, static_cast<float>(from), static_cast<float>(to), seconds,
                                 On(this, step))
                      .OnComplete(On(this, risen)));
}

void AirDropActivityMainMenu::ClaimNextMilestone() {
    // This ends the chain: the flag is cleared here, which lets the popup close. If the time
    // window ran out meanwhile, the view is refreshed, since events were ignored until now;
    // otherwise the guide gets its chance, with the two rects to focus on.
    if (!Model().HasClaimableMilestone()) {
        openSequenceRunning = false;
        if (!Model().RefreshAndIsActivityRunning()) return Refresh();
        TutorialFront::Get().CheckAndShow(MergeGuideType::AirDropActivity_A1_G1_S1,
                                          {.area = airDropGuideStep2FocusRect1,
                                           .other = airDropGuideStep2FocusRect2,
                                           .owner = &Showing()});
        return;
    }
    HideDetailBoxes();  // of a helicopter that takes off now
    const int tier = Model().GetClaimableTier();
    AirDropMilestoneView& view = *milestones.at(tier - 1);
    // The milestone is claimed only after the tap that sends the helicopter away, and the next one
    // starts only after the star has been revealed.
    heliRoot->StartClaimPresentation(*view.heliSkeleton, tier, On(Showing(), [this, tier, &view] {
        // A window that ran out meanwhile has claimed the milestone by itself.
        if (Model().RefreshAndIsActivityRunning()) Model().ClaimMilestone(tier);
        view.RevealStar(On(Showing(), [this] { ClaimNextMilestone(); }));
    }));
}

void AirDropActivityMainMenu::OnCloseClicked() {
    if (openSequenceRunning) return;
    // What waits for this popup is taken out before hiding and handed to DeliverAndEnd, so that it
    // does not start ahead of the drops.
    const Action<> waiting = FormChain::TakeWaiting(*this);
    HideThisForm(Always([waiting] { AirDropActivityBehaviours::DeliverAndEnd(waiting); }));
}

void AirDropActivityMainMenu::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    LingeringPopup::OnUpdate(elapseSeconds, realElapseSeconds);
    // During the sequence this check is left to the claim steps, which refresh the window
    // themselves.
    if (!openSequenceRunning) Model().RefreshActivityWindowStateIfNeeded();
    // Must be read before the next line hides the box; the click on tokenButton comes later and
    // could no longer tell that the box had been open.
    if (Input::PressBegan())
        isTouchClosingPrompt = textPromptBox_TokenInfo->GetObject().IsActiveSelf();
    if (InputExtension::AnyInput()) textPromptBox_TokenInfo->GetObject().SetActive(false);
}

void AirDropActivityMainMenu::OnRelease() {
    // Closing this way skips the completion, so a presentation cut short claims nothing.
    heliRoot->Close();
    // If the popup goes away while a rise from 10 to 50 shows 30, then 30 is stored and the next
    // opening goes on from there.
    if (Model().IsActivityRunning(TimeUtil::GetRecentTimeStampInSeconds()))
        Model().SetLastObservedActivityScoreInMainMenu(shownScore);
    LingeringPopup::OnRelease();
}
