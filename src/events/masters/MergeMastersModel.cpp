/*
 * Runs the player's side of the event: whether it is open, how rounds begin and end, and which
 * orders are on offer. Status is worked out on demand by comparing the saved schedule id, end time
 * and ended flag with the clock and the table. SettleRound fixes rank and reward first and then
 * calls EndRound, which picks between a next round, a newer schedule and the end of the event.
 * Orders come from a list of groups, and finishing a group moves the player on to the next.
 */
#include "events/masters/MergeMastersModel.h"

#include "cards/CardCollectionManager.h"
#include "engine/base/Lists.h"
#include "engine/base/Numbers.h"
#include "engine/data/RecordText.h"
#include "events/challenges/EnergyChallengeManager.h"
#include "events/fever/FeverModeManager.h"
#include "events/kit/contest/Contests.h"
#include "events/petal/PetalActivityModel.h"
#include "events/sevenday/SevenDayChallengeManager.h"
#include "events/timedorder/TimeLimitedMergeTaskModel.h"
#include "framework/core/TimeUtil.h"
#include "framework/events/EventComponent.h"
#include "merge/orders/DTMergeTaskData.h"
#include "merge/orders/MergeTaskComponent.h"
#include "merge/orders/MergeTaskDataManager.h"
#include "offers/catalogue/QuestProgress.h"
#include "player/WrongClock.h"
#include "player/saves/RepairBounds.h"
#include "rewards/RewardManager.h"

using Contests::Now;
using Contests::Report;

namespace {
void TellStatus() {
    GameManager::Event->Fire(CommonEventType::MergeMastersStatusChange);
}
}  // namespace

const DTMergeMasters& MergeMastersModel::DataTable() {
    return TableOrEmpty<DTMergeMasters>();
}

// Brings a record into the ranges that the rest of the code relies on when it uses ids and
// counters as indices.
void MergeMastersModel::Repair(MergeMastersModelData& data) const {
    // Leaves room for the currentPeriodIndex + 1 that the rivals' code computes.
    constexpr int MostPeriods = 1 << 20;
    BoundMoments({&data.endTimestamp, &data.lastRankUpdateTimestamp});
    if (data.mode < MergeMastersMode::Undecided || data.mode > MergeMastersMode::Hard)
        data.mode = MergeMastersMode::Normal;
    ClampAtZero({&data.score, &data.finishedGroupNum});
    // The player stands first, so size minus one gives the rivals the ids 0, 1, 2 and so on.
    std::vector<int> entrants{PlayerID};
    for (MergeMastersNPC& rival : data.mergeMastersNPCs) {
        // GetNPCByID uses the id as an index, so it must equal the rival's place in the vector.
        rival.id = static_cast<int>(entrants.size()) - 1;
        rival.currentPeriodIndex = std::clamp(rival.currentPeriodIndex, 0, MostPeriods);
        rival.startTimestamp = BoundedMoment(rival.startTimestamp);
        entrants.push_back(rival.id);
    }
    // The ranking must name the player and each rival exactly once. With two rivals that is some
    // order of -1, 0 and 1; a list with a gap or a duplicate is replaced by the plain order until
    // the next UpdateRankList.
    if (!data.rankList.empty() && !std::ranges::is_permutation(data.rankList, entrants))
        data.rankList = entrants;
    // Without rivals an empty list stays empty, and GetRankList then fills in placeholders.
    if (data.rankList.empty() && entrants.size() > 1) data.rankList = entrants;
}

// Resets what lives beside the saved record; Data itself is not touched.
void MergeMastersModel::ClearCache() {
    lastResult = {};
    poped = false;
    ignoreUpdate = true;
}

std::string MergeMastersModel::Debug_ToString() const {
    return RecordText::Write(Data);
}

// ---- Status

int MergeMastersModel::MainLineOrdersLeft() {
    return MergeTaskDataManager::Instance().Data().TaskCount() -
           static_cast<int>(GameManager::MergeTask->GetFinishedMergeTaskIds().size());
}

