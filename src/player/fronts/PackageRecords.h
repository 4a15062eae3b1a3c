// The catalogue of packages on offer, as far as their rewards are handed out. Without one: nothing.
#pragma once

#include <vector>

#include "framework/core/Front.h"
#include "tables/ProductNameType.h"
#include "tables/items/MergeItemData.h"

class PackageRecords : public Front<PackageRecords> {
public:
    virtual std::vector<MergeItemData> GetRewards(ProductNameType) const { return {}; }
    virtual int GetDefaultPrice(ProductNameType) const { return 0; }  // US cents
    virtual std::string GetPriceText(ProductNameType) const { return ""; }
};
