/*
 * Picks the table row that sets an air drop's starting energy and its milestones.
 * GetActivityConfigAccordingToPlayerData turns the player's orders and activity level into a task
 * id and a tier, and passes both to GetActivityConfigRow; GetActivityConfigRowByConfigId finds a
 * row by its id instead. Both searches use the list of the player's present scheme and return
 * pointers into the table, which last no longer than its rows do.
 */
#include "events/airdrop/DTAirDropActivity.h"

#include <algorithm>

#include "events/kit/draws/TableRows.h"
#include "framework/core/Log.h"
#include "merge/orders/MergeTaskComponent.h"
#include "services/experiments/ABTestManager.h"
#include "services/experiments/PlayerActivityLevelModel.h"

// Any tier other than 1 or 2 gets the third milestone, even one out of range.
AirDropMilestone AirDropActivityConfigRow::Milestone(int tier) const {
    if (tier == 1) return {milestone1Point, milestone1RewardPool, milestone1RandomCount};
    if (tier == 2) return {milestone2Point, milestone2RewardPool, milestone2RandomCount};
    return {milestone3Point, milestone3RewardPool, milestone3RandomCount};
}

// A level exactly on a threshold belongs to the tier above it.
int DTAirDropActivity::GetActivityLevelTierIndex(float activityLevel) {
    if (activityLevel < PlayerActivityLevelModel::IAP_ACTIVITY_LEVEL_LOW_THRESHOLD) return 1;
    return activityLevel < PlayerActivityLevelModel::IAP_ACTIVITY_LEVEL_HIGH_THRESHOLD ? 2 : 3;
}

// With orders 1012 and 1015 open this gives 1012; with none open and 1003 and 1007 finished, 1007;
// with neither, 1000.
int DTAirDropActivity::GetRecentMergeTaskIdForConfig() {
    constexpr int beforeAllOrders = 1000;
    const std::vector<int>& current = GameManager::MergeTask->GetCurrentMergeTaskIds();
    if (!current.empty()) return std::ranges::min(current);
    int last = 0;
    for (int id : GameManager::MergeTask->GetFinishedMergeTaskIds()) last = std::max(last, id);
    return last > 0 ? last : beforeAllOrders;
}

const std::vector<AirDropActivityConfigRow>& DTAirDropActivity::AirDropActivityConfigRows() const {
    return ABTestManager::PlayerIsIAPScheme() ? airDropActivityConfigRows_IAP
                                              : airDropActivityConfigRows;
}

const AirDropActivityConfigRow* DTAirDropActivity::GetActivityConfigRow(
    int recentTaskID, int activityLevelTier) const {
    const auto& rows = AirDropActivityConfigRows();
    if (rows.empty()) {
        Log::Error("DTAirDropActivity: airDropActivityConfigRows (current IAP scheme) is empty");
        return nullptr;
    }
    // Row order matters: a row for tier 0 that stands before one for the exact tier wins if both
    // cover the task id.
    for (const AirDropActivityConfigRow& row : rows) {
        const bool fitsTier =
            row.activityLevelTier == activityLevelTier || row.activityLevelTier == 0;
        if (fitsTier && row.startTaskID <= recentTaskID && recentTaskID <= row.endTaskID)
            return &row;
    }
    Log::Warning("DTAirDropActivity: no row for taskID={0} tier={1}, use last row", recentTaskID,
                 activityLevelTier);
    return &rows.back();
}

const AirDropActivityConfigRow* DTAirDropActivity::GetActivityConfigAccordingToPlayerData() const {
    const float activity = PlayerActivityLevelModel::Instance().GetActivityLevel();
    return GetActivityConfigRow(GetRecentMergeTaskIdForConfig(),
                                GetActivityLevelTierIndex(activity));
}

const AirDropActivityConfigRow* DTAirDropActivity::GetActivityConfigRowByConfigId(
    int configId) const {
    const auto& rows = AirDropActivityConfigRows();
    // An id of 0 or below gives null without a log entry. Unlike the search by task, an unknown id
    // does not fall back to the last row.
    if (configId <= 0 || rows.empty()) return nullptr;
    const auto* row = RowWithId(rows, &AirDropActivityConfigRow::configID, configId);
    if (!row) Log::Warning("DTAirDropActivity: no row for configID={0}", configId);
    return row;
}
