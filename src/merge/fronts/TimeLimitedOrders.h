// Now and then an order pays more if it is served in time. Without the feature: none does.
#pragma once

#include <cstdint>
#include <string>

#include "framework/core/Front.h"

class TimeLimitedOrders : public Front<TimeLimitedOrders> {
public:
    virtual bool IsActiveTask(int /*orderID*/) const { return false; }
    // Who asks in place of the villager; empty for nobody, and until the event was announced.
    virtual std::string GetLimitedSpineResourceName() const { return {}; }
    // An order has become time-limited, and the popup that says so is still to come.
    virtual bool IsTimeLimitedStartPanelWaiting() const { return false; }
    virtual std::int64_t CurrentEndTimestamp() const { return 0; }
    virtual bool TryExpire() { return false; }  // whether the time was up
};
