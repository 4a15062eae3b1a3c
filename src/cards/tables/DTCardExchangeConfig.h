// The offers of the first swap stall. The game does not load this table.
#pragma once

#include "engine/data/Fields.h"
#include "tables/items/LazyItems.h"

struct CardExchangeData {
    int ID = 0;
    int starCost = 0;
    std::string rewardString;
    int chestType = 0;  // 1 or more: the rewards come out of the chest of that number
    FIELDS(CardExchangeData, ID, starCost, rewardString, chestType)

    const std::vector<MergeItemData>& RewardItemDataList() const {
        return rewards.Of(rewardString);
    }

private:
    LazyItems rewards;
};

struct DTCardExchangeConfig {
    std::vector<CardExchangeData> cardExchangeData;
    FIELDS(DTCardExchangeConfig, cardExchangeData)
};
