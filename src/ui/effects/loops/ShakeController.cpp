/*
 * Moves the object along a sine and a cosine of the time left, and puts it back when that runs
 * out. By default a shake lasts 0.3 * 0.5 = 0.15 seconds.
 */
#include "ui/effects/loops/ShakeController.h"

#include "engine/frame/Clock.h"
#include "engine/frame/Screen.h"
#include "engine/scene/Transform.h"

void ShakeController::StartShake(float withSpeed, float withStrength, float shakeTime) {
    speed = withSpeed;
    strength = withStrength;
    secondsLeft = shakeTime * duration;
}

void ShakeController::EachFrame() {
    if (secondsLeft <= 0) return;
    secondsLeft -= Clock::Delta();
    if (secondsLeft <= 0) return MoveTo({});
    const float turn = secondsLeft * speed;
    MoveTo(Screen::Size() * Vector2(std::sin(turn), std::cos(turn * 1.3f)) * (strength * 0.025f));
}

// By the difference, so that whoever else moves the object meanwhile keeps the last word.
void ShakeController::MoveTo(Vector2 to) {
    // `offset` is what the shake has added so far: going from 10 to 4 moves the object by -6.
    GetTransform().SetAnchoredPosition(GetTransform().GetAnchoredPosition() + to -
                                       std::exchange(offset, to));
}
