// The bar's keys take turns in one place. The second tap of a double tap must not press the key that
// has only just appeared there: it may cost diamonds.
#pragma once

#include "engine/frame/Clock.h"

class KeyTurns {
public:
    // Whether this press counts. The same key may be pressed again at once.
    bool Takes(const void* key) {
        constexpr double DoubleTapSeconds = 0.35;
        const double now = Clock::UnscaledTime();
        if (lastKey && key != lastKey && now - lastPress < DoubleTapSeconds) return false;
        lastKey = key;
        lastPress = now;
        return true;
    }

private:
    const void* lastKey = nullptr;
    double lastPress = 0;
};
