// Waits until no prop of the live board moves or loads, before a screen opens over it or leaves it.
#pragma once

#include "engine/base/Action.h"

// Runs `go` at once when the board is at rest. Otherwise blocks touches and looks again every 0.2
// s; when the retry count has passed `retryLimit` it runs `go` all the same.
void WhenAtRest(int retryLimit, Action<> go);
