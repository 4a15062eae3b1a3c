// The items of a table's cell: kept once they were asked for, or read anew each time.
//
//   const std::vector<MergeItemData>& RewardList() const { return rewards.Of(rewardString); }
//   private: LazyItems rewards;
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "tables/items/MergeItemData.h"

class LazyItems {
public:
    const std::vector<MergeItemData>& Of(const std::string& cell) const {
        if (items.empty()) MergeItemData::ParseMergeItemDataList(cell, items);
        return items;
    }

private:
    mutable std::vector<MergeItemData> items;
};

inline std::vector<MergeItemData> ItemsOf(std::string_view cell) {
    std::vector<MergeItemData> items;
    MergeItemData::ParseMergeItemDataList(cell, items);
    return items;
}
