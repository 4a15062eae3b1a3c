/*
 * Holds one reading of the clocks, which BeginFrame renews and the getters hand out, so that a
 * whole frame sees the same time. RealTime alone asks the source afresh. Start replaces the
 * reading, which sets times, frame number and scale back to their first values.
 */
#include "engine/frame/Clock.h"

#include <algorithm>
#include <chrono>
#include <ctime>

namespace {
constexpr double LongestFrame = 1.0 / 3;

class DeviceClock : public TimeSource {
public:
    double Seconds() const override {
        timespec now{};
#ifdef CLOCK_BOOTTIME
        clock_gettime(CLOCK_BOOTTIME, &now);  // the plain monotonic clock stands still in sleep
#else
        clock_gettime(CLOCK_MONOTONIC, &now);
#endif
        return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) * 1e-9;
    }
    DateTime Utc() const override {
        using Ticks = std::chrono::duration<std::int64_t, std::ratio<1, DateTime::TicksPerSecond>>;
        const auto sinceEpoch = std::chrono::system_clock::now().time_since_epoch();
        return DateTime(DateTime::FromUnixSeconds(0).Ticks() +
                            std::chrono::duration_cast<Ticks>(sinceEpoch).count(),
                        DateKind::Utc);
    }
};

// What the clocks show in this frame.
struct Reading {
    explicit Reading(std::shared_ptr<TimeSource> from)
        : source(std::move(from)), start(source->Seconds()), utc(source->Utc()) {}

    // Stays ahead of `start` and `utc`: members are initialised in this order, and those two read
    // from it.
    std::shared_ptr<TimeSource> source;
    double start;
    DateTime utc;
    double unscaled = 0, unscaledDelta = 0;
    double scaled = 0;
    float delta = 0, scale = 1;
    std::int64_t frame = 0;
};

Reading& Now() {
    static Reading reading(std::make_shared<DeviceClock>());
    return reading;
}
}  // namespace

float Clock::Delta() {
    return Now().delta;
}
double Clock::Time() {
    return Now().scaled;
}
double Clock::UnscaledDelta() {
    return Now().unscaledDelta;
}
double Clock::UnscaledTime() {
    return Now().unscaled;
}
double Clock::RealTime() {
    return Now().source->Seconds() - Now().start;
}
std::int64_t Clock::FrameNumber() {
    return Now().frame;
}
float Clock::Scale() {
    return Now().scale;
}
void Clock::SetScale(float scale) {
    // Zero stops game time; a negative scale becomes zero, so game time cannot run backward.
    Now().scale = std::max(scale, 0.0f);
}
DateTime Clock::UtcNow() {
    return Now().utc;
}

void Clock::Start(std::shared_ptr<TimeSource> source) {
    Now() = Reading(source ? std::move(source) : std::make_shared<DeviceClock>());
}

void Clock::BeginFrame() {
    auto& now = Now();
    const double time = now.source->Seconds() - now.start;
    now.unscaledDelta = std::max(time - now.unscaled, 0.0);
    now.unscaled = time;
    // The cap comes before the scale: a frame of 2 seconds at scale 0.5 gives 1/3 * 0.5, about
    // 0.167. `unscaledDelta` keeps the full 2.
    now.delta = static_cast<float>(std::min(now.unscaledDelta, LongestFrame) * now.scale);
    now.scaled += now.delta;
    now.utc = now.source->Utc();
    ++now.frame;
}
