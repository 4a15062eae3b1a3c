// The main line of orders: which there are, in which sequence, and which must be done before which.
// It is small and always loaded; the orders themselves come in chunks.
//
// From a certain group on orders stand in groups of seven, 11101 to 11107, and each needs the whole
// group before its own. All others name theirs.
#pragma once

#include <unordered_map>
#include <vector>

#include "engine/data/Fields.h"

struct MergeTaskExplicitPrepose {
    int taskId = 0;
    std::vector<int> preposeIds;
    FIELDS(MergeTaskExplicitPrepose, taskId, preposeIds)
};

struct DTMergeTaskGraph {
    int totalTaskCount = 0;
    int firstStandardGroupId = 111;
    int standardGroupSize = 7;
    int tasksPerChunk = 500;
    std::vector<int> orderedTaskIds;
    std::vector<MergeTaskExplicitPrepose> explicitPreposes;
    int storedTaskCount = 0;  // the first member again
    FIELDS(DTMergeTaskGraph, totalTaskCount, firstStandardGroupId, standardGroupSize, tasksPerChunk,
           orderedTaskIds, explicitPreposes, storedTaskCount | Named("TaskCount"))

    int TaskCount() const { return totalTaskCount; }
    int GetTaskIdByListIndex(int index) const;  // 0 outside the list
    int GetListIndex(int id) const;             // -1 for an order that the line lacks

    // What must be done before an order, and what may come after it, in the line's sequence.
    const std::vector<int>& GetPreposeIds(int id) const;
    const std::vector<int>& GetSuccessorTaskIds(int id) const;

    int GetChunkIndexForListIndex(int index) const;
    int GetChunkIndexForTaskId(int id) const;  // -1 for an order that the line lacks

private:
    using Lists = std::unordered_map<int, std::vector<int>>;
    void Prepare() const;
    bool IsStandardGroup(int group) const;
    const std::vector<int>& FindPreposeIds(int id) const;

    mutable bool isPrepared = false;
    mutable std::unordered_map<int, int> listIndexOf;
    mutable Lists ordersOfGroup, namedPreposes, successors;
};
