// During a season, players of the purchase scheme have an offer that changes every four hours. It
// rotates through three packages from a base, which rises with each take and sinks after two days
// without one. The state is part of the player's login record.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/data/Fields.h"
#include "tables/ProductNameType.h"
#include "tables/reading/DayWindow.h"

struct SeasonalPackData {
    int periodID = 0;
    std::string startDay, endDay;
    std::string productSeriesName;                                  // the theme
    int outOfBuild = 0;                                             // other than 0: it never runs
    std::int64_t startMomentTimeStamp = 0, endMomentTimeStamp = 0;  // in place of the days
    FIELDS(SeasonalPackData, periodID, startDay, endDay, productSeriesName, outOfBuild,
           startMomentTimeStamp, endMomentTimeStamp)

    std::int64_t StartMomentTimeStamp() const {
        return startMomentTimeStamp != 0 ? startMomentTimeStamp : start.BeginOf(startDay);
    }
    std::int64_t EndMomentTimeStamp() const {
        return endMomentTimeStamp != 0 ? endMomentTimeStamp : end.EndOf(endDay);
    }

private:
    DayMoment start, end;
};

struct DTSeasonalPack {
    std::vector<SeasonalPackData> seasonalPackData;
    FIELDS(DTSeasonalPack, seasonalPackData)

    const SeasonalPackData* GetNowSeasonalPackData() const;  // or null
    const SeasonalPackData* GetSeasonalPackData(int periodID) const;
};

namespace SeasonalPackManager {
bool NeedShowEntrance();
std::string GetRecentProductSeriesName();  // empty outside a season
// These two begin the next period first, when the last one has run out.
std::int64_t SeasonalPackEndTime();
ProductNameType RecentSeasonalPackType();
void RefreshNextSeasonalPackAfterBuy();
}  // namespace SeasonalPackManager
