// Offers that the board's shop always has. Each costs more the oftener it was bought that day.
#pragma once

#include <string>
#include <vector>

#include "engine/data/Fields.h"

struct MergeItemData;

struct ShopNormalBarData {
    int id = 0;
    int zoneID = 0;  // section of the shop
    int createType = 0;
    int limitBuyNum = 0;  // a day; 0: as often as one likes
    std::string reward;   // only its first item is offered
    std::string price;    // "1|10;2|20": diamonds for the first purchase, the second...
    FIELDS(ShopNormalBarData, id, zoneID, createType, limitBuyNum, reward, price)

    std::vector<MergeItemData> RewardItemDataList() const;
    int GetPrice(int boughtToday) const;
};

struct DTShopNormalBar {
    std::vector<ShopNormalBarData> shopNormalBarData;
    FIELDS(DTShopNormalBar, shopNormalBarData)

    // None when there is none.
    const ShopNormalBarData* GetDataRow(int id) const;
    std::vector<const ShopNormalBarData*> GetAllDataRowOfZoneID(int zone) const;
};
