// What each feature does when a new game day begins. Their order: the player's records, bubbles
// bought, the spending group, small board, mail, energy challenge, cards, weekly passes, race, gate
// board, air drop, time-limited orders, cooking, double card packs, seven-day challenge, activity
// level, frozen props, small-board boost.
#include "ads/AdsModel.h"
#include "framework/core/GameManager.h"
#include "merge/board/model/MergeModel.h"
#include "player/PlayerDataComponent.h"
#include "player/PlayerHooks.h"
#include "services/experiments/PlayerActivityLevelModel.h"

const Hooks<>& NewDayHandlers() {
    static const Hooks<> handlers = {
        {"PlayerBehaviorModel", [] { GameManager::PlayerData->RefreshPlayerBehavior(); }},
        {"bubbles bought", [] { MergeModel::Instance().RefreshBubblePurchases(); }},
        {"AdsModel", [] { AdsModel::Instance().UpdatePlayerGroupAndCode(); }},
        {"PlayerActivityLevelModel", [] { PlayerActivityLevelModel::Instance().OnNewDay(); }},
        {"frozen props", [] { MergeModel::Instance().ResetFrozenProp(); }},
    };
    return handlers;
}
