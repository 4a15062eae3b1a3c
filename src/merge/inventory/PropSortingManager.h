// The order in which props stand in the storage and wait to be put on the board.
#pragma once

#include "framework/core/Singleton.h"

class PropSortingManager : public Singleton<PropSortingManager> {
public:
    // Smaller ones come first; an empty slot (prop 0) comes last.
    int CalculateSortValue(int propID);
};
