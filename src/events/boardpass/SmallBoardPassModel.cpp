/*
 * Keeps one pass through its life: StartActivity picks the schedule and price point, BuildTasks
 * makes a record for each task, host events move progress on through UpdateTasks, and claims set
 * flags in the same records until End closes the pass. The state is the saved Data, which GetTasks
 * joins with the table rows when it is read. recentScheduleID chooses the schedule row, so a new
 * pass must set it before its tasks are built, and what is kept of the old pass must be handed
 * over before that.
 */
#include "events/boardpass/SmallBoardPassModel.h"

#include "ads/AdsModel.h"
#include "engine/base/Lists.h"
#include "engine/base/Numbers.h"
#include "events/boardpass/SmallBoardPassTargetBehaviour.h"
#include "framework/core/TimeUtil.h"
#include "framework/events/EventComponent.h"
#include "player/PlayerDataComponent.h"
#include "player/WrongClock.h"
#include "player/saves/EndedSeason.h"
#include "rewards/RewardManager.h"
#include "services/remote/FirebaseComponent.h"
#include "tables/DataTableComponent.h"
#include "tables/ProductNameType.h"

FIELDS_OF(SmallBoardPassTaskStatus, taskID, progress, paidRewardString, freeRewardClaimed,
          paidRewardClaimed, finished)
FIELDS_OF(SmallBoardPassModelData, recentScheduleID, paid, taskStatusDic, rewardVersion, ended,
          lastPopupTimestamp, poped)

namespace {
constexpr int HighestCurrencyID = 1999;
constexpr int FaultySchedule = 17;
constexpr int FirstFaultyTask = 4001, LastFaultyTask = 4012;

const std::vector<ProductNameType> Products{
    ProductNameType::SmallBoardExtraPass_199, ProductNameType::SmallBoardExtraPass_399,
    ProductNameType::SmallBoardExtraPass_599, ProductNameType::SmallBoardExtraPass_799,
    ProductNameType::SmallBoardExtraPass_999};

const DTSmallBoardPass& Table() {
    return TableOrEmpty<DTSmallBoardPass>();
}

const SmallBoardPassTargetBehaviour* HostOf(const SmallBoardPassSchedule* schedule) {
    return schedule ? SmallBoardPassTargetBehaviour::GetTarget(schedule->targetActivityName)
                    : nullptr;
}

bool IsPaidAtTheEnd(const MergeItemData& item) {
    const bool isItem = item.itemType == static_cast<int>(MergeItemDataType::Item);
    return (isItem && item.itemID <= HighestCurrencyID) || item.IsMergeProp();
}

void Report(const char* event, int scheduleID, Json::Object parameters = {}) {
    const PlayerDataComponent& player = *GameManager::PlayerData;
    parameters.push_back({"PlayerLevel", player.GetAnimLevel()});
    parameters.push_back({"SingleWave", player.GetOrderSingleWaveRewardIndex()});
    parameters.push_back({"ScheduleID", scheduleID});
    GameManager::Firebase->RecordMessageByEvent(event, parameters);
}
}  // namespace

MergeItemData PassTask::PaidReward() const {
    return status.paidRewardString.empty() ? MergeItemData()
                                           : MergeItemData(status.paidRewardString);
}

// Before the first pass the ID is 0, so callers get row 1 when the table has no row 0; code that
// means a started pass tests the ID itself.
const SmallBoardPassSchedule* SmallBoardPassModel::GetSchedule() const {
    const auto* recent = Table().GetSmallBoardPassSchedule(Data.recentScheduleID);
    return recent ? recent : Table().GetSmallBoardPassSchedule(1);
}

bool SmallBoardPassModel::IsHostAvailable() const {
    return GetSchedule() && GetSchedule()->TargetActivityAvailable();
}

SeasonDays SmallBoardPassModel::Days() const {
    return GetSchedule() ? GetSchedule()->TargetActivityDays() : SeasonDays();
}

std::int64_t SmallBoardPassModel::GetEndTime() const {
    return Days().end;
}

void SmallBoardPassModel::SetPaid(bool paid) {
    Change(Data.paid, paid);
    if (paid) Report("ChestPass_Purchase", Data.recentScheduleID);
}

ProductNameType SmallBoardPassModel::GetProduct() const {
    // Version 1 maps to index 0 and version 5 to index 4. A version outside that range, such as
    // the 0 of a fresh save, gets the first product instead of a bad index.
    const bool isKnown = Data.rewardVersion >= 1 && Data.rewardVersion <= std::ssize(Products);
    return Products[isKnown ? Data.rewardVersion - 1 : 0];
}

void SmallBoardPassModel::SetPoped() {
    Data.lastPopupTimestamp = TimeUtil::GetRecentTimeStampInSeconds();
    Data.poped = true;
    SaveToLocal();
}

