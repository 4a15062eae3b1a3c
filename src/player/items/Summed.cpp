/*
 * Merges items that IsSameTypeWith holds equal by adding up their numbers: 2, 5 and 3, with the
 * first and last alike, become 5 and 5.
 */
#include "player/items/Summed.h"

#include <algorithm>

#include "engine/base/Numbers.h"

std::vector<MergeItemData> Summed(const std::vector<MergeItemData>& items) {
    std::vector<MergeItemData> sums;
    for (const MergeItemData& item : items) {
        const auto same =
            std::ranges::find_if(sums, [&](auto& sum) { return sum.IsSameTypeWith(item); });
        if (same == sums.end())
            sums.push_back(item);
        else
            same->itemNum = AddSaturated(same->itemNum, item.itemNum);
    }
    return sums;
}
