/*
 * Turns quest progress into pass points and bonus points, and keeps track of which chests and
 * level rewards have been claimed. Progress enters through AddProgress, becomes a number of
 * payable times in GetTaskPassV2ClaimTimes, and is paid either by the player's claim or by the
 * settlement at the daily refresh. Two accessors share one record: Record first runs a pending
 * daily refresh, while Stored reads the data as it is and serves the settlement, which runs inside
 * that refresh. Claims of daily quests and chests mark and save the record before they hand out
 * rewards.
 */
#include "offers/passes/task/TaskPassManager.h"

#include <algorithm>
#include <utility>

#include "engine/base/Lists.h"
#include "engine/base/Numbers.h"
#include "framework/events/CommonEventType.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "framework/util/Skins.h"
#include "offers/catalogue/QuestProgress.h"
#include "player/PlayerDataComponent.h"
#include "player/behaviour/PlayerBehaviorModel.h"
#include "player/behaviour/PlayerTaskPassData.h"
#include "player/behaviour/taskpass/DTTaskPassLevel.h"
#include "player/behaviour/taskpass/DTTaskPassPeriod.h"
#include "player/behaviour/taskpass/DTTaskPassQuestsPoolV2.h"
#include "rewards/CreditQuietly.h"
#include "rewards/RewardManager.h"
#include "services/remote/FirebaseComponent.h"
#include "tables/DataTableComponent.h"
#include "ui/GameUIComponent.h"

namespace {
using Items = TaskPassManager::Items;

PlayerDataComponent& Player() {
    return *GameManager::PlayerData;
}

// Without the pending daily refresh, which itself comes here to settle.
PlayerTaskPassData& Stored() {
    return PlayerBehaviorModel::Instance().Data.TaskPassData;
}

void Save() {
    PlayerBehaviorModel::Instance().SaveToLocal();
}

// Adds half again for owners of the super pass. Dividing by 2.0 keeps the half, which is then
// rounded to the even neighbour: 5 gives 5 + 2 = 7, and 7 gives 7 + 4 = 11.
int WithSuperBonus(int points) {
    if (!Stored().hasPurchaseSuperBP) return points;
    return AddSaturated(points, ToInt(RoundHalfEven(points / 2.0)));
}

// Falls back to the normal skin when the period table or the current period is absent; a missing
// table is also reported.
std::string SkinSuffix() {
    const std::string normal = "_Normal";
    if (!TableOf<DTTaskPassPeriod>()) {
        GameManager::Firebase->RecordMessageByEvent("DTTaskPassPeriodNull");
        return normal;
    }
    const TaskPassPeriodData* period = Stored().GetCurrentPeriod();
    // The outOfBuild mark counts only while the pass is open. A closed pass still takes the suffix
    // of its period.
    if (!period || (Stored().isOpen && period->outOfBuild >= 1)) return normal;
    return period->skinSuffix;
}
}  // namespace

void FireTaskPassEvent(TaskPassEventType type) {
    GameManager::Event->Fire(TaskPassEventArgs{type});
}

const Items& TaskPassManager::DailyTaskProgressRewardMIDList() {
    constexpr int EnergyChest = 100620;
    static const Items rewards{MergeItemData::FromSinglePropID(EnergyChest)};
    return rewards;
}

// The exchange lets the body run once until OnReset clears the flag; a second run would subscribe
// again and throw away the recycled forms again.
void TaskPassManager::Init() {
    if (std::exchange(hasCalledInit, true)) return;
    GameManager::Event->Subscribe<RewardAdEarnedRewardEventArgs>(
        On(this, &TaskPassManager::OnRewardAdEarned));
    UpdateTaskPassChangeSkin();
}

// The cached chest rewards were made for the old save's level, so they go even if Init has not
// run. Unsubscribing depends on the flag, since only Init subscribes.
void TaskPassManager::OnReset() {
    bonusPointChestRewards.clear();
    if (!std::exchange(hasCalledInit, false)) return;
    GameManager::Event->Unsubscribe<RewardAdEarnedRewardEventArgs>(
        On(this, &TaskPassManager::OnRewardAdEarned));
}

// Goes through QuestProgress instead of UpdateTask, so that one watched ad is offered to all the
// similar managers and not to this pass alone.
void TaskPassManager::OnRewardAdEarned(const RewardAdEarnedRewardEventArgs&) {
    QuestProgress::UpdateTasksInAllSimilarManager(TaskPassTaskType::WatchVideo_4, 1);
}

