/*
 * Starts the attribution service once and passes it the player's milestones and ad revenue.
 * Everything that sends looks at isInit first, so what comes before Init is dropped and not kept
 * for later. The other direction is OnConversionData, which Init hands to the service: it reads
 * where the install came from and, on a first launch, tells Firebase and then the
 * InstallOriginHandlers hooks.
 */
#include "services/remote/AppsFlyerComponent.h"

#include "engine/services/Attribution.h"
#include "engine/services/Services.h"
#include "framework/core/Log.h"
#include "framework/util/Settings.h"
#include "services/remote/AdCounters.h"
#include "services/remote/FirebaseComponent.h"

namespace {
// Both ends belong to the range: with 4 and 50, the numbers 4 and 50 pass, while 5, 2 and 52 do
// not.
bool IsEvenWithin(int number, int low, int high) {
    return number % 2 == 0 && number >= low && number <= high;
}

// Changes only A to Z and leaves all other bytes alone, so it does not depend on the locale.
std::string Lower(std::string text) {
    for (char& letter : text)
        if (letter >= 'A' && letter <= 'Z') letter = static_cast<char>(letter - 'A' + 'a');
    return text;
}
}  // namespace

void AppsFlyerComponent::Init() {
    // The flag goes up before Start is called, so a second Init returns here and events sent right
    // after the first one already get through.
    if (std::exchange(isInit, true)) return;
    Log::Warning("Init AppsFlyer...");
    Services::Get().attribution->PretendAdSet(Settings::Get("attribution.adset"));
    Services::Get().attribution->Start(Settings::Get("attribution.key"), Settings::Get("store.app"),
                                       On(this, &AppsFlyerComponent::OnConversionData));
}

void AppsFlyerComponent::SendWatchRVNum(int paidAds) {
    // The number is part of the event's name. A running count thus gives af_RV_4, af_RV_6 and so
    // on up to af_RV_50, 24 names in all.
    if (IsEvenWithin(paidAds, 4, 50)) SendEvent(Format("af_RV_{0}", paidAds));
}
void AppsFlyerComponent::SendReachLevel(int level) {
    SendEvent(Format("af_Level_{0}", level));
}
void AppsFlyerComponent::SendTaskCompleted(int finishedOrders) {
    if (IsEvenWithin(finishedOrders, 20, 60))
        SendEvent(Format("af_Taskcompleted_{0}", finishedOrders));
}

void AppsFlyerComponent::SendEvent(const std::string& event,
                                   const std::map<std::string, std::string>& values) {
    if (isInit) Services::Get().attribution->Log(event, values);
}

void AppsFlyerComponent::RecordAdsEvent(double revenue, const std::string& country,
                                        const std::string& adUnit, const std::string& adType,
                                        const std::string& network) {
    constexpr int MainMediation = 3;
    if (!isInit) return;
    Services::Get().attribution->LogAdRevenue(
        "monetizationNetworkEx", MainMediation, "USD", revenue,
        {{"country", country}, {"ad_unit", adUnit}, {"ad_type", adType}, {"placement", network}});
}

// The first delivery of a run counts. One that cannot be read holds nothing.
void AppsFlyerComponent::OnConversionData(const std::string& text) {
    if (std::exchange(onConversionDataSuccessParsed, true)) return;
    Log::Warning("onConversionDataSuccess {0}", text);
    const auto data = Services::Get().attribution->Parse(text);
    // A missing key gives the word "Empty", not an empty string. Unreadable text therefore ends at
    // the first-launch check below, since "empty" is not "true".
    const auto find = [&](const char* key) {
        const auto found = data.find(key);
        return found == data.end() ? "Empty" : found->second;
    };
    if (Lower(find("is_first_launch")) != "true") return;
    // Handlers can meet "Empty" in either field, so a test for an empty string would not find a
    // missing campaign or ad set.
    const InstallOrigin origin{find("campaign"), find("af_adset")};
    GameManager::Firebase->RecordMessageByEvent("AF_onConversionDataSuccess2",
                                                {{"campaign", origin.campaign},
                                                 {"af_status", find("af_status")},
                                                 {"af_adset", origin.adSet},
                                                 {"af_ad_id", find("af_ad_id")}});
    // Runs even if Firebase was not ready and dropped the event above.
    RunHooks(InstallOriginHandlers(), origin);
    Log::Warning("is_first_launch == true sendMessage af_adset {0} campaign {1} identity {2}",
                 origin.adSet, origin.campaign, AdCounters::Get().GetProfile().identity);
}
