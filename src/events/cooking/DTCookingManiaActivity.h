// The table of the soup kitchen: the days on which a shift may begin, and its three stages.
#pragma once

#include <string>
#include <vector>

#include "engine/data/Fields.h"
#include "tables/reading/DayWindow.h"

struct CookingManiaActivitySchedule {
    int scheduleID = 0;
    int configIndexInPlayerTier =
        0;  // a place in the tier's list of configurations, counted from 1
    std::string startDay, endDay;
    FIELDS(CookingManiaActivitySchedule, scheduleID, configIndexInPlayerTier, startDay, endDay)

    std::int64_t StartMomentTimeStamp() const { return start.BeginOf(startDay); }
    std::int64_t EndMomentTimeStamp() const { return end.EndOf(endDay); }

private:
    DayMoment start, end;
};

// One stage of one configuration.
struct CookingManiaActivityConfig {
    int id = 0;
    int stage = 0;         // 1 to 3
    int token = 0;         // the score, counted from the shift's begin, that reaches it
    float returnRate = 0;  // the share of an order's worth that its reward prop aims at
    FIELDS(CookingManiaActivityConfig, id, stage, token, returnRate)
};

struct DTCookingManiaActivity {
    std::vector<CookingManiaActivitySchedule> cookingManiaActivitySchedules;
    std::vector<CookingManiaActivityConfig> cookingManiaActivityConfigs;
    FIELDS(DTCookingManiaActivity, cookingManiaActivitySchedules, cookingManiaActivityConfigs)

    // Both answer null when there is none. A schedule holds in its first and last second too.
    const CookingManiaActivityConfig* GetConfig(int id, int stage) const;
    const CookingManiaActivitySchedule* GetStartSchedule() const;
};
