// The orders that pay story coins; the story coins implement it. Without them there are none.
#pragma once

#include <optional>

#include "framework/core/Front.h"
#include "merge/fronts/SideOrder.h"

class StoryOrdersFront : public Front<StoryOrdersFront> {
public:
    // The story order that the player has now.
    virtual std::optional<SideOrder> CurrentMurmelOrder() const { return std::nullopt; }
    // What the story's orders pay in all, from this one on.
    virtual int MurmelCoinsFromOrder(int /*orderID*/) const { return 0; }
};
