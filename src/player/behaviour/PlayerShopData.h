// What the board's shop sells today, what the player bought of it, and the offers for players who
// run out of energy. Times are Unix seconds.
//
// The shop has two areas of props: the first is renewed each day, the second four times a day.
#pragma once

#include "player/behaviour/PlayerDataBase.h"

struct PlayerShopData : PlayerDataBase {
    // How often each place was bought from. The first place of area 1 is free.
    std::vector<int> dailyPackAreaBuyTimesArray = std::vector<int>(3);
    std::vector<int> dailyPropArea1BuyTimesArray = std::vector<int>(6);
    std::vector<int> dailyPropArea2BuyTimesArray = std::vector<int>(6);
    // Props on sale; 0: the place stays empty.
    std::vector<int> area1PropIDArray = std::vector<int>(6);
    std::vector<int> area2PropIDArray = std::vector<int>(6);
    SlotMap<int, int> normalBarBuyTimesDic;  // goods that are always on sale: id, times bought
    int manualRefreshArea2Times = 0;         // since area 2 was last renewed by itself

    int todyaBuyEnergyTimes = 0;
    int todayEndlessEnergyRewardIndex = 0;    // steps taken of the endless-energy ladder
    bool todayUseEndlessRewardPanel = false;  // a lack of energy leads to that ladder today

    std::int64_t refreshTimeStamp = 0;  // of the daily goods; 0: they are still to be drawn
    std::int64_t nextArea2RefreshTimeStamp = 0;
    std::int64_t lastPopEnergyEmptyPackPopupTimeStamp = 0;
    std::int64_t energyEmptyPackPopupCoolDownOverTimeStamp = 0;
    std::int64_t lastPopActivityPackTimeStamp = 0;
    bool todayHaveJumpToShopFreePack = false;
    bool todayHaveTriggerMoreEnergyPack = false;
    std::int64_t moreEnergyPackEndTimeStamp = 0;
    bool energyPackBoughtInThisPeriod = false;  // since the last more-energy offer was made
    int moreEnergyPackBuyCondition = 0;         // price step of that offer, 0 to 6
    std::int64_t turboPackEndTimeStamp = 0;
    HAS_FIELDS

    void IsRefreshDataByNewDay() override;
    void Repair() override;

    // Renews whatever is due; whether anything was.
    bool CheckDataAvailable();
    // Draws area 2 anew when it has empty places; whether that brought more goods. It tries once,
    // and then waits for the next renewal, unless there is nothing on sale at all.
    bool CheckArea2PropIDLegal();
    void ManualRefreshArea2PropIDArray();
    // Makes the offer of more energy for a minute. The price rises when the last one was taken.
    void TriggerMoreEnergyPack(std::int64_t now);

private:
    void Refresh();
    bool RefreshDailyPropArea2IfNeeded();
    void SetArea2(std::vector<int> props);

    bool isArea2Redrawn = false;  // since it was last renewed; not saved
};

// What was shown to the player of packs and offers.
struct ActivityPackData : PlayerDataBase {
    int TodayActivityPackShowTimes = 0;
    bool everBoughtSpecialOfferPack = false;
    bool everFocusedOnEventBGItemInChangeImagePanel = false;
    bool everFocusedOnFirstTileItemInChangeImagePanel = false;
    bool everJumpToShopFromEnergyEmptyPack = false;  // today
    std::int64_t lastTimeUseUpAllBehaviourListTimeStamp = 0;
    HAS_FIELDS

    void IsRefreshDataByNewDay() override;
    void IsRefreshDataByVersion() override;
};
