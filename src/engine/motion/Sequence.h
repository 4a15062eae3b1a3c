// Tweens on one time line. A tween that was put in is run by the sequence alone, on its clock; it
// completes in each loop and is killed with the sequence, or alone when its own target is. Killing
// a sequence runs the `killed` callbacks of the tweens within in the order in which they were put
// in, then its own. An ease bends the time of a whole loop; without one time runs evenly.
#pragma once

#include "engine/motion/Tween.h"

class Sequence : public Tween {
public:
    // Starts automatically unless paused, and is killed when `owner` is destroyed.
    explicit Sequence(const Component& owner);
    Sequence& Append(const Tween& tween);  // at the latest end so far
    Sequence& Join(const Tween& tween);    // begins together with the one put in last
    Sequence& Insert(float at, const Tween& tween);
    Sequence& Wait(float seconds);
    Sequence& Call(Action<> action);
    Sequence& InsertCall(float at, Action<> action);
};
