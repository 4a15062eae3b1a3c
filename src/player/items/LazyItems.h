// The items of a table's cell, read when they are first asked for.
//
//   const std::vector<MergeItemData>& RewardList() const { return rewards.Of(rewardString); }
//   private: LazyItems rewards;
#pragma once

#include <string>
#include <vector>

#include "player/items/MergeItemData.h"

class LazyItems {
public:
    const std::vector<MergeItemData>& Of(const std::string& cell) const {
        if (items.empty()) MergeItemData::ParseMergeItemDataList(cell, items);
        return items;
    }

private:
    mutable std::vector<MergeItemData> items;
};
