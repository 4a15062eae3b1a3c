// How many rewarded ads of each kind the player may watch: so many a day, and so many within a
// stretch of time that begins with the first one.
//
//   if (RVManager::CheckRVRestTimeAvailable(RVType::SkipCookingTime)) ...offer it...
//   ...once it was watched:  RVManager::RecordRVTimes(RVType::SkipCookingTime);
#pragma once

#include <cstdint>

enum class RVType : int {
    RefreshHotSale = 1,
    NoEnergy_GetEnergy = 2,
    EndlessEnergy_GetEnergy = 3,
    SkipGenerator = 4,
    SkipCookingTime = 5,
    SkipBoxTime = 6,
    BuyBubble = 7,
    AdsActivity = 8,  // never limited
    BuyAdsBoxBubble = 9
};

namespace RVManager {
struct Limit {
    int aDay = 0;
    std::int64_t seconds = 0;  // of a stretch; 0: the day alone counts
    int within = 0;            // a stretch
};
// As they are now: they change with the player's level, payments and ad state.
Limit GetLimit(RVType type);

bool CheckRVRestTimeAvailable(RVType type);
void RecordRVTimes(RVType type);
}  // namespace RVManager
