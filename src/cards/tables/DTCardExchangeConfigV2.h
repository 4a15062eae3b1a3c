// What the album's star shop gives for the stars of second copies.
#pragma once

#include <algorithm>

#include "engine/data/Fields.h"
#include "tables/items/LazyItems.h"

struct CardExchangeDataV2 {
    int ID = 0;
    int starCost = 0;
    std::string rewardString;  // empty: nothing is offered
    int PackID = 0;            // more than 0: the offer is this pack of cards
    FIELDS(CardExchangeDataV2, ID, starCost, rewardString, PackID)

    bool IsOffered() const { return !rewardString.empty(); }
    const std::vector<MergeItemData>& RewardItemDataList() const {
        return rewards.Of(rewardString);
    }

private:
    LazyItems rewards;
};

struct DTCardExchangeConfigV2 {
    std::vector<CardExchangeDataV2> CardExchangeconfigV2;
    FIELDS(DTCardExchangeConfigV2, CardExchangeconfigV2)

    // Whether the shop has something for a player with so many stars.
    bool HasOfferFor(int stars) const {
        return std::ranges::any_of(CardExchangeconfigV2, [stars](const CardExchangeDataV2& row) {
            return row.IsOffered() && row.starCost <= stars;
        });
    }
};
