/*
 * Clears the counts that belong to one day and bounds stored times after loading. Counts within a
 * longer stretch stay, together with the times at which they began.
 */
#include "player/behaviour/PlayerRVData.h"

#include "player/saves/RepairBounds.h"

void PlayerRVData::IsRefreshDataByNewDay() {
    RVWatchTimesDic.clear();
    adsActivityClaimedIndex = 0;
    lastAdsActivityAutoPopTimeStamp = 0;
    getEnergyTypeRV_TodayNum = 0;
    generalTypeRV_TodayNum = 0;
    bubbleTypeRV_TodayNum = 0;
    refreshHotSaleTypeRV_Num = 0;
    buyAdsBoxTypeRV_TodayNum = 0;
}

void PlayerRVData::Repair() {
    BoundMoments({&lastAdsActivityTimeStamp, &lastAdsActivityAutoPopTimeStamp,
                  &getEnergyTypeRV_FirstRecordTimeStamp, &generalTypeRV_FirstRecordTimeStamp,
                  &bubbleTypeRV_FirstRecordTimeStamp, &buyAdsBoxTypeRV_FirstRecordTimeStamp});
    // Bounded apart from the others because -1 has a meaning for these two.
    BoundMoments({&playerFirstTopUpTimeStamp, &playerFirstMidRTopUpTimeStamp}, NotYetKnown);
}
