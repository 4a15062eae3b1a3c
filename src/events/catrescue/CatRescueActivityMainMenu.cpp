/*
 * Shows the ladder at the score last shown and then plays the way to the score earned since.
 * OnOpen draws the old state and calls UpdateScoreData, which starts the tokens, the cat and a
 * running number. OnNewStagePercentageUpdate turns that number into bars and ticks. The model
 * moves on in OnNewStagePercentageFinish, which draws the final state from the model's answer and
 * shows the rewards.
 */
#include "events/catrescue/CatRescueActivityMainMenu.h"

#include "engine/base/Format.h"
#include "engine/base/Numbers.h"
#include "engine/draw/Text.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Skeleton.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/catrescue/CatRescueActivityBowl.h"
#include "events/catrescue/CatRescueActivityModel.h"
#include "events/catrescue/CatRescueEXCVStyleStageRewardRow.h"
#include "framework/sound/SoundExtension.h"
#include "rewards/RewardManager.h"
#include "ui/effects/skeletons/PlayThenLoop.h"
#include "ui/popups/Dusk.h"
#include "ui/popups/FormChain.h"
#include "ui/widgets/sliders/EasyProgressBar.h"

FIELDS_OF_AFTER(CatRescueActivityMainMenu, EXCVStyleStageRewardPanel, curStageProgressBar,
                currStageProgressBarText, currStageNumText, completedText, scrollViewRoot,
                focusPoint, focusPointPerferredPosYRef, bowl, cat)

namespace {
// The time grows with the share climbed: a quarter of the ladder takes 2.5 seconds.
constexpr float SecondsForWholeLadder = 10;
constexpr float BarDelay = 0.95f;  // until the first tokens have landed
constexpr float CatDelay = 0.5f;

CatRescueActivityModel& Model() {
    return CatRescueActivityModel::Instance();
}

// How much of the whole ladder lies below that place; every stage counts the same.
float ShareOfLadder(int stage, int score) {
    const StageLadder& ladder = Model().GetLadder();
    // On a ladder of 8 stages, stage index 2 half filled gives 2.5 / 8 = 0.3125. The casts avoid a
    // division of whole numbers.
    return (static_cast<float>(stage) + ladder.At(stage).Fill(score)) /
           static_cast<float>(ladder.Length());
}
}  // namespace

bool CatRescueActivityMainMenu::CanOpen() {
    return Model().IsHeld();
}

std::int64_t CatRescueActivityMainMenu::EndTime() const {
    return Model().GetEndTime();
}

float CatRescueActivityMainMenu::GetStagePercentage() const {
    // Uses the score last shown, not the present one, so the animation starts where the player
    // left off.
    return ShareOfLadder(Model().GetStage(), Model().GetLastShowedScore());
}

int CatRescueActivityMainMenu::TotalStage() const {
    return Model().GetLadder().Length();
}

std::vector<MergeItemData> CatRescueActivityMainMenu::GetStageRewards(int stage) const {
    return Model().GetLadder().At(stage).rewards;
}

void CatRescueActivityMainMenu::OnOpen(const Value& userData) {
    EXCVStyleStageRewardPanel::OnOpen(userData);
    // Stages below the current one were passed earlier and are ticked without effects.
    for (int stage = 0; stage < Model().GetStage(); ++stage) MarkPassed(stage, false);
    ShowStage(Model().GetStage(), Model().GetLastShowedScore());
    TryAlignContent();
    // Comes last because it animates from the state drawn above.
    UpdateScoreData();
}

void CatRescueActivityMainMenu::OnRelease() {
    bowl->Stop();
    // The menu may close while WakeCat still holds the cat frozen.
    cat->Freeze(false);
    EXCVStyleStageRewardPanel::OnRelease();
}

void CatRescueActivityMainMenu::ShowStage(int stage, int score, bool isComplete) {
    const LadderStage& shown = Model().GetLadder().At(stage);
    curStageProgressBar->SetValue(shown.Fill(score));
    currStageProgressBarText->SetText(Format("{0}/{1}", score, shown.target));
    currStageProgressBarText->GetObject().SetActive(!isComplete);
    completedText->GetObject().SetActive(isComplete);
    // Stages count from 0 in code and from 1 on screen.
    currStageNumText->SetText(std::to_string(stage + 1));
}

void CatRescueActivityMainMenu::MarkPassed(int stage, bool animate) {
    EXCVStyleStageRewardRow& row = *GetEXCVStyleStageRewardRows().at(stage);
    // The layout must use this row class: the cast throws for another one, as at() does for a
    // stage without a row.
    dynamic_cast<CatRescueEXCVStyleStageRewardRow&>(row).SetWhiteForeground(true, animate);
}

