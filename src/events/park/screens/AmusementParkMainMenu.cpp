#include "events/park/screens/AmusementParkMainMenu.h"

#include "engine/base/Format.h"
#include "engine/draw/Text.h"
#include "engine/motion/Skeleton.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/ui/ScrollView.h"
#include "events/park/AmusementParkManager.h"
#include "events/park/screens/AmusementParkPath.h"
#include "framework/events/EventComponent.h"
#include "framework/steps/HandOver.h"
#include "player/fronts/TutorialFront.h"
#include "rewards/RewardManager.h"
#include "services/language/LocalizedText.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/effects/skeletons/PlayThenLoop.h"
#include "ui/popups/FormChain.h"
#include "ui/widgets/countdown/CountdownTimer.h"
#include "ui/widgets/items/UISingleItem.h"

FIELDS_OF_AFTER(AmusementParkMainMenu, ContestPopup, needCompleteStageLocalize, topPlayerLocalize,
                grandRewardItems, titleSkeleton, path, bottomAnimRoot, startButton, inStageRoot,
                remainingSlotText, textPromptBox)

using enum AmusementParkState;

namespace {
constexpr float FloatingOutY = -520, ResultDelay = 0.2f, ScrollAfterWin = 1.5f;
constexpr int MostPassingRivals = 2;

AmusementParkManager& Park() {
    return AmusementParkManager::Instance();
}
}  // namespace

bool AmusementParkMainMenu::CanOpen() {
    return Park().RecentScheduleData() &&
           (Park().HasUnsettledStage() || Park().State() == NotStarted);
}

void AmusementParkMainMenu::OnOpen(const Value&) {
    isPlayingResult = Park().IsDecided();
    isStageBeginning = false;
    // The sky hides it, but goes before it: the village would be dark for a moment.
    bgImage->GetObject().SetActive(false);
    Bind(startButton, &AmusementParkMainMenu::OnStartStageButtonClicked);
    CountDownTo(Park().RecentScheduleData()->EndMomentTimeStamp());

    const AmusementParkOverallData* last = Park().FinalStageRow();
    ShowParkRewards(grandRewardItems, last ? last->RewardList() : std::vector<MergeItemData>());
    needCompleteStageLocalize->SetParameterValue("0", std::to_string(Park().StageCount()));
    Refresh();
    for (const AmusementParkMainMenuStageProp* stage : path->Stages()) {
        const Ref<DelayButton> button = stage->stagePropInfoButton;
        Bind(button, On(this, [=, this] { OnStagePropInfoButtonClicked(button->GetTransform()); }));
    }
}

void AmusementParkMainMenu::OnShowInit() {
    ContestPopup::OnShowInit();
    path->ScrollToStage(Park().Data().stageID, 0);
    PlayThenLoop(*titleSkeleton, "show", "idle");
    isFloatingShown = false;
    bottomAnimRoot->SetLocalPosition({0, FloatingOutY});
    GameManager::Event->Subscribe<AmusementParkEventArgs>(On(Showing(), [this] {
        if (isPlayingResult) return;
        RefreshStartButtonOrRestSlotRoot();
        if (Park().IsDecided()) PlayResult();
    }));

    if (Park().IsDecided()) return PlayResult();
    if (Park().State() == NotStarted) return Park().Model().NoteWait();
    TutorialFront::Get().CheckAndShow(MergeGuideType::AmusementPark_A1_G1_S1,
                                      {.at = &path->Stage(Park().Data().stageID).GetTransform(),
                                       .area = inStageRoot,
                                       .owner = &Showing()});
}

void AmusementParkMainMenu::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    ContestPopup::OnUpdate(elapseSeconds, realElapseSeconds);
    if (IsInitialising()) return;
    SetFloatingUI(!isStageBeginning && !path->scrollRect->IsDragged());
}

void AmusementParkMainMenu::OnRelease() {
    textPromptBox->HidePromptBox();
    ContestPopup::OnRelease();
}

ContestPhase AmusementParkMainMenu::GetPhase() const {
    return Park().Phase();
}

// A stage that runs may still be lost or settled; none can be started any more.
void AmusementParkMainMenu::OnTimeOver() {
    if (!isPlayingResult && Park().State() == NotStarted) HideThisForm();
}

void AmusementParkMainMenu::Refresh() {
    path->Refresh();
    if (const AmusementParkOverallData* stage = Park().StageRow(Park().Data().stageID))
        topPlayerLocalize->SetParameterValue("0", std::to_string(stage->restPlayer));
    RefreshStartButtonOrRestSlotRoot();
}

void AmusementParkMainMenu::RefreshStartButtonOrRestSlotRoot() {
    if (isStageBeginning) return;
    startButton->GetObject().SetActive(!Park().HasUnsettledStage());
    inStageRoot->GetObject().SetActive(Park().HasUnsettledStage());
    remainingSlotText->SetText(Format("{0}/{1}", Park().CalculateRecentRestSlot(),
                                      Park().Data().possiblePlayerPassNumCache));
}

