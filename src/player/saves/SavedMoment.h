// Moments of a loaded record, in seconds since 1970. One beyond every calendar would overflow in sums
// and dates, or keep an event away for good.
#pragma once

#include <cstdint>

constexpr std::int64_t LatestSavedMoment = std::int64_t{1} << 36;

// The moment, or `otherwise` when no clock can have shown it.
constexpr std::int64_t BoundedMoment(std::int64_t moment, std::int64_t otherwise = 0) {
    return 0 <= moment && moment <= LatestSavedMoment ? moment : otherwise;
}
