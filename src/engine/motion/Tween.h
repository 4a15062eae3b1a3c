// Tweens: animations of a value over time.
//
//   Motion::MoveLocal(icon, {0, 40}, 0.3f).Ease(Ease::OutBack).OnComplete(On(this, &Panel::Land));
//
// A tween's target is the component it was made on; a second tween of the same target runs beside
// the first, and the newest wins. The start value is read when the tween really starts, after its
// delay. The last step sets the end value, then `complete` runs, then `killed`: `killed` runs once
// after every end. A kill stops where it is, without `complete`. A destroyed target kills its
// tweens at the next step. Tweens of inactive objects go on. Where no ease is named it is out-quad.
//
// A tween keeps its start value in the frame in which it is created and moves from the next frame
// on. All callbacks that fall due within one frame run in chronological order.
#pragma once

#include <memory>
#include <span>

#include "engine/base/Action.h"
#include "engine/base/Geometry.h"
#include "engine/motion/Ease.h"

class Component;
class Graphic;
class GroupAlpha;
class Image;
class SceneObject;
class ScrollView;
class Transform;

enum class Loop {
    Restart,
    Yoyo,
    Incremental  // each loop starts where the last one ended
};

// A handle; copies refer to the same tween. Calls on a finished tween do nothing.
class Tween {
public:
    struct Body;

    Tween() = default;
    explicit Tween(std::shared_ptr<Body> body) : body(std::move(body)) {}

    Tween& Delay(float seconds);
    Tween& Ease(EaseCurve curve);
    Tween& Loops(int count, Loop loop = Loop::Restart);  // -1 = without end
    Tween& Unscaled();                                   // real time instead of game time
    Tween& Relative();                     // the end value counts from the start value
    Tween& Additive();                     // adds to what others do to the value meanwhile
    Tween& Bind(const Component& target);  // adds a second target whose kill or destruction ends it
    // Several actions for the same moment run in the order in which they were given.
    Tween& OnStart(Action<> action);  // before the start value is read
    Tween& OnStep(Action<> action);   // after each change
    Tween& OnComplete(Action<> action);
    Tween& OnKilled(Action<> action);

    bool IsRunning() const;  // true until it ends, also while paused
    void Pause();
    void Play();
    void Kill(bool completeFirst = false);
    void GoTo(
        float seconds);  // moves it there at once, without callbacks; counts from after the delay
    float Duration() const;  // one loop, without delay

    const std::shared_ptr<Body>& GetBody() const { return body; }  // for the engine

protected:
    std::shared_ptr<Body> body;
};

enum class Turn { Shortest, Full };  // Full: beyond 360 degrees as given

namespace Motion {
// World units.
Tween Move(const Component& of, Vector2 to, float seconds);
Tween MoveX(const Component& of, float to, float seconds);
Tween MoveY(const Component& of, float to, float seconds);
// Hops `count` times, `height` high (it may be negative), on the way to a place.
Tween Jump(const Component& of, Vector2 to, float height, int count, float seconds);
// Layout units.
Tween MoveLocal(const Component& of, Vector2 to, float seconds);
Tween MoveLocalX(const Component& of, float to, float seconds);
Tween MoveLocalY(const Component& of, float to, float seconds);
Tween JumpLocal(const Component& of, Vector2 to, float height, int count, float seconds);
Tween MoveAnchored(const Component& of, Vector2 to, float seconds);
Tween Resize(const Component& of, Vector2 to, float seconds);
// Along cubic Bezier pieces: end, first control, second control, and so on.
Tween Path(const Component& of, std::span<const Vector2> points, float seconds);
Tween PathLocal(const Component& of, std::span<const Vector2> points, float seconds);

Tween Scale(const Component& of, float to, float seconds);
Tween Scale(const Component& of, Vector2 to, float seconds);
Tween ScaleX(const Component& of, float to, float seconds);
Tween ScaleY(const Component& of, float to, float seconds);
Tween Rotate(const Component& of, float aboutZ, float seconds, Turn turn = Turn::Shortest);
Tween Rotate(const Component& of, Vector3 angles, float seconds, Turn turn = Turn::Shortest);

// Oscillate around the current value. `vibrato` is swings per second, `elasticity` (0 to 1) how far
// it swings back. Their default ease is linear.
Tween PunchScale(const Component& of, Vector2 strength, float seconds, int vibrato = 10,
                 float elasticity = 1);
Tween PunchRotation(const Component& of, float degrees, float seconds, int vibrato = 10,
                    float elasticity = 1);
Tween ShakeLocal(const Component& of, Vector2 strength, float seconds, int vibrato = 10,
                 bool fades = true);

Tween Tint(Graphic& graphic, Colour to, float seconds);
Tween Fade(Graphic& graphic, float alpha, float seconds);
Tween Fade(GroupAlpha& group, float alpha, float seconds);
Tween Fill(Image& image, float to, float seconds);
Tween Scroll(ScrollView& view, Vector2 normalized, float seconds);

// Animate any number: `set` receives each value. NumberFrom calls `get` for the start value when
// the tween starts.
Tween Number(const Component& of, float from, float to, float seconds, Action<float> set);
Tween NumberFrom(const Component& of, Action<float&> get, float to, float seconds,
                 Action<float> set);

// Kills the tweens of a component, or of all components of an object, including those inside
// sequences.
void Kill(const Living& target, bool completeFirst = false);
bool IsTweening(const Living& target);

// For the engine.
void Step();
void Clear();
int RunningCount();
}  // namespace Motion
