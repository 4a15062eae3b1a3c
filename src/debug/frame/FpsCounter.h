// Frames a second, averaged over an interval.
#pragma once

class FpsCounter {
public:
    explicit FpsCounter(float updateInterval) { SetUpdateInterval(updateInterval); }

    float UpdateInterval() const { return updateInterval; }
    // One that is not positive is reported, and then each frame is measured by itself.
    void SetUpdateInterval(float seconds);
    float CurrentFps() const { return currentFps; }
    void OnUpdate(float realElapseSeconds);
    void OnReset();

private:
    float updateInterval = 0;
    float currentFps = 0;
    int frames = 0;
    float accumulator = 0, leftTime = 0;
};
