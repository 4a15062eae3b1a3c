// The outside services that begin behind the splash, one after another.
#include "ads/AdsComponent.h"
#include "player/PlayerDataComponent.h"
#include "services/notifications/NotificationComponent.h"
#include "services/remote/AppsFlyerComponent.h"
#include "services/remote/FirebaseComponent.h"
#include "startup/StartUpHooks.h"

// Each entry has a name, the call that begins the service, a check and a number. The check for ads
// is true at once, the one for remote services asks about the remote config, and the others have
// none, so test for nullptr before calling it.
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
