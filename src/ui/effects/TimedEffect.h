// Shows an effect object for a while: sparkles, a flash, a speech bubble.
#pragma once

#include "engine/base/Action.h"

class SceneObject;

class TimedEffect : public Living {
public:
    // Switches the object off and on, starts its particles, and hides it after `seconds`; then
    // `over` runs. A second play replaces the first, whose `over` is dropped.
    void Play(SceneObject& effect, float seconds, Action<> over = {});
    // Hides the effect now, without `over`.
    void Stop();

private:
    Ref<SceneObject> shown;
    int task = 0;
};
