// Answers what the board and the tables ask about the player's orders.
#pragma once

#include "framework/core/Singleton.h"
#include "merge/fronts/CurrentOrders.h"
#include "tables/fronts/OrderProgress.h"

class PlayerOrders : public CurrentOrders, public OrderProgress, public Singleton<PlayerOrders> {
public:
    bool IsAskedFor(int propId) const override;
    std::vector<const MergeTaskData*> GetRows() const override;
    std::optional<int> SmallestCurrentOrderID() const override;
    std::optional<int> LargestFinishedOrderID() const override;
};
