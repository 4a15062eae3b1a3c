/*
 * Keeps one percentage and derives the bar's width or height from it. Both setters go through
 * Change, which sets the percentage at once or lets a tween carry it, and Show then redraws the
 * bar.
 */
#include "ui/widgets/sliders/EasyProgressBar.h"

#include "engine/draw/Image.h"
#include "engine/scene/Transform.h"

FIELDS_OF(EasyProgressBar, bar, zeroRect, oneRect)

void EasyProgressBar::SetValue(float value, bool immediate, float totalAnimTime,
                               Action<float> onUpdate, Action<> onFinish) {
    Change(false, value, immediate, totalAnimTime, std::move(onUpdate), std::move(onFinish));
}

void EasyProgressBar::SetValueVertical(float value, bool immediate, float totalAnimTime,
                                       Action<float> onUpdate, Action<> onFinish) {
    Change(true, value, immediate, totalAnimTime, std::move(onUpdate), std::move(onFinish));
}

void EasyProgressBar::Change(bool vertical, float value, bool immediate, float totalAnimTime,
                             Action<float> onUpdate, Action<> onFinish) {
    // An earlier tween would go on writing currPercentage over the new value.
    currTween.Kill();
    if (immediate) {
        currPercentage = value;
        return Show(vertical);
    }
    currTween =
        Motion::Number(*this, currPercentage, value, totalAnimTime, On(this, [=, this](float now) {
            currPercentage = now;
            Show(vertical);
            onUpdate(now);
        }));
    // Attached to the new tween, so an immediate change never gets here.
    currTween.OnComplete(std::move(onFinish));
}

void EasyProgressBar::Show(bool vertical) {
    // With widths of 20 and 220, a percentage of 0.5 gives 120. Only the drawn size is clamped: at
    // 1.2 the bar is 220 wide while GetValue still tells 1.2.
    const Vector2 size =
        Between(zeroRect->GetSize(), oneRect->GetSize(), std::clamp(currPercentage, 0.0f, 1.0f));
    Transform& fill = bar->GetTransform();
    if (vertical) {
        fill.SetHeight(size.y);
    } else {
        fill.SetWidth(size.x);
    }
}
