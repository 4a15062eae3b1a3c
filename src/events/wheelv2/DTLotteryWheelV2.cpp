/*
 * Turns the wheel's table rows into values the event can use: schedules by time, pools with
 * weights and rewards, costs by level and shop groups. A schedule is picked by the present time,
 * while the other rows are looked up by id. Lists are kept as strings in the rows and parsed on
 * request; only a reward pool keeps its parsed result.
 */
#include "events/wheelv2/DTLotteryWheelV2.h"

#include <algorithm>

#include "events/kit/draws/TableRows.h"
#include "events/wheelv2/LotteryWheelV2Logic.h"
#include "framework/core/Log.h"
#include "framework/util/Split.h"
#include "services/experiments/ABTestManager.h"
#include "tables/reading/Cells.h"

namespace {
// An index past the end gives 0 instead of failing, so a list shorter than the levels reads as 0
// there. The index must not be negative.
int EntryAt(const std::vector<int>& entries, int index) {
    return index < std::ssize(entries) ? entries[index] : 0;
}

// Of the rows that fit, the one with the highest scheduleID wins, wherever it stands in the table;
// null when none fits. With 3 and 7 both running, 7 is taken.
template <class Fits>
const LotteryWheelV2Schedule* Latest(const std::vector<LotteryWheelV2Schedule>& rows, Fits fits) {
    const LotteryWheelV2Schedule* latest = nullptr;
    for (const auto& row : rows)
        if (fits(row) && (!latest || row.scheduleID > latest->scheduleID)) latest = &row;
    return latest;
}

// Longer lists pass too, but then each extra reward must be valid as well.
bool FillsAllSlots(const std::vector<MergeItemData>& rewards) {
    return std::ssize(rewards) >= LotteryWheelV2Pool::SlotCount &&
           std::ranges::all_of(rewards, LotteryWheelV2Logic::ValidReward);
}

// Reads a row as a whole or not at all: too few slots, or a reward that can't be paid in either
// list, logs an error and gives no pool. The number of hitWeights is not checked here.
std::optional<LotteryWheelV2Pool> ReadPool(const LotteryWheelV2RewardPool& row) {
    constexpr const char* table = "LotteryWheelV2RewardPool";
    LotteryWheelV2Pool pool;
    MergeItemData::ParseMergeItemDataList(row.rewardsString, pool.rewards);
    MergeItemData::ParseMergeItemDataList(row.paidRewardsString, pool.paidRewards);
    pool.hitWeights = Cells::Ints(row.hitWeightString, {table, row.poolID, "hitWeightString"});
    const auto slots = Cells::Rows(row.weightString, 2, {table, row.poolID, "weightString"});
    // This check must precede the loop below, which indexes slots without looking at their count.
    if (std::ssize(slots) < pool.SlotCount || !FillsAllSlots(pool.rewards) ||
        !FillsAllSlots(pool.paidRewards)) {
        Log::Error("{0} {1} needs eight slots with rewards that the wheel can pay", table,
                   row.poolID);
        return std::nullopt;
    }
    for (int slot = 0; slot < pool.SlotCount; ++slot) {
        pool.weights[slot] = slots[slot][0];
        // The second cell marks a critical slot, kept as one bit for each slot: slots 0 and 3 give
        // 1 + 8 = 9. Rows beyond SlotCount are ignored.
        if (slots[slot][1] == 1) pool.criticalMask |= 1 << slot;
    }
    return pool;
}
}  // namespace

std::int64_t LotteryWheelV2Schedule::PreviewStartTimestamp() const {
    // Without a preview day the preview starts with the event itself, which leaves a window of no
    // length before it.
    return previewStartDay.empty() ? StartTimestamp() : preview.BeginOf(previewStartDay);
}

int LotteryWheelV2Schedule::ConfigIndexInPlayerTier() const {
    return ABTestManager::PlayerIsIAPScheme() ? configIndexInPlayerTier_IAP
                                              : configIndexInPlayerTier;
}

