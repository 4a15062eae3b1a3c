/*
 * Begin fixes start and goal once, and Show computes each value afresh from these two, so that
 * steps build up no error; an additive tween writes only the change since its last step.
 */
#include "engine/motion/ValueTween.h"

#include "engine/scene/Component.h"

namespace {
// The angle that looks like `to` and lies at most half a turn from `from`.
float Nearest(float from, float to) {
    // From 350 to 10 the remainder is 20, not -340, so the goal becomes 370.
    return from + std::remainder(to - from, 360.0f);
}
}  // namespace

void ValueTween::Begin() {
    from = last = Read();
    goal = relative ? from + to : to;
    if (shortestTurn && !relative) {
        goal = {Nearest(from.x, to.x), Nearest(from.y, to.y), Nearest(from.z, to.z), 0};
    }
    if (course) course->Begin(from, relative);
}

void ValueTween::Show(double place, bool tell) {
    const Lap lap = LapAt(place);
    const float part = ease.At(static_cast<float>(lap.part));
    Vector4 value = course      ? course->At(from, goal, part)
                    : part == 1 ? goal
                                : Between(from, goal, part);
    if (loop == Loop::Incremental && lap.index > 0) {
        // From 0 to 10, the middle of lap 2 gives 5 + 10 * 2 = 25.
        value = value + (goal - from) * static_cast<float>(lap.index);
    }
    if (additive) {
        Write(Read() + value - last);
        last = value;
    } else {
        Write(value);
    }
}

PropertyTween::PropertyTween(Component& component, const Property& property)
    : component(component), life(component.Life()), property(property) {}

Vector4 NumberTween::Read() {
    float value = start;
    get(value);
    return {value, 0, 0, 0};
}
