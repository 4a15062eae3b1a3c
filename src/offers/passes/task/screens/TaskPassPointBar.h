// The points toward the next level of the task pass, as a bar that counts up.
#pragma once

#include "engine/data/Fields.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"

class Particles;
class SimpleSlider;
class Text;

class TaskPassPointBar : public Component {
public:
    Ref<SimpleSlider> progressSlider;
    Ref<Text> playerLevelText;  // optional
    Ref<Particles> punchEffect;
    HAS_FIELDS

    void RefreshScoreProgress();
    // After a level-up it fills up first and begins again.
    void AnimateScoreProgress(Action<> done = {});

private:
    int taskPassLevelCache = 0;
    Tween counting;
};
