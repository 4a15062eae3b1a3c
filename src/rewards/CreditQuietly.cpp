/*
 * Credits a list without any presentation; the rewards are added first, so that the counter sync
 * and the event come after the new amounts exist.
 */
#include "rewards/CreditQuietly.h"

#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "player/PlayerDataComponent.h"
#include "rewards/RewardManager.h"

void CreditQuietly(const std::vector<MergeItemData>& rewards, const std::string& source) {
    if (rewards.empty()) return;
    RewardManager::Instance().AddRewardsWithoutAnim(rewards, source);
    GameManager::PlayerData->SyncAllItemData();
    GameManager::Event->Fire(AdditionalPropAddEventArgs{});
}
