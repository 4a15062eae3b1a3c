// On the panel of a speech bubble: moves it back where it would leave the screen at a side. Its tail
// goes on pointing at the same place.
#pragma once

#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

class StaysOnScreen : public Component {
public:
    Ref<Transform> tail;  // a layout may leave it out
    HAS_FIELDS

    void WhenEnabled() override { EachFrame(); }
    void EachFrame() override;

private:
    float moved = 0;  // so far, in the parent's units
};