void CatRescueActivityMainMenu::TryAlignContent() {
    // Both points are measured in the space of the scroll view, so their difference is the
    // distance to scroll.
    const float wanted = focusPointPerferredPosYRef->ToSpaceOf(*scrollViewRoot, {}).y;
    const float now = focusPoint->ToSpaceOf(*scrollViewRoot, {}).y;
    // A list shorter than its view gives 0 here, which keeps the range for clamp valid.
    const float furthest =
        std::max(scrollViewContentRoot->GetHeight() - scrollViewRoot->GetHeight(), 0.0f);
    // With the content at 100, wanted at -50 and now at -80, the list moves to 130.
    const float scrolled = scrollViewContentRoot->GetAnchoredPosition().y + wanted - now;
    scrollViewContentRoot->SetAnchoredPosition({0, std::clamp(scrolled, 0.0f, furthest)});
}

void CatRescueActivityMainMenu::UpdateScoreData() {
    // The score may already have been shown while a reached stage is still unpaid, so both are
    // tested.
    if (Model().GetScore() == Model().GetLastShowedScore() && !Model().NewStageReached()) {
        cat->PlayClip("idle1", true);
        return;
    }
    // Tells where the animation will end; the stages are passed later, in
    // OnNewStagePercentageFinish.
    const LadderStatus goal = Model().GetStatusAfterAnim();
    const float percentage = ShareOfLadder(goal.stage, goal.score);
    // max keeps the duration from becoming negative.
    const float seconds = std::max(percentage - GetStagePercentage(), 0.0f) * SecondsForWholeLadder;
    currStageInAnim = Model().GetStage();
    // Stays until OnNewStagePercentageFinish takes the mask off.
    Showing().Mask(GlobalMaskReason::CatRescueActivityAnim);
    bowl->PlayFlyItemAnim(Model().Tokens(1), seconds);
    WakeCat();
    Showing().Own(
        Motion::Number(*this, GetStagePercentage(), percentage, seconds,
                       On(this, &CatRescueActivityMainMenu::OnNewStagePercentageUpdate))
            .Delay(BarDelay)
            .OnComplete(On(this, &CatRescueActivityMainMenu::OnNewStagePercentageFinish)));
}

void CatRescueActivityMainMenu::WakeCat() {
    SoundExtension::PlayAudio("SFX_CatRescue_Meow");
    PlayThenLoop(*cat, "active", "idle2");
    // Applies the new clip before the freeze, so the cat is not held in its old pose.
    cat->UpdateNow();
    cat->Freeze(true);
    Showing().Own(Sequence(*this).Wait(CatDelay).Call(On(this, [this] { cat->Freeze(false); })));
}

void CatRescueActivityMainMenu::OnNewStagePercentageUpdate(float percentage) {
    // On a ladder of 4, a percentage of 0.6 gives 2.4: stage index 2 with 0.4 filled, or 20 of a
    // target of 50.
    const float climbed = static_cast<float>(TotalStage()) * percentage;  // in stages
    // Ticks one stage a call. The last stage is left to the finish step, so the index stays within
    // the ladder when the percentage reaches 1.
    if (climbed >= static_cast<float>(currStageInAnim + 1) && currStageInAnim < TotalStage() - 1)
        MarkPassed(currStageInAnim++, true);
    const float part = climbed - static_cast<float>(currStageInAnim);
    const auto target = static_cast<float>(Model().GetLadder().At(currStageInAnim).target);
    ShowStage(currStageInAnim, ToInt(RoundHalfEven(part * target)));
    easyProgressBar->SetValueVerticalImmediate(percentage);
    TryAlignContent();
}

void CatRescueActivityMainMenu::OnNewStagePercentageFinish() {
    Showing().Unmask(GlobalMaskReason::CatRescueActivityAnim);
    // The model's stages move on here, and the result carries the rewards to be shown.
    const LadderStatus status = Model().PassReachedStages();
    RewardManager& rewards = RewardManager::Instance();
    rewards.AddNeedGetReward(status.rewards, "CatRescueActivity");

    // Goes over the passed stages again, which also ticks one that the animation had no update
    // for.
    for (int stage = 0; stage < status.stage; ++stage) MarkPassed(stage, false);
    // On completion the status still names the last stage, which the loop above leaves out.
    if (status.isComplete) MarkPassed(status.stage, true);
    ShowStage(status.stage, status.score, status.isComplete);
    easyProgressBar->SetValueVerticalImmediate(ShareOfLadder(status.stage, status.score));

    // Stays empty while stages remain, so the menu is left open after the rewards.
    Action<> afterwards;
    if (status.isComplete) {
        // The finish menu is lined up first; this form then hides once the rewards have been
        // shown.
        FormChain::ShowAfter(*this, "CatRescueActivityFinishMenu");
        afterwards = On(Showing(), [this] {
            Dusk::AwaitAfter(*this);
            HideThisForm();
        });
    }
    rewards.ShowNeedGetRewards(RewardPanelType::DefaultRewardPanel, afterwards);
}
