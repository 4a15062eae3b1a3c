// The task pass.
#include "engine/base/Lists.h"
#include "engine/base/Numbers.h"
#include "framework/core/Log.h"
#include "framework/core/TimeUtil.h"
#include "player/WrongClock.h"
#include "player/behaviour/PlayerBehaviorModel.h"
#include "player/behaviour/taskpass/DTTaskPassLevel.h"
#include "services/remote/FirebaseComponent.h"
#include "tables/DataTableComponent.h"

// The record, with the day's quests.
PlayerTaskPassData& PlayerBehaviorModel::TaskPass() {
    // The check may change the record, so it is saved at once. Methods that read quests or claims
    // go through here, while those that write take the record as it is.
    if (Data.TaskPassData.CheckDataNeedRefresh()) SaveToLocal();
    return Data.TaskPassData;
}

bool PlayerBehaviorModel::CheckTaskPassShouldOpen() {
    const bool opened = Data.TaskPassData.CheckShouldOpen();
    if (opened) SaveToLocal();
    return opened;
}

void PlayerBehaviorModel::ResumeTaskPass() {
    if (Data.TaskPassData.Resume()) SaveToLocal();
}

bool PlayerBehaviorModel::CheckNeedToPopPurchase() {
    PlayerTaskPassData& pass = Data.TaskPassData;
    // Asks again only after two more levels: if it last popped up at level 3, level 4 gives false
    // and level 5 gives true.
    if (pass.taskPassAnimLevel < pass.taskPassPopPurchaseLevel + 2) return false;
    // Asking uses the chance up, so a caller that gets true has to show the offer.
    Change(pass.taskPassPopPurchaseLevel, pass.taskPassAnimLevel);
    return true;
}

int PlayerBehaviorModel::GetTaskPassRewardGroupID() {
    PlayerTaskPassData& pass = Data.TaskPassData;
    // Below 0 means not looked up yet. The result is stored, and so is 0 for a missing table or
    // period, so the table is not asked again.
    if (pass.taskPassRewardGroupID < 0) {
        const auto* periods = TableOf<DTTaskPassPeriod>();
        const auto* period =
            periods ? periods->GetTaskPassPeriodData(pass.taskPassPeriodID) : nullptr;
        Change(pass.taskPassRewardGroupID, period ? period->rewardGroupID : 0);
    }
    return pass.taskPassRewardGroupID;
}

bool PlayerBehaviorModel::GetTargetTPLevelRewardClaimed(int level) {
    return Contains(TaskPass().claimedTPLevelRewardList, level);
}
bool PlayerBehaviorModel::GetTargetTPPremiuimLevelRewardClaimed(int level) {
    return Contains(TaskPass().claimedTPPremiumRewardList, level);
}

int PlayerBehaviorModel::GetTaskIDProgress(int taskID) {
    const PlayerTaskPassData& pass = TaskPass();
    // The day's tasks come first, then recurring ones that are finished and count as 100, then the
    // one that is running. An id found in none of them is logged and gives 0.
    if (const int* progress = pass.taskIDProgressDic.Find(taskID)) return *progress;
    if (Contains(pass.finishedRecurringTaskIDList, taskID)) return 100;
    if (taskID == pass.recentRecurringTaskID) return pass.recurringTaskProgress;
    Log::Error("Unexpected inputTaskID = {0}", taskID);
    return 0;
}

bool PlayerBehaviorModel::GetTaskPassShouldEnd() const {
    const PlayerTaskPassData& pass = Data.TaskPassData;
    // A pass that is not open has nothing to end. An open one still runs in the second that equals
    // its end time.
    return pass.isOpen && (pass.endTimeStampInSecond < TimeUtil::GetRecentTimeStampInSeconds() ||
                           WrongClock::HasOpened(pass.DaysOnRecord().begin));
}

void PlayerBehaviorModel::AddTaskPassPoint(int points) {
    PlayerTaskPassData& pass = Data.TaskPassData;
    pass.TrySyncTaskPassPoint();  // the old points come first: they replace the new ones
    pass.newTaskPassPoint = AddSaturated(pass.newTaskPassPoint, points);
    SaveToLocal();
    const auto* levels = TableOf<DTTaskPassLevel>();
    // Looked up once before the loop, as the group stays the same while levels are gained.
    const int group = GetTaskPassRewardGroupID();
    // One gain can bring several levels. If two levels ask for 100 and 150, 300 points pay for
    // both and 50 are left toward the next.
    while (levels) {
        const TaskPassLevelData* row = levels->GetTaskPassLevelData(group, pass.taskPassLevel);
        // Stops at the last level, which has no row, or when the points do not suffice. A score
        // below 1 stops it too: it would use up no points, and levels would go by for nothing.
        if (!row || row->score < 1 || pass.newTaskPassPoint < row->score) return;
        // Only the price of the level is taken, so what is left over counts toward the next one.
        pass.newTaskPassPoint -= row->score;
        ++pass.taskPassLevel;
        // Sent for each level gained, with the number of the level just reached.
        if (GameManager::Firebase)
            GameManager::Firebase->RecordMessageByEvent(
                "TaskPass_Task",
                {{"TaskNum", pass.taskPassLevel}, {"PeriodsID", pass.taskPassPeriodID}});
    }
}

void PlayerBehaviorModel::SetTPRewardIsClaimed(int level) {
    auto& claimed = Data.TaskPassData.claimedTPLevelRewardList;
    AddOnce(claimed, level);
    SaveToLocal();
}
void PlayerBehaviorModel::SetTPPremiumRewardIsClaimed(int level) {
    auto& claimed = Data.TaskPassData.claimedTPPremiumRewardList;
    AddOnce(claimed, level);
    SaveToLocal();
}

void PlayerBehaviorModel::AddTPTaskTypeProgress(int taskType, int progress,
                                                std::vector<int>& affected) {
    PlayerTaskPassData& pass = Data.TaskPassData;
    // With a closed pass the method leaves before clearing, so the list still holds what the
    // caller had in it.
    if (!pass.isOpen) return;
    affected.clear();
    for (auto& [id, type] : pass.taskIDTypeDic) {
        if (type != taskType) continue;
        // The ids of the matching tasks go back to the caller, even if the progress added is 0.
        affected.push_back(id);
        int& done = pass.taskIDProgressDic[id];
        // Progress is not cut off at a task's goal here, so it can go beyond it. The saturated sum
        // only keeps it from overflowing.
        done = AddSaturated(done, progress);
    }
    SaveToLocal();
}

void PlayerBehaviorModel::TrySyncTaskPassPoint() {
    // Once the points are in step there is nothing to do, and no save is made.
    if (Data.TaskPassData.taskPassPointSync) return;
    Data.TaskPassData.TrySyncTaskPassPoint();
    SaveToLocal();
}

void PlayerBehaviorModel::DEBUG_UpdateAllTaskPassTaskProgress(int progress) {
    PlayerTaskPassData& pass = Data.TaskPassData;
    if (!pass.isOpen) return;
    // Moves every task on by the same amount whatever its type, but leaves the recurring one
    // alone.
    for (auto& [id, type] : pass.taskIDTypeDic) {
        int& done = pass.taskIDProgressDic[id];
        done = AddSaturated(done, progress);
    }
    SaveToLocal();
}