bool TaskPassManager::CheckTaskPassShouldOpen() const {
    return PlayerBehaviorModel::Instance().CheckTaskPassShouldOpen();
}

// The order matters: the new names are set first, then recycled forms with the old look are
// released, and listeners hear of the change last.
void TaskPassManager::UpdateTaskPassChangeSkin() {
    GameUtility::SetTaskPassTaskpassNameDic(SkinSuffix());
    GameManager::UI->ReleaseAllRecycledUIForm();
    GameManager::Event->Fire(CommonEventType::ChangeSkin);
}

// Saves only when the refresh reports a change. Code that runs during the refresh must use Stored,
// or it would ask for the refresh again.
const PlayerTaskPassData& TaskPassManager::Record() {
    if (Stored().CheckDataNeedRefresh()) Save();
    return Stored();
}

void TaskPassManager::Report(const std::string& event) {
    GameManager::Firebase->RecordMessageByEvent(
        event, {{"TaskNum", Record().taskPassLevel}, {"PeriodsID", Record().taskPassPeriodID}});
}

// ---- Quests

void TaskPassManager::UpdateTask(TaskPassTaskType type, int count) {
    AddProgress(static_cast<int>(type), count);
}

void TaskPassManager::UpdateTask101(int propID) {
    AddProgress(propID, 1);
}

// The recorded type is either a TaskPassTaskType value or, from UpdateTask101, a prop id. Progress
// is dropped while the pass is closed; otherwise the event fires even if no quest took the
// progress.
void TaskPassManager::AddProgress(int recordedType, int count) {
    if (!Player().GetTaskPassIsOpen()) return;
    Player().AddTPTaskIDProgress(recordedType, count, affectedTaskIDList);
    FireTaskPassEvent();
}

const TaskPassQuestDataV2* TaskPassManager::GetTaskPassQuestV2(int taskID) {
    const auto* pool = TableOf<DTTaskPassQuestsPoolV2>();
    return pool ? pool->GetQuestByIndex(taskID) : nullptr;
}

// Counts full targets in the progress. With 7 done of a target of 3, a merge quest pays 2 times
// and another quest once; with 2 done, both pay 0 times. The check for a positive target also
// covers a missing quest and prevents a division by zero.
int TaskPassManager::GetTaskPassV2ClaimTimes(int taskID) {
    const TaskPassQuestDataV2* quest = GetTaskPassQuestV2(taskID);
    const int target = quest ? quest->ConditionInt() : 0;
    if (target <= 0 || !Stored().taskIDProgressDic.contains(taskID)) return 0;
    const int times = std::max(Stored().taskIDProgressDic[taskID], 0) / target;
    return quest->IsMergeQuest() ? times : std::min(times, 1);
}

// Works on a copy, so the day's own list keeps its ids and order.
std::vector<int> TaskPassManager::GetAllFinishedDailyTasks() {
    std::vector<int> ids = Record().recentTaskIDList;
    std::erase_if(ids, [](int id) {
        return GetTaskPassV2ClaimTimes(id) < 1 || Contains(Stored().claimedTaskIDList, id);
    });
    return ids;
}

void TaskPassManager::MoveMergeTasksToFront(std::vector<int>& taskIDs) {
    std::stable_partition(taskIDs.begin(), taskIDs.end(), [](int id) {
        const TaskPassQuestDataV2* quest = GetTaskPassQuestV2(id);
        return quest && quest->IsMergeQuest();
    });
}

// Sorts by the least important rule first, as each stable partition keeps the order of the earlier
// ones. Take 1 unfinished, 2 finished, 3 an unfinished merge quest and 4 paid: the steps give 2 4
// 1 3, then 3 2 4 1, then 3 2 1 4.
std::vector<int> TaskPassManager::GetSortedTaskIDs() {
    std::vector<int> ids = Record().recentTaskIDList;
    std::erase_if(ids, [](int id) { return !GetTaskPassQuestV2(id); });
    const auto isPaid = [](int id) { return Contains(Stored().claimedTaskIDList, id); };
    std::stable_partition(ids.begin(), ids.end(),
                          [&](int id) { return isPaid(id) || GetTaskPassV2ClaimTimes(id) > 0; });
    MoveMergeTasksToFront(ids);
    std::stable_partition(ids.begin(), ids.end(), [&](int id) { return !isPaid(id); });
    return ids;
}

