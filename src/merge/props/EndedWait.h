// A chest that has opened and a dish that is ready are known by the moment at which their wait
// began. Once the wait is over it counts as begun long ago, so that a clock that is set back does not
// renew it.
#pragma once

#include <algorithm>

#include "framework/core/TimeUtil.h"

inline std::int64_t BeginningOfEndedWait() {
    constexpr std::int64_t TenYears = 10 * 365 * TimeUtil::SECONDS_PER_DAY;
    // After an empty battery it may be 1970, and 0 would mean that no wait has begun.
    return std::max<std::int64_t>(TimeUtil::GetRecentTimeStampInSeconds() - TenYears, 1);
}
