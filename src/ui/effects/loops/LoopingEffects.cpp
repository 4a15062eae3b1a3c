/*
 * Four independent components that keep an element moving: a breath, a rotation of elements, a
 * clock hand and a shaker. The first three leave the motion to tweens and routines, while
 * ObjectShaker computes its pose anew each frame from the time since its burst began.
 */
#include "ui/effects/loops/LoopingEffects.h"

#include <numbers>

#include "engine/frame/Clock.h"
#include "engine/motion/Sequence.h"
#include "engine/scene/SceneObject.h"

// ---- UIBreatheEffect

void UIBreatheEffect::StartBreathe() {
    animActive = true;
    // Ends a breath still under way, whose completion would otherwise keep a second loop going.
    Motion::Kill(GetTransform());
    AnimLoop(true);
}

// Each breath starts the next from its completion. EndBreathe therefore only clears the flag,
// which is read here once the present breath is over.
void UIBreatheEffect::AnimLoop(bool immediate) {
    if (!animActive) return;
    Sequence breath(GetTransform());
    if (!immediate && cycleInterval > 0) breath.Wait(cycleInterval);
    breath.Append(Motion::Scale(GetTransform(), maxSize, cycleTime / 2))
        .Append(Motion::Scale(GetTransform(), minSize, cycleTime / 2))
        .OnComplete(On(this, [this] { AnimLoop(false); }));
}

void UIBreatheEffect::EndBreathe() {
    animActive = false;
}

void UIBreatheEffect::EndBreatheImmediate() {
    animActive = false;
    Motion::Kill(GetTransform());
    GetTransform().SetScale(1);
}

// ---- ObjectSwitchAnim

void ObjectSwitchAnim::WhenEnabled() {
    // Switch indexes the list and divides by its size, so it must not run with an empty one.
    if (switchObjects.empty()) return;
    for (std::size_t i = 0; i < switchObjects.size(); ++i)
        switchObjects[i]->GetObject().SetActive(i == index);
    Start(Switch());
}

void ObjectSwitchAnim::WhenDisabled() {
    StopRoutines();
    index = 0;
    for (auto& each : switchObjects)
        if (each) Motion::Kill(*each);
}

Routine ObjectSwitchAnim::Switch() {
    while (true) {
        Transform& shown = *switchObjects[index];
        shown.SetScale(0);
        shown.GetObject().SetActive(true);
        Sequence pop(shown);
        for (const float scale : {1.1f, 0.95f, 1.0f}) pop.Append(Motion::Scale(shown, scale, 0.2f));
        // The pop of 3 * 0.2 = 0.6 seconds runs within this wait, so an element is shown for
        // switchInterval in all.
        co_await Seconds(switchInterval);
        switchObjects[index]->GetObject().SetActive(false);
        index = (index + 1) % switchObjects.size();
    }
}

// ---- ClockAnimControl

void ClockAnimControl::WhenEnabled() {
    // Each loop adds its quarter turn to where the last one ended, so the hand goes on instead of
    // springing back.
    Motion::Rotate(*ClockPointer, -90, quarterTime, Turn::Full)
        .Relative()
        .Delay(1)
        .Ease(Ease::Linear)
        .Loops(-1, Loop::Incremental);
}

void ClockAnimControl::WhenDisabled() {
    Motion::Kill(*ClockPointer);
}

// ---- ObjectShaker

void ObjectShaker::OnInit() {
    // This pose is the base of all swings, so it has to be taken while the object is at rest. That
    // is why WhenEnabled calls OnReset first and Restart keeps the old base.
    startPosition = GetTransform().GetLocalPosition();
    startAngles = GetTransform().GetAngles();
    time = 0;
    isShaking = true;
}

void ObjectShaker::OnReset() {
    if (std::exchange(isShaking, false)) Pose(0, 0);
}

void ObjectShaker::Restart() {
    if (!isShaking) return OnInit();
    time = 0;
    Pose(0, 0);
}

void ObjectShaker::WhenEnabled() {
    if (!playOnAwake) return;
    OnReset();
    OnInit();
}

// With cycleTime 0.2 and cycleCount 6, a time of 0.45 gives 2.25 swings: two are done, the
// strength is 4 / 6 and the present swing is a quarter through. After 1.2 seconds the object
// rests, and a looping shaker begins again once shakeBetweenTime has passed too.
void ObjectShaker::EachFrame() {
    if (!isShaking || cycleTime <= 0) return;
    time += unscaleTime ? Clock::UnscaledDelta() : Clock::Delta();
    const float swings = time / cycleTime;
    const int done = static_cast<int>(swings);
    if (done < cycleCount) {
        const float left = static_cast<float>(cycleCount - done) / static_cast<float>(cycleCount);
        return Pose(fixShake ? 1 : left, swings - static_cast<float>(done));
    }
    Pose(0, 0);
    if (!loop) {
        isShaking = false;
    } else if (time >= cycleTime * static_cast<float>(cycleCount) + shakeBetweenTime) {
        time = 0;
    }
}

// `swing`: how much of the present one has passed, 0 to 1.
void ObjectShaker::Pose(float strength, float swing) {
    // A full sine wave goes to both sides, half a wave to one. Both begin and end at zero, so
    // swings of different strength join without a jump.
    const float turn = std::numbers::pi_v<float> * (bothDir ? 2.0f : 1.0f);
    const float aside = strength * std::sin(swing * turn);
    GetTransform().SetLocalPosition(startPosition + positionShake * aside);
    GetTransform().SetAngles(startAngles + angleShake * aside);
}