void AmusementParkMainMenu::SetFloatingUI(bool isShown, float seconds) {
    if (std::exchange(isFloatingShown, isShown) == isShown) return;
    Motion::Kill(bottomAnimRoot->GetObject());
    Showing().Own(Motion::MoveLocal(*bottomAnimRoot, {0, isShown ? 0 : FloatingOutY}, seconds)
                      .Ease(Ease::OutBack));
}

void AmusementParkMainMenu::OnStagePropInfoButtonClicked(const Transform& at) {
    textPromptBox->SetText("UI.AmusementPark.Tutorial1");
    textPromptBox->ShowPromptBox(PromptBoxShowDirection::Up, at.GetPosition());
    textPromptBox->SetTriangleOffsetToMakeBoxInsideScreen(50);
}

void AmusementParkMainMenu::OnStartStageButtonClicked() {
    if (!isPlayingResult && Park().StartStage()) ShowStartedStage();
}

void AmusementParkMainMenu::ShowStartedStage() {
    constexpr float seconds = 1;
    Showing().Mask(GlobalMaskReason::AmusementParkStartStageAnim);
    isStageBeginning = true;
    SetFloatingUI(false, seconds);
    Refresh();
    path->ScrollToStage(Park().Data().stageID, 0.3f);
    path->PlayStartStagePortraitAnim();
    After(seconds, [this] {
        isStageBeginning = false;
        RefreshStartButtonOrRestSlotRoot();
        Showing().Unmask(GlobalMaskReason::AmusementParkStartStageAnim);
    });
}

void AmusementParkMainMenu::PlayResult() {
    isPlayingResult = true;
    const bool hasWon = Park().State() == StageWin;
    Showing().Mask(hasWon ? GlobalMaskReason::AmusementParkWinAnim
                          : GlobalMaskReason::AmusementParkLoseAnim);
    Park().ReportStage(hasWon ? "Park_Success" : "Park_Fail");
    if (hasWon) return After(ResultDelay, [this] { PlayWin(); });
    After(ResultDelay, [this] { path->PlayPlayerLoseAnim(); });
    After(ResultDelay + AmusementParkPath::ResultSeconds, [this] { OnPlayerLoseAnimFinished(); });
}

// On the last stage only those get through who came before the player.
void AmusementParkMainMenu::PlayWin() {
    const int place = Park().PlayerPlace();
    const int passing =
        Park().RecentIsFinalStage() ? std::min(place - 1, MostPassingRivals) : MostPassingRivals;
    Park().finalWinners = {path->PlayPlayerWinAnim(passing), place};
    After(ScrollAfterWin, [this] { path->ScrollToStage(Park().Data().stageID + 1, 0.3f); });
    After(AmusementParkPath::ResultSeconds, [=, this] { OnPlayerWinAnimFinished(place); });
}

void AmusementParkMainMenu::OnPlayerWinAnimFinished(int place) {
    Showing().Unmask(GlobalMaskReason::AmusementParkWinAnim);
    const std::vector<MergeItemData> prize = Park().SolveStageResult();
    RewardManager& rewards = RewardManager::Instance();
    if (Park().State() == ActivityFinished) {
        Park().Report("Park_AllCompleted");
        rewards.AddNeedGetReward(prize, AmusementParkManager::FinalSource);
        rewards.ShowNeedGetRewards(RewardPanelType::AmusementParkFinalRewardPanel, false,
                                   On(Showing(), [this] { HideThisForm(); }));
        return;
    }
    rewards.AddNeedGetReward(prize, AmusementParkManager::StageSource);
    rewards.ShowNeedGetRewards(RewardPanelType::DefaultRewardPanel, true, On(Showing(), [=, this] {
                                   OfferNextTry("AmusementParkRoundSuccessMenu", place);
                               }));
}

void AmusementParkMainMenu::OnPlayerLoseAnimFinished() {
    Showing().Unmask(GlobalMaskReason::AmusementParkLoseAnim);
    Park().SolveStageResult();
    OfferNextTry("AmusementParkRoundFailureMenu", 0);
}

// The popup may start the next stage. The menu shows its rivals when the popup has closed.
void AmusementParkMainMenu::OfferNextTry(const char* form, int place) {
    if (Park().HasEnded() || Park().State() != NotStarted) return HideThisForm();
    ActionList goOn;
    goOn.Append(On(Showing(), [this] {
        isPlayingResult = false;
        if (Park().State() == InStage) return ShowStartedStage();
        if (Park().HasEnded()) return HideThisForm();
        // An answer has refreshed the path already. Again, and the faces would blink.
        if (!startButton->GetObject().IsActive()) Refresh();
    }));
    FormChain::ShowNext(HandOver(std::move(goOn)), form, place);
}
