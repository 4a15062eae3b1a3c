// The panels that hand out rewards, as screens and flying icons meet them.
#pragma once

#include "framework/core/Front.h"

class IItemFlyReceiver;

class RewardFront : public Front<RewardFront> {
public:
    // A panel is shown, or the panels are still loading: the back key waits.
    virtual bool IsBusy() const { return false; }
    // A panel presents rewards now: their icons glow.
    virtual bool IsPanelShown() const { return false; }
    // The panel that is shown wants the board to leave touches alone.
    virtual bool BlocksBoard() const { return false; }

    // Where rewards may land. The youngest active receiver of an item's type gets it; only without
    // one do the default receivers count.
    virtual void RegisterItemFlyReceiver(IItemFlyReceiver&) {}
    virtual void UnregisterItemFlyReceiver(IItemFlyReceiver&) {}
    virtual void RegisterDefaultItemFlyReceiver(IItemFlyReceiver&) {}
    virtual void UnregisterDefaultItemFlyReceiver(IItemFlyReceiver&) {}
};
