// Motions that go on by themselves, for elements that shall catch the eye.
#pragma once

#include <vector>

#include "engine/data/Fields.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

// Grows and shrinks, with a pause in between.
class UIBreatheEffect : public Component {
public:
    float maxSize = 1.08f, minSize = 1;
    float cycleTime = 0.8f;   // of one breath, in seconds
    float cycleInterval = 0;  // before the next one
    FIELDS(UIBreatheEffect, maxSize, minSize, cycleTime, cycleInterval)

    bool AnimActive() const { return animActive; }
    void StartBreathe();
    void EndBreathe();           // after the breath that it is in
    void EndBreatheImmediate();  // at its own size

private:
    void AnimLoop(bool immediate);
    bool animActive = false;
};

// Shows one of several elements after the other.
class ObjectSwitchAnim : public Component {
public:
    std::vector<Ref<Transform>> switchObjects;
    float switchInterval = 1.2f;
    FIELDS(ObjectSwitchAnim, switchObjects, switchInterval)
    void WhenEnabled() override;
    void WhenDisabled() override;

private:
    Routine Switch();
    std::size_t index = 0;
};

// A clock's hand that turns for ever.
class ClockAnimControl : public Component {
public:
    Ref<Transform> ClockPointer;
    float quarterTime = 1;  // seconds of a quarter turn
    FIELDS(ClockAnimControl, ClockPointer, quarterTime)
    void WhenEnabled() override;
    void WhenDisabled() override;
};

// Shakes its place and its angle in bursts that die away.
class ObjectShaker : public Component {
public:
    Vector2 positionShake;
    Vector3 angleShake;
    float cycleTime = 0.2f;  // of one swing
    int cycleCount = 6;      // swings of a burst
    bool fixShake = false;   // keeps its strength
    bool unscaleTime = false;
    bool bothDir = true;  // else it swings to one side
    float shakeBetweenTime = 0;
    bool loop = true;
    bool playOnAwake = false;
    FIELDS(ObjectShaker, positionShake, angleShake, cycleTime, cycleCount, fixShake, unscaleTime,
           bothDir, shakeBetweenTime, loop, playOnAwake)

    void OnInit();   // from the place where it stands now
    void OnReset();  // back to that place
    void Restart();
    void EachFrame() override;
    void WhenEnabled() override;

private:
    void Pose(float strength, float swing);
    Vector2 startPosition;
    Vector3 startAngles;
    float time = 0;  // since the burst began
    bool isShaking = false;
};
