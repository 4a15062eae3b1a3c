/*
 * Drives coroutines from a list of entries, each tied to the life of its host. Start appends an
 * entry and runs it at once up to its first wait; Run and RunEndOfFrame then walk the list through
 * RunThose, which resumes what is due. Stopping only marks an entry, and FreeStopped takes it out
 * later, so that a routine may start or stop others during a walk.
 */
#include "engine/scene/RoutineRunner.h"

#include "engine/base/Guard.h"
#include "engine/frame/Clock.h"

namespace RoutineRunner {
namespace {
struct Running {
    const Component* host;
    LifeToken life;
    Routine routine;
    std::int64_t since = 0;  // the frame in which it began to wait
    double until = 0;
    bool resuming = false;
    bool stopped = false;
};
// Held by pointer, so that an entry stays in place when a routine being resumed starts another and
// the vector grows.
std::vector<std::unique_ptr<Running>> running;

void Resume(Running& each) {
    const auto handle = each.routine.GetHandle();
    // Keeps FreeStopped from destroying the coroutine while its own code is running.
    each.resuming = true;
    handle.resume();
    each.resuming = false;
    if (handle.done()) {
        each.stopped = true;
        if (auto error = handle.promise().error) {
            Safely("routine", [&] { std::rethrow_exception(error); });
        }
        return;
    }
    const Wait& wait = handle.promise().wait;
    each.since = Clock::FrameNumber();
    if (wait.what == Wait::For::Seconds) each.until = Clock::Time() + wait.seconds;
    if (wait.what == Wait::For::RealSeconds) each.until = Clock::UnscaledTime() + wait.seconds;
}

bool IsOver(Running& each) {
    // For Run, a wait that began in frame 10 cannot end before frame 11, so even Seconds(0) lasts
    // a frame.
    if (each.since == Clock::FrameNumber()) return false;
    const Wait& wait = each.routine.GetHandle().promise().wait;
    switch (wait.what) {
        case Wait::For::Frame:
            return true;
        case Wait::For::EndOfFrame:
            return false;
        case Wait::For::Seconds:
            return Clock::Time() >= each.until;
        case Wait::For::RealSeconds:
            return Clock::UnscaledTime() >= each.until;
        case Wait::For::Condition: {
            bool met = false;
            if (!Safely("routine's condition", [&] { met = wait.condition(); }))
                each.stopped = true;
            return met;
        }
    }
    return false;
}

template <class Due>
void RunThose(Due due) {
    // Routines started during the walk have had their first stretch in Start and wait for the next
    // walk.
    const std::size_t count = running.size();
    for (std::size_t i = 0; i < count && i < running.size(); ++i) {
        Running& each = *running[i];
        // Life is asked before `due`, since a condition may use the host.
        if (each.stopped || each.resuming || !each.life.Alive() || !due(each)) continue;
        Resume(each);
    }
    FreeStopped();
}
}  // namespace

void FreeStopped() {
    // What a routine held may stop further routines while it is let go.
    std::vector<std::unique_ptr<Running>> ended;
    std::erase_if(running, [&](std::unique_ptr<Running>& each) {
        const bool over = !each->resuming && (each->stopped || !each->life.Alive());
        if (over) ended.push_back(std::move(each));
        return over;
    });
}

void Start(Component& host, Routine routine) {
    running.push_back(std::make_unique<Running>(Running{&host, host.Life(), std::move(routine)}));
    Resume(*running.back());
}

void StopAllOf(const Component& host) {
    for (auto& each : running)
        if (each->host == &host) each->stopped = true;
}

void Run() {
    RunThose(IsOver);
}

void RunEndOfFrame() {
    RunThose([](Running& each) {
        return each.routine.GetHandle().promise().wait.what == Wait::For::EndOfFrame;
    });
}

// Letting go of routines destroys their locals, which may start further ones; hence the loop.
void Clear() {
    while (!running.empty()) auto ended = std::exchange(running, {});
}
}  // namespace RoutineRunner
