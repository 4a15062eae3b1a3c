// What features do when the player serves orders.
#include "merge/orders/OrderHooks.h"

#include "services/experiments/PlayerActivityLevelModel.h"

// Their order: time-limited orders, stacked pack.
const Hooks<int>& ClaimStartedHandlers() {
    static const Hooks<int> handlers;
    return handlers;
}

// Their order: achievements, activity level.
const Hooks<int>& OrderFinishedHandlers() {
    static const Hooks<int> handlers = {
        {"activity level", [](int) { PlayerActivityLevelModel::Instance().OnTaskFinish(); }},
    };
    return handlers;
}

// Their order: fever mode's counts, order-wave pack, stage competition, petal.
const Hooks<int>& WavePaidHandlers() {
    static const Hooks<int> handlers;
    return handlers;
}
