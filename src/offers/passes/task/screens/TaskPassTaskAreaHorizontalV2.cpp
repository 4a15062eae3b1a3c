/*
 * Shows the day's quest cards and two chests, and takes the player from a click on a chest to its
 * rewards. Refresh redraws from the pass's record, and a click either claims a chest that is ready
 * or shows what it holds. While a chest is being presented, isChestOnItsPanel keeps Refresh away
 * from both chests, since the reward panel has taken one over. Init must come first: it binds the
 * buttons and stores the menu that shows the contents.
 */
#include "offers/passes/task/screens/TaskPassTaskAreaHorizontalV2.h"

#include <algorithm>

#include "engine/motion/Skeleton.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/ScrollView.h"
#include "offers/kit/OfferFlow.h"
#include "offers/passes/task/TaskPassManager.h"
#include "offers/passes/task/screens/TaskPassMainMenuV2.h"
#include "offers/passes/task/screens/TaskPassTaskPropV2.h"
#include "player/RewardPanelType.h"
#include "player/behaviour/PlayerTaskPassData.h"
#include "rewards/RewardManager.h"
#include "ui/buttons/DelayButton.h"
#include "ui/effects/loops/LoopingEffects.h"
#include "ui/widgets/prompts/PromptBox.h"
#include "ui/widgets/sliders/SimpleSlider.h"

FIELDS_OF(TaskPassTaskAreaHorizontalV2, scrollRect, taskPropParent, EnergyGiftPack, taskText,
          Finish, taskChestBack_CanClaimParticle, taskChestSkeleton, taskChestButton,
          taskChestInfoButton, taskChestButtonBreatheEffect, taskChestProgressSlider, pointSlider,
          pointRewardButton, PointInfoButtonText, pointRewardSkeleton, Claimed,
          pointRewardCanClaimParticle)

namespace {
void CountTo(SimpleSlider& bar, int number, int total, bool skipAnim) {
    // The total is set first, so that the number is measured against the new total also when the
    // bar jumps.
    bar.TotalNum = static_cast<float>(total);
    if (skipAnim) return bar.SetCurrentNum(static_cast<float>(number));
    bar.DOValue(static_cast<float>(number), bar.TotalNum, 0.5f);
}
}  // namespace

void TaskPassTaskAreaHorizontalV2::Init(TaskPassMainMenuV2& menu) {
    parentMenuCache = &menu;
    // A strip that is set up again starts with its chests in place, whatever an earlier showing
    // left in the flag.
    isChestOnItsPanel = false;
    taskChestButton->OnInit(On(this, &TaskPassTaskAreaHorizontalV2::OnTaskChestClicked));
    taskChestInfoButton->OnInit(On(this, &TaskPassTaskAreaHorizontalV2::ShowTaskChestContents));
    pointRewardButton->OnInit(On(this, &TaskPassTaskAreaHorizontalV2::OnPointChestClicked));
    PointInfoButtonText->OnInit(On(this, &TaskPassTaskAreaHorizontalV2::ShowPointChestContents));
    Refresh(true);
    // Scrolls to the start after Refresh, when the cards that give the strip its size are there.
    scrollRect->SetNormalized({0, 1});
}

void TaskPassTaskAreaHorizontalV2::OnRelease() {
    // The button's breathing goes on until it is told to end, so it must not outlive the screen.
    taskChestButtonBreatheEffect->EndBreatheImmediate();
}

void TaskPassTaskAreaHorizontalV2::Refresh(bool skipAnim) {
    TaskPassTaskPropV2::FillCards(*taskPropParent, TaskPassManager::GetSortedTaskIDs());
    // The cards may change during a presentation, but redrawing the chests would show the skeleton
    // that HideChestAndGetChestPosition has hidden, and the chest would be seen twice.
    if (isChestOnItsPanel) return;
    ApplyGiftPackVisualState(skipAnim);
    RefreshPointSlider(skipAnim);
}

void TaskPassTaskAreaHorizontalV2::ApplyGiftPackVisualState(bool skipAnim) {
    constexpr int Needed = TaskPassManager::QuestsForChest;
    const PlayerTaskPassData& pass = TaskPassManager::Record();
    // The chest is in one of three states: opened, ready to claim, or still filling. The parts
    // below are switched from these two flags, so a new part needs a rule for each state.
    const bool isOpened = pass.todayClaimedTaskChest;
    const bool canClaim = TaskPassManager::CanClaimTaskProgressChestReward();
    SetShown(taskText, !isOpened && !canClaim);
    SetShown(Finish, isOpened);
    SetShown(taskChestProgressSlider, !canClaim);
    SetShown(taskChestBack_CanClaimParticle, canClaim);
    if (canClaim) {
        taskChestButtonBreatheEffect->StartBreathe();
    } else {
        taskChestButtonBreatheEffect->EndBreatheImmediate();
    }
    SetShown(taskChestSkeleton, true);
    taskChestSkeleton->PlayClip(isOpened   ? "idle_open"
                                : canClaim ? "idle_close"
                                           : "idle2",
                                !isOpened);
    // Capped, as more quests can be finished than the chest needs: with three needed, five
    // finished still read as three.
    CountTo(*taskChestProgressSlider, std::min(pass.todayFinishedTaskNum, Needed), Needed,
            skipAnim);
    if (isOpened) {
        EnergyGiftPack->SetLastSibling();
    } else {
        EnergyGiftPack->SetFirstSibling();
    }
}

