// The find button's work on the main board's screen: looking, and leading the eye there.
#pragma once

#include "merge/ui/routes/page/FindTargets.h"

namespace FindOnBoard {
std::vector<FindTargetInfo> TargetsOf(const std::vector<int>& sources);
// Where the card of an order shows this prop.
std::optional<Vector2> PlaceOnOrder(int propId);
// A star flies to each target: to the board from `start`, elsewhere from the screen's middle.
void PointAt(const std::vector<FindTargetInfo>& targets, Vector2 start);
}  // namespace FindOnBoard
