// How the storage grows: slots that are bought, and slots that levels bring.
#pragma once

#include <vector>

#include "engine/data/Fields.h"

struct DTMergeLevelBagData {
    int index = 0;  // 1 for the first slot that is bought
    int cost = 0;   // diamonds
    FIELDS(DTMergeLevelBagData, index, cost)
};

struct DTMergeLevelBag {
    std::vector<DTMergeLevelBagData> levelBagData;
    std::vector<int> levelUnlockList = {14, 15, 16, 19, 20, 22, 24, 26};  // one slot at each
    FIELDS(DTMergeLevelBag, levelBagData, levelUnlockList)

    // None when there are no more to buy.
    const DTMergeLevelBagData* GetDataRow(int index) const;
};