void TaskPassTaskAreaHorizontalV2::RefreshPointSlider(bool skipAnim) {
    const PlayerTaskPassData& pass = TaskPassManager::Record();
    const int threshold = TaskPassManager::GetBonusPointThreshold();
    SetShown(pointRewardSkeleton, true);
    SetShown(pointRewardCanClaimParticle, TaskPassManager::CanClaimBonusPointReward());
    SetShown(Claimed, pass.todayClaimedBonusPointChestV2);
    pointSlider->AllowExceedTotalNum = true;
    // Points may run past the threshold until the chest is claimed; then the bar rests exactly on
    // it. With a threshold of 100 and 130 points it shows 130 before the claim and 100 after.
    CountTo(*pointSlider, pass.todayClaimedBonusPointChestV2 ? threshold : pass.taskBonusPointV2,
            threshold, skipAnim);
}

void TaskPassTaskAreaHorizontalV2::OnTaskChestClicked() {
    // The claim itself tells whether the chest was ready. If it was not, the click shows the
    // contents instead.
    if (TaskPassManager::Instance().ClaimTaskProgressChestReward()) return PresentChest({});
    ShowTaskChestContents();
}

void TaskPassTaskAreaHorizontalV2::OnPointChestClicked() {
    // Asked beforehand, because TryClaimBonusPointReward answers a failed claim by running done
    // and shows no contents.
    if (TaskPassManager::CanClaimBonusPointReward()) return TryClaimBonusPointReward();
    ShowPointChestContents();
}

void TaskPassTaskAreaHorizontalV2::ShowTaskChestContents() {
    // An opened chest has nothing left to preview, so a click on it does nothing.
    if (TaskPassManager::Record().todayClaimedTaskChest) return;
    parentMenuCache->ShowContents(TaskPassManager::DailyTaskProgressRewardMIDList(),
                                  taskChestButton->GetTransform().GetPosition(),
                                  PromptBoxShowDirection::Up);
}

void TaskPassTaskAreaHorizontalV2::ShowPointChestContents() {
    if (TaskPassManager::Record().todayClaimedBonusPointChestV2) return;
    parentMenuCache->ShowContents(TaskPassManager::Instance().GetBonusPointChestRewardList(),
                                  PointInfoButtonText->GetTransform().GetPosition(),
                                  PromptBoxShowDirection::Left);
}

// Runs done in either case, at once when there was nothing to claim and otherwise after the
// presentation, so a caller can hang its next step on it.
void TaskPassTaskAreaHorizontalV2::TryClaimBonusPointReward(Action<> done) {
    if (TaskPassManager::Instance().ClaimBonusPointReward()) return PresentChest(std::move(done));
    done();
}

void TaskPassTaskAreaHorizontalV2::PresentChest(Action<> done) {
    // Set before the panel is asked for, so that a Refresh on the way there already leaves the
    // chests alone.
    isChestOnItsPanel = true;
    const Action<> comeBack = On(this, [=, this] {
        // Cleared before Refresh, which would otherwise return early and leave the chest hidden.
        // The redraw skips the animation, and done follows when the strip is complete again.
        isChestOnItsPanel = false;
        Refresh(true);
        done();
    });
    const auto presented = [=] {
        // Cleared ahead of comeBack, because done may lead on to another reward panel, which
        // should not inherit this action.
        RewardManager::Instance().ClearDoubleRewardAction();
        comeBack();
    };
    OfferFlow::Present(Always(presented), RewardPanelType::TaskPassDailyProgressChestRewardPanelV2);
}

Vector2 TaskPassTaskAreaHorizontalV2::HideChestAndGetChestPosition(bool isBonusChest) {
    const Ref<Skeleton>& chest = isBonusChest ? pointRewardSkeleton : taskChestSkeleton;
    SetShown(chest, false);
    SetShown(isBonusChest ? pointRewardCanClaimParticle : taskChestBack_CanClaimParticle, false);
    // Read before the pack becomes the last sibling below, since that moves the chest and the
    // panel needs the place where the player last saw it.
    const Vector2 place = chest->GetTransform().GetPosition();
    if (!isBonusChest) EnergyGiftPack->SetLastSibling();  // the panel's darkness covers the move
    return place;
}
