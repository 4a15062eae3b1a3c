// What changes the look or touch of a whole subtree.
#pragma once

#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

class GroupAlpha final : public Component {
public:
    float alpha = 1;
    bool interactable = true;   // false: buttons beneath look and act switched off
    bool blocksTouches = true;  // false: touches pass through everything beneath
    FIELDS(GroupAlpha, alpha, interactable, blocksTouches)
};
