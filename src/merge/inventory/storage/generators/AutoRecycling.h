// When slots for the highest generators open, the player is given these generators, and what they
// make useless is taken away, wherever it is: lower generators of the same route, and props that
// pay energy or accelerate cards.
#pragma once

#include <vector>

#include "tables/items/MergeItemData.h"

// What became of the props.
struct MergeStorageAutoRecycleInfo {
    std::vector<MergeItemData> recycledLowLevelGenerators;
    std::vector<MergeItemData> upgradedMaxLevelGenerators;  // which of them replaced something
    std::vector<MergeItemData> allMaxLevelGenerators;
    std::vector<MergeItemData> recycledProps;
    int energyNum = 0;  // paid for them
    int accelerateCardNum = 0;
};

// Does nothing while no further slot has opened. See MergeModel::GetNeedShowAutoRecyclePanel.
MergeStorageAutoRecycleInfo AutoRecycleMergeStorage();
