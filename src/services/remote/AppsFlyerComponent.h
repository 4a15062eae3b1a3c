// GameManager::AppsFlyer: learns which advertisement brought the player, and tells that service
// what became of it.
#pragma once

#include <map>
#include <string>

#include "framework/core/GameManager.h"
#include "framework/core/Hooks.h"

// Where a new player came from.
struct InstallOrigin {
    std::string campaign, adSet;
};
// What features make of it: Feature::OnInstallOrigin.
const Hooks<const InstallOrigin&>& InstallOriginHandlers();

class AppsFlyerComponent : public GameFrameworkComponent {
public:
    void Init();

    // Milestones; only some numbers are told. Before Init nothing is.
    void SendWatchRVNum(int paidAds);
    void SendReachLevel(int level);
    void SendTaskCompleted(int finishedOrders);
    void SendShowRewardedAdsEvent() { SendEvent("af_show_rewarded_ads"); }
    void SendEvent(const std::string& event, const std::map<std::string, std::string>& values = {});
    // What an ad earned, in dollars.
    void RecordAdsEvent(double revenue, const std::string& country, const std::string& adUnit,
                        const std::string& adType, const std::string& network);

    void TakeSlot() override { GameManager::Take(GameManager::AppsFlyer, this); }

private:
    void OnConversionData(const std::string& text);
    bool isInit = false;
    bool onConversionDataSuccessParsed = false;
};
