// A bar whose fill lies behind a mask: the mask is as wide as the value says.
//
//   progress->SetValue(0.25f);
//   progress->DOValue(0.5f, 0.3f, On(this, [this] { ... }));
#pragma once

#include "engine/base/Action.h"
#include "engine/data/Fields.h"
#include "engine/draw/RectMask.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"

class RectMask;

class RectMaskSlider : public Component {
public:
    Ref<Transform> sliderBackRectTrans;  // as long as the bar is at 1
    Ref<RectMask> rectMask;
    HAS_FIELDS

    float GetValue() const { return currentValue; }
    // At once; a running change stops. Values beyond 0 and 1 are shown as such.
    void SetValue(float value);
    // Stops a running change, and with it what it would have told.
    void KillSliderTween() { anim.Kill(); }
    Tween DOValue(float value, float duration, Action<> complete = {}, Action<> onUpdate = {});
    // After the bar has changed its size.
    void Refresh();

private:
    void InternalSetSliderValue(float value);
    float currentValue = 0;
    Tween anim;
};
