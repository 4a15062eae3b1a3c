// Turns a milestone's pool, "prop|weight;prop|weight", into props.
#pragma once

#include <string>
#include <vector>

#include "player/items/MergeItemData.h"
#include "tables/reading/Cells.h"

namespace AirDropActivityRewardPoolUtil {

// Entries that are malformed, or not above 0, are left out.
WeightedIds ParseRewardPool(const std::string& pool);
// Draws among the props that help with the current orders. When none does, or the main board is
// closed, it draws from the whole pool.
std::vector<MergeItemData> RollRewardsFromPool(const std::string& pool, int count);
// Each prop once.
std::vector<MergeItemData> GetPreviewRewardItemsFromPool(const std::string& pool);

}  // namespace AirDropActivityRewardPoolUtil