void SmallBoardPassModel::TryStartInActivityBoard() {
    if (!IsEnded()) return;
    const auto* schedule = Table().GetCurrentAvailableSmallBoardPass();
    if (!schedule) return;
    // Reopening needs a purchase with something left to take; an unpaid or emptied pass stays
    // ended even while its host runs.
    if (schedule->scheduleID == Data.recentScheduleID) {
        // Its host runs again, so only a wrong date had ended it.
        if (Data.paid && !IsEverythingTaken()) Change(Data.ended, false);
        return;
    }
    // A higher ID starts at once; a lower one starts only if WrongClock recognises the stored
    // pass's end time. That has to be asked before StartActivity, which replaces the ID that
    // GetEndTime depends on.
    const bool wasWrongClock = WrongClock::HasOpened(GetEndTime());
    if (schedule->scheduleID > Data.recentScheduleID || wasWrongClock) StartActivity();
}

// Who bought the last pass is offered the next price point, within the band of their group.
void SmallBoardPassModel::StartActivity() {
    const auto* schedule = Table().GetCurrentAvailableSmallBoardPass();
    if (!schedule) return;
    // Days and the data still describe the old pass here; once the new ID is set they would not.
    if (Data.recentScheduleID > 0) EndedSeason::Keep(*this, Days());
    const auto [lowest, highest] = AdsModel::Instance().GetProductPriceTierByGroup(Products);
    // The paid flag is read before it is reset below. In a band of 1 to 3, a buyer at version 2
    // moves to 3, a buyer at 3 stays there, and a first pass at 0 is raised to 1.
    const int version = AddSaturated(Data.rewardVersion, Data.paid ? 1 : 0);
    Data.rewardVersion = version < lowest ? lowest : std::min(version, highest);
    Data.recentScheduleID = schedule->scheduleID;
    Data.paid = Data.ended = Data.poped = false;
    Data.lastPopupTimestamp = TimeUtil::GetRecentTimeStampInSeconds();
    BuildTasks(Data.rewardVersion);
}

void SmallBoardPassModel::ResumePass() {
    // Without a started pass GetSchedule falls back to row 1, whose days belong to no pass of this
    // player, so empty days are handed over instead.
    EndedSeason::GiveBack(*this, Data.recentScheduleID > 0 ? Days() : SeasonDays());
}

// What is paid then is not paid again when the pass goes on after a wrong date.
void SmallBoardPassModel::End() {
    // GetRewardsPaidAtTheEnd has to be read before this loop, since the flags set here take those
    // rewards off its list. Rewards of other kinds stay unclaimed, and without a purchase the paid
    // flags are left as they are.
    for (const PassTask& task : GetTasks()) {
        SmallBoardPassTaskStatus& status = Data.taskStatusDic[task.row.taskID];
        if (!task.IsComplete()) continue;
        status.freeRewardClaimed |= IsPaidAtTheEnd(task.FreeReward());
        status.paidRewardClaimed |= Data.paid && IsPaidAtTheEnd(task.PaidReward());
    }
    Change(Data.ended, true);
}

// What the player has done before counts at once.
void SmallBoardPassModel::BuildTasks(int rewardVersion) {
    const SmallBoardPassSchedule& schedule = *GetSchedule();
    Data.taskStatusDic.clear();
    for (const int taskID : schedule.TaskIDs()) {
        if (const auto* row = Table().GetSmallBoardPassTask(taskID))
            Data.taskStatusDic[taskID] = {.taskID = taskID,
                                          .paidRewardString = row->PaidReward(rewardVersion)};
    }
    // The records must exist before these calls, which only update what they find. Without a host
    // both return before saving, so the save below still stores the new records.
    UpdateType1Tasks(schedule.targetActivityName, schedule.targetActivitySchedule);
    UpdateType2Tasks(schedule.targetActivityName, schedule.targetActivitySchedule);
    SaveToLocal();
}

void SmallBoardPassModel::UpdateType1Tasks(const std::string& activityName, int activitySchedule) {
    UpdateTasks(SmallBoardPassTask::CollectProp, activityName, activitySchedule);
}

void SmallBoardPassModel::UpdateType2Tasks(const std::string& activityName, int activitySchedule) {
    UpdateTasks(SmallBoardPassTask::ReachCount, activityName, activitySchedule);
}

void SmallBoardPassModel::UpdateTasks(int taskType, const std::string& activityName,
                                      int activitySchedule) {
    // GetSchedule could offer row 1 here, and progress would be looked up for a pass that has not
    // started.
    if (Data.recentScheduleID < 1) return;
    const auto* schedule = GetSchedule();
    const auto* host = HostOf(schedule);
    if (!host || schedule->targetActivityName != activityName) return;
    if (schedule->targetActivitySchedule != activitySchedule) return;

    const bool isCount = taskType == SmallBoardPassTask::ReachCount;
    bool anyFinished = false;
    for (auto& [taskID, status] : Data.taskStatusDic) {
        const auto* row = Table().GetSmallBoardPassTask(taskID);
        // A finished count task is skipped, so its progress stays at the target whatever the host
        // counts later. A finished prop task is still read again, but its finished flag stops a
        // second report.
        if (!row || row->taskType != taskType || (isCount && status.finished)) continue;
        status.progress = host->TryGetTaskProgress(*row).value_or(status.progress);
        if (status.finished || status.progress < row->taskTarget) continue;
        // With a target of 50, a count that jumps from 45 to 58 is stored as 50.
        if (isCount) status.progress = row->taskTarget;
        status.finished = anyFinished = true;
        Report("ChestPass_TaskCompleted", Data.recentScheduleID, {{"TaskID", taskID}});
    }
    SaveToLocal();
    if (!anyFinished) return;
    // Only a call that finished a task gets here, so the completion of the whole pass is reported
    // along with its last task, not on later updates.
    if (CheckAllCompleted()) Report("ChestPass_AllCompleted", Data.recentScheduleID);
    GameManager::Event->Fire(CommonEventType::SmallBoardPassStatusChange);
}

