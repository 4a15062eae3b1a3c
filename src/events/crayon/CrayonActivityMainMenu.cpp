/*
 * Plays the crayon picture's progress to the player each time the menu opens. OnOpen sets up the
 * still picture and masks input, then a delayed task starts the presentation. PlayStage and
 * AfterStageDrawn call each other until no stage is ready, and the chain ends in
 * PresentFinalReward or FinishOpenPresentation, which both lift the mask. The model advances only
 * after a stage has been drawn, and its snapshot of the last seen score and stage tells the next
 * opening where the bar starts.
 */
#include "events/crayon/CrayonActivityMainMenu.h"

#include "engine/base/Format.h"
#include "engine/base/Numbers.h"
#include "engine/draw/Text.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/crayon/CrayonActivityModel.h"
#include "events/crayon/CrayonPicture.h"
#include "framework/steps/TaskComponent.h"
#include "framework/util/InputExtension.h"
#include "player/fronts/TutorialFront.h"
#include "plugins/popups/PopupStep.h"
#include "rewards/RewardManager.h"
#include "services/language/LocalizationComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/popups/Dusk.h"
#include "ui/popups/FormChain.h"
#include "ui/widgets/countdown/CountdownTimer.h"
#include "ui/widgets/countdown/TimeUp.h"
#include "ui/widgets/items/UISingleItem.h"
#include "ui/widgets/sliders/RectMaskSlider.h"

FIELDS_OF_AFTER(CrayonActivityMainMenu, Popup, picture, progressRectSlider, progressText, stageText,
                rewardItems, goButton, tokenInfoButton, tokenInfoPromptBox,
                crayonGuideTokenInfoFocusRect, crayonGuideFinalRewardFocusRect,
                crayonGuideFullIllustrationFocusRect)

namespace {
constexpr float BarSeconds = 0.55f, GuideDelay = 0.05f;
constexpr GlobalMaskReason Presenting = GlobalMaskReason::CrayonActivityProgressAnim;
constexpr const char* EndMenu = "CrayonActivityEndMenu";

CrayonActivityModel& Model() {
    return CrayonActivityModel::Instance();
}
}  // namespace

// OnOpen uses the schedule without a null check, so it must exist here. A run whose time is over
// may still open, which the drawing in the grace time relies on.
bool CrayonActivityMainMenu::CanOpen() {
    return Model().IsHeld() && Model().GetSchedule();
}

void CrayonActivityMainMenu::OnOpen(const Value&) {
    Bind(goButton, &CrayonActivityMainMenu::OnCloseClicked);
    Bind(tokenInfoButton, On(this, [this] {
             if (!isTouchClosingPrompt) OpenTokenInfoPrompt(false);
         }));
    CloseTokenInfoPrompt();
    CountDownTo(Model().GetSchedule()->EndDayTimeStamp());
    ShowRewards();
    ShowStage();
    ShowScore(Model().GetMainMenuBarStartForOpenSequence());
    // Every path of the presentation has to reach an Unmask of this same reason, or input stays
    // masked during this showing.
    Showing().Mask(Presenting);
    GameManager::Task->AddDelayTriggerTask(0, On(Showing(), [this] { StartOpenPresentation(); }));
}

void CrayonActivityMainMenu::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    Popup::OnUpdate(elapseSeconds, realElapseSeconds);
    // Noted at the press, before the prompt is closed below. The click that follows would
    // otherwise find the box hidden and open it again.
    if (Input::PressBegan()) isTouchClosingPrompt = tokenInfoPromptBox->GetObject().IsActiveSelf();
    // While the tutorial explains the prompt, touches must not close it.
    const bool isExplained = TutorialFront::Get().IsIn(MergeGuideType::CrayonActivity_A1_G1_S2);
    if (InputExtension::AnyInput() && !isExplained) CloseTokenInfoPrompt();
}

void CrayonActivityMainMenu::OnRelease() {
    picture->ShowPaths(0);
    for (const auto& item : rewardItems) item->OnRelease();
    // Closing in the middle of the bar counts the whole score as seen. After EndSchedule the run
    // is no longer started, so its reset values stay untouched.
    if (Model().ActivityStarted()) Model().SetLastObservedMainMenuSnapshot();
    Popup::OnRelease();
}

void CrayonActivityMainMenu::OpenTokenInfoPrompt(bool atOnce) {
    // A motion left from an earlier opening would go on changing the scale that is set below.
    Motion::Kill(*tokenInfoPromptBox);
    tokenInfoPromptBox->GetObject().SetActive(true);
    tokenInfoPromptBox->SetScale(atOnce ? 1 : 0);
    if (!atOnce) Motion::Scale(*tokenInfoPromptBox, 1, 0.2f).Ease(Ease::OutBack);
}

void CrayonActivityMainMenu::CloseTokenInfoPrompt() {
    tokenInfoPromptBox->GetObject().SetActive(false);
}

void CrayonActivityMainMenu::ShowRewards() {
    const CrayonActivityInfo* info = Model().GetActivityInfo();
    const std::vector<MergeItemData> rewards =
        info ? info->Rewards() : std::vector<MergeItemData>();
    // Slots without a reward are hidden; rewards beyond the number of slots are not drawn.
    for (std::size_t i = 0; i < rewardItems.size(); ++i) {
        rewardItems[i]->GetObject().SetActive(i < rewards.size());
        if (i >= rewards.size()) continue;
        rewardItems[i]->InitWithNoPlusNorx(rewards[i]);
        rewardItems[i]->SetImageScale(rewards[i].IsDiamond() || rewards[i].IsEnergy() ? 1 : 0.8f);
    }
}