// Being in the finished list means at least one payable time, hence an existing quest and a
// positive target. The dereference and the modulo below rely on that.
void TaskPassManager::FinishTargetDailyTaskV2(int taskID) {
    if (!Contains(GetAllFinishedDailyTasks(), taskID)) return;
    const TaskPassQuestDataV2& quest = *GetTaskPassQuestV2(taskID);
    // Must be read before the progress is reduced, which would bring it down to 0.
    const int times = GetTaskPassV2ClaimTimes(taskID);
    PlayerTaskPassData& pass = Stored();
    // A merge quest keeps its remainder and can be claimed again: 7 of 3 pays twice and leaves 1.
    // Other quests are closed for the day through the claimed list.
    if (quest.IsMergeQuest())
        pass.taskIDProgressDic[taskID] %= quest.ConditionInt();
    else
        pass.claimedTaskIDList.push_back(taskID);
    // Adds times, not quests, so a merge quest claimed for 3 times fills the task chest alone.
    pass.todayFinishedTaskNum = AddSaturated(pass.todayFinishedTaskNum, times);
    pass.taskBonusPointV2 =
        AddSaturated(pass.taskBonusPointV2, MultiplySaturated(times, std::max(quest.score_new, 0)));
    Save();
    GameManager::Firebase->RecordMessageByEvent("TaskPass_TaskCompleted");
    FireTaskPassEvent();
    FireTaskPassEvent(TaskPassEventType::TaskPassTaskStateChange);
    // score feeds the pass level and score_new the bonus chest. A quest without score has
    // therefore still counted for both chests above.
    if (quest.score < 1) return;
    MergeItemData points = quest.GetScoreRewardItem();
    points.itemNum = PointsFor(quest, times);
    RewardManager::Instance().AddRewardWithoutAnim(points, "TaskPass_FinishTask");
}

// The bonus is taken on the whole sum, so rounding happens once: 3 times 5 points is 15, and the
// super pass makes it 15 + 8 = 23, not 3 times 7.
int TaskPassManager::PointsFor(const TaskPassQuestDataV2& quest, int times) {
    return WithSuperBonus(MultiplySaturated(times, std::max(quest.score, 0)));
}

// Pays what the player left unclaimed, as points without a reward display. It leaves both daily
// counts alone, so the chests at the end go by what was claimed during the day.
void TaskPassManager::SettleUnclaimedDailyTaskPassScoreV2OnDailyRefresh() {
    int points = 0;
    for (const int id : Stored().recentTaskIDList) {
        const int times = GetTaskPassV2ClaimTimes(id);
        if (times < 1 || Contains(Stored().claimedTaskIDList, id)) continue;
        points = AddSaturated(points, PointsFor(*GetTaskPassQuestV2(id), times));
        // Adding the points may ask for the refresh again, which must find nothing left to pay.
        Stored().claimedTaskIDList.push_back(id);
    }
    if (points > 0) Player().AddTaskPassPoint(points);
    PayUnopenedChests();
}

// ---- Daily chests

void TaskPassManager::PayUnopenedChests() {
    // The flag is touched only when the chest is full, and is set before the credit, so a second
    // call finds it paid. The bonus chest below follows the same pattern.
    const bool hasTaskChest = Stored().todayFinishedTaskNum >= QuestsForChest;
    if (hasTaskChest && !std::exchange(Stored().todayClaimedTaskChest, true))
        CreditQuietly(DailyTaskProgressRewardMIDList(), "TaskProgressChest");
    const bool hasBonusChest = Stored().taskBonusPointV2 >= GetBonusPointThreshold();
    if (hasBonusChest && !std::exchange(Stored().todayClaimedBonusPointChestV2, true))
        CreditQuietly(GetBonusPointChestRewardList(), "TaskPassV2_BonusPoint");
}

bool TaskPassManager::CanClaimTaskProgressChestReward() {
    return !Record().todayClaimedTaskChest && Record().todayFinishedTaskNum >= QuestsForChest;
}

// Queues the chest's content and registers an action that queues the same content once more under
// its own source name. The claim is saved first, so the chest counts as opened before any reward
// moves.
bool TaskPassManager::ClaimTaskProgressChestReward() {
    if (!CanClaimTaskProgressChestReward()) return false;
    Stored().todayClaimedTaskChest = true;
    Save();
    pendingChestFlySource = TaskPassChestFlySource::DailyTaskProgress;
    RewardManager& rewards = RewardManager::Instance();
    rewards.AddNeedGetReward(DailyTaskProgressRewardMIDList(), "TaskProgressChest");
    rewards.RegisterDoubleRewardAction([] {
        RewardManager::Instance().AddNeedGetReward(DailyTaskProgressRewardMIDList(),
                                                   "TaskProgressChest_AdsDouble");
    });
    FireTaskPassEvent();
    return true;
}

