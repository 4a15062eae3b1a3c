/*
 * Keeps the player's progress through the tombola: the period, the level, the tokens, the claimed
 * slots and two rows of tasks. StartActivity picks a config and resets the data, UpdateTask turns
 * progress into tokens, Gacha spends a token on a prize, and EndActivity sets the level to -1. A
 * critical prize completes the level and clears the claimed slots. Screens and entrances learn of
 * changes through the status and token events.
 */
#include "events/wheel/LotteryWheelModel.h"

#include <algorithm>

#include "engine/base/Chance.h"
#include "engine/base/Numbers.h"
#include "events/kit/ProgressReport.h"
#include "events/kit/draws/Odds.h"
#include "events/kit/draws/TableRows.h"
#include "framework/core/TimeUtil.h"
#include "framework/events/CommonEventType.h"
#include "framework/events/EventComponent.h"
#include "map/top/MapTopPopupBannerManager.h"
#include "player/WrongClock.h"
#include "player/saves/RepairBounds.h"
#include "rewards/RewardManager.h"
#include "services/experiments/ABTestManager.h"
#include "tables/tiers/DTPlayerActivityTier.h"

namespace {
constexpr int SlotCount = LotteryWheelPrizes::SlotCount;
constexpr int MostTasks = 58;  // of both pools; the pool that passes this earns no more
}  // namespace

void LotteryWheelModel::Repair(LotteryWheelModelData& data) const {
    // -1 stands for an ended wheel and LevelCount for one with its levels all completed, so both
    // limits are valid values.
    data.level = std::clamp(data.level, -1, LevelCount);
    // The last slot is always a critical one, and those are never kept as claimed.
    data.currentPoolRewardStatus &= (1 << (SlotCount - 1)) - 1;
    ClampAtZero({&data.tokenNum, &data.task1Progress, &data.task2Progress, &data.task1Index,
                 &data.task2Index});
}

// ---- Periods

const LotteryWheelSchedule* LotteryWheelModel::Schedule() const {
    const DTLotteryWheel& table = DTLotteryWheel::Get();
    const LotteryWheelSchedule* own = table.GetLotteryWheelSchedule(Data.recentScheduleID);
    // Row 1 stands in when the player has had no period or its row has left the table.
    return own ? own : table.GetLotteryWheelSchedule(1);
}

const LotteryWheelConfig* LotteryWheelModel::Config() const {
    return DTLotteryWheel::Get().GetLotteryWheelConfig(
        Data.recentConfigID == 0 ? 1 : Data.recentConfigID);
}

std::int64_t LotteryWheelModel::EndTime() const {
    const LotteryWheelSchedule* schedule = Schedule();
    // Without a schedule the end is 0, so IsScheduleOver treats the period as past.
    return schedule ? schedule->EndMomentTimeStamp() : 0;
}

bool LotteryWheelModel::IsScheduleOver() const {
    return EndTime() < TimeUtil::GetRecentTimeStampInSeconds();
}

int LotteryWheelModel::GetEffectiveActivityRewardConfigIndex() const {
    // The set stored at the start wins, so a change of test group does not alter the rewards of a
    // running wheel. Without a stored one, an ended wheel previews the present group's set and a
    // running one uses 0.
    if (Data.activityRewardConfigIndex >= 0) return Data.activityRewardConfigIndex;
    return Ended() ? ABTestManager::GetActivityRewardConfigDictionaryIndex() : 0;
}

