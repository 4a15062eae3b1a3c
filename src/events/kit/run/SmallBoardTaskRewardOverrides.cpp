/*
 * Picks the prop and the number that an order pays from a merge chain whose levels count from 1.
 */
#include "events/kit/run/SmallBoardTaskRewardOverrides.h"

#include "events/wish/DTWishActivity.h"

MergeItemData SmallBoardTaskRewardOverrides::GetReward(int count,
                                                       const WishActivityItemOverride* fewer,
                                                       const std::vector<int>& mergeRoute,
                                                       MergeItemDataType itemType) {
    if (mergeRoute.empty()) return {};
    // On a chain of five, level 3 with number 2 gives two of mergeRoute[2]; level 6 falls back to
    // the first prop.
    const bool fits = fewer && fewer->newItemNum >= 1 && fewer->newItemLevel >= 1 &&
                      fewer->newItemLevel <= std::ssize(mergeRoute);
    return fits ? MergeItemData(itemType, mergeRoute[fewer->newItemLevel - 1], fewer->newItemNum)
                : MergeItemData(itemType, mergeRoute.front(), count);
}
