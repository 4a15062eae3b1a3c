// What starts anew when the player's whole state was replaced. Their order: orders, energy, the
// language, the player's day, the board, then whatever a feature remembers of the old state: ads,
// Black Friday, cards, energy challenge, gate board, pack challenge, flying rewards, piggy bank,
// race, seasonal packs, seven-day challenge, small board, task pass, mail, amusement park.
#include "framework/core/GameManager.h"
#include "merge/board/MergeComponent.h"
#include "merge/orders/MergeTaskComponent.h"
#include "player/PlayerDataComponent.h"
#include "player/PlayerHooks.h"
#include "player/energy/MergeEnergyComponent.h"
#include "player/items/PendingItemPool.h"
#include "player/rewards/RewardManager.h"
#include "services/language/LocalizationComponent.h"

const Hooks<>& AfterSaveLoaded() {
    static const Hooks<> handlers = {
        {"MergeTaskComponent", [] { GameManager::MergeTask->Initialize(); }},
        {"MergeEnergyComponent", [] { GameManager::MergeEnergy->Initialize(); }},
        {"LocalizationComponent",
         [] {
             if (GameManager::Localization) GameManager::Localization->FollowPlayer();
         }},
        {"PlayerDataComponent", [] { GameManager::PlayerData->Init(); }},
        {"MergeComponent", [] { GameManager::Merge->ClearCache(); }},
        {"PendingItemPool", [] { PendingItemPool::Instance().Flush(); }},
        {"RewardManager", [] { RewardManager::Instance().OnReset(); }},
    };
    return handlers;
}
