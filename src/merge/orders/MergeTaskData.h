// One order: what a villager asks for, and what it brings.
#pragma once

#include <string>
#include <vector>

#include "engine/data/Fields.h"
#include "tables/items/MergeItemData.h"

struct DTMergeTaskGraph;

struct MergeTaskData {
    int ID = 0;
    std::string RecipeIDString;  // "1|1;4|2": recipes, and how often
    std::string RecipeIDString_Alter;
    std::string RewardString;  // besides experience and the coins of the recipes
    std::string RewardString_Alter;
    std::string RewardString_251208;
    int ExpNum = 0;
    int Score = 0;  // for events that pay for orders
    int Score2 = 0;
    int MurmelCoin = 0;
    int TaskStar = 0;  // not 0: a hard one, which brings better cards
    int HeadId = 0;    // who asks
    HAS_FIELDS

    // Props and how many, one for each recipe.
    const std::vector<MergeItemData>& RecipeItemDataList() const;
    // Experience, coins, then what the row lists.
    const std::vector<MergeItemData>& RewardItemDataList() const;
    // The experiments that choose the row's texts are asked anew at the next look.
    void ClearRecipeAndRewardCache() const;
    // For orders that a feature makes up.
    void SetRecipeAndRewardItemDataListForFakeTask(std::vector<MergeItemData> recipe,
                                                   std::vector<MergeItemData> reward);

    // What must be done before it; nothing for orders outside the main line.
    const std::vector<int>& PreposeIDList() const;
    void BindGraph(const DTMergeTaskGraph* line) const { graph = line; }

private:
    void FillPropIDPropNumFromRecipeIDString() const;

    mutable const DTMergeTaskGraph* graph = nullptr;
    mutable bool isFilled = false;
    mutable std::vector<MergeItemData> recipeItems, rewardItems;
};

// The rows of one asset: a part of the main line.
struct DTMergeTaskDataChunk {
    int chunkIndex = 0;
    int listStartIndex = 0;
    std::vector<MergeTaskData> mergeTaskData;
    FIELDS(DTMergeTaskDataChunk, chunkIndex, listStartIndex, mergeTaskData)
};
