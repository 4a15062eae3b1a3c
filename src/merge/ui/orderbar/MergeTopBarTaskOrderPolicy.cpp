/*
 * Gives each entry a rank and sorts the list by it in ascending order.
 */
#include "merge/ui/orderbar/MergeTopBarTaskOrderPolicy.h"

#include <algorithm>
#include <utility>

std::vector<MergeTopBarTaskOrderEntry> MergeTopBarTaskOrderPolicy::Sort(
    std::vector<MergeTopBarTaskOrderEntry> entries) {
    // With both flags set, time-limited wins. Negation puts high values first: 7 becomes -7,
    // before -3.
    const auto rank = [](const MergeTopBarTaskOrderEntry& entry) -> std::pair<int, float> {
        if (entry.isTimeLimited) return {0, 0};
        if (entry.isStackedPack) return {1, 0};
        return {entry.canFinish ? 2 : 3, -entry.sortValue};
    };
    std::ranges::stable_sort(entries, {}, rank);
    return entries;
}
