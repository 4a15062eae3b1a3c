// The cloud over a prop that the player's level does not reach yet.
#pragma once

#include "engine/base/Action.h"
#include "engine/scene/Component.h"

class SquareCloud : public Component {
public:
    void SetToStaticImage();
    void BreakCloud(Action<> broken);
};
