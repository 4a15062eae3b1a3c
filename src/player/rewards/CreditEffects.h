// What a credited reward does. Each kind of item has a row in src/game/CreditEffects.cpp.
#pragma once

#include <string>
#include <vector>

#include "player/items/MergeItemData.h"

struct CreditEffect {
    const char* name;
    bool (*fits)(const MergeItemData& reward);
    // `isSyncData`: counters are told at once; otherwise the amount waits for the end of a showing,
    // where the item knows the difference.
    void (*credit)(const MergeItemData& reward, const std::string& source, bool isSyncData);
};

// The first row that fits credits a reward; one that no row fits is only shown.
const std::vector<CreditEffect>& CreditEffects();
