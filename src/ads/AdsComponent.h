// GameManager::Ads: rewarded ads.
//
//   if (!GameManager::Ads->ShowRewardedAd("CookingSkip")) ...say that none is there yet...
//
// How an ad ended comes as RewardAdEarnedRewardEventArgs with the same text, to everybody who
// listens. The reward is paid in any case: also when the ad was closed early or could not be shown.
//
// Whether there are ads at all is decided at the start, by the device, the player's experiment and
// the player's consent: AdsComponentStart.cpp.
#pragma once

#include <memory>
#include <optional>
#include <string>

#include "ads/RewardAdUnit.h"
#include "framework/core/GameManager.h"

struct ServiceAnswer;

class AdsComponent : public GameFrameworkComponent {
public:
    // Begins what is not begun yet; called again whenever the map is made ready.
    void RequestAds();
    bool IsInitComplete() const { return isInitComplete; }
    // The player's own flag. Rewarded ads are offered whatever it says.
    bool IsRemovePopupAds() const;
    void SetIsRemovePopupAds(bool on);

    bool CheckRewardedAdIsLoaded() const;
    bool ShowRewardedAd(const std::string& rewardType);
    // The game's ads are the same for everybody, so kid mode changes nothing here.
    void SetChildDirectedTreatment(bool) {}

    // In dollars, what the last ad earned and what the next one may: -1 while unknown, -2 when
    // there is no such kind of ad on this device, -3 before the start.
    double GetRewardedAdUnitPrice() const { return PriceOf(Kind::Reward).last; }
    double GetNextRVPrice() const { return PriceOf(Kind::Reward).next; }
    double GetHighPrioRewardedAdUnitPrice() const { return isInit ? -2 : -3; }  // there is none
    double GetNextHighPrioRVPrice() const { return GetHighPrioRewardedAdUnitPrice(); }
    double GetNativeRewardedAdUnitPrice() const { return PriceOf(Kind::NativeReward).last; }
    double GetNextNativeRVPrice() const { return PriceOf(Kind::NativeReward).next; }

    // For the developer console: ads of this kind go first, also on a device that uses the other.
    using HighPrioType = std::optional<RewardAdUnit::Kind>;
    void SetDebugHighPrioType(HighPrioType kind);
    HighPrioType DebugHighPrioType() const { return debugHighPrioType; }
    std::string DEBUG_GETAdsState() const;  // empty before the start

    void TakeSlot() override { GameManager::Take(GameManager::Ads, this); }
    void EachFrame() override;

private:
    using Kind = RewardAdUnit::Kind;
    struct Price {
        double last, next;
    };
    Price PriceOf(Kind kind) const;
    RewardAdUnit& NextUnit() const;

    // The one kind of ad that suits this device; none for some devices and players.
    static std::optional<Kind> ResolveKind();
    static std::unique_ptr<RewardAdUnit> MakeUnit(Kind kind);
    void OnConsentUpdated(const ServiceAnswer& answer);
    void OnConsentFormClosed(const ServiceAnswer& answer);
    void StartClient();
    void OnClientStarted(const ServiceAnswer& answer);
    void Complete();

    bool isInit = false;
    bool isInitComplete = false;
    std::unique_ptr<RewardAdUnit> unit;
    std::unique_ptr<RewardAdUnit> debugUnit;  // of the other kind, once it was to go first
    HighPrioType debugHighPrioType;
    float untilFirstLoad = 0;
};
