// Serving an order, as the save sees it: the order is finished, its rewards are the player's and
// its props are gone, all within one call and so within one save. Whatever happens to the animation
// that follows, nothing is lost and nothing is paid twice.
#pragma once

#include <vector>

#include "merge/orders/cards/HandIn.h"
#include "tables/items/MergeItemData.h"

class MergeTaskUnitTargetExtraBehaviour;
struct MergeTaskData;

struct ServedOrder {
    std::vector<std::vector<HandIn>> props;  // for each target
    // Its card packs. PendingItemPool leaves them out by these ids until their flights begin.
    std::vector<int> unseenPacks;

    // A step that fails is logged, and the others are still done.
    static ServedOrder Serve(const MergeTaskData& order,
                             const std::vector<MergeItemData>& eventRewards);
};

// What features add to an order.
namespace OrderExtras {
std::vector<MergeItemData> EventRewardsOf(const MergeTaskData& order);
// The one with the highest priority first.
std::vector<MergeTaskUnitTargetExtraBehaviour*> GetActiveTargetExtraBehaviours();
}  // namespace OrderExtras
