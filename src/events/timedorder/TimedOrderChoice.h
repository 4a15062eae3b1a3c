// Which of the current orders the post dog takes: one as hard as the player's last results call for.
#pragma once

#include <algorithm>
#include <cmath>
#include <optional>
#include <vector>

#include "engine/base/Lists.h"
#include "merge/inventory/PropGraph.h"

namespace TimedOrderChoice {

struct DifficultyRange {
    float min = 0, max = 0;  // the upper bound belongs to it, and may be infinite
    bool includeMin = false;

    bool Contains(float value) const {
        return (includeMin ? value >= min : value > min) && value <= max;
    }
    float GetDistance(float value) const { return std::max({min - value, value - max, 0.0f}); }
    float Center() const { return std::isfinite(max) ? (min + max) / 2 : min; }
};

struct Candidate {
    int orderID = 0;
    float completion = 0;  // how much of it the player holds, from 0 to 1
    float difficulty = 0;  // the points of the rest
};

DifficultyRange RangeFor(bool isFirst, float lastDifficulty, float targetScore);
// None: the dog waits for a better moment.
std::optional<Candidate> Select(const DifficultyRange& range, int loseStreak);
std::optional<Candidate> Closest(const std::vector<Candidate>& candidates,
                                 const DifficultyRange& range);

float RecycleValueOf(int orderID);  // in points; -1 without a row
// What these orders ask for, against what the player holds.
PropGraph BuildPropGraphByTasks(const std::vector<int>& orderIDs);

}  // namespace TimedOrderChoice
