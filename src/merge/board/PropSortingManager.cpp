/*
 * Turns a prop's table rows into one number, so that comparing two numbers sorts by kind, then
 * chain, then place. Tools, boxes and collectables are recognised by their type and use series and
 * level; other props take their place from the book. Each result is remembered by id, so later
 * changes to the tables do not reach it.
 */
#include "merge/board/PropSortingManager.h"

#include "framework/core/Log.h"
#include "tables/DataTableComponent.h"
#include "tables/props/DTLevelGoodsIllustrated.h"
#include "tables/props/DTMergePropData.h"
#include "tables/props/DTMergePropMergeData.h"

namespace {
enum Kind { Generators = 1, PlainProps, Instruments, Dishes, Collectables, Boxes, Tools };

// Kind 2, chain 35 and place 4 give 2003504. The order holds only while place stays below 100 and
// chain below 10000; larger ones run into the next part.
int KeyOf(Kind kind, int chain, int place) {
    return kind * 1'000'000 + chain * 100 + place;
}

// Asks for the route of the whole series, so a prop counts even when it is no generator itself.
bool GrowsIntoGenerator(const MergePropData& prop) {
    auto* routes = TableOf<DTMergePropMergeData>();
    const PropMergeData* route = routes ? routes->GetDataRow(prop.Series) : nullptr;
    return route && (route->routeType == PropType::Generator_2 ||
                     route->routeType == PropType::AutoGenerator_5);
}

// By the tab of the prop book; 0 when it is on none.
int KeyInBook(const MergePropData& prop) {
    const auto* book = TableOf<DTLevelGoodsIllustrated>();
    const auto* entry = book ? book->GetLevelGoodsIllustratedData(prop.ID) : nullptr;
    const auto among = [entry](Kind kind) {
        return KeyOf(kind, entry->CustomClassifyID, entry->CustomClassifyOrder);
    };
    // `among` reads `entry`, so it may only be called in cases other than 0, where an entry
    // exists.
    switch (entry ? entry->label : 0) {
        case 1:
            return among(GrowsIntoGenerator(prop) ? Generators : Instruments);
        case 2:
            return among(PlainProps);
        case 4:
            return among(Dishes);
        default:
            return 0;
    }
}

int KeyOf(const MergePropData& prop) {
    if (prop.propType > PropType::DynamicBox_14) return KeyOf(Tools, prop.Series, prop.Level);
    if (prop.propType == PropType::Box_10 || prop.propType == PropType::DynamicBox_14)
        return KeyOf(Boxes, prop.Series, prop.Level);
    if (prop.propType == PropType::CollectaleProp_9)
        return KeyOf(Collectables, prop.Series, prop.Level);
    return KeyInBook(prop);
}
}  // namespace

int PropSortingManager::CalculateSortValue(int propID) {
    if (propID == 0) return std::numeric_limits<int>::max();
    // The id is entered with 0 before the lookup, so a prop that gets no key is found the next
    // time and not logged again.
    const auto [known, isNew] = propID2SortValueDic.try_emplace(propID, 0);
    if (!isNew) return known->second;
    const auto* props = TableOf<DTMergePropData>();
    if (const MergePropData* row = props ? props->GetDataRow(propID, true) : nullptr)
        known->second = KeyOf(*row);
    if (known->second == 0) Log::Error("propID {0} sortValue {1}", propID, 0);
    return known->second;
}

int PropSortingManager::DebugGetSortValue(int propID) const {
    const auto known = propID2SortValueDic.find(propID);
    return known == propID2SortValueDic.end() ? -1 : known->second;
}
