// What an order gives for an event's board: props of the first level, or in their place fewer of a
// higher one.
#pragma once

#include <vector>

#include "tables/items/MergeItemData.h"

struct WishActivityItemOverride;

namespace SmallBoardTaskRewardOverrides {
// An override that is null, or asks for a level that the chain lacks, leaves `count` props of the
// first level.
MergeItemData GetReward(int count, const WishActivityItemOverride* fewer,
                        const std::vector<int>& mergeRoute, MergeItemDataType itemType);
}  // namespace SmallBoardTaskRewardOverrides
