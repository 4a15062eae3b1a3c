// Phones whose notches and rounded corners can be tried out on any screen.
#pragma once

#include "engine/base/Names.h"

// "LSL" and "LSR": lying on the left and on the right side.
// clang-format off
#define SIM_DEVICES(X) \
    X(None, 0) X(iPhoneX, 1) X(iPhoneXsMax, 2) X(Pixel3XL_LSL, 3) X(Pixel3XL_LSR, 4) X(iPhone14Pro, 5)
// clang-format on
NAMED_ENUM(SimDevice, SIM_DEVICES)

// Until the window gets another size.
void Simulate(SimDevice device);
