/*
 * Credits rewards to the player and, apart from that, queues them to be shown later.
 * AddNeedGetReward does both, crediting first, while the AddRewardWithoutAnim family only credits.
 * Crediting runs through SaveRewardData, which hands the item to the first fitting entry of
 * CreditEffects() and then tells the RewardCredited() listeners. The queue, needGetRewardsList,
 * therefore holds pictures of rewards already given, and clearing it takes nothing from the
 * player.
 */
#include "engine/base/Listeners.h"
#include "engine/base/Numbers.h"
#include "framework/core/Log.h"
#include "player/fronts/PackageRecords.h"
#include "rewards/CreditEffects.h"
#include "rewards/RewardManager.h"

void RewardManager::AddNeedGetReward(const std::vector<MergeItemData>& rewards,
                                     const std::string& source) {
    for (auto& reward : std::vector(rewards))  // crediting may change the caller's list
        Safely("reward " + reward.ToString(), [&] { AddNeedGetReward(reward, source); });
}

void RewardManager::AddNeedGetReward(const MergeItemData& reward, const std::string& source) {
    if (reward.itemNum == 0) return;
    // The reference may point into data that crediting changes, so the copy keeps the queued item
    // equal to the credited one.
    const MergeItemData copy = reward;
    SaveRewardData(copy, source, false);
    AddAlreadyGrantedRewardPresentation(copy);
}

void RewardManager::AddNeedGetReward(ProductNameType product) {
    AddNeedGetReward(PackageRecords::Get().GetRewards(product), "IAP");
}

void RewardManager::AddRewardsWithoutAnim(const std::vector<MergeItemData>& rewards,
                                          const std::string& source) {
    for (auto& reward : std::vector(rewards))
        Safely("reward " + reward.ToString(), [&] { AddRewardWithoutAnim(reward, source); });
}

void RewardManager::AddRewardWithoutAnim(const MergeItemData& reward, const std::string& source) {
    SaveRewardData(reward, source, false);
}

void RewardManager::AddRewardWithoutAnim(const MergeItemData& reward, const std::string& source,
                                         bool isSyncData) {
    SaveRewardData(reward, source, isSyncData);
}

void RewardManager::AddAlreadyGrantedRewardPresentation(const MergeItemData& reward) {
    if (reward.itemNum <= 0 || reward.IsIAPKey()) return;
    if (!reward.IsMergeProp()) {
        // Items of one type share an entry: 5 coins queued and 3 more make one entry of 8. Merge
        // props skip this and get an entry each.
        for (auto& queued : needGetRewardsList) {
            if (!queued.IsSameTypeWith(reward)) continue;
            queued.itemNum = AddSaturated(queued.itemNum, reward.itemNum);
            return;
        }
    }
    needGetRewardsList.push_back(reward);
}

void RewardManager::SaveRewardData(const MergeItemData& reward, const std::string& source,
                                   bool isSyncData) {
    for (auto& effect : CreditEffects()) {
        if (!effect.fits(reward)) continue;
        // A fitting entry without a credit function ends the search quietly: no error is logged
        // and no listener is told.
        if (!effect.credit) return;
        effect.credit(reward, source, isSyncData);
        return RewardCredited()(reward, source);
    }
    Log::Error("No feature credits the item {0}|{1} from {2}.", static_cast<int>(reward.itemType),
               reward.itemID, source);
}

Listeners<const MergeItemData&, const std::string&>& RewardCredited() {
    static Listeners<const MergeItemData&, const std::string&> listeners;
    return listeners;
}
