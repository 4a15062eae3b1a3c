// Draws the subtree apart: above all siblings and cousins of a lower order.
#pragma once

#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

class DrawOrder final : public Component {
public:
    int order = 0;
    FIELDS(DrawOrder, order)
};
