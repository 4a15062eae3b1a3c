/*
 * Sets a circle's fill at once or through a motion that reports its progress.
 */
#include "ui/widgets/sliders/CircleProgressBar.h"

#include "engine/draw/Image.h"
#include "engine/motion/Tween.h"

void UIEasyAnim::SetValueForCircleProgressBar(Image& circle, float value, bool immediate,
                                              float totalAnimTime, Action<float> onUpdate,
                                              Action<> onFinish) {
    // Needed for an immediate value too, or a running motion would overwrite it.
    Motion::Kill(circle);
    if (immediate) return circle.SetFill(value);
    // Each step reports the fill the picture has by then.
    Motion::Fill(circle, value, totalAnimTime)
        .OnStep(On(&circle, [&circle, onUpdate] { onUpdate(circle.GetFill()); }))
        .OnComplete(std::move(onFinish));
}
