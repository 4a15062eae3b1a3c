/*
 * Shows the run's ladder and claims what has been reached without asking for a tap. OnOpen draws
 * the current stage and puts up a mask; when the slider's animation completes, ShowReward lifts
 * the mask, claims through the model and shows the rewards. OnRewardTaken then picks the sequel:
 * victory, the bad ending or the next stage. The claim comes after the drawing, so the panel first
 * shows the state before it.
 */
#include "events/parrot/screens/ParrotActivityMainPanel.h"

#include "engine/base/Chance.h"
#include "engine/base/Format.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/motion/Sequence.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/parrot/ParrotActivityModel.h"
#include "events/parrot/screens/ParrotBackground.h"
#include "events/parrot/screens/ParrotSliderControl.h"
#include "events/parrot/screens/StageRewardGroup.h"
#include "framework/core/Log.h"
#include "player/fronts/TutorialFront.h"
#include "player/items/ItemIcons.h"
#include "rewards/RewardManager.h"
#include "ui/buttons/DelayButton.h"
#include "ui/popups/ReplacePopup.h"

FIELDS_OF_AFTER(ParrotActivityMainPanel, Popup, okBtn, parrotBackground, parrotSliderControl,
                rewardAreaRoot, rewardBubbleTemplate, scoreBoardTransform, winningBoardTransform,
                scoreIcon, scoreText, stageRewardGroup, badEndingPanel)

namespace {
ParrotActivityModel& Model() {
    return ParrotActivityModel::Instance();
}

std::vector<int> ChooseLines() {
    // Also after the run's end, when the panel pays what is left.
    const bool isGlad =
        !Model().GetRewards().rewards.empty() || (Model().GetStage() > 1 && Chance::Unit() <= 0.5);
    return isGlad ? std::vector{3, 4} : std::vector{1, 2};
}
}  // namespace

// OnOpen reads the schedule's end without a check, so a run whose schedule has left the table must
// be turned away here.
bool ParrotActivityMainPanel::CanOpen() {
    return Model().GetCurrentStage() && Model().GetSchedule();
}

void ParrotActivityMainPanel::OnOpen(const Value&) {
    Bind(okBtn, &ParrotActivityMainPanel::OnCloseClicked);
    CountDownTo(Model().GetSchedule()->EndMomentTimeStamp());
    tokenPicture.Load(*scoreIcon, GameUtility::GetPropIcon(Model().GetMainPropID()), {}, false);
    scoreBoardTransform->GetObject().SetActive(true);
    scoreBoardTransform->SetScale(1);
    winningBoardTransform->GetObject().SetActive(false);
    BuildRewardArea();
    ShowCurrentStage();
    parrotBackground->Talk(ChooseLines());

    Showing().Mask(GlobalMaskReason::ParrotEndingAnim);
    Showing().Own(parrotSliderControl->SliderAnim().OnComplete(
        On(this, &ParrotActivityMainPanel::ShowReward)));
}

void ParrotActivityMainPanel::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    Popup::OnUpdate(elapseSeconds, realElapseSeconds);
    parrotBackground->OnUpdate(elapseSeconds);
}

void ParrotActivityMainPanel::OnRelease() {
    parrotBackground->OnRelease();
    tokenPicture.Release();
    // The children are copied into a list of their own first, since destroying bubbles may change
    // the one being walked.
    for (SceneObject* bubble : std::vector(rewardAreaRoot->GetChildren())) bubble->Destroy();
    Popup::OnRelease();
}

void ParrotActivityMainPanel::BuildRewardArea() {
    const StageLadder& ladder = Model().GetLadder();
    for (int stage = 0; ladder.Has(stage); ++stage) {
        SceneObject& bubble = rewardBubbleTemplate->GetObject().Copy(rewardAreaRoot.Get());
        if (!bubble.Find<StageRewardGroup>()->SetMergeItems(ladder.At(stage).rewards))
            return Log::Error("Parrot Activity Load Reward List error");
        bubble.SetActive(true);
        // Above and below the bar in turn, which leaves each prize twice the width of its stage.
        const float side = stage % 2 ? -1 : 1;
        // Stage 0 stands with its lower edge at half the height, and stage 1 hangs with its upper
        // edge at minus half. Taking off half the width makes x count from the middle: at a width
        // of 1000, a stage centred at 150 lands at -350.
        bubble.GetTransform().SetPivot({0.5f, side > 0 ? 0.0f : 1.0f});
        bubble.GetTransform().SetAnchoredPosition(
            {parrotSliderControl->MiddleOf(stage) - rewardAreaRoot->GetTransform().GetWidth() / 2,
             side * rewardAreaRoot->GetTransform().GetHeight() / 2});
    }
}

void ParrotActivityMainPanel::ShowCurrentStage() {
    const LadderStage* stage = Model().GetCurrentStage();
    if (!stage) return;
    scoreText->SetText(Format("{0} / {1}", Model().GetScore(), stage->target));
    stageRewardGroup->SetMergeItems(stage->rewards);
    parrotSliderControl->RefreshTopSlider();
}

void ParrotActivityMainPanel::ShowReward() {
    Showing().Unmask(GlobalMaskReason::ParrotEndingAnim);
    RewardManager& rewards = RewardManager::Instance();
    rewards.AddNeedGetReward(Model().ClaimRewards(), "ParrotActivity");
    rewards.ShowNeedGetRewards(RewardPanelType::DefaultRewardPanel, true,
                               On(Showing(), [this] { OnRewardTaken(); }));
}

void ParrotActivityMainPanel::OnRewardTaken() {
    // A closed run is asked about first: ParrotActivityAvailable is false for it too, so a
    // complete run would get the bad ending. If the time ran out with the run still held,
    // PayAndEnd closes it and pays whatever was reached since the claim.
    if (!Model().IsHeld()) return ShowVictory();
    if (!Model().ParrotActivityAvailable()) {
        Model().PayAndEnd();
        return ReplacePopup(*this, badEndingPanel);
    }
    ShowCurrentStage();
    TutorialFront::Get().CheckAndShow(MergeGuideType::ParrotActivity,
                                      {.at = &infoButton->GetTransform(), .owner = &Showing()});
}

void ParrotActivityMainPanel::ShowVictory() {
    constexpr float Small = 0.25f;
    parrotBackground->PlayWinningAnim();
    // Made small while still hidden, so that it grows from a quarter once the sequence shows it.
    // The boards change places in 0.3 + 0.15 + 0.4 = 0.85 seconds, and OnOpen puts both back for
    // the next time.
    winningBoardTransform->SetScale(Small);
    Showing().Own(
        Sequence(*this)
            .Append(Motion::Scale(*scoreBoardTransform, Small, 0.3f))
            .Call(On(this, [this] { scoreBoardTransform->GetObject().SetActive(false); }))
            .Wait(0.15f)
            .Call(On(this, [this] { winningBoardTransform->GetObject().SetActive(true); }))
            .Append(Motion::Scale(*winningBoardTransform, 1, 0.4f)));
}
