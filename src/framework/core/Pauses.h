// Pauses between two popups, offers or rounds, by the moment that a record keeps:
//
//   if (SecondsSince(Data.lastPopupTimestamp) < 2 * TimeUtil::SECONDS_PER_HOUR) return;
//   if (SecondsUntil(Data.nextOfferTimestamp, LongestPause) > 0) return;
//
// A device's clock may be ahead for a while. What was noted then must not prolong a pause until the
// clock has caught up with it.
#pragma once

#include <algorithm>
#include <cstdlib>

#include "framework/core/TimeUtil.h"

// A moment that lies ahead counts as if it lay behind by as much.
inline std::int64_t SecondsSince(std::int64_t moment) {
    return std::abs(TimeUtil::GetRecentTimeStampInSeconds() - std::max<std::int64_t>(moment, 0));
}

// 0 once the moment has come, and when it lies further ahead than the longest pause.
inline std::int64_t SecondsUntil(std::int64_t moment, std::int64_t longest) {
    const std::int64_t left =
        std::max<std::int64_t>(moment, 0) - TimeUtil::GetRecentTimeStampInSeconds();
    return 0 < left && left <= longest ? left : 0;
}
