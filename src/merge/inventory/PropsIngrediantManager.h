// What the player holds against what the current orders ask for. Plain answers, as if there were no
// orders.
#pragma once

#include <optional>

#include "engine/base/SlotMap.h"
#include "framework/core/Singleton.h"
#include "merge/inventory/PropGraph.h"

class PropsIngrediantManager : public Singleton<PropsIngrediantManager> {
public:
    std::optional<PropGraph> GetCurrentPropGraph() const { return std::nullopt; }
    // For each prop that orders call for, how many bubbles merges may bring. Both fill a map anew.
    void ResetPropLimitToProduceDiscountBubble(SlotMap<int, int>& limits) const { limits.clear(); }
    void ResetPropLimitToForceProduceBubble(SlotMap<int, int>& limits) const { limits.clear(); }
    int GetFrozenPropEnergyThreshold() const { return 0; }
};
