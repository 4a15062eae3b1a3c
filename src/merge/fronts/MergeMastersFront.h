// The rounds that follow the main line; the merge masters implement it. Without them none runs.
#pragma once

#include <optional>
#include <vector>

#include "framework/core/Front.h"
#include "merge/fronts/SideOrder.h"

class MergeMastersFront : public Front<MergeMastersFront> {
public:
    // Every order that a round can have.
    virtual std::vector<SideOrder> MergeMastersOrders() const { return {}; }
    // The open orders of the round, while one runs. They stand in for the main line.
    virtual std::optional<std::vector<int>> MergeMastersRound() const { return std::nullopt; }
    // They are open to the player, and a round is about to begin.
    virtual bool MergeMastersAreDue() const { return false; }
    virtual void OnMergeMastersOrderFinished(int /*orderID*/) {}
    virtual bool IsMergeMastersOrderCompleted(int /*orderID*/) const { return false; }
    virtual bool MergeMastersRoundShouldEnd() const { return false; }
};
