/*
 * Resets the marks that hold for one day, and brings loaded values back into the form the rest of
 * the code relies on.
 */
#include "player/behaviour/MergePlayerLoginData.h"

#include "player/saves/RepairBounds.h"

void MergePlayerLoginData::IsRefreshDataByNewDay() {
    havePopDailySignIn = false;
    todayHavePopedDailySignIn = false;
    havePopBlackFridayPack = false;
    shoppingPackPoped = false;
    midsummerChainPackPoped = false;
    diamondExtraCardPackPoped = false;
    todayEnterMainMenuTimes = 0;
}

void MergePlayerLoginData::Repair() {
    // A pool of two gets a 0 appended and one of five loses its last two, so indices 0 to 2 exist
    // afterwards.
    for (auto* boxes : {&christmasOptionalGiftRewardPool, &christmasOptionalGiftPool,
                        &easterEggOptionalGiftRewardPool, &easterEggOptionalGiftPool})
        boxes->resize(3);
    BoundCounts({&continuousLoginDays});
    BoundMoments({&lastLoginTimeStamp, &playerReachLv5TimeStamp, &recentPart2PackStartTime,
                  &recentSeasonalPackStartTime, &seasonalLongTimeNoBuyTimeStamp,
                  &christmasOptionalGiftStrikeTimeStamp, &easterEggOptionalGiftStrikeTimeStamp});
}
