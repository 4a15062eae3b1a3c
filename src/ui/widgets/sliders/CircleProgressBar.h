// A picture that is filled around its middle.
#pragma once

#include "engine/base/Action.h"

class Image;

namespace UIEasyAnim {
// At once, and then neither action runs, or as a motion; an earlier one on the picture is dropped.
void SetValueForCircleProgressBar(Image& circleProgress, float value, bool immediate = true,
                                  float totalAnimTime = 0, Action<float> onUpdate = {},
                                  Action<> onFinish = {});
}  // namespace UIEasyAnim
