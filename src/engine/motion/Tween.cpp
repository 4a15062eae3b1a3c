/*
 * Time enters through Advance, which spends the delay first and then hands a place to MoveTo; that
 * begins the tween if need be and lets the virtual Show display the place. A completion or a kill
 * goes through End, which runs the last callbacks and then Drop. The handle's methods further down
 * work on the shared body.
 */
#include "engine/motion/Tween.h"

#include <limits>

#include "engine/motion/TweenBody.h"
#include "engine/scene/SceneObject.h"

using Motion::Hair;

namespace {
void Call(const Action<>& action) {
    if (action) Safely("tween", [&] { action(); });
}

void Add(Action<>& to, Action<> action) {
    if (!to) {
        to = std::move(action);
    } else if (action) {
        to = Always([first = std::move(to), second = std::move(action)] {
            Call(first);
            Call(second);
        });
    }
}
}  // namespace

double Tween::Body::Total() const {
    return loops < 0 ? std::numeric_limits<double>::infinity() : Length() * loops;
}

void Tween::Body::Advance(double seconds) {
    double to = place + seconds;
    if (!begun) {
        waited += seconds;
        to = waited - delay;
        // Sums of frames may fall just short: with a delay of 0.5 and 0.499995 waited, `to` is
        // -0.000005, which counts as over and is raised to 0.
        if (to < -Hair) return;
        to = std::max(to, 0.0);
    }
    MoveTo(to, true);
    if (AtEnd()) End(true);
}

void Tween::Body::Start(bool tell) {
    begun = true;
    if (tell) Call(onStart);
    // onStart may have killed it, and then no start value is read. If Begin fails, it ends without
    // onComplete.
    if (!ended && !Safely("tween", [this] { Begin(); })) End(false);
}

void Tween::Body::MoveTo(double to, bool tell) {
    if (!begun && to < 0) return;
    if (!begun) Start(tell);
    if (ended) return;
    const double total = Total();
    // Snapping to the exact total lets AtEnd compare without tolerance. An endless tween has an
    // infinite total and is never snapped.
    place = to > total - Hair ? total : to;
    Show(place, tell);
    if (tell && !ended) Call(onStep);
}

void Tween::Body::End(bool completed) {
    if (ended) return;
    // Set before the callbacks, so that a Kill from within onComplete returns at once and onKilled
    // runs a single time.
    ended = true;
    if (completed) Call(onComplete);
    EndInside();
    Call(onKilled);
    Drop();  // handles may be kept for long
}

void Tween::Body::Drop() {
    ended = true;
    onStart = onStep = onComplete = onKilled = {};
}

void Tween::Body::TellComplete() const {
    Call(onComplete);
}

void Tween::Body::Complete() {
    if (loops >= 0 && !AtEnd()) MoveTo(Total(), true);
    End(loops >= 0);
}

void Tween::Body::Renew() {
    begun = false;
    place = 0;
}

// The two pointers are only compared, never followed. IsOn asks `life` first, since something new
// may come to lie at an old address.
void Tween::Body::BelongTo(const Living& component, const Living& object) {
    this->component = &component;
    this->object = &object;
    life = component.Life();
}

bool Tween::Body::IsOn(const Living& target) const {
    return !ended && life.Alive() && (component == &target || object == &target);
}

void Tween::Body::KillOn(const Living& target, bool completeFirst) {
    if (!IsOn(target)) return;
    if (completeFirst) {
        Complete();
    } else {
        End(false);
    }
}

// With length 2 and 3 loops, place 5 gives index 2, part 0.5. Place 6 gives index 2, part 1, not
// index 3, part 0, so the last loop ends in full. A length of 0 takes that branch too and is never
// divided by.
Tween::Body::Lap Tween::Body::LapAt(double place) const {
    const double length = Length();
    Lap lap{0, 0};
    if (place < 0) return lap;
    if (length <= 0 || (loops >= 0 && place >= length * loops)) {
        lap = {std::max(loops, 1) - 1, 1};
    } else {
        const double laps = place / length;
        lap.index = static_cast<std::int64_t>(laps);
        lap.part = laps - static_cast<double>(lap.index);
    }
    // A yoyo of 2 loops thus ends with part 0, back at its start.
    if (loop == Loop::Yoyo && lap.index % 2 == 1) lap.part = 1 - lap.part;
    return lap;
}

Tween& Tween::Delay(float seconds) {
    if (body) body->delay = std::max(0.0f, seconds);
    return *this;
}

Tween& Tween::Ease(EaseCurve curve) {
    if (body) body->ease = std::move(curve);
    return *this;
}

Tween& Tween::Loops(int count, Loop loop) {
    if (!body) return *this;
    // A sequence has no use for a tween without end.
    body->loops = count < 0 && !body->inSequence ? -1 : std::max(count, 1);
    body->loop = loop;
    return *this;
}

Tween& Tween::Unscaled() {
    if (body) body->unscaled = true;
    return *this;
}

Tween& Tween::Relative() {
    if (body) body->relative = true;
    return *this;
}

Tween& Tween::Additive() {
    if (body) body->additive = true;
    return *this;
}

Tween& Tween::Bind(const Component& target) {
    if (body) body->BelongTo(target, target.GetObject());
    return *this;
}

Tween& Tween::OnStart(Action<> action) {
    if (IsRunning()) Add(body->onStart, std::move(action));
    return *this;
}

Tween& Tween::OnStep(Action<> action) {
    if (IsRunning()) Add(body->onStep, std::move(action));
    return *this;
}

Tween& Tween::OnComplete(Action<> action) {
    if (IsRunning()) Add(body->onComplete, std::move(action));
    return *this;
}

Tween& Tween::OnKilled(Action<> action) {
    if (IsRunning()) Add(body->onKilled, std::move(action));
    return *this;
}

bool Tween::IsRunning() const {
    return body && !body->ended;
}

void Tween::Pause() {
    if (body) body->paused = true;
}

void Tween::Play() {
    if (body) body->paused = false;
}

void Tween::Kill(bool completeFirst) {
    const auto kept = body;  // a callback may let go of this handle
    if (kept) {
        if (completeFirst) {
            kept->Complete();
        } else {
            kept->End(false);
        }
    }
}

void Tween::GoTo(float seconds) {
    const auto kept = body;
    // This skips what is left of the delay and reads the start value without onStart. Even at the
    // last place it does not end the tween; the next Advance does.
    if (kept) kept->MoveTo(std::max(0.0f, seconds), false);
}

float Tween::Duration() const {
    return body ? static_cast<float>(body->Length()) : 0;
}
