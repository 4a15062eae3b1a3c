// Props that the shop and the merge routes sell by the day.
#pragma once

#include <vector>

#include "engine/data/Fields.h"
#include "tables/reading/LazyIndex.h"

struct ShopRandomGoodsData {
    int id = 0;        // the same prop
    int goodsID = 0;   // the prop
    int itemType = 0;  // only 2, props, is offered
    int diamondPrice = 0;
    int diamondPrice_ABTest = 0;
    int weight = 0;  // in the day's draw
    int orderWeight = 0;
    int dailyBuyNum = 0;
    int needUnlock = 0;  // not 0: only once the player has had it
    int discard = 0;     // 1: the row is switched off
    int adBuy = 0;
    FIELDS(ShopRandomGoodsData, id, goodsID, itemType, diamondPrice, diamondPrice_ABTest, weight,
           orderWeight, dailyBuyNum, needUnlock, discard, adBuy)

    int DiamondPrice() const;
};

struct DTShopRandomGoods {
    std::vector<ShopRandomGoodsData> ShopRandomGoods;
    FIELDS(DTShopRandomGoods, ShopRandomGoods)

    // What can be sold to this player now.
    std::vector<const ShopRandomGoodsData*> GetAllAvailableRandomGoodsData() const;
    // None for props that are not for sale.
    const ShopRandomGoodsData* GetRandomGoodsData(int propID) const;

private:
    mutable LazyIndex<int> index{"DTShopRandomGoods"};
};
