// The bubbles that tell what to do next with a selected prop. The main board's screen has them.
#pragma once

#include "engine/scene/Component.h"

class PropLogic;

class BubbleIndicators : public Component {
public:
    virtual void OnSelectPropLogic(PropLogic& prop) = 0;
    // Offers to speed up an empty generator. True when it does.
    virtual bool OnClickGeneratorInCooldown(PropLogic& generator) = 0;
};
