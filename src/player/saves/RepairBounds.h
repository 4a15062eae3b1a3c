// Brings several numbers of a damaged record back into their range, for a model's Repair.
#pragma once

#include <algorithm>
#include <initializer_list>

#include "player/saves/SavedMoment.h"

// Counts and scores are never below 0.
inline void ClampAtZero(std::initializer_list<int*> counts) {
    for (int* count : counts) *count = std::max(*count, 0);
}

inline void BoundMoments(std::initializer_list<std::int64_t*> moments, std::int64_t otherwise = 0) {
    for (std::int64_t* moment : moments) *moment = BoundedMoment(*moment, otherwise);
}
