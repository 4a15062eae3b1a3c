// Which merge is worth a hint. Each step answers the props of one id, or none; the steps stand here
// by their priority.
#pragma once

#include <vector>

#include "engine/base/SlotMap.h"
#include "merge/board/BoardProps.h"

struct OrderNeeds;

class MergeHintSearch {
public:
    using Groups = SlotMap<int, PropList>;  // the props that lie free, by their id
    MergeHintSearch(const Groups& groups, const OrderNeeds& needs);

    // One that frees a prop from its web, joins low generators, or leads to what is short.
    PropList FindUrgent() const;
    // One that leads to a prop which turns into what is short.
    PropList FindTowardConversion() const;
    // One that betters a generator of what is short.
    PropList FindBetterGenerator() const;
    // Any that takes nothing from an order: of the selected prop, else the lowest.
    PropList FindAny(int selectedPropId) const;

    // Two of a group, of which at least the second can be moved.
    static PropList PairOf(const PropList& group);

private:
    const PropList& Of(int propId) const;
    bool IsMergeable(int propId) const;
    PropList FindBelow(const std::vector<int>& goals) const;

    const Groups& groups;
    const OrderNeeds& needs;
    std::vector<int> spare;  // can be merged, and no order needs them
};
