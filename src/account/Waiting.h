// The loading overlay, while an outside service thinks.
#pragma once

#include "engine/base/Action.h"

namespace Waiting {
// Begins the work once the overlay is there. It goes by itself after so many seconds, 3 at least.
void During(Action<> work, float seconds = 0);
void End();
}  // namespace Waiting
