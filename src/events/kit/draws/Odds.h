// Picks a prize by the same chances that the player is shown.
#pragma once

#include <span>
#include <string>

namespace Odds {

inline constexpr int Nothing = -1;

// The first index at which the running sum of `chances` exceeds `drawn`. Whatever the chances lack
// of 1 falls to the last index that has a chance; Nothing when none has.
int Pick(std::span<const double> chances, double drawn);
// 0.125 as "12.50%".
std::string Percent(double chance);

}  // namespace Odds