void LotteryWheelModel::StartActivity() {
    const DTLotteryWheel& table = DTLotteryWheel::Get();
    const LotteryWheelSchedule* schedule = table.GetCurrentSchedule();
    // IDs must rise: after period 4, neither 4 nor 3 can start. This keeps an ended period from
    // being started again.
    if (!schedule || schedule->scheduleID <= Data.recentScheduleID) return;
    const int rewardSet = ABTestManager::GetActivityRewardConfigDictionaryIndex();
    const int configID = ConfigOfTier(&PlayerActivityTier::LotteryWheelConfigDictionary,
                                      schedule->ConfigIndexInPlayerTier(), rewardSet);
    // Checked before the data is replaced, so an incomplete table leaves the old progress
    // untouched.
    if (!table.IsPlayable(configID)) return;

    // Wipes the old tokens, tasks and claimed slots together. What must survive has to be set
    // again below.
    Data = {};
    Data.recentScheduleID = schedule->scheduleID;
    Data.recentConfigID = configID;
    Data.activityRewardConfigIndex = rewardSet;
    Data.tokenNum = 1;
    StartPackPeriod();
    TryChangePackLevel(0);
    ClearCache();
    // Saved before the event, so listeners see the finished state.
    SaveToLocal();
    GameManager::Event->Fire(CommonEventType::LotteryWheelStatusChange);
    ReportWithWave("Wheel_Open", "SingleWave");
}

// recentScheduleID is kept, which is what stops StartActivity from opening the same period again.
void LotteryWheelModel::EndActivity() {
    Data.level = -1;
    SettlePack();
    SaveToLocal();
    GameManager::Event->Fire(CommonEventType::LotteryWheelStatusChange);
}

void LotteryWheelModel::TryFixStaleScheduleAfterUnifiedScheduleTable() {
    const auto* own = DTLotteryWheel::Get().GetLotteryWheelSchedule(Data.recentScheduleID);
    // Worked out before EndActivity, since the answer decides both whether to end and whether to
    // forget the period.
    const bool wasWrongClock = WrongClock::HasOpened(own);
    if (!Ended() && (!own || wasWrongClock)) EndActivity();
    if (wasWrongClock) {
        Data.recentScheduleID = 0;  // for the period of the right date to begin
        SaveToLocal();
    }
}

// ---- The wheel

void LotteryWheelModel::AddTokens(int count) {
    // Also takes negative counts, as Gacha does with -1; a huge sum stops at the limit instead of
    // wrapping round.
    Change(Data.tokenNum, AddSaturated(Data.tokenNum, count));
    GameManager::Event->Fire(CommonEventType::LotteryWheelTokenNumChange);
}

const LotteryWheelPrizes* LotteryWheelModel::RewardPool() const {
    const LotteryWheelConfig* config = Config();
    if (!config || Data.level < 0) return nullptr;
    const std::vector<int> pools = config->RewardPools();
    const auto* row = DTLotteryWheel::Get().GetLotteryWheelRewardPool(
        Data.level < std::ssize(pools) ? pools[Data.level] : 1);
    return row ? row->Prizes() : nullptr;
}

LotteryWheelPrizes::Chances LotteryWheelModel::GetProbabilities() const {
    const LotteryWheelPrizes* prizes = RewardPool();
    if (!prizes) return {};
    // The whole chance sits on slot 0, matching DrawSlot, which returns 0 in the same case.
    if (FirstStrike()) return {1};
    const auto inTableOrder = prizes->Probabilities(Data.currentPoolRewardStatus);
    LotteryWheelPrizes::Chances bySlot{};
    // The table's order differs from the order on the wheel: if indexMap[0] is 4, the first chance
    // belongs to slot 4. DrawSlot uses the same map, so the chances shown are those drawn from.
    for (int i = 0; i < SlotCount; ++i) bySlot[prizes->indexMap[i]] = inTableOrder[i];
    return bySlot;
}

int LotteryWheelModel::DrawSlot(const LotteryWheelPrizes& prizes) const {
    if (FirstStrike()) return 0;
    const int position =
        Odds::Pick(prizes.Probabilities(Data.currentPoolRewardStatus), Chance::Unit());
    // Without any weight left it is the last slot, which is critical and so never claimed.
    return position == Odds::Nothing ? SlotCount - 1 : prizes.indexMap[position];
}

