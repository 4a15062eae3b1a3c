// Lets the board mark the props that a recycling order asks for. Such an order never changes what
// generators, bubbles or the shop offer.
#pragma once

#include <vector>

#include "merge/orders/MergeTaskData.h"
#include "plugins/OrderBehaviours.h"
#include "tables/items/MergeItemData.h"

class SpareOrderBehaviour : public MergeTaskBehaviour {
public:
    using Items = std::vector<MergeItemData>;

    // No targets: there is no order.
    SpareOrderBehaviour(int orderID, Items (*targets)()) : targets(targets) { order.ID = orderID; }

    const MergeTaskData* GetFakeMergeTaskData() const override {
        Items wanted = targets();
        if (wanted.empty()) return nullptr;
        if (wanted != shown)
            order.SetRecipeAndRewardItemDataListForFakeTask(shown = std::move(wanted), {});
        return &order;
    }
    int GetFakeTaskID() const override { return order.ID; }
    bool AffectPropIDMatchingState() const override { return true; }
    bool AffectMergeTaskMark() const override { return true; }
    bool AffectMergeShopItemSlotUsefulMark() const override { return true; }

private:
    Items (*targets)();
    mutable Items shown;
    mutable MergeTaskData order;
};
