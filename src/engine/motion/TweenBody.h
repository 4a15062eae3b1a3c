// What stands behind the handles of tweens. Only src/engine/motion/ includes this.
#pragma once

#include <cstdint>
#include <memory>

#include "engine/motion/Tween.h"

// A stretch of time with loops and callbacks, and whose it is. What happens in that time is the
// matter of the kinds: a value that changes (ValueTween), or other tweens (Sequence).
//
// `place` is the time since its start, all loops together; a negative one lies before the start.
struct Tween::Body {
    virtual ~Body() = default;

    EaseCurve ease;
    Loop loop = Loop::Restart;
    int loops = 1;  // -1 = without end
    double delay = 0;
    bool unscaled = false, relative = false, additive = false, paused = false;
    Action<> onStart, onStep, onComplete, onKilled;

    double place = 0;
    double waited = 0;        // of its delay
    bool begun = false;       // its start value was read
    bool ended = false;       // completed or killed: nothing moves it any more
    bool inSequence = false;  // a sequence moves it, not the time line
    std::int64_t madeIn = 0;  // the frame

    // The seconds of one loop, and of all.
    virtual double Length() const = 0;
    double Total() const;
    bool AtEnd() const { return begun && place >= Total(); }
    // The next place at which something in it ends.
    virtual double NextMoment() const { return Total(); }

    // Runs its start callback and reads the start value, once the delay is over.
    void Start(bool tell);
    // Lets time pass: the delay first, then its own. Completes it at its end.
    void Advance(double seconds);
    // Moves it to a place and shows that; `tell` runs the callbacks of what happens on the way.
    void MoveTo(double to, bool tell);
    void End(bool completed);
    void TellComplete() const;
    void Complete();  // at once; one without end is only killed
    // Ends it without a word and lets go of what its callbacks hold.
    virtual void Drop();
    // Forgets its start value, to read it anew when it begins again.
    virtual void Renew();

    void BelongTo(const Living& component, const Living& object);
    virtual bool HasTarget() const { return life.Alive(); }
    virtual bool IsOn(const Living& target) const;
    virtual void KillOn(const Living& target, bool completeFirst);

protected:
    // A loop and the part of it that is behind, 0 to 1; on the way back of a yoyo it falls.
    struct Lap {
        std::int64_t index;
        double part;
    };
    Lap LapAt(double place) const;

    virtual void Begin() = 0;
    virtual void Show(double place, bool tell) = 0;
    virtual void EndInside() {}

private:
    const Living* component = nullptr;
    const Living* object = nullptr;
    LifeToken life;
};

namespace Motion {
// Time that is shorter than this is a rounding error of sums of frames.
inline constexpr double Hair = 1e-5;

// Takes a new tween on the list of those that run.
Tween Run(std::shared_ptr<Tween::Body> body);
}  // namespace Motion
