// The list of all tweens that run, and how a frame moves them.
#include "engine/frame/Clock.h"
#include "engine/motion/TweenBody.h"

namespace {
using BodyPtr = std::shared_ptr<Tween::Body>;

std::vector<BodyPtr> running;  // oldest first, so that the newest has the last word on a value

// A tween in which something ends within this frame, and when, in seconds from the frame's begin.
struct Due {
    double when;
    std::size_t index;
    // The heap's top is the earliest, among equals the oldest.
    bool operator<(const Due& other) const {
        return when != other.when ? when > other.when : index > other.index;
    }
};
std::vector<Due> due;

struct Share {
    double whole = 0, used = 0;  // seconds of this frame that are a tween's
};
std::vector<Share> shares;

bool Runs(const Tween::Body& body) {
    return !body.ended && !body.paused && !body.inSequence;
}

double ShareOf(const Tween::Body& body) {
    if (!Runs(body) || body.madeIn == Clock::FrameNumber()) return 0;
    const double delta =
        body.unscaled ? Clock::UnscaledDelta() : static_cast<double>(Clock::Delta());
    // After a night asleep one without end need not make up for every loop.
    constexpr double MostLoops = 1000;
    return body.loops < 0 && body.begun ? std::min(delta, MostLoops * body.Length()) : delta;
}

void Expect(std::size_t index) {
    const Tween::Body& body = *running[index];
    if (!Runs(body)) return;
    const Share& share = shares[index];
    const double now = body.begun ? body.place : body.waited - body.delay;
    const double next = share.used + body.NextMoment() - now;
    // What is due at once has just been done.
    if (next > share.whole + Motion::Hair || (body.begun && next < share.used + Motion::Hair))
        return;
    due.push_back({next, index});
    std::push_heap(due.begin(), due.end());
}

void LetPass(std::size_t index, double until) {
    Tween::Body& body = *running[index];
    if (!Runs(body)) return;
    const double seconds = std::max(0.0, until - shares[index].used);
    shares[index].used = until;
    if (body.HasTarget()) {
        body.Advance(seconds);
    } else {
        body.End(false);
    }
}
}  // namespace

Tween Motion::Run(BodyPtr body) {
    body->madeIn = Clock::FrameNumber();
    running.push_back(body);
    return Tween(std::move(body));
}

void Motion::Step() {
    const std::size_t count = running.size();  // what callbacks start waits for the next frame
    shares.resize(count);
    due.clear();
    for (std::size_t i = 0; i < count; ++i) {
        Tween::Body& body = *running[i];
        shares[i] = {ShareOf(body), 0};
        // A new one reads its start value before this frame moves anything.
        if (!body.begun && body.waited >= body.delay && Runs(body) && body.HasTarget())
            body.Start(true);
        Expect(i);
    }
    // What ends goes first, in the order of time; then everything goes to the frame's end.
    while (!due.empty()) {
        std::pop_heap(due.begin(), due.end());
        const Due next = due.back();
        due.pop_back();
        LetPass(next.index, std::min(next.when, shares[next.index].whole));
        Expect(next.index);
    }
    for (std::size_t i = 0; i < count; ++i) LetPass(i, shares[i].whole);
    std::erase_if(running, [](const BodyPtr& each) { return each->ended || each->inSequence; });
}

void Motion::Clear() {
    // Callbacks that are let go may end other tweens.
    const auto dropped = std::exchange(running, {});
    for (auto& each : dropped) each->Drop();
}

int Motion::RunningCount() {
    return static_cast<int>(std::count_if(running.begin(), running.end(), [](const BodyPtr& each) {
        return !each->ended && !each->inSequence;
    }));
}

void Motion::Kill(const Living& target, bool completeFirst) {
    const std::size_t count = running.size();  // what callbacks start lives
    for (std::size_t i = 0; i < count; ++i) {
        const BodyPtr each = running[i];
        if (!each->ended && !each->inSequence) each->KillOn(target, completeFirst);
    }
}

bool Motion::IsTweening(const Living& target) {
    return std::any_of(running.begin(), running.end(), [&](const BodyPtr& each) {
        return !each->inSequence && each->IsOn(target);
    });
}
