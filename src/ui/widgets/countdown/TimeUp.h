#pragma once

class CountdownTimer;

// Writes "Finished" in place of the time, for screens that stay open after their event's end.
void ShowTimeIsUp(CountdownTimer& timer);
