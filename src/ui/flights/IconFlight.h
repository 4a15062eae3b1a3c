// How one picture flies to its place: an optional hop aside, a rest, and the way itself, straight
// or in an arc.
//
//   IconFlight flight{.seconds = 0.5f, .arc = 0.2f};
//   flight.Start(icon.GetTransform(), target, On(this, &Bowl::Land));
#pragma once

#include "engine/motion/Sequence.h"
#include "engine/motion/Tween.h"

struct IconFlight {
    float hop = 0;  // layout units, in a random direction
    float hopSeconds = 0.1f;
    float rest = 0;         // seconds before it leaves
    float seconds = 0.36f;  // of the way
    float arc = 0;          // height above the straight line, in world units
    float endScale = 0;     // what it shrinks or grows to on the way; 0: it keeps its size
    EaseCurve ease = Ease::InCubic;
    bool follows = false;  // the target is asked at each step, not only at the start

    // `landed` runs once, also when the icon is gone or its tweens are killed.
    Sequence Start(Transform& icon, Action<Vector2&> target, Action<> landed) const;
    Sequence Start(Transform& icon, Vector2 target, Action<> landed) const;
};
