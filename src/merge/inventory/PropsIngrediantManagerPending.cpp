// Plain answers, as if there were no orders.
#include "merge/inventory/PropsIngrediantManager.h"

// Neither storage call does anything, as no answer here depends on what is stored.
void PropsIngrediantManager::OnNewPropAddToStorage(const PropSavedData&) {}
void PropsIngrediantManager::OnPropRemovedFromStorage(const PropSavedData&) {}
void PropsIngrediantManager::ResetPropLimitToProduceDiscountBubble(SlotMap<int, int>& limits) {
    // Still needed: a map that the caller uses again would otherwise keep its old limits.
    limits.clear();
}
void PropsIngrediantManager::ResetPropLimitToForceProduceBubble(SlotMap<int, int>& limits) {
    limits.clear();
}
bool PropsIngrediantManager::IsInShortageWithOneMore(int) {
    return false;
}
int PropsIngrediantManager::GetFrozenPropEnergyThreshold() {
    return 0;
}
