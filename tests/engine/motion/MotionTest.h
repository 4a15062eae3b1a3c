// A scene with clocks moved by hand, and an object to set in motion.
#pragma once

#include "engine/motion/Tween.h"
#include "tests/engine/scene/SceneTest.h"

class MotionTest : public SceneTest {
protected:
    ~MotionTest() override { Motion::Clear(); }

    void Frame(double seconds) {
        clock->Advance(seconds);
        Clock::BeginFrame();
        Motion::Step();
        Scene::FreeDestroyed();
    }
    // Notes a callback's name; Said() lists them in the order in which they ran.
    Action<> Say(const std::string& word) {
        return Always([this, word] { said += (said.empty() ? "" : " ") + word; });
    }
    std::string Said() { return std::exchange(said, {}); }
    // A tween of a plain number, which `value` shows.
    Tween Count(float from, float to, float seconds) {
        return Motion::Number(thing, from, to, seconds, Always([this](float now) { value = now; }));
    }

    SceneObject& object = SceneObject::Create("thing");
    Transform& thing = object.GetTransform();
    float value = -1;

private:
    std::string said;
};
