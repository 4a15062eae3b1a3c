// Turns a milestone's pool (PropPool.h) into props as items.
#pragma once

#include <string>
#include <vector>

#include "tables/items/MergeItemData.h"

namespace AirDropActivityRewardPoolUtil {

std::vector<MergeItemData> RollRewardsFromPool(const std::string& pool, int count);
// Each prop once.
std::vector<MergeItemData> GetPreviewRewardItemsFromPool(const std::string& pool);

}  // namespace AirDropActivityRewardPoolUtil
