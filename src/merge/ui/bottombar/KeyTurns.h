// The bar's keys take turns in one place. The second tap of a double tap must not press the key that
// has only just appeared there: it may cost diamonds.
#pragma once

#include "engine/base/Action.h"
#include "engine/frame/Clock.h"
#include "ui/buttons/DelayButton.h"

class KeyTurns {
public:
    // The key's action, for each press that counts.
    void Bind(DelayButton& key, Action<> press) {
        key.OnInit(On(&key, [this, &key, press] {
            if (Takes(key)) press();
        }));
    }

private:
    // The same key may be pressed again at once.
    bool Takes(const DelayButton& key) {
        constexpr double DoubleTapSeconds = 0.35;
        const double now = Clock::UnscaledTime();
        if (lastKey && &key != lastKey && now - lastPress < DoubleTapSeconds) return false;
        lastKey = &key;
        lastPress = now;
        return true;
    }

    const DelayButton* lastKey = nullptr;
    double lastPress = 0;
};
