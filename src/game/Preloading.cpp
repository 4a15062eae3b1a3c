// The outside services that begin behind the splash, one after another, and what features do before
// and after the tables are loaded. The order of the services: ads, remote services, attribution,
// notifications, the player's records. Before the tables, the card album looks for its pictures.
// After them: remote changes of tables, energy's rules, the experiment with orders, orders, energy.
#include "ads/AdsComponent.h"
#include "framework/startup/StartUpHooks.h"
#include "merge/orders/MergeTaskComponent.h"
#include "player/PlayerDataComponent.h"
#include "player/energy/MergeEnergyComponent.h"
#include "player/overrides/DataOverriderModel.h"
#include "services/experiments/ABTestManager.h"
#include "services/notifications/NotificationComponent.h"
#include "services/remote/AppsFlyerComponent.h"
#include "services/remote/FirebaseComponent.h"

const std::vector<StartUpService>& StartUpServices() {
    static const std::vector<StartUpService> services = {
        {"ads", [] { GameManager::Ads->RequestAds(); }, [] { return true; }, 0},
        {"remote services", [] { GameManager::Firebase->InitFirebaseApp(); },
         [] { return GameManager::Firebase->IsInitRemoteConfig(); }, 2},
        {"attribution", [] { GameManager::AppsFlyer->Init(); }, nullptr, 0.1f},
        {"notifications", [] { GameManager::Notification->Init(); }, nullptr, 0.1f},
        {"player data", [] { GameManager::PlayerData->Init(); }, nullptr, 0.1f},
    };
    return services;
}

const Hooks<>& PreloadHandlers() {
    static const Hooks<> handlers;
    return handlers;
}

const Hooks<>& PreloadedHandlers() {
    static const Hooks<> handlers = {
        {"DataOverriderModel", [] { DataOverriderModel::Instance().TryOverrideData(); }},
        {"ABTestManager", [] { ABTestManager::InitABTestConfig_MergeTask_20261019(); }},
        {"MergeTaskComponent", [] { GameManager::MergeTask->Initialize(); }},
        {"MergeEnergyComponent", [] { GameManager::MergeEnergy->Initialize(); }},
    };
    return handlers;
}
