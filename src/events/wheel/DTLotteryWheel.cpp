/*
 * Reads the tombola's table: rows are found by ID or by the present time, and cells that hold
 * lists are turned into numbers. A schedule leads to a config through the player's tier, and the
 * config leads to its reward pools and two task pools. IsPlayable follows those links before a
 * period may start.
 */
#include "events/wheel/DTLotteryWheel.h"

#include <algorithm>

#include "events/kit/draws/TableRows.h"
#include "framework/core/TimeUtil.h"
#include "services/experiments/ABTestManager.h"
#include "tables/reading/Cells.h"

int LotteryWheelSchedule::ConfigIndexInPlayerTier() const {
    return ABTestManager::PlayerIsIAPScheme() ? configIndexInPlayerTier_IAP
                                              : configIndexInPlayerTier;
}

std::vector<int> LotteryWheelSchedule::Packs(bool firstGroup) const {
    return Cells::Ints(firstGroup ? packStringV1 : packStringV2,
                       {"LotteryWheelSchedule", scheduleID, "packString"});
}

std::vector<int> LotteryWheelConfig::RewardPools() const {
    return Cells::Ints(rewardPoolsString, {"LotteryWheelConfig", configID, "rewardPoolsString"});
}

// Parsed on first use and kept in a mutable member, since the counting of tasks asks for it often.
// The reference lives as long as the row.
const std::vector<int>& LotteryWheelTaskPool::Requirements() const {
    if (requirements.empty()) {
        requirements =
            Cells::Ints(taskPoolTaskRequirementsString,
                        {"LotteryWheelTaskPool", taskPoolId, "taskPoolTaskRequirementsString"});
    }
    return requirements;
}

// A cell of 0 or less counts as 1, so a task cannot be finished without progress. A bad index
// gives EndMarker, a number that ordinary progress does not reach.
int LotteryWheelTaskPool::Requirement(int index) const {
    return index >= 0 && index < TaskCount() ? std::max(Requirements()[index], 1) : EndMarker;
}

const DTLotteryWheel& DTLotteryWheel::Get() {
    return TableOrEmpty<DTLotteryWheel>();
}

const LotteryWheelSchedule* DTLotteryWheel::GetLotteryWheelSchedule(int id) const {
    return RowWithId(lotteryWheelSchedules, &LotteryWheelSchedule::scheduleID, id);
}

const LotteryWheelConfig* DTLotteryWheel::GetLotteryWheelConfig(int id) const {
    return RowWithId(lotteryWheelConfigs, &LotteryWheelConfig::configID, id);
}

const LotteryWheelRewardPool* DTLotteryWheel::GetLotteryWheelRewardPool(int id) const {
    return RowWithId(lotteryWheelRewardPools, &LotteryWheelRewardPool::poolID, id);
}

const LotteryWheelTaskPool* DTLotteryWheel::GetLotteryWheelTaskPool(int id) const {
    return RowWithId(lotteryWheelTaskPools, &LotteryWheelTaskPool::taskPoolId, id);
}

const LotteryWheelSchedule* DTLotteryWheel::GetCurrentSchedule() const {
    return DayWindow::First(lotteryWheelSchedules, TimeUtil::GetRecentTimeStampInSeconds(),
                            Edges::None);
}

// StartActivity asks this before it replaces the player's data.
bool DTLotteryWheel::IsPlayable(int configID) const {
    const LotteryWheelConfig* config = GetLotteryWheelConfig(configID);
    if (!config || !GetLotteryWheelTaskPool(config->taskPool1Id) ||
        !GetLotteryWheelTaskPool(config->taskPool2Id))
        return false;
    const std::vector<int> pools = config->RewardPools();
    // all_of is true for an empty list, so the list must be checked for being empty first.
    return !pools.empty() && std::ranges::all_of(pools, [this](int id) {
        const LotteryWheelRewardPool* pool = GetLotteryWheelRewardPool(id);
        return pool && pool->Prizes();
    });
}