// Uses the pool's total of bonus points, or 9 if there is no pool or its total is below 1. The
// threshold is thus at least 1, and a day with no points cannot open the chest.
int TaskPassManager::GetBonusPointThreshold() {
    constexpr int WithoutPool = 9;
    const auto* pool = TableOf<DTTaskPassQuestsPoolV2>();
    const int sum = pool ? pool->GetTotalScoreNew() : 0;
    return sum >= 1 ? sum : WithoutPool;
}

// Record comes first on purpose: the refresh it may run has to be over before Stored is read for
// the points.
bool TaskPassManager::CanClaimBonusPointReward() {
    return !Record().todayClaimedBonusPointChestV2 &&
           Stored().taskBonusPointV2 >= GetBonusPointThreshold();
}

// Asking for the list also fills the cache that is queued below. An empty list refuses the claim
// and leaves the chest unopened.
bool TaskPassManager::ClaimBonusPointReward() {
    if (!CanClaimBonusPointReward() || GetBonusPointChestRewardList().empty()) return false;
    Stored().todayClaimedBonusPointChestV2 = true;
    Save();
    pendingChestFlySource = TaskPassChestFlySource::BonusPointV2;
    RewardManager::Instance().AddNeedGetReward(bonusPointChestRewards, "TaskPassV2_BonusPoint");
    return true;
}

const Items& TaskPassManager::GetBonusPointChestRewardList() {
    if (bonusPointChestRewards.empty()) RefreshBonusPointChestRewardCache();
    return bonusPointChestRewards;
}

// The content depends on the level at this moment and then stays until the next refresh or reset.
// An empty result is looked up again by the next GetBonusPointChestRewardList.
void TaskPassManager::RefreshBonusPointChestRewardCache() {
    const auto* pool = TableOf<DTTaskPassQuestsPoolV2>();
    bonusPointChestRewards =
        pool ? pool->GetBonusPointChestRewardList(Stored().taskPassLevel) : Items();
}

TaskPassManager::TaskPassChestFlySource TaskPassManager::ConsumePendingChestFlySource() {
    return std::exchange(pendingChestFlySource, TaskPassChestFlySource::DailyTaskProgress);
}

// ---- Levels

const TaskPassLevelData* TaskPassManager::GetLevelData(int level) {
    return TableOf<DTTaskPassLevel>()->GetTaskPassLevelData(Player().GetTaskPassRewardGroupID(),
                                                            level);
}

const TaskPassLevelData* TaskPassManager::GetEndlessLevelData() {
    return TableOf<DTTaskPassLevel>()->GetFirstEndlessTaskPassLevelData(
        Player().GetTaskPassRewardGroupID());
}

// Finds the first endless level whose premium half is unclaimed, looking one level beyond the
// present one. With the first endless level at 31 and the player at 33, claims of 31 and 32 give
// 33; once 33 is claimed too, 34 is shown as the next. Below level 30 the loop does not start and
// the first row is returned.
const TaskPassLevelData* TaskPassManager::GetNextEndlessLevelData() {
    const TaskPassLevelData* first = GetEndlessLevelData();
    if (!first) return nullptr;
    for (int level = first->level; level - 1 <= Record().taskPassLevel; ++level)
        if (!Player().GetTargetTPPremiuimLevelRewardClaimed(level)) return GetLevelData(level);
    return first;
}

// Level 0 can be claimed from the start. The premium half also needs the bought pass.
bool TaskPassManager::CanClaimLevelReward(int level, bool premium) {
    if (level < 0 || level > Record().taskPassLevel) return false;
    if (!premium) return !Player().GetTargetTPLevelRewardClaimed(level);
    return Record().hasPurchaseBP && !Player().GetTargetTPPremiuimLevelRewardClaimed(level);
}

