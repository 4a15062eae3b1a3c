// The orders that carry a layer of the stacked pack, which implements it. Without it none does.
#pragma once

#include "framework/core/Front.h"

class StackedPackFront : public Front<StackedPackFront> {
public:
    virtual bool IsStackedPackOrder(int /*orderID*/) const { return false; }
};
