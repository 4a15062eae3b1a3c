/*
 * Parses the reward text of an order wave into items, anew at each call.
 */
#include "merge/orders/DTOrderWaveRewards.h"

#include "services/experiments/ABTestManager.h"

namespace {
std::vector<MergeItemData> ItemsOf(const std::string& text) {
    std::vector<MergeItemData> items;
    MergeItemData::ParseMergeItemDataList(text, items);
    return items;
}
}  // namespace

std::vector<MergeItemData> OrderSingleWaveReward::RewardItemDataList() const {
    // Either condition is enough: a version of 2 or more, or the IAP scheme. Version 1 without
    // that scheme reads the plain reward.
    const bool isVaried = ABTestManager::RemoteConfig_TaskRewardUse251208Version() > 1 ||
                          ABTestManager::PlayerIsIAPScheme();
    return ItemsOf(isVaried ? reward_251208 : reward);
}

std::vector<MergeItemData> OrderMultiWaveReward::RewardItemDataList() const {
    return ItemsOf(reward);
}
