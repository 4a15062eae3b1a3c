// A number between two ends, from left to right.
#pragma once

#include "engine/base/Listeners.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Selectable.h"

class Slider : public Selectable {
public:
    float GetValue() const { return value; }
    void SetValue(float to);  // kept between low and high; tells its listeners
    void SetValueQuietly(float to);
    float low = 0, high = 1;
    bool whole = false;
    Listeners<float> onChange;
    Ref<Transform> fill;    // reaches over its parent as far as the value; a filled image is filled
    Ref<Transform> handle;  // moves along its parent
    bool WantsDrag() const override { return true; }
    void PointerDown(PointerEvent& event) override;
    void Drag(PointerEvent& event) override;
    void WhenCreated() override;
    FIELDS_AFTER(Slider, Selectable, low, high, whole, fill | MayBeMissing, handle | MayBeMissing,
                 value)

private:
    void Show();
    void Follow(const PointerEvent& event);
    float value = 0;
};
