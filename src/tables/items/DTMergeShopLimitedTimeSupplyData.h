// Offers that the shop could hold for a limited time. The table is loaded, but no screen shows it.
#pragma once

#include <vector>

#include "engine/data/Fields.h"

struct MergeShopLimitedTimeSupplyData {
    int ID = 0;
    int LimitTime = 0;
    int Price = 0;
    int Category = 0;
    FIELDS(MergeShopLimitedTimeSupplyData, ID, LimitTime, Price, Category)
};

struct DTMergeShopLimitedTimeSupplyData {
    std::vector<MergeShopLimitedTimeSupplyData> mergeShopLimitedTimeSupplyData;
    FIELDS(DTMergeShopLimitedTimeSupplyData, mergeShopLimitedTimeSupplyData)

    // The first row with that id; null when there is none.
    const MergeShopLimitedTimeSupplyData* GetDataRow(int id) const {
        for (const auto& row : mergeShopLimitedTimeSupplyData)
            if (row.ID == id) return &row;
        return nullptr;
    }
};