int LotteryWheelV2Config::RewardPoolAt(int configLevel) const {
    const CellPlace place{"LotteryWheelV2Config", configID, "rewardPoolsString"};
    return EntryAt(Cells::Ints(rewardPoolsString, place), configLevel);
}

int LotteryWheelV2Config::TokenCostAt(int configLevel) const {
    const CellPlace place{"LotteryWheelV2Config", configID, "tokenCostsString"};
    return EntryAt(Cells::Ints(tokenCostsString, place), configLevel);
}

const LotteryWheelV2Pool* LotteryWheelV2RewardPool::Pool() const {
    // The flag is set before the result is known, so a bad row is parsed and logged only once and
    // gives null from then on. The pointer leads into this row and lives no longer than it does.
    if (!std::exchange(isRead, true)) pool = ReadPool(*this);
    return pool ? &*pool : nullptr;
}

std::vector<std::vector<int>> LotteryWheelV2Shop::Groups() const {
    std::vector<std::vector<int>> groups;
    if (groupsString.empty()) return groups;
    // Semicolons part the stages and bars the goods within one: "1|2;3" gives {1, 2} and {3}.
    for (const auto& stage : Split(groupsString, ';'))
        groups.push_back(Cells::Ints(stage, {"LotteryWheelV2Shop", shopID, "groupsString"}, '|'));
    return groups;
}

std::vector<int> LotteryWheelV2Shop::InfiniteGoodIDs() const {
    return Cells::Ints(infiniteGoodsString, {"LotteryWheelV2Shop", shopID, "infiniteGoodsString"});
}

std::vector<int> LotteryWheelV2Shop::FinalRewardGoodIDs() const {
    const auto groups = Groups();
    std::vector<int> ids;
    // Joins the ids of all groups except the last: {1, 2}, {3} and {4} give 1, 2, 3. Adding to
    // stage, rather than taking 1 from the unsigned size, keeps an empty list from wrapping round.
    for (std::size_t stage = 0; stage + 1 < groups.size(); ++stage)
        ids.insert(ids.end(), groups[stage].begin(), groups[stage].end());
    return ids;
}

const DTLotteryWheelV2& DTLotteryWheelV2::Get() {
    return TableOrEmpty<DTLotteryWheelV2>();
}

const LotteryWheelV2Schedule* DTLotteryWheelV2::GetSchedule(int id) const {
    return RowWithId(lotteryWheelV2Schedules, &LotteryWheelV2Schedule::scheduleID, id);
}

const LotteryWheelV2Config* DTLotteryWheelV2::GetConfig(int id) const {
    return RowWithId(lotteryWheelV2Configs, &LotteryWheelV2Config::configID, id);
}

const LotteryWheelV2RewardPool* DTLotteryWheelV2::GetPool(int id) const {
    return RowWithId(lotteryWheelV2RewardPools, &LotteryWheelV2RewardPool::poolID, id);
}

const LotteryWheelV2Shop* DTLotteryWheelV2::GetShop(int id) const {
    return RowWithId(lotteryWheelV2Shops, &LotteryWheelV2Shop::shopID, id);
}

const LotteryWheelV2SingleGood* DTLotteryWheelV2::GetSingleGood(int id) const {
    return RowWithId(lotteryWheelV2SingleGoods, &LotteryWheelV2SingleGood::goodID, id);
}

const LotteryWheelV2Schedule* DTLotteryWheelV2::GetCurrentSchedule(std::int64_t now) const {
    return Latest(lotteryWheelV2Schedules, [=](const LotteryWheelV2Schedule& row) {
        return DayWindow::Holds(row.StartTimestamp(), row.EndTimestamp(), now);
    });
}

// The preview window ends where the event's own window starts, so a schedule passes from here to
// GetCurrentSchedule at its start.
const LotteryWheelV2Schedule* DTLotteryWheelV2::GetPreviewSchedule(std::int64_t now) const {
    return Latest(lotteryWheelV2Schedules, [=](const LotteryWheelV2Schedule& row) {
        return DayWindow::Holds(row.PreviewStartTimestamp(), row.StartTimestamp(), now);
    });
}