void CrayonActivityMainMenu::ShowStage() {
    picture->ShowPaths(Model().GetStage());
    if (Model().IsActivityCompleted()) {
        ShowTimeIsUp(*countdownTimer);
        return stageText->SetText(GameManager::Localization->GetString("Story.Finished"));
    }
    // The stage counts from 0, the text from 1: stage 3 reads as 4 of 10.
    const std::vector numbers{std::to_string(Model().GetStage() + 1),
                              std::to_string(CrayonActivityModel::FinalStageIndex)};
    stageText->SetText(GameManager::Localization->GetString("Crayon.Stage", numbers));
}

// A complete picture has no threshold: its bar is full at the score that was left over.
void CrayonActivityMainMenu::ShowScore(int score) {
    const bool isComplete = Model().IsActivityCompleted();
    const int full = isComplete ? Model().GetScore() : Model().GetCurrentStageThreshold();
    // The check keeps a full value of 0 from dividing. A score of 50 against 40 fills the bar to
    // 1, while the text still says 50/40.
    const float fill = full > 0 ? static_cast<float>(score) / static_cast<float>(full) : 1;
    progressRectSlider->SetValue(std::min(fill, 1.0f));
    progressText->SetText(isComplete ? Format("{0}/-", score) : Format("{0}/{1}", score, full));
}

void CrayonActivityMainMenu::RunBar(int fromScore, int toScore, Action<> arrived) {
    // Works on the part of the way, so it runs up or down alike. From 10 to 35 at half way, 12.5
    // rounds to the even 12 and the bar shows 22.
    const auto show = On(this, [=, this](float part) {
        ShowScore(fromScore +
                  ToInt(RoundHalfEven(static_cast<double>(part) * (toScore - fromScore))));
    });
    ShowScore(fromScore);
    Showing().Own(Motion::Number(*this, 0, 1, BarSeconds, show).OnComplete(std::move(arrived)));
}

// A ready stage comes first, since drawing it may itself lead to the reward. The second case is a
// picture completed earlier whose reward was never taken. Otherwise the bar just catches up.
void CrayonActivityMainMenu::StartOpenPresentation() {
    if (Model().NewStageReached()) return PlayStage();
    if (Model().TryQueueUnclaimedFinalRewardForMainMenuPanel()) return PresentFinalReward();
    RunBar(Model().GetMainMenuBarStartForOpenSequence(), Model().GetScore(),
           On(this, &CrayonActivityMainMenu::FinishOpenPresentation));
}

// Runs to the threshold and not to the score, as the surplus belongs to the next stage. If the
// menu closes before the drawing is done, the stage is still ready next time.
void CrayonActivityMainMenu::PlayStage() {
    RunBar(0, Model().GetCurrentStageThreshold(), On(this, [this] {
               picture->Draw(Model().GetStage(),
                             On(this, &CrayonActivityMainMenu::AfterStageDrawn));
           }));
}

// Each pass raises the stage by one, so the chain ends. With thresholds of 20 and 30 and a score
// of 60, the first pass leaves 40, the second 10, and the bar then runs from 0 to 10 if the next
// stage needs more.
void CrayonActivityMainMenu::AfterStageDrawn() {
    if (!Model().TryAdvanceSingleStage()) return FinishOpenPresentation();
    // Taken after the advance, so that the next opening takes the new stage as seen.
    Model().SetLastObservedMainMenuSnapshot();
    ShowStage();
    if (Model().IsActivityCompleted()) return PresentFinalReward();
    if (Model().NewStageReached()) return PlayStage();
    RunBar(0, Model().GetScore(), On(this, &CrayonActivityMainMenu::FinishOpenPresentation));
}

void CrayonActivityMainMenu::PresentFinalReward() {
    Showing().Unmask(Presenting);
    ShowScore(Model().GetScore());
    // The player may close the menu while the reward flies. Closing the end menu ends the event; this
    // does so too when that menu cannot be shown.
    onHideCompleteAction.Append([] { Model().EndSchedule(); });
    if (IsReadyOrOnItsWay(EndMenu, true)) FormChain::ShowAfter(*this, EndMenu);
    RewardManager::Instance().ShowNeedGetRewards(RewardPanelType::DefaultRewardPanel,
                                                 On(Showing(), [this] {
                                                     Dusk::AwaitAfter(*this);
                                                     HideThisForm();
                                                 }));
}

void CrayonActivityMainMenu::FinishOpenPresentation() {
    Showing().Unmask(Presenting);
    // In the grace time the run is still held but no longer current, so it gets neither a snapshot
    // nor a tutorial.
    if (!Model().ActivityStarted()) return;
    Model().SetLastObservedMainMenuSnapshot();
    GameManager::Task->AddDelayTriggerTask(GuideDelay, On(Showing(), [this] {
                                               TutorialFront::Get().CheckAndShow(
                                                   MergeGuideType::CrayonActivity_A1_G1_S1,
                                                   {.owner = &Showing()});
                                           }));
}
