// Rewarded ads, their limits and the player's spending group.
#include "ads/AdsComponent.h"
#include "ads/AdsModel.h"
#include "ads/limits/AdsStateManager.h"
#include "ads/limits/AdsStateModel.h"
#include "ads/limits/DTAdsState.h"
#include "framework/core/GameManager.h"
#include "framework/core/Singleton.h"
#include "player/fronts/AdsFront.h"
#include "plugins/Feature.h"
#include "services/remote/AppsFlyerComponent.h"

namespace {
// Answers the questions of AdsFront by passing them to the ads component, the limits and AdsModel.
// It holds no state of its own, so each answer is as fresh as its source.
struct PlayerAds : AdsFront, Singleton<PlayerAds> {
    bool CheckRewardedAdIsLoaded() const override {
        // Without an ads component the answer is simply that no ad is loaded.
        return GameManager::Ads && GameManager::Ads->CheckRewardedAdIsLoaded();
    }
    bool ShowRewardedAd(const std::string& rewardType) override {
        // The component is tested first, so without one nothing is shown and the caller gets
        // false.
        return GameManager::Ads && GameManager::Ads->ShowRewardedAd(rewardType);
    }
    bool AllowDecorationStarChest() const override {
        return AdsStateManager::AllowDecorationStarChest();
    }
    bool IsRemoveAds() const override { return AdsModel::Instance().Data.IsRemoveAds; }
    int PlayerIAPGroupCode() override { return AdsModel::Instance().PlayerIAPGroupCode(); }
    bool IsSmallRPlayerIAPGroupCode(int code) const override {
        return AdsModel::IsSmallRPlayerIAPGroupCode(code);
    }
};
}  // namespace

// AdsModel stands in for AdCounters directly, while AdsFront goes through PlayerAds, because its
// answers come from several places.
void AddAds(Feature& ads) {
    ads.Table<DTAdsState>();
    ads.Model<AdsModel>();
    ads.Model<AdsStateModel>();
    ads.Implements<AdCounters, AdsModel>();
    ads.Implements<AdsFront, PlayerAds>();

    ads.OnInstallOrigin([](const InstallOrigin& origin) {
        AdsStateModel::Instance().TryToFindAdsIdentity(origin.campaign);
    });
    // Unlike PlayerAds, the hooks do not test GameManager::Ads, so the component must exist before
    // the map is prepared.
    ads.OnMapPreparation([](PendingWorks&) { GameManager::Ads->RequestAds(); });
    ads.OnMapPreparation([](PendingWorks&) { AdsModel::Instance().CheckWrongIapValue(); },
                         "purchaseValues");
    // Asks once more when the map first begins, besides the request in the preparations.
    ads.OnMapStart([] { GameManager::Ads->RequestAds(); });
    ads.OnMapStart([] { AdsStateModel::Instance().Init(); }, "state");
    ads.OnNewDay([] { AdsModel::Instance().UpdatePlayerGroupAndCode(); });
}
