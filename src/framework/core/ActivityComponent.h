// Ticks the live events that run on time, also while the frame loop is paused.
#pragma once

#include <vector>

#include "framework/core/GameFrameworkComponent.h"

class ActivityComponent : public GameFrameworkComponent {
public:
    // Takes the frame's scaled seconds. The game lists the events, in the order of their ticks.
    using Ticker = void (*)(float elapseSeconds);
    static inline std::vector<Ticker> Tickers;

    void EachFrame() override;

    void Init() { isInit = true; }
    bool CheckInitComplete() const { return isInit; }

private:
    bool isInit = false;
};
