// What the player holds against what the current orders ask for.
#pragma once

#include "engine/base/SlotMap.h"
#include "framework/core/Singleton.h"

class PropSavedData;

class PropsIngrediantManager : public Singleton<PropsIngrediantManager> {
public:
    // Keep the counts of stored props in step with the storage.
    void OnNewPropAddToStorage(const PropSavedData& prop);
    void OnPropRemovedFromStorage(const PropSavedData& prop);

    // Fill a map anew: for each prop that the current orders need, how many discounted bubbles, or
    // bubbles that come in any case, merges may still bring.
    void ResetPropLimitToProduceDiscountBubble(SlotMap<int, int>& limits);
    void ResetPropLimitToForceProduceBubble(SlotMap<int, int>& limits);
    // Whether the current orders would lack a prop even if there were one more of it.
    bool IsInShortageWithOneMore(int propID);

    // How much energy the player spends until the next frozen prop.
    int GetFrozenPropEnergyThreshold();
};
