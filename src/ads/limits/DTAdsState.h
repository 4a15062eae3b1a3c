// What each ad state allows: where ads are offered, and how many of each kind. Most players have a
// state whose numbers do not count (see AdsStateManager); where ads are offered always does.
#pragma once

#include <vector>

#include "engine/data/Fields.h"

// Columns by level end in U10 (to 10), 10_15 (11 to 15) and 15 (from 16 on), in U15 (to 14) and
// Over15 (from 15 on). Paid: whoever has paid, at any level.
struct AdsStateRVLimitInfo {
    int ID = 0;  // the ad state
    // More than 0: ads are offered there.
    int allowShopArea1BuyWithAds = 0;
    int allowDailySignInAds = 0;
    int allowAdsActivity = 0;
    int allowDecorationStarChest = 0;
    int allowTaskPassProgressChest = 0;

    int refreshHotSaleRV_DailyCount = 0;
    int energyTypeRV_DailyCount_Free_U10 = 0;
    int energyTypeRV_DailyCount_Free_10_15 = 0;
    int energyTypeRV_DailyCount_Free_15 = 0;
    int energyTypeRV_DailyCount_Paid = 0;
    int energyTypeRV_Period_InMinutes = 0;
    int energyTypeRV_PerPeriodCount_Free_U10 = 0;
    int energyTypeRV_PerPeriodCount_Free_10_15 = 0;
    int energyTypeRV_PerPeriodCount_Free_15 = 0;
    int energyTypeRV_PerPeriodCount_Paid = 0;
    int generalTypeRV_DailyCount = 0;
    int generalTypeRV_Period_InMinutes = 0;
    int generalTypeRV_PerPeriodCount = 0;
    int bubbleTypeRV_DailyCount_Free_U10 = 0;
    int bubbleTypeRV_DailyCount_Free_10_15 = 0;
    int bubbleTypeRV_DailyCount_Free_15 = 0;
    int bubbleTypeRV_DailyCount_Paid = 0;
    int bubbleTypeRV_Period_InMinutes = 0;
    int bubbleTypeRV_PerPeriodCount_Free_U10 = 0;
    int bubbleTypeRV_PerPeriodCount_Free_10_15 = 0;
    int bubbleTypeRV_PerPeriodCount_Free_15 = 0;
    int bubbleTypeRV_PerPeriodCount_Paid = 0;
    int BuyAdsBoxTypeRV_DailyCount_U15 = 0;
    int BuyAdsBoxTypeRV_DailyCount_Over15 = 0;
    int BuyAdsBoxTypeRV_Period_U15_InMinutes = 0;
    int BuyAdsBoxTypeRV_Period_Over15_InMinutes = 0;
    int BuyAdsBoxTypeRV_PerPeriodCount_U15 = 0;
    int BuyAdsBoxTypeRV_PerPeriodCount_Over15 = 0;
    HAS_FIELDS
};

struct DTAdsState {
    std::vector<AdsStateRVLimitInfo> adsStateRVLimitData;
    HAS_FIELDS

    // A state without a row of its own has the last one; an empty table allows nothing.
    const AdsStateRVLimitInfo& GetInfo(int inputID) const;
};
