// From the first moment of a season to its last one, in Unix seconds. Of no season: none at all.
#pragma once

#include <cstdint>

#include "framework/core/TimeUtil.h"
#include "tables/reading/DayWindow.h"

struct SeasonDays {
    std::int64_t begin = 0, end = 0;

    // Of a schedule's row, if there is one.
    template <class Row>
    static SeasonDays Of(const Row* row) {
        if (!row) return {};
        if constexpr (requires { row->StartDayTimeStamp(); })
            return {row->StartDayTimeStamp(), row->EndDayTimeStamp()};
        else
            return {row->StartMomentTimeStamp(), row->EndMomentTimeStamp()};
    }
    bool HoldNow() const {
        return DayWindow::Holds(begin, end, TimeUtil::GetRecentTimeStampInSeconds());
    }
};
