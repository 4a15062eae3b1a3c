#pragma once

#include "engine/frame/Input.h"

namespace InputExtension {
// A finger or one of the mouse's buttons is down: the player is doing something.
inline bool AnyInput() {
    return Input::TouchCount() > 0 || Input::MouseHeld(0) || Input::MouseHeld(1) ||
           Input::MouseHeld(2);
}
}  // namespace InputExtension
