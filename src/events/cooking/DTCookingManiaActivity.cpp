/*
 * Finds a soup kitchen stage by scanning the rows in table order, so the first of two equal rows
 * wins, and picks the schedule by the present second.
 */
#include "events/cooking/DTCookingManiaActivity.h"

#include "framework/core/TimeUtil.h"

const CookingManiaActivityConfig* DTCookingManiaActivity::GetConfig(int id, int stage) const {
    for (const CookingManiaActivityConfig& row : cookingManiaActivityConfigs)
        if (row.id == id && row.stage == stage) return &row;
    return nullptr;
}

const CookingManiaActivitySchedule* DTCookingManiaActivity::GetStartSchedule() const {
    return DayWindow::First(cookingManiaActivitySchedules, TimeUtil::GetRecentTimeStampInSeconds(),
                            Edges::Both);
}
