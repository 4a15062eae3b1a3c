// The five props that the post dog brings: together worth about a target, and wanted by the current
// orders, or else by the next wave's, or else plain ones that the player knows.
#pragma once

#include <vector>

namespace TimedOrderRewards {
constexpr int Count = 5;
constexpr float Tolerance = 5;

float TargetValue(float rewardReference);
float ValueOf(const std::vector<int>& propIDs);
// Five props; none while the main board is not live.
std::vector<int> Generate(float rewardReference);
}  // namespace TimedOrderRewards
