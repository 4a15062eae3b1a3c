// The way to the first ad: consent, then the client, then the one unit that suits the device.
#include "ads/AdRevenue.h"
#include "ads/AdsComponent.h"
#include "engine/frame/Device.h"
#include "engine/services/Ads.h"
#include "engine/services/Analytics.h"
#include "engine/services/Services.h"
#include "framework/core/Log.h"
#include "framework/util/Settings.h"
#include "player/PlayerDataComponent.h"
#include "services/device/SystemInfoManager.h"
#include "services/experiments/ABTestManager.h"
#include "services/remote/FirebaseComponent.h"

namespace {
constexpr int MemoryForNormalAds = 2048;  // megabytes; more than that

// An empty setting gives way to a fixed name, so the unit gets an id in either case.
std::string AdsIdOf(RewardAdUnit::Kind kind) {
    const bool isNative = kind == RewardAdUnit::Kind::NativeReward;
    const std::string id = Settings::Get(isNative ? "ads.nativeRewarded" : "ads.rewarded");
    return !id.empty() ? id : isNative ? "native-rewarded" : "rewarded";
}

// Where the player did not have to be asked, nothing was refused.
bool MayUseData() {
    // The first character alone decides: "1011" permits, "0111" refuses, whatever the later ones
    // say.
    const std::string purposes = Services::Get().consent->GetPurposeConsents();
    return purposes.empty() || purposes[0] == '1';
}

void TellAnalyticsOfConsent() {
    // MayUseData says yes when there is no answer at all. Without this check analytics would log a
    // consent that nobody gave.
    if (Services::Get().consent->GetPurposeConsents().empty() ||
        !GameManager::Firebase->IsInitFirebaseApp())
        return;
    const bool granted = MayUseData();
    AnalyticsClient& analytics = *Services::Get().analytics;
    for (const ConsentKind kind : {ConsentKind::AnalyticsStorage, ConsentKind::AdStorage,
                                   ConsentKind::AdUserData, ConsentKind::AdPersonalization})
        analytics.SetConsent(kind, granted);
    analytics.Log(granted ? "GDPR_GRANTED" : "GDPR_DENIED");
}

constexpr auto ReportRevenue = [](const AdEvent& event) {
    if (event.kind == AdEvent::Kind::Paid) AdRevenue::Report(event);
};
}  // namespace

std::optional<RewardAdUnit::Kind> AdsComponent::ResolveKind() {
    if (ABTestManager::PlayerIsIAPScheme() || SystemInfoManager::IsSuperLowEndDevice() ||
        SystemInfoManager::IsSurpLowMenorySize())
        return std::nullopt;
    // Either sign is enough: a phone with exactly 2048 megabytes counts as weak, one with 2049
    // does not unless IsLowEndDevice says so.
    const bool isWeak =
        SystemInfoManager::IsLowEndDevice() || Device::MemoryMegabytes() <= MemoryForNormalAds;
    return isWeak ? Kind::NativeReward : Kind::Reward;
}

// The list holds a single id, so a failed load is repeated with the same one: CurAdsId takes
// failedIds % 1, which is 0.
std::unique_ptr<RewardAdUnit> AdsComponent::MakeUnit(Kind kind) {
    const Services& services = Services::Get();
    return std::make_unique<RewardAdUnit>(kind,
                                          kind == Kind::Reward ? services.ads : services.nativeAds,
                                          std::vector<std::string>{AdsIdOf(kind)});
}

void AdsComponent::RequestAds() {
    // Set before any answer arrives, so that a second call during the start, or after it, ends
    // here. OnClientStarted clears it when the client fails.
    if (std::exchange(isInit, true)) return;
    // A device or player without ads still goes through Complete, because that is where
    // IsMainThreadBlocked is lifted.
    if (!ResolveKind()) return Complete();
    Services::Get().consent->Update(On(this, &AdsComponent::OnConsentUpdated));
}

void AdsComponent::OnConsentUpdated(const ServiceAnswer& answer) {
    ConsentClient& consent = *Services::Get().consent;
    if (answer.IsDone())
        return consent.ShowFormIfRequired(On(this, &AdsComponent::OnConsentFormClosed));
    Log::Error(">>> consentError: {0}", answer.error);
    // A failed update skips the form but does not rule ads out: the consent client has the last
    // word.
    if (consent.MayRequestAds()) StartClient();
}

void AdsComponent::OnConsentFormClosed(const ServiceAnswer& answer) {
    if (!answer.IsDone()) Log::Error(">>> formError: {0}", answer.error);
    if (Services::Get().consent->MayRequestAds()) {
        StartClient();
    } else {
        Log::Error("LoadAndShowConsentFormIfRequired CanRequestAdas false");
    }
    TellAnalyticsOfConsent();
}

void AdsComponent::StartClient() {
    const auto kind = ResolveKind();  // experiments may have been drawn meanwhile
    if (!kind) return Complete();
    // Made before the client starts, because Start needs its ids and Complete takes a missing unit
    // to mean that there are no ads.
    unit = MakeUnit(*kind);

    AdClient& client = *Services::Get().ads;
    client.SetConsent(MayUseData());
    client.SetDoNotSell(true);
    client.SetExtra("should_use_web_video_player", "true");
    // After a failed start this runs again on the same client. A second listener would report the
    // revenue of one ad twice.
    if (!client.onEvent.Has(ReportRevenue)) client.onEvent.Add(ReportRevenue);
    if (client.IsStarted()) return Complete();
    client.Start(unit->GetAdsIds(), On(this, &AdsComponent::OnClientStarted));
}

void AdsComponent::OnClientStarted(const ServiceAnswer& answer) {
    if (answer.IsDone()) return Complete();
    isInit = false;  // the next request tries again
    Log::Error("InitAds_AppLovin.Init fail! {0}", answer.error);
}

void AdsComponent::Complete() {
    // Says that the start is over, not that there are ads: it is also set when unit is empty.
    isInitComplete = true;
    GameManager::IsMainThreadBlocked = false;
    if (!unit) return;
    const PlayerDataComponent& player = *GameManager::PlayerData;
    // Ads fall silent when both music and sounds are off; with one of them still on they keep
    // their sound.
    Services::Get().ads->SetMuted(player.GetMusicMuted() && player.GetAudioMuted());
    untilFirstLoad = unit->GetKind() == Kind::Reward ? 10 : 5;
}
