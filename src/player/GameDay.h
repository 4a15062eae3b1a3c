// The day as daily records count it: from 16:00 UTC to 16:00 UTC, on the server's clock.
#pragma once

#include "framework/core/TimeUtil.h"

namespace GameDay {
inline constexpr std::int64_t FirstBegin = 946'742'400;  // 2000-01-01 16:00 UTC

// Whole days since the first one; equal for two moments of the same game day.
constexpr int NumberOf(std::int64_t time) {
    return static_cast<int>((time - FirstBegin) / TimeUtil::SECONDS_PER_DAY);
}
inline int Today() {
    return NumberOf(TimeUtil::GetRecentTimeStampInSeconds());
}
}  // namespace GameDay