bool MergeMastersModel::ActivityAvailable() const {
    if (MainLineOrdersLeft() > MostOrdersLeft) return false;
    const MergeMastersScheduleData* schedule = DataTable().GetCurrSchedule();
    // An equal id lets the running event go on, a higher one opens a new event, and a lower one is
    // refused.
    return schedule && schedule->scheduleID >= Data.recentSchedule;
}

bool MergeMastersModel::PlayerAvailable() const {
    // Once joined, the player stays in even if new main line orders appear.
    return MergeMastersStarted() || MainLineOrdersLeft() <= 0;
}

bool MergeMastersModel::MergeMastersStarted() const {
    if (Data.ended) return false;
    const MergeMastersScheduleData* schedule = DataTable().GetCurrSchedule();
    // Turns false as soon as another schedule is current, although Data.ended may still be false.
    // RoundShouldEnd does not look at the schedule, so such a round can still be settled.
    return schedule && schedule->scheduleID == Data.recentSchedule;
}

// The check time lies within the round. One that is weeks away shows that a wrong clock began it.
bool MergeMastersModel::RoundShouldEnd() const {
    return !Data.ended &&
           (Now() >= Data.endTimestamp || WrongClock::HasOpened(Data.npcCheckTimestamp));
}

bool MergeMastersModel::RoundWillSoonEnd() const {
    // Gives five seconds' notice: a round that ends at 1000 counts as ending soon from 995 on.
    return RoundShouldEnd() || (!Data.ended && Now() + 5 >= Data.endTimestamp);
}

std::int64_t MergeMastersModel::GetShownEndTime() const {
    if (MergeMastersStarted()) return Data.endTimestamp;
    const MergeMastersScheduleData* schedule = DataTable().GetCurrSchedule();
    return schedule ? schedule->EndMomentTimeStamp() : 0;
}

bool MergeMastersModel::IsShownEndNear() const {
    constexpr std::int64_t LongestCountdown = 100 * TimeUtil::SECONDS_PER_DAY;
    // Without a schedule the end time is 0, the difference is negative and the answer is true.
    return GetShownEndTime() - Now() < LongestCountdown;
}

// ---- Rounds

void MergeMastersModel::StartActivity() {
    TellStatus();
    const MergeMastersScheduleData* schedule = DataTable().GetCurrSchedule();
    if (!schedule) return;
    // Must precede StartNewRound, which reports this id, and it is what makes MergeMastersStarted
    // true.
    Data.recentSchedule = schedule->scheduleID;
    Data.ended = false;
    StartNewRound(false);
    // The main line's last wave may have begun it already.
    if (auto& fever = FeverModeManager::Instance(); !fever.IsChallenging()) fever.OnNewWave();
    EnergyChallengeManager::Instance().TryApplyAltMode();
    SevenDayChallengeManager::Instance().TryApplyAltMode();
}

// Rounds follow one another from the schedule's start, whenever the player joins.
void MergeMastersModel::StartNewRound(bool randomTasks) {
    // Resets the round, then chooses groups, then times, then rivals. The rivals need both the
    // group list and the end time, so they come last.
    Data.score = 0;
    Data.mode = MergeMastersMode::Undecided;
    Data.forceContinue = false;
    SetEnableForceEnd(false);
    ChooseGroups(randomTasks);
    auto& timedOrder = TimeLimitedMergeTaskModel::Instance();
    // Compares with the orders of the newly chosen group, hence after ChooseGroups. A timed order
    // that is still on offer keeps running.
    if (!Contains(GetCurrentAvailableTasks(), timedOrder.Data.currentTaskID))
        timedOrder.EndForMergeMastersNewRound();

    // Needs a current schedule; StartActivity and EndRound check for one before they call.
    const MergeMastersScheduleData& schedule = *DataTable().GetCurrSchedule();
    const std::int64_t first = schedule.StartMomentTimeStamp(), length = schedule.RoundSeconds();
    // Whole rounds only, by integer division. With rounds of 1000 seconds, a player who joins 2300
    // seconds after the start has 2 rounds behind, so the round began at 2000 and has index 3.
    const std::int64_t roundsPassed = (Now() - first) / length;
    const std::int64_t start = first + roundsPassed * length;
    Data.currentRoundIndex = Saturated(roundsPassed + 1);
    // The last round is cut short where the schedule ends.
    Data.endTimestamp = std::min(start + length, schedule.EndMomentTimeStamp());
    // Counted from the round's start, not from joining. For a late player it may already have
    // passed, and the UpdateNPCs below then decides the mode at once.
    Data.npcCheckTimestamp = start + schedule.behaviourCheckTime * TimeUtil::SECONDS_PER_HOUR;
    Report("Master_Join",
           {{"ActivityID", Data.recentSchedule}, {"RankIndex", Data.currentRoundIndex}});

    SpawnNPCs(schedule);
    // The rivals catch up with the clock before they are ranked, and the rank is recorded from
    // that list.
    UpdateNPCs();
    UpdateRankList();
    RecordLastAppearedRank();
}