// Marks the chosen half before crediting it, so anything that asks during the credit already sees
// it as claimed.
bool TaskPassManager::ClaimLevelReward(int level, bool premium) {
    const TaskPassLevelData* row = GetLevelData(level);
    if (!row || !CanClaimLevelReward(level, premium)) return false;
    if (premium) {
        Player().SetTPPremiumRewardIsClaimed(level);
        RewardManager::Instance().AddRewardsWithoutAnim(row->PremiumRewardItemDataList(),
                                                        "TaskPass_Right");
    } else {
        Player().SetTPRewardIsClaimed(level);
        RewardManager::Instance().AddRewardsWithoutAnim(row->RewardItemDataList(), "TaskPass_Left");
    }
    Player().SyncAllItemData();
    FireTaskPassEvent();
    GameManager::Event->Fire(ExpNumRefreshEventArgs{});
    return true;
}

// Needs the super pass, unlike the premium halves in CanClaimLevelReward. Each reached level is
// marked in both lists and queued by itself, and one event follows for them all.
bool TaskPassManager::ClaimFirstEndlessChestReward() {
    const TaskPassLevelData* first = GetEndlessLevelData();
    if (!first || !Record().hasPurchaseSuperBP) return false;
    bool hasClaimed = false;
    for (int level = first->level; level <= Record().taskPassLevel; ++level) {
        if (Player().GetTargetTPPremiuimLevelRewardClaimed(level)) continue;
        Player().SetTPRewardIsClaimed(level);
        Player().SetTPPremiumRewardIsClaimed(level);
        RewardManager::Instance().AddNeedGetReward(GetLevelData(level)->PremiumRewardItemDataList(),
                                                   "TaskPass_Endless");
        hasClaimed = true;
    }
    if (hasClaimed) FireTaskPassEvent();
    return hasClaimed;
}

bool TaskPassManager::HasTaskPassUnclaimedReward() {
    // A level may hold nothing: the endless chest has no free half.
    return !GetAllUnclaimedTaskPassRewardList().empty();
}

// Stops at the first level without a row, while the list for a purchase below skips such a level
// and goes on.
Items TaskPassManager::GetAllUnclaimedTaskPassRewardList() {
    Items rewards;
    for (int level = 0; level <= Record().taskPassLevel; ++level) {
        const TaskPassLevelData* row = GetLevelData(level);
        if (!row) break;
        if (CanClaimLevelReward(level, false)) AddAll(rewards, row->RewardItemDataList());
        if (CanClaimLevelReward(level, true)) AddAll(rewards, row->PremiumRewardItemDataList());
    }
    return rewards;
}

// Shows what a purchase would unlock at once, up to the present level. It is empty for those who
// already own the pass.
Items TaskPassManager::GetTaskPassAllPremiumRewardListIfBuyBP() {
    Items rewards;
    if (Record().hasPurchaseBP) return rewards;
    for (int level = 0; level <= Record().taskPassLevel; ++level)
        if (const auto* row = GetLevelData(level))
            AddAll(rewards, row->PremiumRewardItemDataList());
    return rewards;
}

// AddOnce keeps levels that were claimed singly from entering the list twice. The premium halves
// are marked only for owners, so a later purchase can still pay them.
void TaskPassManager::ClaimAllTaskPassUnclaimedReward() {
    for (int level = 0; level <= Record().taskPassLevel; ++level)
        AddOnce(Stored().claimedTPLevelRewardList, level);
    if (Record().hasPurchaseBP) ClaimAllTaskPassPremiumReward();
    Save();
}

// Does not check for a purchase itself; that is left to the caller.
void TaskPassManager::ClaimAllTaskPassPremiumReward() {
    for (int level = 0; level <= Record().taskPassLevel; ++level)
        AddOnce(Stored().claimedTPPremiumRewardList, level);
    Save();
}

// Counts halves, so one level can add 2. The free half of an endless level is left out because it
// holds nothing.
int TaskPassManager::GetAllTaskPassUnclaimedRewardCount() {
    int count = 0;
    for (int level = 0; level <= Record().taskPassLevel; ++level) {
        const TaskPassLevelData* row = GetLevelData(level);
        if (row && row->isEndlessChest < 1 && CanClaimLevelReward(level, false)) ++count;
        if (CanClaimLevelReward(level, true)) ++count;
    }
    return count;
}

// A quest counts once however often it pays. Two finished quests, a full task chest and both
// halves of one level make 2 + 1 + 2 = 5.
int TaskPassManager::GetWaitingCount() {
    const int quests = static_cast<int>(GetAllFinishedDailyTasks().size());
    return quests + (CanClaimTaskProgressChestReward() ? 1 : 0) +
           GetAllTaskPassUnclaimedRewardCount();
}
