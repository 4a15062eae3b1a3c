// A bar that grows from the size of one rectangle, at 0, to that of another, at 1: to the right
// with SetValue, upward with SetValueVertical.
#pragma once

#include "engine/base/Action.h"
#include "engine/data/Fields.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"

class EasyProgressBar : public Component {
public:
    Ref<Image> bar;
    Ref<Transform> zeroRect, oneRect;
    HAS_FIELDS

    // At once, and then neither action runs, or as a motion that tells each value on its way.
    void SetValue(float value, bool immediate = true, float totalAnimTime = 0,
                  Action<float> onUpdate = {}, Action<> onFinish = {});
    void SetValueVertical(float value, bool immediate = true, float totalAnimTime = 0,
                          Action<float> onUpdate = {}, Action<> onFinish = {});
    void SetValueVerticalImmediate(float value) { SetValueVertical(value); }
    // May lie beyond 0 and 1; the bar does not.
    float GetValue() const { return currPercentage; }
    Tween GetCurrentTween() const { return currTween; }

private:
    void Change(bool vertical, float value, bool immediate, float totalAnimTime,
                Action<float> onUpdate, Action<> onFinish);
    void Show(bool vertical);
    float currPercentage = 0;
    Tween currTween;
};
