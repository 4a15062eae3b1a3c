// Brings the numbers of a damaged record back into their range, for a model's Repair.
#pragma once

#include <algorithm>
#include <cstdint>
#include <initializer_list>

// Counts and scores are never below 0.
inline void ClampAtZero(std::initializer_list<int*> counts) {
    for (int* count : counts) *count = std::max(*count, 0);
}

// Rounds, streaks and the like: beyond what anybody reaches, and safe to count on from.
constexpr int HighestSavedCount = 1'000'000;

inline void BoundCounts(std::initializer_list<int*> counts) {
    for (int* count : counts) *count = std::clamp(*count, 0, HighestSavedCount);
}

// Moments are seconds since 1970. One beyond every calendar would overflow in sums and dates, or keep
// an event away for good.
constexpr std::int64_t LatestSavedMoment = std::int64_t{1} << 36;

// The moment, or `otherwise` when no clock can have shown it.
constexpr std::int64_t BoundedMoment(std::int64_t moment, std::int64_t otherwise = 0) {
    return 0 <= moment && moment <= LatestSavedMoment ? moment : otherwise;
}

inline void BoundMoments(std::initializer_list<std::int64_t*> moments, std::int64_t otherwise = 0) {
    for (std::int64_t* moment : moments) *moment = BoundedMoment(*moment, otherwise);
}
