// What orders are made of: one kind of prop that is asked for, and the coins that it brings.
#pragma once

#include <string>
#include <vector>

#include "engine/data/Fields.h"
#include "tables/items/MergeItemData.h"
#include "tables/reading/LazyIndex.h"

struct MergeLevelRecipeData {
    int ID = 0;
    std::string Deliverables;  // "101581|1"
    std::string reward;        // "1|1002|10"; may be empty
    int skipForSpecialOrder = 0;
    FIELDS(MergeLevelRecipeData, ID, Deliverables, reward, skipForSpecialOrder)

    MergeItemData DeliverableItemData() const { return MergeItemData(Deliverables); }
    // Nothing for an empty reward.
    MergeItemData RewardItemData() const {
        return reward.empty() ? MergeItemData() : MergeItemData(reward);
    }
};

struct DTMergeLevelRecipe {
    std::vector<MergeLevelRecipeData> mergeLevelRecipeData;
    FIELDS(DTMergeLevelRecipe, mergeLevelRecipeData)

    // None, with a line in the log, when there is none.
    const MergeLevelRecipeData* GetDataRow(int id) const;

private:
    mutable LazyIndex<int> index{"DTMergeLevelRecipe"};
};
