/*
 * Finds the host of a board among the registered behaviours, and works out for a host how much the
 * props below each level are worth. Lookups take the first match in the order of the collection.
 */
#include "events/boardboost/SmallBoardBoostV2CommonBehaviour.h"

#include "engine/base/Numbers.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "tables/DataTableComponent.h"
#include "tables/props/DTMergePropMergeData.h"

namespace {
const std::vector<SmallBoardBoostV2CommonBehaviour*>& Hosts() {
    return CustomContentBehaviourCollection::Instance()
        .GetBehaviourSet<SmallBoardBoostV2CommonBehaviour>();
}
}  // namespace

SmallBoardBoostV2CommonBehaviour*
SmallBoardBoostV2CommonBehaviour::GetCommonBehaviourByMergeComponentType(
    ::MergeComponentType type) {
    for (auto* host : Hosts())
        if (host->MergeComponentType() == type) return host;
    return nullptr;
}

bool SmallBoardBoostV2CommonBehaviour::CheckPropsEverGot(int propID) {
    return std::ranges::any_of(Hosts(), [=](auto* host) { return host->GetPropsEverGot(propID); });
}

// `held` is a copy, so the merge can be played out on it. With a route 10, 11, 12 and three 10s
// and one 11 held, merging two 10s leaves one 10 and two 11s; the potentials are 0 for 10, 1 for
// 11 and 1 + 2 * 2 = 5 for 12.
SmallBoardBoostV2CommonBehaviour::ByProp SmallBoardBoostV2CommonBehaviour::PotentialsOf(
    ByProp held, int mergingPropID) const {
    const PropMergeData* chain = TableOf<DTMergePropMergeData>()->GetDataRow(MainSeriesID());
    if (!chain) return {};
    if (const int made = chain->GetNeighbour(mergingPropID, 1)) {
        held[mergingPropID] -= 2;
        ++held[made];
    }
    ByProp potentials;
    int below = 0, worth = 1;
    for (const int propID : chain->MergeRoute()) {
        potentials[propID] = below;
        below = AddSaturated(below, MultiplySaturated(held[propID], worth));
        worth = MultiplySaturated(worth, 2);
    }
    return potentials;
}
