// A running scene with fingers, for tests of widgets. Points are layout units from the middle.
#pragma once

#include "engine/draw/Graphic.h"
#include "engine/frame/Input.h"
#include "engine/scene/Pointer.h"
#include "tests/engine/scene/SceneTest.h"

// Paints nothing. It gives an object a graphic that a finger can hit and whose tint can be read.
class Plate : public Graphic {
    void Draw(Painter&, const PaintState&) override {}
};

class WidgetTest : public SceneTest {
protected:
    // Input is static and outlives a test, so fingers or keys left by one would reach the next. It
    // is cleared on both sides.
    WidgetTest() { Input::Clear(); }
    ~WidgetTest() override { Input::Clear(); }

    static SceneObject& MakePlate(const char* name, Vector2 at, Vector2 size,
                                  SceneObject* parent = nullptr) {
        SceneObject& object = SceneObject::Create(name, parent);
        object.GetTransform().SetLocalPosition(at);
        object.GetTransform().SetSize(size);
        object.Add<Plate>();
        return object;
    }
    // One frame in a fixed order: time first, then the input is taken in and handed to the
    // widgets, and then the hooks run that react to it. Destroyed objects are freed last, as a
    // listener may destroy its own widget while the step is still using it.
    void Step(double seconds = 1.0 / 60) {
        clock->Advance(seconds);
        Clock::BeginFrame();
        Input::BeginFrame();
        Pointer::Dispatch();
        Scene::RunFrameHooks();
        Scene::RunLateHooks();
        Scene::RunEndOfFrame();
        Scene::FreeDestroyed();
    }
    // Input counts pixels from the lower left corner of a screen of 1080 by 1920, so its middle is
    // at 540, 960.
    static Vector2 Pixel(Vector2 at) { return at + Vector2(540, 960); }
    void Press(Vector2 at) { Input::FeedPress(0, Pixel(at)), Step(); }
    void MoveTo(Vector2 at) { Input::FeedMove(0, Pixel(at)), Step(); }
    void Release(Vector2 at) { Input::FeedRelease(0, Pixel(at)), Step(); }
    void Tap(Vector2 at) {
        Press(at);
        Release(at);
    }
};
