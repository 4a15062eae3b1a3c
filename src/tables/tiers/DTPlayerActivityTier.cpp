/*
 * Finds the player's tier from the order that they are at, and reads the tier's id lists. GetTier
 * chooses the order and GetTierForTask the row; the list getters in the header all go through
 * Read, which parses anew at each call.
 */
#include "tables/tiers/DTPlayerActivityTier.h"

#include "tables/fronts/OrderProgress.h"
#include "tables/fronts/TableChoices.h"
#include "tables/reading/Cells.h"

namespace {
// Orders of the recipe event, which say nothing about how far the player is.
constexpr bool IsEventOrder(int orderID) {
    return orderID >= 1000 && orderID <= 2000;
}
}  // namespace

const std::string& PlayerActivityTier::GateEnergyCostString() const {
    return TableChoices::Get().PlayerIsIAPScheme() ? gateEnergyCostString_IAP
                                                   : gateEnergyCostString;
}

PlayerActivityTier::IDs PlayerActivityTier::Read(const std::string& list) const {
    std::string_view column;
    // Finds the column's name by comparing addresses, so `list` must be this row's own member; a
    // copy would leave the name empty.
    for (auto& field : Fields().fields)
        if (field.In(this) == &list) column = field.name;
    return Cells::Ints(list, {"PlayerActivityTier", tier, column});
}

const PlayerActivityTier* DTPlayerActivityTier::GetTier() const {
    const OrderProgress& orders = OrderProgress::Get();
    std::optional<int> order = orders.SmallestCurrentOrderID();
    // With no open order, or an event order as the smallest, the largest finished one counts
    // instead; a player with neither is looked up as order 0.
    if (!order || IsEventOrder(*order)) order = orders.LargestFinishedOrderID();
    return GetTierForTask(order.value_or(0));
}

const PlayerActivityTier* DTPlayerActivityTier::GetTierForTask(int orderID) const {
    for (auto& row : playerActivityTierData)
        if (row.HoldsOrder(orderID)) return &row;
    return playerActivityTierData.empty() ? nullptr : &playerActivityTierData.front();
}
