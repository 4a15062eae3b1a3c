// Rewarded ads that the player watched, the ads event, and when the player first paid. Times are
// Unix seconds.
//
// Each kind of ad is counted by the day and within a stretch of time that begins with the first.
#pragma once

#include "player/behaviour/PlayerDataBase.h"

struct PlayerRVData : PlayerDataBase {
    static constexpr std::int64_t NotYetKnown = -1;

    SlotMap<int, int> RVWatchTimesDic;  // by kind of ad, before the ads have their limits

    // The ads event: a ladder of rewards, one for each ad.
    std::int64_t lastAdsActivityTimeStamp = 0;
    int adsActivityClaimedIndex = 0;
    std::int64_t lastAdsActivityAutoPopTimeStamp = 0;

    std::int64_t getEnergyTypeRV_FirstRecordTimeStamp = 0;
    int getEnergyTypeRV_Num = 0;
    int getEnergyTypeRV_TodayNum = 0;
    std::int64_t generalTypeRV_FirstRecordTimeStamp = 0;
    int generalTypeRV_Num = 0;
    int generalTypeRV_TodayNum = 0;
    std::int64_t bubbleTypeRV_FirstRecordTimeStamp = 0;
    int bubbleTypeRV_Num = 0;
    int bubbleTypeRV_TodayNum = 0;
    int refreshHotSaleTypeRV_Num = 0;  // today

    int adsActivityClaimChance = 0;  // keys that claim the rest of the ladder at once
    std::int64_t playerFirstTopUpTimeStamp = NotYetKnown;  // 0: paid nothing yet
    std::int64_t buyAdsBoxTypeRV_FirstRecordTimeStamp = 0;
    int buyAdsBoxTypeRV_Num = 0;
    int buyAdsBoxTypeRV_TodayNum = 0;
    std::int64_t playerFirstMidRTopUpTimeStamp = NotYetKnown;  // first paid a larger sum
    bool hasSentRVLimitPaidTierSmallREvent = false;
    HAS_FIELDS

    void IsRefreshDataByNewDay() override;
    void Repair() override;
};
