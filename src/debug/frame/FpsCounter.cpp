/*
 * Counts frames and adds up their time until the interval runs out, then sets the rate and starts
 * anew.
 */
#include "debug/frame/FpsCounter.h"

#include <cmath>

#include "framework/core/Log.h"

void FpsCounter::SetUpdateInterval(float seconds) {
    if (seconds <= 0) Log::Error("FpsCounter updateInterval is invalid");
    updateInterval = seconds;
    OnReset();
}

void FpsCounter::OnUpdate(float realElapseSeconds) {
    ++frames;
    accumulator += realElapseSeconds;
    leftTime -= realElapseSeconds;
    if (leftTime > 0) return;

    const bool hasInterval = updateInterval > 0;
    // A whole interval that passed without a frame counts as no frames a second.
    const bool missedOne = hasInterval && leftTime + updateInterval <= 0;
    // 30 frames in 0.5 seconds give 60.
    currentFps = accumulator > 0 && !missedOne ? frames / accumulator : 0;
    frames = 0;
    accumulator = 0;
    // Time that ran over is taken off the next interval: with an interval of 0.5, a leftTime of
    // -0.1 makes the next one 0.4.
    leftTime = hasInterval ? std::fmod(leftTime, updateInterval) + updateInterval : 0;
}

void FpsCounter::OnReset() {
    currentFps = accumulator = leftTime = 0;
    frames = 0;
}
