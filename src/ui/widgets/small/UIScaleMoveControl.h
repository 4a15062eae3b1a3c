// Marks what two fingers may scale and move, and keeps how far they are. No screen does that today.
#pragma once

#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

class UIScaleMoveControl : public Component {
public:
    bool canActive = false, isActiveDrag = false, isScaled = false;
    float standardDistance = 0;  // between the fingers, at the usual size
    FIELDS(UIScaleMoveControl, canActive, isActiveDrag, isScaled, standardDistance)
};
