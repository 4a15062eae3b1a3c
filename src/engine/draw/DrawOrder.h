// Draws the subtree apart: above all siblings and cousins of a lower order, and on request whole,
// whatever masks lie around it.
#pragma once

#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

class DrawOrder final : public Component {
public:
    int order = 0;
    bool ignoresMasks = false;
    FIELDS(DrawOrder, order, ignoresMasks)
};
