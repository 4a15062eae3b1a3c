// When a live event or a dated offer runs. Many tables hold such rows, or rows derived from them.
#pragma once

#include "engine/data/Fields.h"
#include "tables/reading/DayWindow.h"

struct ActivityScheduleData {
    int ID = 0;
    std::string startDay, endDay;
    FIELDS(ActivityScheduleData, ID, startDay, endDay)

    std::int64_t StartMomentTimeStamp() const { return start.BeginOf(startDay); }
    std::int64_t EndMomentTimeStamp() const { return end.EndOf(endDay); }

private:
    DayMoment start, end;
};
