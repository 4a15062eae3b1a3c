// The packs of collector's cards that orders bring. Without an album: none.
#pragma once

#include "framework/core/Front.h"

class OrderCardPacks : public Front<OrderCardPacks> {
public:
    // The pack's stars; 0 for an order without one, and while no season runs for this player.
    virtual int GetTaskStarNum(int /*orderID*/) const { return 0; }
    // While an event runs every order brings two; cards say so once it was announced.
    virtual bool IsDoubled() const { return false; }
    virtual bool IsDoublingShown() const { return false; }
};
