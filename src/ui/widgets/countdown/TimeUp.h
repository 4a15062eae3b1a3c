#pragma once

#include "ui/widgets/countdown/CountdownTimer.h"

// Writes "Finished" in place of the time, for screens that stay open after their event's end.
void ShowTimeIsUp(CountdownTimer& timer);
// Writes "Last chance!" there, for offers that whoever looks at them may still take.
void ShowLastChance(CountdownTimer& timer);
