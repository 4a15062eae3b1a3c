// The game's one source of chance. Tests and replays seed it.
#pragma once

#include <cstdint>

#include "engine/base/Geometry.h"

namespace Chance {
void Seed(std::uint64_t seed);
// Whole numbers from `low` up to, not including, `high`; `low` when the range is empty.
std::int32_t Range(std::int32_t low, std::int32_t high);
// Real numbers from `low` to `high`.
float Range(float low, float high);
// From 0 up to, not including, 1.
double Unit();
// A point within a circle of radius 1, evenly spread.
Vector2 InCircle();
}  // namespace Chance