// With `randomTasks` the player goes on with the group in progress, and the others are shuffled.
void MergeMastersModel::ChooseGroups(bool randomTasks) {
    std::vector<int>& groups = Data.groupIDList;
    // The counter may exceed the list and wraps around: with 7 groups finished out of 5, the group
    // at place 2 is in progress. Read before the counter and the list are overwritten.
    const int saved = groups.empty() ? 0 : groups[Data.finishedGroupNum % groups.size()];
    const int inProgress = saved != 0 ? saved : 1;
    Data.finishedGroupNum = 0;
    groups = DataTable().GetGroupIDs();
    // A fresh start takes the table's order and forgets completed orders. Otherwise they are kept,
    // because they belong to the group that goes on.
    if (!randomTasks) return Data.completedTasks.clear();
    ShuffleEvenly(groups);
    // Taken out and put in front: a shuffled 3, 1, 4, 2 with group 2 in progress becomes 2, 3, 1,
    // 4.
    std::erase(groups, inProgress);
    groups.insert(groups.begin(), inProgress);
}

void MergeMastersModel::SettleRound(bool isForced) {
    // Rivals get their points up to the round's end before the rank is read.
    UpdateNPCs();
    UpdateRankList();
    // A forced end pays the last place, which is 31 with thirty rivals.
    const int rank = isForced ? static_cast<int>(GetRankList().size()) : GetPlayerRank();
    // Before the round ends: the next one may belong to another schedule.
    const MergeMastersRewardData* row = DataTable().FindReward(Data.recentSchedule, rank);
    // Kept before EndRound, because a new round sets the score back to 0.
    lastResult = {rank, Data.score, isForced, GetRewardsOf(rank)};
    EndRound();
    Report("MasterRank_Reward",
           {{"PlayerFinalRank", rank}, {"RewardGet", row ? row->rewardString : std::string()}});
    RewardManager::Instance().AddNeedGetReward(lastResult.rewards, "MergeMasters");
}

void MergeMastersModel::EndRound() {
    // Taken before a new round replaces groups and completed orders.
    std::vector<int> ordersThatGoOn = GetCurrentAvailableTasks();
    if (!ActivityAvailable()) {
        EndActivity();
    } else if (MergeMastersStarted()) {
        StartNewRound(true);
    } else {
        StartActivity();
    }
    const std::vector<int> next = MergeMastersRound().value_or(std::vector<int>());
    // Keeps the orders that are open both before and after. When nothing is being played any more,
    // next is empty and none remain.
    std::erase_if(ordersThatGoOn, [&next](int id) { return !Contains(next, id); });
    CardCollectionManager::Instance().RemoveAllMergeMastersTaskStarNum(ordersThatGoOn);
    TellStatus();
}

void MergeMastersModel::EndActivity() {
    Report("MasterRank_Finish");
    // Set before SetEnableForceEnd, which saves the record and so stores this too.
    Data.ended = true;
    SetEnableForceEnd(false);
    TellStatus();
    EnergyChallengeManager::Instance().TryEndAltMode();
    SevenDayChallengeManager::Instance().TryEndAltMode();
}

