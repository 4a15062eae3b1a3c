// An animation between a tap and what it brings must not cost the player anything: until the tap
// has its effect, the game's rules can go by the time of the tap.
#pragma once

#include <memory>

namespace TimeUtil {
// While it lives, "now" stays what it was. For a second at most, so that nothing stops the game's
// time for good.
using HeldTime = std::shared_ptr<const void>;
HeldTime Hold();
}  // namespace TimeUtil
