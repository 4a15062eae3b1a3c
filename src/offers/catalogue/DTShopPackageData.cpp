/*
 * Answers questions about packages from four versions of one list. PreProcess points highPriority
 * and lowPriority at two of them, and Find searches the first completely before it turns to the
 * second. Lookups by type, by name and by product id are all conditions handed to Find. The rows
 * they return are pointers into the table's own vectors, so they hold only as long as those
 * vectors stay unchanged.
 */
#include "offers/catalogue/DTShopPackageData.h"

#include "engine/base/Format.h"
#include "engine/base/Lists.h"
#include "framework/core/Log.h"
#include "services/experiments/ABTestManager.h"
#include "tables/DataTableComponent.h"

std::string ShopPackageData::GetDefaultPriceString() const {
    // Turned into a float before the division, which would otherwise drop the cents: 499 gives
    // 4.99 and not 4.
    return Format("{0:F2} USD", static_cast<float>(DefaultPrice) / 100);
}

// Runs again for each lookup, so a changed experiment value counts from the next one on. It can be
// const because the two pointers are mutable.
void DTShopPackageData::PreProcess() const {
    const auto choose = [this](Version high, Version low) {
        highPriority = high;
        lowPriority = low;
    };
    using Table = DTShopPackageData;
    // The IAP scheme outranks the version number, which is then not even read.
    if (ABTestManager::PlayerIsIAPScheme())
        return choose(&Table::shopPackageDatasV4, &Table::shopPackageDatas);
    const int version = ABTestManager::RemoteConfig_UseShopPackageV2OrV3();
    // Zero and negative values count as version 1. For version 2 the pair is swapped, so a package
    // missing from the second list is still found in the first.
    if (version <= 1) choose(&Table::shopPackageDatas, &Table::shopPackageDatasV2);
    if (version == 2) choose(&Table::shopPackageDatasV2, &Table::shopPackageDatas);
    if (version == 3) choose(&Table::shopPackageDatasV3, &Table::shopPackageDatas);
}

template <class Fits>
const ShopPackageData* DTShopPackageData::Find(Fits fits, const std::string& warningSuffix) const {
    PreProcess();
    for (const ShopPackageData& row : this->*highPriority)
        if (fits(row)) return &row;
    for (const ShopPackageData& row : this->*lowPriority) {
        if (!fits(row)) continue;
        // The row is still returned. The warning only tells that the preferred list lacks it.
        Log::Warning("Not Found In High PriorityList, but found in Low PriorityList{0}",
                     warningSuffix);
        return &row;
    }
    return nullptr;
}

const ShopPackageData* DTShopPackageData::GetShopPackageData(ProductNameType type) const {
    return Find([type](const ShopPackageData& row) { return row.Type == type; });
}

const std::vector<const ShopPackageData*>& DTShopPackageData::GetAllDiamondPackageDatas() const {
    PreProcess();
    returnList.clear();
    // Relies on the order of the enum: every type from Small_Diamonds to Huge_Diamonds is taken.
    // There is no fallback to the second version here.
    for (const ShopPackageData& row : this->*highPriority)
        if (row.Type >= ProductNameType::Small_Diamonds &&
            row.Type <= ProductNameType::Huge_Diamonds)
            returnList.push_back(&row);
    return returnList;
}

std::optional<std::string> DTShopPackageData::GetProductID(ProductNameType type) const {
    const ShopPackageData* package = GetShopPackageData(type);
    // A row without a product id does not end the search. The second try goes by ProductName,
    // which has to equal the enum's name, and its warning names the type.
    if (package && !package->ProductID.empty()) return package->ProductID;
    const std::string name = EnumName(type);
    package = Find([&](const ShopPackageData& row) { return row.ProductName == name; },
                   " productType = " + name);
    if (!package) return std::nullopt;
    return package->ProductID;
}

std::optional<std::string> DTShopPackageData::GetProductName(const std::string& productID) const {
    const auto* package =
        Find([&](const ShopPackageData& row) { return row.ProductID == productID; });
    if (!package) return std::nullopt;
    return package->ProductName;
}

// Walks all four versions whatever the experiments say, so it needs no PreProcess. An id found in
// several versions is listed once, at its first place.
std::vector<std::string> DTShopPackageData::GetAllDistinctProductIDList() const {
    std::vector<std::string> ids;
    for (const Packages* version :
         {&shopPackageDatas, &shopPackageDatasV2, &shopPackageDatasV3, &shopPackageDatasV4}) {
        for (const ShopPackageData& row : *version) {
            if (row.ProductID.empty() || row.skip >= 1) continue;
            AddOnce(ids, row.ProductID);
        }
    }
    return ids;
}

const ShopPackageData* FindPackage(ProductNameType type) {
    const auto* catalogue = TableOf<DTShopPackageData>();
    return catalogue ? catalogue->GetShopPackageData(type) : nullptr;
}
