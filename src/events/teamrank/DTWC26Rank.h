// The table of the team rank: its days, and how often it may ask the shared database.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/data/Fields.h"
#include "tables/reading/DayWindow.h"

struct WC26RankData {
    std::string previewStartDay, startDay, endDay;
    int refreshIntervalInMinutes = 0;  // the least time between two sync passes
    int defaultRewardNumber = 0;       // the pool that is shown before the player has seen any
    FIELDS(WC26RankData, previewStartDay, startDay, endDay, refreshIntervalInMinutes,
           defaultRewardNumber)

    std::int64_t PreviewStartDayTimeStamp() const { return preview.BeginOf(previewStartDay); }
    std::int64_t StartDayTimeStamp() const { return start.BeginOf(startDay); }
    std::int64_t EndDayTimeStamp() const { return end.EndOf(endDay); }

private:
    DayMoment preview, start, end;
};

struct DTWC26Rank {
    std::vector<WC26RankData> wc26RankDatas;
    FIELDS(DTWC26Rank, wc26RankDatas)

    // Only the first row is used; null when there is none.
    const WC26RankData* RankData() const {
        return wc26RankDatas.empty() ? nullptr : &wc26RankDatas.front();
    }
};
