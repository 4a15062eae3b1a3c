// The rungs of the day's energy ladder, from 1 on.
#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "engine/data/Fields.h"
#include "tables/items/LazyItems.h"
#include "tables/items/MergeItemData.h"

struct EndlessEnergyData {
    int id = 0;
    std::string rewardString;  // only its first item counts
    int diaConsume = 0;        // below 1: free
    FIELDS(EndlessEnergyData, id, rewardString, diaConsume)

    const std::vector<MergeItemData>& RewardItemDataList() const {
        return rewards.Of(rewardString);
    }

private:
    LazyItems rewards;
};

struct DTEndlessEnergy {
    std::vector<EndlessEnergyData> endlessEnergyData;
    FIELDS(DTEndlessEnergy, endlessEnergyData)

    // Null beyond the ladder's end, and for a rung without a reward.
    const EndlessEnergyData* GetDataRow(int id) const {
        const auto row = std::ranges::find(endlessEnergyData, id, &EndlessEnergyData::id);
        return row == endlessEnergyData.end() || row->RewardItemDataList().empty() ? nullptr
                                                                                   : &*row;
    }
};
