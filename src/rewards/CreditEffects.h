// What a credited reward does. Each kind of item has a row, handed in by Feature::Credits.
#pragma once

#include <string>
#include <vector>

#include "engine/base/Action.h"
#include "engine/base/Listeners.h"
#include "tables/items/MergeItemData.h"

struct CreditEffect {
    std::string name;  // of the feature
    bool (*fits)(const MergeItemData& reward);
    // `isSyncData`: counters are told at once; otherwise the amount waits for the end of a showing,
    // where the item knows the difference. Null for what is only shown: nobody owns more by it.
    void (*credit)(const MergeItemData& reward, const std::string& source, bool isSyncData);
};

// The first row that fits credits a reward; one that no row fits is logged as an error.
const std::vector<CreditEffect>& CreditEffects();

// Hears every reward that is credited, with its source: for ledgers of tests and tools.
Listeners<const MergeItemData&, const std::string&>& RewardCredited();
