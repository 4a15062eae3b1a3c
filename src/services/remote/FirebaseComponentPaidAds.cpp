/*
 * Reports one paid ad to attribution, the counters, analytics and TaichiModel, in this order. It
 * must run once for each ad, because every call raises the count that the milestone events are
 * made from.
 */
#include "engine/frame/Device.h"
#include "framework/core/Log.h"
#include "services/experiments/TaichiModel.h"
#include "services/remote/AdCounters.h"
#include "services/remote/AppsFlyerComponent.h"
#include "services/remote/FirebaseComponent.h"

void FirebaseComponent::RecordOnPaidEvent(const PaidAd& ad) {
    // The counters and TaichiModel get this narrower value; attribution and analytics get the full
    // double.
    const float value = static_cast<float>(ad.value);
    if (GameManager::AppsFlyer)
        GameManager::AppsFlyer->RecordAdsEvent(ad.value, Device::Region(), ad.unit, ad.source,
                                               ad.network);
    // Counted even without AppsFlyer, so the number does not depend on that component.
    const int paidAds = AdCounters::Get().CountPaidAd(value);
    if (GameManager::AppsFlyer) GameManager::AppsFlyer->SendWatchRVNum(paidAds);

    // Asked once here, so that an ad gives one warning and not one for each of its two or three
    // events.
    if (isInitFirebaseApp) {
        const Json::Object parameters = {
            {"content_type", ad.source}, {"item_id", ad.precision},
            {"currency", ad.currency},   {"value", ad.value},
            {"adsUnitId", ad.unit},      {"mediationAdapterClassName", ad.network}};
        RecordMessageByEvent("OnPaidEvent", parameters);
        RecordMessageByEvent("ad_impression", parameters);
        if (ad.source == "InterstitialAd") RecordMessageByEvent("ad_impression_int", parameters);
        if (ad.source == "RewardedAd") RecordMessageByEvent("ad_impression_rv", parameters);
    } else {
        Log::Warning("[RecordOnPaidEvent] record failed as Firebase has not been initialized.");
    }
    TaichiModel::Instance().RecordAdValue(value);
}