std::optional<LotteryWheelModel::Draw> LotteryWheelModel::Gacha() {
    const LotteryWheelPrizes* prizes = RewardPool();
    if (!prizes || Data.tokenNum < 1) return std::nullopt;
    const int slot = DrawSlot(*prizes);
    const Draw draw{slot, prizes->positionDic[slot], prizes->IsCritical(slot)};
    // Must come before CompleteLevel, which clears the bits; marked afterwards, a critical slot
    // would count as claimed on the next level.
    Data.currentPoolRewardStatus |= 1 << slot;
    AddTokens(-1);
    if (draw.isCrit) CompleteLevel();
    // `prizes` was fetched before the level rose, so the reward still comes from the wheel that
    // was spun.
    RewardManager::Instance().AddNeedGetReward(prizes->rewards[slot], "Lottery Wheel");
    return draw;
}

void LotteryWheelModel::CompleteLevel() {
    Data.currentPoolRewardStatus = 0;
    if (++Data.level >= LevelCount) ReportWithWave("Wheel_AllCompleted", "SingleWave");
    // The level has already been raised, so one is taken off: finishing level 2 reports 2, though
    // the level is now 3.
    ReportWithWave("Wheel_StageCompleted", "SingleWave", {{"StageNum", Data.level - 1}});
}

// ---- Tasks

const LotteryWheelTaskPool* LotteryWheelModel::TaskPool(int pool) const {
    const LotteryWheelConfig* config = Config();
    if (!config) return nullptr;
    return DTLotteryWheel::Get().GetLotteryWheelTaskPool(pool == 1 ? config->taskPool1Id
                                                                   : config->taskPool2Id);
}

LotteryWheelModel::TaskState LotteryWheelModel::Task(int pool) const {
    if (pool == 1) return {Data.task1Index, Data.task1Progress};
    return {Data.task2Index, Data.task2Progress};
}

// The first request takes a snapshot, and later ones return it unchanged until RecordTaskProgress
// renews it. A screen can thus compare what it last showed with the present state.
LotteryWheelModel::TaskState LotteryWheelModel::RecordedTask(int pool) {
    auto& recorded = recordedTasks.at(pool - 1);
    if (!recorded) recorded = Task(pool);
    return *recorded;
}

void LotteryWheelModel::RecordTaskProgress() {
    recordedTasks = {Task(1), Task(2)};
}

void LotteryWheelModel::UpdateTask(int taskType, int count) {
    if (Ended()) return;
    bool earned = false;
    // The pools are checked separately, so when both have the same type one count advances both.
    // The event still fires once.
    if (const auto* pool = TaskPool(1); pool && pool->taskPoolType == taskType)
        earned |= AdvanceTask(*pool, Data.task1Index, Data.task1Progress, count);
    if (const auto* pool = TaskPool(2); pool && pool->taskPoolType == taskType)
        earned |= AdvanceTask(*pool, Data.task2Index, Data.task2Progress, count);
    if (earned) GameManager::Event->Fire(CommonEventType::LotteryWheelTokenNumChange);
}

// With requirements 5 and 10, a progress of 3 and a count of 14 give 17. The first task leaves 12,
// the second leaves 2, and two tokens are earned. The caller fires the event.
bool LotteryWheelModel::AdvanceTask(const LotteryWheelTaskPool& pool, int& index, int& progress,
                                    int count) {
    const int firstIndex = index;
    int bannerStart = progress;
    progress = AddSaturated(progress, count);
    while (index < pool.TaskCount() && progress >= pool.Requirement(index)) {
        const int requirement = pool.Requirement(index);
        if (auto* banners = MapTopPopupBannerManager::Instance.Get())
            banners->AddTask({"LotteryWheelMapTopPopupBanner",
                              {pool.taskPoolType, std::exchange(bannerStart, 0), requirement}});
        progress -= requirement;
        ++index;
        Data.tokenNum = AddSaturated(Data.tokenNum, 1);
        // `index` refers to one of the two counters, so the sum already includes this task. The
        // task that brings it to 59 still pays its token, and then the pool jumps to its end and
        // the loop stops.
        if (AddSaturated(Data.task1Index, Data.task2Index) > MostTasks) index = pool.TaskCount();
    }
    SaveToLocal();
    return index != firstIndex;
}
