/*
 * Turns the strings of a table row into a wheel when it is first asked for, and works out the
 * chances of the next draw. Reading renumbers the prizes from table order into slots, ordinary
 * ones first, and indexMap keeps the way from one numbering to the other. The chances need both:
 * the claimed mask has one bit per slot, while groups and results run in table order.
 */
#include "events/wheel/LotteryWheelRewardPool.h"

#include <algorithm>
#include <bit>
#include <cstdint>
#include <numeric>

#include "framework/core/Log.h"
#include "framework/util/Split.h"
#include "tables/items/LazyItems.h"
#include "tables/reading/Cells.h"

namespace {
constexpr int SlotCount = LotteryWheelPrizes::SlotCount;
constexpr const char* RowName = "LotteryWheelRewardPool";

std::vector<LotteryWheelGroup> ReadGroups(const LotteryWheelRewardPool& row) {
    std::vector<LotteryWheelGroup> groups;
    for (const auto& text : Split(row.groupsString, ';')) {
        // A third '|' alone marks the critical group; the value behind it is not used. "4|10|20"
        // is an ordinary group and "1|5|50|1" a critical one.
        for (const auto& numbers : Cells::Rows(text, 3, {RowName, row.poolID, "groupsString"}))
            groups.push_back(
                {numbers[0], numbers[1], numbers[2], std::ranges::count(text, '|') > 2});
    }
    return groups;
}

bool CoverTheWheel(const std::vector<LotteryWheelGroup>& groups) {
    // Wide enough that large sizes from the table cannot overflow the sum before it is compared
    // with twelve.
    std::int64_t size = 0;
    for (const LotteryWheelGroup& group : groups) {
        if (group.groupSize < 1) return false;
        size += group.groupSize;
    }
    return size == SlotCount && std::ranges::count(groups, true, &LotteryWheelGroup::crit) == 1;
}

std::optional<LotteryWheelPrizes> ReadPrizes(const LotteryWheelRewardPool& row) {
    const std::vector<MergeItemData> listed = ItemsOf(row.rewardsString);
    const auto places = Cells::Ints(row.positionString, {RowName, row.poolID, "positionString"});
    LotteryWheelPrizes prizes{.indexMap = std::vector<int>(SlotCount),
                              .originalGroups = ReadGroups(row)};
    if (listed.size() != SlotCount || places.size() != SlotCount ||
        !CoverTheWheel(prizes.originalGroups)) {
        Log::Error("{0} {1} needs twelve prizes and one critical group", RowName, row.poolID);
        return std::nullopt;
    }

    // The first pass numbers the ordinary prizes and the second the critical ones, while position
    // walks the whole table both times. With groups of 4, 1 (critical) and 7, positions 0 to 3
    // become slots 0 to 3, positions 5 to 11 become slots 4 to 10, and position 4 becomes slot 11,
    // so critIndexBit is 1 << 11.
    for (const bool critical : {false, true}) {
        int position = 0;
        for (const LotteryWheelGroup& group : prizes.originalGroups) {
            for (int i = 0; i < group.groupSize; ++i, ++position) {
                if (group.crit != critical) continue;
                const int slot = static_cast<int>(prizes.rewards.size());
                prizes.indexMap[position] = slot;
                prizes.rewards.push_back(listed[position]);
                prizes.positionDic.push_back(places[position]);
                if (critical) prizes.critIndexBit |= 1 << slot;
            }
        }
    }
    return prizes;
}
}  // namespace

const LotteryWheelPrizes* LotteryWheelRewardPool::Prizes() const {
    // Marked as read before reading, so a bad row is not parsed again. The returned pointer leads
    // into this row and is valid only as long as the row is.
    if (!std::exchange(isRead, true)) prizes = ReadPrizes(*this);
    return prizes ? &*prizes : nullptr;
}

LotteryWheelPrizes::Chances LotteryWheelPrizes::Probabilities(int claimedMask) const {
    const int claimedCount = std::popcount(static_cast<unsigned>(claimedMask));
    Chances chances{};
    int position = 0;
    for (const LotteryWheelGroup& group : originalGroups) {
        // Only the number of claimed slots counts, not which ones. With groups of 4, 1 and 7 and
        // four slots claimed, 4 <= 4 < 5 favours the second group; with all twelve claimed no
        // group is favoured.
        const bool isFavoured =
            position <= claimedCount && claimedCount < position + group.groupSize;
        for (int i = 0; i < group.groupSize; ++i, ++position) {
            if ((claimedMask >> indexMap[position] & 1) == 0)
                chances[position] = std::max(isFavoured ? group.highWeight : group.normalWeight, 0);
        }
    }
    const double sum = std::accumulate(chances.begin(), chances.end(), 0.0);
    // When every slot is claimed or every open weight is zero, the chances stay at zero instead of
    // being divided by zero.
    if (sum > 0)
        for (double& chance : chances) chance /= sum;
    return chances;
}
