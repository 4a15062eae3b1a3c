// When the task pass runs, and what each run looks like.
#pragma once

#include "engine/data/Fields.h"
#include "tables/reading/DayWindow.h"

struct TaskPassPeriodData {
    int periodID = 0;
    std::string startDay, endDay;
    std::string skinSuffix;  // "_Normal"
    int outOfBuild = 0;      // above 0: the period's own look is gone, and "_Normal" serves
    int rewardGroupID = 0;
    std::int64_t startMomentTimeStamp = 0, endMomentTimeStamp = 0;  // in place of the days
    FIELDS(TaskPassPeriodData, periodID, startDay, endDay, skinSuffix, outOfBuild, rewardGroupID,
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

struct DTTaskPassPeriod {
    std::vector<TaskPassPeriodData> taskPassPeriodData;
    FIELDS(DTTaskPassPeriod, taskPassPeriodData)

    const TaskPassPeriodData* GetTaskPassPeriodData(int periodID) const;  // or none
    const TaskPassPeriodData* GetNowTaskPassPeriod() const;               // or none
};
