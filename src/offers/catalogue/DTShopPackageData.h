// The catalogue: what every package on offer holds, and its price. There are four versions of the
// list; the player's experiment values choose which is asked first and which second.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/data/Fields.h"
#include "tables/ProductNameType.h"
#include "tables/items/LazyItems.h"

#define PRODUCT_POS_TYPES(X) \
    X(None, 0) X(ShopMenu_1, 1) X(ShopMenu_2, 2) X(ShopMenu_3, 3) X(LevelBP_4, 4)
NAMED_ENUM(ProductPosType, PRODUCT_POS_TYPES)

struct ShopPackageData {
    ProductNameType Type = ProductNameType::None;
    int DefaultPrice = 0;  // US cents
    std::string ProductName, ProductNameTerm;
    std::string RewardString;
    ProductPosType ShowType = ProductPosType::None;
    std::string ProductID;
    int ProductType = 0;  // 0 consumable, 1 lasting, 2 subscription
    int skip = 0;         // 1 or more: not among the distinct product ids
    FIELDS(ShopPackageData, Type, DefaultPrice, ProductName, ProductNameTerm, RewardString,
           ShowType, ProductID, ProductType, skip)

    const std::vector<MergeItemData>& GetRewardList() const { return rewards.Of(RewardString); }
    std::string GetDefaultPriceString() const;  // "4.99 USD"

private:
    LazyItems rewards;
};

struct DTShopPackageData {
    using Packages = std::vector<ShopPackageData>;
    Packages shopPackageDatas, shopPackageDatasV2, shopPackageDatasV3, shopPackageDatasV4;
    FIELDS(DTShopPackageData, shopPackageDatas, shopPackageDatasV2, shopPackageDatasV3,
           shopPackageDatasV4)

    // Chooses the two versions that are asked. Every lookup begins with it.
    void PreProcess() const;
    // Null when neither version has the package.
    const ShopPackageData* GetShopPackageData(ProductNameType type) const;
    // The six of the board's shop, from the first version only. The next call refills the list.
    const std::vector<const ShopPackageData*>& GetAllDiamondPackageDatas() const;
    std::optional<std::string> GetProductID(ProductNameType type) const;
    std::optional<std::string> GetProductName(const std::string& productID) const;
    std::vector<std::string> GetAllDistinctProductIDList() const;

private:
    using Version = Packages DTShopPackageData::*;
    template <class Fits>
    const ShopPackageData* Find(Fits fits, const std::string& warningSuffix = "") const;

    mutable Version highPriority = &DTShopPackageData::shopPackageDatas;
    mutable Version lowPriority = &DTShopPackageData::shopPackageDatasV2;
    mutable std::vector<const ShopPackageData*> returnList;
};

// The catalogue's row of a package; null without one, and before the tables are loaded.
const ShopPackageData* FindPackage(ProductNameType type);
