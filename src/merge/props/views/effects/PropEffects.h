// Effects that know more than to play one clip.
#pragma once

#include "engine/base/Action.h"
#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

class Particles;
class SceneObject;
class Skeleton;
class Text;

namespace PropEffects {
// Plays a clip of the effect's figure from its begin. Without a figure it has ended at once.
void PlayClip(SceneObject& effect, const char* clip, bool loop = true, Action<> ended = {});
}  // namespace PropEffects

// Around a prop over which its twin is held.
class PropCanMergeIndicatingEffect : public Component {
public:
    Ref<Skeleton> figure;
    HAS_FIELDS

    void StartAnim();
    // `ended` runs when it has faded.
    void EndAnim(Action<> ended);
    bool IsEnding() const { return inEndingAnim; }

private:
    bool inEndingAnim = false;
};

// Extra uses that the magic wand gave to a generator: "+4".
class MagicWandPropEffect : public Component {
public:
    Ref<Particles> particles;
    Ref<Text> addText;
    HAS_FIELDS

    void Play(int value);
};

// A short effect that is seen once, from the moment in which it is switched on.
class DestroySelfAfterTime : public Component {
public:
    float destroySelfAfter = 2;  // seconds
    FIELDS(DestroySelfAfterTime, destroySelfAfter)

    void EachFrame() override;

private:
    float accumulatedTime = 0;
};
