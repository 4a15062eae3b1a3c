// The order in which props stand in the storage and wait to be put on the board: by kind, then by
// chain and level. Generators, plain props, instruments, dishes, what is collected, boxes, tools.
#pragma once

#include <unordered_map>

#include "framework/core/Singleton.h"

class PropSortingManager : public Singleton<PropSortingManager> {
public:
    // Smaller ones come first; an empty slot (prop 0) comes last. A prop of no kind is logged once
    // and comes first.
    int CalculateSortValue(int propID);
    // -1 for one that was never asked for.
    int DebugGetSortValue(int propID) const;

private:
    std::unordered_map<int, int> propID2SortValueDic;
};
