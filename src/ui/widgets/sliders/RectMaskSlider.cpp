/*
 * Shows a value as the width of a mask, measured against the back of the bar. A direct setting and
 * the steps of a tween meet in one inner setter, which stores the value and redraws.
 */
#include "ui/widgets/sliders/RectMaskSlider.h"

#include "engine/draw/GroupAlpha.h"
#include "engine/scene/Transform.h"

FIELDS_OF(RectMaskSlider, sliderBackRectTrans, rectMask)

void RectMaskSlider::SetValue(float value) {
    KillSliderTween();
    InternalSetSliderValue(value);
}

void RectMaskSlider::InternalSetSliderValue(float value) {
    currentValue = value;
    Refresh();
}

void RectMaskSlider::Refresh() {
    const Vector2 full = sliderBackRectTrans->GetSize();
    rectMask->GetTransform().SetSize({full.x * currentValue, full.y});
}

Tween RectMaskSlider::DOValue(float value, float duration, Action<> complete, Action<> onUpdate) {
    KillSliderTween();
    // The steps go to the inner setter, because SetValue would kill the very tween that calls it.
    anim = Motion::Number(*this, currentValue, value, duration,
                          On(this, &RectMaskSlider::InternalSetSliderValue));
    return anim.OnStep(std::move(onUpdate)).OnComplete(std::move(complete));
}
