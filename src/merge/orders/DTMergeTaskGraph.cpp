/*
 * Answers questions about the sequence and dependencies of orders from lookup maps that are built
 * once, at the first query that needs them. Later changes to the stored lists are therefore not
 * noticed. Lookups without a result return a reference to one shared empty list.
 */
#include "merge/orders/DTMergeTaskGraph.h"

#include "engine/base/Lists.h"

namespace {
constexpr int OrdersOfOneGroup = 100;
const std::vector<int> None;

const std::vector<int>& Find(const std::unordered_map<int, std::vector<int>>& lists, int key) {
    const auto found = lists.find(key);
    return found == lists.end() ? None : found->second;
}
}  // namespace

void DTMergeTaskGraph::Prepare() const {
    if (std::exchange(isPrepared, true)) return;
    for (std::size_t i = 0; i < orderedTaskIds.size(); ++i) {
        listIndexOf[orderedTaskIds[i]] = static_cast<int>(i);
        ordersOfGroup[orderedTaskIds[i] / OrdersOfOneGroup].push_back(orderedTaskIds[i]);
    }
    // IsStandardGroup compares by position, so the groups must be sorted before the successors are
    // worked out below.
    for (auto& [group, orders] : ordersOfGroup) std::ranges::sort(orders);
    for (auto& each : explicitPreposes) namedPreposes[each.taskId] = each.preposeIds;
    // Turns the dependencies round. If 11203 needs 11101 to 11107, it is added to the successors
    // of all seven; walking the line keeps each list in sequence.
    for (const int id : orderedTaskIds)
        for (const int before : FindPreposeIds(id)) {
            std::vector<int>& after = successors[before];
            AddOnce(after, id);
        }
}

// Exactly 11101, 11102 ... 11107.
bool DTMergeTaskGraph::IsStandardGroup(int group) const {
    const std::vector<int>& orders = Find(ordersOfGroup, group);
    if (orders.empty() || static_cast<int>(orders.size()) != standardGroupSize) return false;
    for (int i = 0; i < standardGroupSize; ++i)
        if (orders[i] != group * OrdersOfOneGroup + i + 1) return false;
    return true;
}

const std::vector<int>& DTMergeTaskGraph::FindPreposeIds(int id) const {
    const int group = id / OrdersOfOneGroup;
    // Both groups must be complete. If 110 is not a standard group, 11101 falls back to the orders
    // named for it.
    if (group >= firstStandardGroupId && IsStandardGroup(group) && IsStandardGroup(group - 1))
        return Find(ordersOfGroup, group - 1);
    return Find(namedPreposes, id);
}

int DTMergeTaskGraph::GetTaskIdByListIndex(int index) const {
    return index >= 0 && index < static_cast<int>(orderedTaskIds.size()) ? orderedTaskIds[index]
                                                                         : 0;
}
int DTMergeTaskGraph::GetListIndex(int id) const {
    Prepare();
    const auto found = listIndexOf.find(id);
    return found == listIndexOf.end() ? -1 : found->second;
}

const std::vector<int>& DTMergeTaskGraph::GetPreposeIds(int id) const {
    Prepare();
    return FindPreposeIds(id);
}
const std::vector<int>& DTMergeTaskGraph::GetSuccessorTaskIds(int id) const {
    Prepare();
    return Find(successors, id);
}

int DTMergeTaskGraph::GetChunkIndexForListIndex(int index) const {
    // With 500 to a chunk, index 499 lies in chunk 0 and 500 in chunk 1. A size below 1 puts
    // everything in chunk 0 and avoids a division by zero.
    return tasksPerChunk < 1 ? 0 : index / tasksPerChunk;
}
int DTMergeTaskGraph::GetChunkIndexForTaskId(int id) const {
    const int index = GetListIndex(id);
    return index < 0 ? -1 : GetChunkIndexForListIndex(index);
}
