// The clocks of the game. All stand still within a frame, except RealTime.
#pragma once

#include <cstdint>
#include <memory>

#include "engine/base/DateTime.h"

// The source of time: the device, or a HandClock in tests.
class TimeSource {
public:
    virtual ~TimeSource() = default;
    virtual double Seconds() const = 0;  // monotonic, counts time asleep
    virtual DateTime Utc() const = 0;
};

class HandClock : public TimeSource {
public:
    explicit HandClock(DateTime start) { SetUtc(start); }
    // Moves both clocks; SetUtc moves the date alone, as a player who changes the device clock.
    void Advance(double by) {
        seconds += by;
        utc = utc.AddSeconds(by);
    }
    void SetUtc(DateTime to) { utc = DateTime(to.Ticks(), DateKind::Utc); }
    double Seconds() const override { return seconds; }
    DateTime Utc() const override { return utc; }

private:
    double seconds = 0;
    DateTime utc;
};

class Clock {
public:
    // Game time: follows the time scale, and a frame counts a third of a second at most.
    static float Delta();
    static double Time();
    // Not clamped and not scaled; includes the time that the device slept.
    static double UnscaledDelta();
    static double UnscaledTime();
    // Seconds since the start, at this very moment.
    static double RealTime();
    static std::int64_t FrameNumber();
    static float Scale();
    static void SetScale(float scale);
    // The device's date; the game's rules use the server-corrected clock built on it.
    static DateTime UtcNow();
    static DateTime LocalNow() { return UtcNow().ToLocal(); }

    // For the engine: a new run, and the begin of each frame.
    static void Start(std::shared_ptr<TimeSource> source);
    static void BeginFrame();
};
