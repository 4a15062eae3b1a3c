// What features make of where a new player came from: first the ad identity, then the puzzle mini
// game.
#include "ads/limits/AdsStateModel.h"
#include "services/remote/AppsFlyerComponent.h"

const Hooks<const InstallOrigin&>& InstallOriginHandlers() {
    static const Hooks<const InstallOrigin&> handlers = {
        {"AdsStateModel",
         [](const InstallOrigin& origin) {
             AdsStateModel::Instance().TryToFindAdsIdentity(origin.campaign);
         }},
    };
    return handlers;
}
