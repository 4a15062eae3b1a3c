// What the customers want right now. Without orders: nothing.
#pragma once

#include <vector>

#include "framework/core/Front.h"

struct MergeTaskData;

class CurrentOrders : public Front<CurrentOrders> {
public:
    // A current order asks for it, or an event's pretend order that is to mark props.
    virtual bool IsAskedFor(int /*propId*/) const { return false; }
    // The orders themselves, the one accepted last first.
    virtual std::vector<const MergeTaskData*> GetRows() const { return {}; }
};
