/*
 * Finds a pass's period by its id, or the one whose days hold the present moment; both return null
 * when no row fits.
 */
#include "player/behaviour/taskpass/DTTaskPassPeriod.h"

#include "framework/core/TimeUtil.h"

const TaskPassPeriodData* DTTaskPassPeriod::GetTaskPassPeriodData(int periodID) const {
    for (auto& row : taskPassPeriodData)
        if (row.periodID == periodID) return &row;
    return nullptr;
}

const TaskPassPeriodData* DTTaskPassPeriod::GetNowTaskPassPeriod() const {
    return DayWindow::First(taskPassPeriodData, TimeUtil::GetRecentTimeStampInSeconds());
}
