/*
 * Answers where ads are offered by looking up the row for the saved adsState on each call, so a
 * change of state shows at once. A column above 0 means yes. The free bubble calls bypass the
 * table and go straight to AdsStateModel, which keeps the count.
 */
#include "ads/limits/AdsStateManager.h"

#include "ads/limits/AdsStateModel.h"
#include "ads/limits/DTAdsState.h"
#include "tables/DataTableComponent.h"

const AdsStateRVLimitInfo& AdsStateManager::GetAdsStateRVLimitInfo() {
    return TableOrEmpty<DTAdsState>().GetInfo(AdsStateModel::Instance().Data.adsState);
}

bool AdsStateManager::IfAdsStateNeedsToOverrideRVLimit() {
    // OriginalAdsState fails both tests, being -3 with the flag at -1, yet the Allow functions
    // still read a row for it.
    const AdsStateModelData& state = AdsStateModel::Instance().Data;
    return state.adsState >= 1 && state.adsStateLimitAdsActivated > 0;
}

bool AdsStateManager::AllowShopArea1BuyWithAds() {
    return GetAdsStateRVLimitInfo().allowShopArea1BuyWithAds > 0;
}
bool AdsStateManager::AllowDailySignInAds() {
    return GetAdsStateRVLimitInfo().allowDailySignInAds > 0;
}
bool AdsStateManager::AllowAdsActivity() {
    return GetAdsStateRVLimitInfo().allowAdsActivity > 0;
}
bool AdsStateManager::AllowDecorationStarChest() {
    return GetAdsStateRVLimitInfo().allowDecorationStarChest > 0;
}
bool AdsStateManager::AllowTaskPassProgressChest() {
    return GetAdsStateRVLimitInfo().allowTaskPassProgressChest > 0;
}

bool AdsStateManager::CanGetFreeBubble() {
    return AdsStateModel::Instance().CanGetFreeBubble();
}
void AdsStateManager::RecordGetFreeBubbleOne() {
    AdsStateModel::Instance().RecordGetFreeBubbleOne();
}
