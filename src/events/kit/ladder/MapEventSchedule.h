// When a map event runs: on the days of a row of its table, or in the player's personal window of
// 24 hours, a row that exists only at run time.
#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "tables/GameConfig.h"
#include "tables/reading/DayWindow.h"
#include "tables/schedules/DTActivityScheduleABTest0506.h"

struct MapEventSchedule {
    int scheduleID = 0;  // later schedules have larger ids
    std::string startDay, endDay;
    FIELDS(MapEventSchedule, scheduleID, startDay, endDay)

    // Unix seconds.
    std::int64_t StartDayTimeStamp() const;
    std::int64_t EndDayTimeStamp() const;
    // False in its first and in its last second.
    bool RunsNow() const;
    // Whether the player's plan of the schedule experiment has it. Events that take no part in the
    // experiment pass None, and are offered to everybody.
    bool IsOffered(ScheduleTestActivity activity) const;

    void MakePersonal(std::int64_t windowStart);

private:
    DayMoment start, end;
    std::optional<std::int64_t> personalStart;
};
