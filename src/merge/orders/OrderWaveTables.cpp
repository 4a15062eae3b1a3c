/*
 * Parses a wave's reward text into items anew at each call; single waves switch to the 251208 text
 * under either experiment, while multi-wave rows have one text for everybody.
 */
#include "merge/orders/OrderWaveTables.h"

#include "services/experiments/ABTestManager.h"
#include "tables/items/LazyItems.h"

std::vector<MergeItemData> OrderSingleWaveReward::RewardItemDataList() const {
    const bool isVaried = ABTestManager::RemoteConfig_TaskRewardUse251208Version() > 1 ||
                          ABTestManager::PlayerIsIAPScheme();
    return ItemsOf(isVaried ? reward_251208 : reward);
}

std::vector<MergeItemData> OrderMultiWaveReward::RewardItemDataList() const {
    return ItemsOf(reward);
}
