// The days on which bubbles cost less.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/data/Fields.h"

struct BubbleSaleSchedule {
    int scheduleID = 0;
    std::string startDay, endDay;
    FIELDS(BubbleSaleSchedule, scheduleID, startDay, endDay)

    std::int64_t StartDayTimeStamp() const;
    std::int64_t EndDayTimeStamp() const;
};

// A player sees only the rows of one id, which is fixed at the first start. That id is 0 unless an
// older version has saved another one.
struct DTBubbleSale {
    std::vector<BubbleSaleSchedule> bubbleSaleSchedules;
    FIELDS(DTBubbleSale, bubbleSaleSchedules)

    static bool SkipSchedule(int scheduleID);
    const BubbleSaleSchedule* GetCurrentSchedule() const;
    void InitSpecialPreservedBubbleSaleScheduleID() const;
};
