/*
 * Each enabling zeroes the time and hides the DelayObjects beneath; each frame adds to it and
 * activates those whose delay it has passed.
 */
#include "framework/util/screen/SetDelayTime.h"

#include "engine/frame/Clock.h"
#include "engine/scene/SceneObject.h"

void SetDelayTime::WhenEnabled() {
    t = 0;
    for (auto* each : GetObject().FindAllBeneath<DelayObject>(true))
        each->GetObject().SetActive(false);
}

void SetDelayTime::EachFrame() {
    t += Clock::Delta();
    for (auto* each : GetObject().FindAllBeneath<DelayObject>(true)) {
        if (each->delayTime <= 0 || t <= each->delayTime) continue;
        // Objects later in this pass already compare with zero, and so wait.
        if (each->isLoop) t = 0;
        each->GetObject().SetActive(true);
    }
}
