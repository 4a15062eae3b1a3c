// The countdown of an event that stays on the screen when its time is up.
#pragma once

#include <cstdint>

class CountdownTimer;

namespace EventCountdown {
// At its end it reads "Finished", until it is started again.
void Start(CountdownTimer& timer, std::int64_t endTime);
}  // namespace EventCountdown
