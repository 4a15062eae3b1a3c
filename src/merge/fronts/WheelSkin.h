// Implemented by the second prize wheel, whose tokens lie on the board. Without it: no skin.
#pragma once

#include <string>

#include "framework/core/Front.h"

class WheelSkin : public Front<WheelSkin> {
public:
    // The name with the suffix of the running wheel's skin.
    virtual std::string AssetNamePredictor(const std::string& name) const { return name; }
};
