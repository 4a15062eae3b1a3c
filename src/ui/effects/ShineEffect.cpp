/*
 * Sweeps the band from the left end to the right with one number tween that sets both place and
 * alpha. Play always starts afresh, PlayOn only when nothing runs, and both go through Run.
 */
#include "ui/effects/ShineEffect.h"

#include <algorithm>
#include <cmath>

#include "engine/draw/Image.h"
#include "engine/motion/Sequence.h"
#include "engine/scene/SceneObject.h"

FIELDS_OF(ShineEffect, band)

void ShineEffect::Play() {
    Run(1);
}

void ShineEffect::PlayOn() {
    if (!Motion::IsTweening(*this)) Run(-1);
}

void ShineEffect::Run(int times) {
    constexpr float Seconds = 0.7f, Pause = 2;
    Stop();
    // `at`: -1 at the left end, 1 at the right one. It is fainter there, where corners are round.
    const auto move = [this, half = GetTransform().GetWidth() / 2](float at) {
        // Full alpha holds for the middle half: at 0.75 `inside` is 0.5 and alpha 0.25, at 1 it is
        // 0, so a finished band is unseen.
        band->GetTransform().SetLocalPosition({at * half, 0});
        const float inside = 2 * (1 - std::abs(at));
        band->SetAlpha(std::min(inside * inside, 1.0f));
    };
    move(-1);
    band->GetObject().SetActive(true);
    Sequence(*this)
        .Append(Motion::Number(*this, -1, 1, Seconds, On(this, move)).Ease(Ease::InOutSine))
        .Wait(times == 1 ? 0 : Pause)
        .Loops(times);
}

void ShineEffect::Stop() {
    Motion::Kill(*this);
    if (band) band->GetObject().SetActive(false);
}

void ShineEffect::WhenDisabled() {
    Stop();
}
