// Paying with diamonds, the same everywhere:
//
//   if (!DiamondPurchase::Pay(price, "CookingTime")) return;
#pragma once

#include <string>

#include "engine/base/Action.h"

namespace DiamondPurchase {
// Whether the player has so many. One who has not is led to where there are more; `led` runs
// once that screen is shown.
bool Afford(int price, const Action<>& led = {});
// Takes them and tells analytics what for; false, as above, when they are short, and false with
// nothing done for a finger that taps on. What costs nothing counts as paid.
bool Pay(int price, const std::string& source);
}  // namespace DiamondPurchase
