// What waves of orders pay: each one a silver dish, every fifth a gold dish besides.
#pragma once

#include <string>
#include <vector>

#include "engine/data/Fields.h"
#include "tables/items/MergeItemData.h"
#include "tables/reading/LazyIndex.h"

// Rows that say how long a wave is and what it pays, with a table for single waves and one for
// every fifth wave. Both tables find a row by its id, not by its place in the list, and give a
// pointer into their own vector, or null, which callers must check.
struct OrderSingleWaveReward {
    int id = 0;  // the wave, from 1
    int restaurantId = 0;
    int orderType = 0;
    // How many orders must be served before the wave is paid. Orders served beyond it count
    // towards the next wave.
    int orderNum = 0;
    std::string reward;
    std::string reward_251208;  // for players of an experiment
    int energyNeededForFeverMode = 0;
    FIELDS(OrderSingleWaveReward, id, restaurantId, orderType, orderNum, reward, reward_251208,
           energyNeededForFeverMode)

    std::vector<MergeItemData> RewardItemDataList() const;
};

struct DTOrderSingleWaveReward {
    std::vector<OrderSingleWaveReward> waves;
    FIELDS(DTOrderSingleWaveReward, waves | Named("OrderSingleWaveReward"))

    const OrderSingleWaveReward* GetOrderSingleWaveReward(int wave) const {
        return index.Find(waves, wave, [](auto& row) { return row.id; });
    }

private:
    // Mutable because the lookup is const.
    mutable LazyIndex<int> index{"DTOrderSingleWaveReward"};
};

struct OrderMultiWaveReward {
    int id = 0;  // 1 follows wave 5, 2 wave 10
    int rewardWave = 0;
    std::string reward;
    FIELDS(OrderMultiWaveReward, id, rewardWave, reward)

    std::vector<MergeItemData> RewardItemDataList() const;
};

struct DTOrderMultiWaveReward {
    std::vector<OrderMultiWaveReward> multiWaves;
    FIELDS(DTOrderMultiWaveReward, multiWaves | Named("OrderMultiWaveReward"))

    const OrderMultiWaveReward* GetOrderMultiWaveReward(int number) const {
        // The number is the current wave index divided by 5 with the rest dropped, taken after the
        // index has moved on: 6 gives 1, 11 gives 2.
        return index.Find(multiWaves, number, [](auto& row) { return row.id; });
    }

private:
    mutable LazyIndex<int> index{"DTOrderMultiWaveReward"};
};
