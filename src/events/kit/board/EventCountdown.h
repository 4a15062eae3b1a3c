// The countdown of an event that stays on the screen when its time is up.
#pragma once

#include <cstdint>

class CountdownTimer;

namespace EventCountdown {
// It reads "Finished" until it is started again.
void ShowFinished(CountdownTimer& timer);
// Starts it, and shows that word at its end.
void Start(CountdownTimer& timer, std::int64_t endTime);
}  // namespace EventCountdown
