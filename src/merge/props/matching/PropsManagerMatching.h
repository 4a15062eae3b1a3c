// What the input of a board keeps about the orders. For its sources only.
#pragma once

#include "merge/props/PropsManager.h"
#include "merge/props/matching/OrderMatching.h"
#include "merge/props/matching/OrderNeeds.h"

struct PropsManager::Matching {
    OrderMatching state;
    Ref<PropLogic> readyToCook, readyToTakeOut;
    OrderNeeds needs;
    std::vector<int> skippedTaskIds;  // their cards are still appearing
    std::vector<int> taskIDSequenceList;
};
