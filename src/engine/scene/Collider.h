// A box that can be found by a world point, apart from everything drawn: squares of a board. Of
// several under one point the one that is drawn last is on top.
#pragma once

#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

class Collider : public Component {
public:
    Vector2 offset;      // of its middle from the pivot, in local units
    Vector2 size{0, 0};  // 0, 0: as large as the object's rectangle
    bool Contains(Vector2 worldPoint) const;
    void WhenEnabled() override;
    void WhenDisabled() override;
    FIELDS(Collider, offset, size)
};
