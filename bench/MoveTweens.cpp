/*
 * Times one frame's step of 1,000 running tweens: 250 objects with three single tweens and a
 * sequence each. A hand-driven clock moves on by a sixtieth of a second before each step.
 */
#include "bench/Bench.h"
#include "engine/frame/Clock.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"

double MoveTweens() {
    const auto clock = std::make_shared<HandClock>(DateTime::Of(2026, 1, 1));
    Clock::Start(clock);
    Scene::Start();
    for (int i = 0; i < 250; ++i) {
        Transform& thing = SceneObject::Create("thing").GetTransform();
        Motion::MoveLocal(thing, {100, 100}, 60).Ease(Ease::OutBack);
        // This one lasts a second, less than the 101 steps of about 1.7 seconds together, so it
        // must loop without end.
        Motion::Scale(thing, 2, 1).Loops(-1, Loop::Yoyo);
        Motion::Rotate(thing, 90, 60).Ease(Ease::InOutSine);
        Sequence(thing)
            .Append(Motion::MoveAnchored(thing, {5, 5}, 30))
            .Append(Motion::Scale(thing, 1, 30));
    }
    const double time = Milliseconds(
        [&] {
            clock->Advance(1.0 / 60);
            Clock::BeginFrame();
            Motion::Step();
        },
        100);
    // A sequence counts as one, so 250 times 4 must still run.
    if (Motion::RunningCount() != 1000) throw std::logic_error("some tweens ended too early");
    Motion::Clear();
    Scene::Stop();
    return time;
}
