// What the customers want right now. Without orders: nothing.
#pragma once

#include "framework/core/Front.h"

class CurrentOrders : public Front<CurrentOrders> {
public:
    // A current order asks for it, or an event's pretend order that is to mark props.
    virtual bool IsAskedFor(int /*propId*/) const { return false; }
};
