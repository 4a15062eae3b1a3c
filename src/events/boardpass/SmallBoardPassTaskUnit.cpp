/*
 * Draws one task row and carries out its claims. OnInit fills the row from a PassTask but keeps
 * only the task's ID; Available and ClaimReward look the task up again, so they act on the model's
 * present state. A claim is recorded in the model, shown in its cell, paid out, and then passed to
 * the owner through onClaimed. OnRelease resets the ID to -1, so that a released row no longer
 * points at its task.
 */
#include "events/boardpass/SmallBoardPassTaskUnit.h"

#include "engine/draw/GroupAlpha.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/motion/Skeleton.h"
#include "engine/scene/SceneObject.h"
#include "events/boardpass/SmallBoardPassModel.h"
#include "framework/events/EventComponent.h"
#include "player/PlayerDataComponent.h"
#include "player/items/ItemIcons.h"
#include "rewards/RewardManager.h"
#include "services/language/LocalizedText.h"
#include "ui/UIExtension.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/items/UISingleItem.h"
#include "ui/widgets/sliders/EasyProgressBar.h"

FIELDS_OF(PassRewardCell, rewardItem, rewardItemOnBtn, rewardItemCG, claimedMark, claimBtn)
FIELDS_OF(SmallBoardPassTaskUnit, taskContentLocale, progressText, taskContentImage, progressBar,
          freeReward, paidReward, lockSkeleton, unfinishedButton)

namespace {
SmallBoardPassModel& Pass() {
    return SmallBoardPassModel::Instance();
}

std::optional<PassTask> FindTask(int taskID) {
    for (const PassTask& task : Pass().GetTasks())
        if (task.row.taskID == taskID) return task;
    return std::nullopt;
}

float GetItemScale(const MergeItemData& item) {
    if (item.IsEnergy()) return 1.4f;
    return item.IsDiamond() ? 1.3f : 1;
}
}  // namespace

void PassRewardCell::OnInit(const MergeItemData& reward, Action<> claim) {
    rewardItem->InitWithNoPlusNorx(reward);
    rewardItem->SetImageScale(GetItemScale(reward));
    rewardItemOnBtn->InitWithNoPlusNorx(reward);
    claimBtn->OnInit(std::move(claim));
}

// A claimed reward is dimmed and marked, a complete one moves onto the claim button, and one out
// of reach shows plainly. The plain item and the claim button are never switched on together.
void PassRewardCell::Show(bool isComplete, bool isClaimed) {
    const bool isOnButton = isComplete && !isClaimed;
    claimedMark->SetActive(isClaimed);
    rewardItemCG->alpha = isClaimed ? 0.5f : 1;
    rewardItem->GetObject().SetActive(!isOnButton);
    claimBtn->GetObject().SetActive(isOnButton);
}

void PassRewardCell::OnRelease() {
    claimBtn->OnReset();
    rewardItem->OnRelease();
    rewardItemOnBtn->OnRelease();
}

void SmallBoardPassTaskUnit::OnInit(const PassTask& task, Action<SmallBoardPassTaskUnit&> claimed) {
    taskIDCache = task.row.taskID;
    onClaimed = std::move(claimed);
    ShowGoal(task);
    freeReward->OnInit(task.FreeReward(), On(this, [this] { ClaimReward(true); }));
    freeReward->Show(task.IsComplete(), task.status.freeRewardClaimed);
    // The paid cell offers its button for a complete task even before the purchase; the tap then
    // ends in the hint of ClaimReward.
    paidReward->OnInit(task.PaidReward(), On(this, [this] { ClaimReward(false); }));
    paidReward->Show(task.IsComplete(), task.status.paidRewardClaimed);

    // A row that is shown again may still hold the clip from LockOff.
    lockSkeleton->ClearTracks();
    lockSkeleton->GetObject().SetActive(!Pass().IsPaid());
    unfinishedButton->GetObject().SetActive(!task.IsComplete());
    unfinishedButton->OnInit(On(this, [this] { ShowHint("UI.SmallBoardPass.CompleteTasks"); }));
}

void SmallBoardPassTaskUnit::ShowGoal(const PassTask& task) {
    const int progress = task.status.progress, target = task.row.taskTarget;
    progressText->SetText(Format("{0}/{1}", progress, target));
    // A target of 0 counts as complete at progress 0, so the division is skipped. At 3 of 4 the
    // bar stands at 0.75.
    progressBar->SetValue(task.IsComplete() ? 1 : static_cast<float>(progress) / target);
    progressBar->bar->GetObject().SetActive(progress > 0);

    if (task.row.taskType == SmallBoardPassTask::CollectProp) {
        goalPicture.Load(*taskContentImage, GameUtility::GetPropIcon(task.row.PropID()));
        taskContentLocale->SetTerm("UI.SmallBoardPass.Unlock");
    } else if (task.row.taskType == SmallBoardPassTask::ReachCount) {
        const MergeItemData tool(MergeItemDataType::Item, Pass().GetCurrentItemIDForType2Task(), 1);
        goalPicture.Load(*taskContentImage, tool);
        taskContentLocale->SetParameterValue("0", std::to_string(target));
        taskContentLocale->SetTerm("UI.SmallBoardPass.UseTool");
    }
}

bool SmallBoardPassTaskUnit::Available() const {
    const auto task = FindTask(taskIDCache);
    return task && Pass().HasSomethingToTake(*task);
}

void SmallBoardPassTaskUnit::ClaimReward(bool free) {
    const auto task = FindTask(taskIDCache);
    if (!task || !task->IsComplete()) return;
    if (free ? task->status.freeRewardClaimed : task->status.paidRewardClaimed) return;
    if (!free && !Pass().IsPaid()) return ShowHint("UI.SmallBoardPass.ActivateVipFirst");

    // The flag is set before anything is handed out, so a second claim during the payout ends at
    // the check above.
    if (free)
        Pass().SetFreeRewardClaimed(taskIDCache);
    else
        Pass().SetPaidRewardClaimed(taskIDCache);
    const MergeItemData reward = free ? task->FreeReward() : task->PaidReward();
    PassRewardCell& cell = free ? *freeReward : *paidReward;
    cell.Show(true, true);
    // A reward without a count is still marked as claimed, but nothing is added or flown.
    if (reward.itemNum > 0) {
        RewardManager& rewards = RewardManager::Instance();
        rewards.AddRewardWithoutAnim(
            reward, free ? "Small Board Pass Free Reward" : "Small Board Pass Paid Reward", true);
        GameManager::PlayerData->SyncAllItemData();
        rewards.SimpleFlyDefaultReward_UpAndFadeOut({reward}, {cell.GetTransform().GetPosition()},
                                                    "SmallBoardPass");
    }
    GameManager::Event->Fire(CommonEventType::SmallBoardActivityNewPropGeneratorRefreshSignal);
    // Comes last, when the flag, the cell and the reward are settled, so the owner can judge what
    // is left to take.
    onClaimed(*this);
}

void SmallBoardPassTaskUnit::LockOff() {
    // The lock is hidden only when its clip has ended; hiding it at once would cut the clip off.
    lockSkeleton->PlayClip("active").OnComplete(
        On(this, [this] { lockSkeleton->GetObject().SetActive(false); }));
}

void SmallBoardPassTaskUnit::ShowHint(const char* term) const {
    UIExtension::ShowWeakHint(term, {0, GetTransform().GetPosition().y});
}

void SmallBoardPassTaskUnit::OnRelease() {
    taskIDCache = -1;
    goalPicture.Release();
    freeReward->OnRelease();
    paidReward->OnRelease();
}
