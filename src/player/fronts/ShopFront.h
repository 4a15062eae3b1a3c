// Whether there is a shop, MergeShopMenu. Without it nothing leads there.
#pragma once

#include "framework/core/Front.h"

class ShopFront : public Front<ShopFront> {
public:
    virtual bool IsOn() const { return false; }
};
