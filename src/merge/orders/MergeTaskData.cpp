/*
 * Works out what an order asks and pays from the texts in its row. The first call to
 * RecipeItemDataList or RewardItemDataList fills both lists in one go, and they are kept in
 * mutable members behind isFilled. ClearRecipeAndRewardCache lowers that flag, so the next call
 * reads the texts again under the experiments then in force; the setter for fake tasks raises it
 * and puts its own lists in their place.
 */
#include "merge/orders/MergeTaskData.h"

#include "framework/core/Log.h"
#include "merge/orders/DTMergeLevelRecipe.h"
#include "merge/orders/DTMergeTaskData.h"
#include "merge/orders/DTMergeTaskGraph.h"
#include "player/fronts/BoardRecords.h"
#include "services/experiments/ABTestManager.h"
#include "tables/DataTableComponent.h"
#include "tables/reading/Cells.h"

FIELDS_OF(MergeTaskData, ID, RecipeIDString, RecipeIDString_Alter, RewardString, RewardString_Alter,
          RewardString_251208, ExpNum, Score, Score2, MurmelCoin, TaskStar, HeadId)

namespace {
// Holds references into the row, not copies, so it must not outlive the order it was made from.
struct Texts {
    const std::string& recipes;
    const std::string& rewards;
};

// The first test that holds wins: the IAP scheme goes before the task variant, and the variant
// before the remote setting. Only the variant changes what is asked; the other two swap the
// rewards alone.
Texts TextsOf(const MergeTaskData& order) {
    if (ABTestManager::PlayerIsIAPScheme())
        return {order.RecipeIDString, order.RewardString_251208};
    if (BoardRecords::Get().GetMainlineTaskVariant() > 1)
        return {order.RecipeIDString_Alter, order.RewardString_Alter};
    if (ABTestManager::RemoteConfig_TaskRewardUse251208Version() > 1)
        return {order.RecipeIDString, order.RewardString_251208};
    return {order.RecipeIDString, order.RewardString};
}

// Coins are the only reward that a recipe may have; any other is logged and left out.
int CoinsOf(const MergeLevelRecipeData& recipe) {
    const MergeItemData reward = recipe.RewardItemData();
    if (reward.IsCoin()) return reward.itemNum;
    if (!recipe.reward.empty())
        Log::Error("Unexpected Recipe RewardItem.ItemType = {0} itemData.itemID = {1}",
                   reward.itemType, reward.itemID);
    return 0;
}
}  // namespace

void MergeTaskData::FillPropIDPropNumFromRecipeIDString() const {
    isFilled = true;
    recipeItems.clear();
    const Texts texts = TextsOf(*this);
    MergeItemData::ParseMergeItemDataList(texts.rewards, rewardItems);

    int coins = 0;
    const auto* recipes = TableOf<DTMergeLevelRecipe>();
    for (auto& entry : Cells::Rows(texts.recipes, 2, {"MergeTaskData", ID, "RecipeIDString"})) {
        const MergeLevelRecipeData* recipe = recipes ? recipes->GetDataRow(entry[0]) : nullptr;
        if (!recipe) continue;
        const MergeItemData asked = recipe->DeliverableItemData();
        // With "4|2" and a recipe that delivers 3 of a prop, one entry of 6 is added, and the
        // recipe's coins count twice as well. Two recipes for the same prop stay two entries.
        recipeItems.push_back(
            {MergeItemDataType::MergeProp, asked.itemID, asked.itemNum * entry[1]});
        coins += CoinsOf(*recipe) * entry[1];
    }
    // These orders pay just what the row lists: neither ExpNum nor the coins summed above are
    // added.
    if (DTMergeTaskData::TaskIsMergeMastersTask(ID)) return;
    // Put in front, so experience is at index 0 and coins at index 1, even when either amount is
    // 0.
    rewardItems.insert(rewardItems.begin(),
                       {{MergeItemDataType::Item, MergeItemData::EXP_ID, ExpNum},
                        MergeItemData::CointItemData(coins)});
}

const std::vector<MergeItemData>& MergeTaskData::RecipeItemDataList() const {
    if (!isFilled) FillPropIDPropNumFromRecipeIDString();
    return recipeItems;
}
const std::vector<MergeItemData>& MergeTaskData::RewardItemDataList() const {
    if (!isFilled) FillPropIDPropNumFromRecipeIDString();
    return rewardItems;
}

void MergeTaskData::ClearRecipeAndRewardCache() const {
    // The lists themselves stay as they are until the next getter refills them in place, so a
    // reference taken earlier will then show the new contents.
    isFilled = false;
}

void MergeTaskData::SetRecipeAndRewardItemDataListForFakeTask(std::vector<MergeItemData> recipe,
                                                              std::vector<MergeItemData> reward) {
    // Keeps the getters from parsing the row's texts over these lists. It holds only until
    // ClearRecipeAndRewardCache is called on this order.
    isFilled = true;
    recipeItems = std::move(recipe);
    rewardItems = std::move(reward);
}

const std::vector<int>& MergeTaskData::PreposeIDList() const {
    // Static because a reference to it is returned and must stay valid after the call.
    static const std::vector<int> none;
    return graph ? graph->GetPreposeIds(ID) : none;
}
