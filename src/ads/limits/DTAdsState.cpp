/*
 * Registers the columns of an ad state's row and finds the row for a state. The lookup is linear
 * and hands out references into the table's own vector, so they hold only as long as the table is
 * unchanged.
 */
#include "ads/limits/DTAdsState.h"

FIELDS_OF(AdsStateRVLimitInfo, ID, allowShopArea1BuyWithAds, allowDailySignInAds, allowAdsActivity,
          allowDecorationStarChest, allowTaskPassProgressChest, refreshHotSaleRV_DailyCount,
          energyTypeRV_DailyCount_Free_U10, energyTypeRV_DailyCount_Free_10_15,
          energyTypeRV_DailyCount_Free_15, energyTypeRV_DailyCount_Paid,
          energyTypeRV_Period_InMinutes, energyTypeRV_PerPeriodCount_Free_U10,
          energyTypeRV_PerPeriodCount_Free_10_15, energyTypeRV_PerPeriodCount_Free_15,
          energyTypeRV_PerPeriodCount_Paid, generalTypeRV_DailyCount,
          generalTypeRV_Period_InMinutes, generalTypeRV_PerPeriodCount,
          bubbleTypeRV_DailyCount_Free_U10, bubbleTypeRV_DailyCount_Free_10_15,
          bubbleTypeRV_DailyCount_Free_15, bubbleTypeRV_DailyCount_Paid,
          bubbleTypeRV_Period_InMinutes, bubbleTypeRV_PerPeriodCount_Free_U10,
          bubbleTypeRV_PerPeriodCount_Free_10_15, bubbleTypeRV_PerPeriodCount_Free_15,
          bubbleTypeRV_PerPeriodCount_Paid, BuyAdsBoxTypeRV_DailyCount_U15,
          BuyAdsBoxTypeRV_DailyCount_Over15, BuyAdsBoxTypeRV_Period_U15_InMinutes,
          BuyAdsBoxTypeRV_Period_Over15_InMinutes, BuyAdsBoxTypeRV_PerPeriodCount_U15,
          BuyAdsBoxTypeRV_PerPeriodCount_Over15)
FIELDS_OF(DTAdsState, adsStateRVLimitData)

const AdsStateRVLimitInfo& DTAdsState::GetInfo(int inputID) const {
    // Static, so that the reference outlives the call. Its columns are all 0, which the callers
    // read as not allowed.
    static const AdsStateRVLimitInfo nothing;
    for (auto& row : adsStateRVLimitData)
        if (row.ID == inputID) return row;
    // The order of rows matters: the last one serves each state without a row, and of two rows
    // with the same ID the first wins.
    return adsStateRVLimitData.empty() ? nothing : adsStateRVLimitData.back();
}
