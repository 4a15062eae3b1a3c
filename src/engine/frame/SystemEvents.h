// What the window system tells, handed on to Input and App. Only the engine knows it.
#pragma once

namespace SystemEvents {
void Open();
void Close();
// Takes what has come since the last frame.
void Pump();
// Sleeps until something comes, a short while at most: the program is in the background.
void Wait();
}  // namespace SystemEvents