bool SmallBoardPassModel::CheckAllCompleted() const {
    return std::ranges::all_of(GetTasks(), [](auto& task) { return task.status.finished; });
}

int SmallBoardPassModel::GetCurrentItemIDForType2Task() const {
    const auto* host = HostOf(GetSchedule());
    return host ? host->Type2ItemID() : -1;
}

// The results hold references into Data.taskStatusDic and the table, so they must not be kept
// across BuildTasks, which clears the records.
std::vector<PassTask> SmallBoardPassModel::GetTasks() const {
    std::vector<PassTask> tasks;
    for (const auto& [taskID, status] : Data.taskStatusDic)
        if (const auto* row = Table().GetSmallBoardPassTask(taskID))
            tasks.push_back({*row, status});
    return tasks;
}

bool SmallBoardPassModel::HasSomethingToTake(const PassTask& task) const {
    const bool paidWaits = Data.paid && !task.status.paidRewardClaimed;
    return task.IsComplete() && (!task.status.freeRewardClaimed || paidWaits);
}

// Both flags count even without a purchase, so a player who took all free rewards but did not pay
// is not done. With no known tasks the answer is true.
bool SmallBoardPassModel::IsEverythingTaken() const {
    return std::ranges::all_of(GetTasks(), [](auto& task) {
        return task.status.freeRewardClaimed && task.status.paidRewardClaimed;
    });
}

void SmallBoardPassModel::SetFreeRewardClaimed(int taskID) {
    if (auto* status = Data.taskStatusDic.Find(taskID)) Change(status->freeRewardClaimed, true);
}

void SmallBoardPassModel::SetPaidRewardClaimed(int taskID) {
    if (auto* status = Data.taskStatusDic.Find(taskID)) Change(status->paidRewardClaimed, true);
}

std::vector<MergeItemData> SmallBoardPassModel::GetUnclaimedRewards() const {
    std::vector<MergeItemData> rewards;
    for (const PassTask& task : GetTasks()) {
        if (!task.IsComplete()) continue;
        if (!task.status.freeRewardClaimed) rewards.push_back(task.FreeReward());
        if (Data.paid && !task.status.paidRewardClaimed) rewards.push_back(task.PaidReward());
    }
    return rewards;
}

std::vector<MergeItemData> SmallBoardPassModel::GetRewardsPaidAtTheEnd() const {
    std::vector<MergeItemData> rewards = GetUnclaimedRewards();
    std::erase_if(rewards, [](const MergeItemData& item) { return !IsPaidAtTheEnd(item); });
    return rewards;
}

// The rebuild clears all claims, so it must happen once: only when the table no longer lists the
// faulty task, which the rebuilt record then lacks too.
void SmallBoardPassModel::TryFixScheduleError20260316() {
    if (Data.recentScheduleID != FaultySchedule || !IsRunning()) return;
    if (!Data.taskStatusDic.contains(FirstFaultyTask)) return;
    if (Contains(GetSchedule()->TaskIDs(), FirstFaultyTask)) return;
    // The version is worked out as the argument, before BuildTasks clears the stored rewards it is
    // read from.
    BuildTasks(GuessShippedRewardVersion());
}

// The highest version whose paid rewards no stored task has.
int SmallBoardPassModel::GuessShippedRewardVersion() const {
    // Goes down from the top and stops at the first version without a match: if stored tasks match
    // only the two highest versions, the third highest is returned. If every version above 1 has a
    // match, the result is 1.
    for (int version = SmallBoardPassTask::Versions; version > 1; --version) {
        const bool isStored = std::ranges::any_of(GetTasks(), [=](const PassTask& task) {
            return task.row.taskID >= FirstFaultyTask && task.row.taskID <= LastFaultyTask &&
                   task.status.paidRewardString == task.row.PaidReward(version);
        });
        if (!isStored) return version;
    }
    return 1;
}

void SmallBoardPassModel::Debug_AddAllType1TaskPropToMergeBoard() {
    const auto* host = HostOf(GetSchedule());
    if (!host || host->DebugPropItemType() == -1) return;
    for (const PassTask& task : GetTasks()) {
        if (task.row.taskType != SmallBoardPassTask::CollectProp) continue;
        RewardManager::Instance().AddRewardWithoutAnim(
            {host->DebugPropItemType(), task.row.PropID(), 1}, "Debug");
    }
}
