// Small questions that many features ask.
#pragma once

#include <vector>

#include "engine/base/DateTime.h"
#include "engine/base/Geometry.h"

class Transform;

namespace GameUtility {
// A point of the arc on which rewards fly, so much higher in its middle; `part` runs from 0 to 1.
// Past its end the point falls on without moving aside.
Vector2 Parabola(Vector2 start, Vector2 end, float height, float part);
// So many places in a row, a step apart, around a centre. At least one.
std::vector<Vector2> GetAveragePosition(Vector2 centre, Vector2 step, int count);
// Where a rectangle would stand, seen from its parent, if its pivot were another point of it.
Vector2 GetNewAnchorPosition(const Transform& rectangle, Vector2 newPivot);

// The midnight that ends the next of these weekdays, today included. Fails without one.
DateTime GetTargetDateEndTime(const std::vector<DayOfWeek>& days);
// In gigabytes, with two decimals.
double GetSystemMemory();
}  // namespace GameUtility