void MergeMastersModel::TryFixStaleScheduleAfterUnifiedScheduleTable() {
    const MergeMastersScheduleData* own = DataTable().FindSchedule(Data.recentSchedule);
    const bool wasWrongClock = WrongClock::HasOpened(own);
    // An id below 1 means that no schedule is recorded, so there is nothing to end.
    if (!Data.ended && Data.recentSchedule >= 1 && (!own || wasWrongClock)) EndActivity();
    // ActivityAvailable refuses ids below the recorded one, so an id from a wrong date would block
    // the right schedule.
    if (wasWrongClock) Change(Data.recentSchedule, 0);  // for the guild of the right date to begin
}

void MergeMastersModel::SetEnableForceEnd(bool on) {
    Data.enableForceEnd = Data.showForceEndHint = on;
    GameManager::Event->Fire(CommonEventType::MergeMastersOnForceEndButtonClicked);
    SaveToLocal();
}

void MergeMastersModel::OnForceEndButtonClicked() {
    // Hides the hint alone; the offer itself stays until SetEnableForceEnd(false).
    Change(Data.showForceEndHint, false);
    GameManager::Event->Fire(CommonEventType::MergeMastersOnForceEndButtonClicked);
}

// ---- Orders

std::vector<int> MergeMastersModel::GetCurrentGroupTasks() const {
    std::vector<int> ids = DataTable().GetTasksOfGroupAt(Data.groupIDList, Data.finishedGroupNum);
    // The table counts its tasks from a base of its own. Order ids, as in completedTasks, are
    // shifted by this offset, while the rivals' task lists keep the table's ids.
    for (int& id : ids) id += DTMergeTaskData::MERGE_MASTERS_TASK_ID_MIN;
    return ids;
}

std::vector<int> MergeMastersModel::GetCurrentAvailableTasks() const {
    std::vector<int> ids = GetCurrentGroupTasks();
    std::erase_if(ids, [this](int id) { return IsMergeMastersOrderCompleted(id); });
    return ids;
}

void MergeMastersModel::AddScore(int num) {
    // The score stops at the limit of int instead of wrapping, while quests are told the plain
    // amount.
    Change(Data.score, AddSaturated(Data.score, num));
    QuestProgress::UpdateTasksInAllSimilarManager(TaskPassTaskType::GetGold_6, num, true);
}

std::vector<SideOrder> MergeMastersModel::MergeMastersOrders() const {
    std::vector<SideOrder> orders;
    for (const MergeMastersTaskData& task : DataTable().mergeMastersTaskData)
        orders.push_back({task.id, task.recipeIDString, task.masterScore, task.activityScore,
                          task.activityScore2, task.taskStar, task.headID});
    return orders;
}

std::optional<std::vector<int>> MergeMastersModel::MergeMastersRound() const {
    // No value means that no round is being played, which differs from a round with an empty list.
    if (!IsPlaying()) return std::nullopt;
    // A table update may have taken the group's last open orders away; then it is played again.
    const std::vector<int> open = GetCurrentAvailableTasks();
    return open.empty() ? GetCurrentGroupTasks() : open;
}

void MergeMastersModel::OnMergeMastersOrderFinished(int orderID) {
    Report("MasterRecipe_Completed", {{"RecipeID", orderID}});
    // Must come before the check below, which counts the orders of the group that are not in this
    // list.
    Data.completedTasks.push_back(orderID);
    SaveToLocal();
    if (!GetCurrentAvailableTasks().empty()) return;
    // The group is complete: the next one becomes current, and its orders start with an empty list
    // of completed ones.
    Data.finishedGroupNum = AddSaturated(Data.finishedGroupNum, 1);
    Data.completedTasks.clear();
    PetalActivityModel::Instance().SetCanDeliver(true);
    FeverModeManager::Instance().OnNewWave();
}

bool MergeMastersModel::IsMergeMastersOrderCompleted(int orderID) const {
    return Contains(Data.completedTasks, orderID);
}
