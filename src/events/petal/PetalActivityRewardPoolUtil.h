// Draws the props in the box of a full round. Props that lead toward what the current orders lack
// are preferred.
#pragma once

#include <string_view>
#include <vector>

namespace PetalActivityRewardPoolUtil {
struct PoolEntry {
    int itemId = 0;  // a prop
    int weight = 0;
    bool operator==(const PoolEntry&) const = default;
};

// "101|30;102|10". Entries that are not two numbers above 0 are dropped.
std::vector<PoolEntry> ParseRewardPool(std::string_view pool);
// The entries that are useful now, or all of them when none is.
std::vector<PoolEntry> BuildFilteredPoolEntries(std::string_view pool);
// `count` prop ids, drawn by weight with replacement; none from an empty pool.
std::vector<int> RollRewardsFromPool(std::string_view pool, int count);
}  // namespace PetalActivityRewardPoolUtil
