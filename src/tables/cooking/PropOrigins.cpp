/*
 * Searches depth first for a way from a prop back to a prop already on that way. The constructor
 * gathers the links once, Of lists the direct origins of a prop, and Follow walks them, with `way`
 * as the open path and `finished` as the props already done. It keeps pointers to the rows of the
 * prop table, which must outlive it.
 */
#include "tables/cooking/PropOrigins.h"

#include "engine/base/Lists.h"
#include "tables/cooking/DTMergeLevelGoodsCooking.h"
#include "tables/generators/DTMergePropGenerateData.h"
#include "tables/items/MergeItemData.h"
#include "tables/props/DTMergePropData.h"

PropOrigins::PropOrigins(const DTMergePropData& table, const DTMergeLevelGoodsCooking& recipes,
                         const DTMergePropGenerateData* conversions) {
    for (auto& prop : table.mergePropData) {
        if (prop.skip > 0) continue;
        props.try_emplace(prop.ID, &prop);
        // Props without a series stay out, or unrelated ones would count as levels of each other.
        if (prop.Series > 0) propOfLevel.try_emplace({prop.Series, prop.Level}, prop.ID);
    }
    for (auto& recipe : recipes.mergeLevelGoodsCooking)
        materials.try_emplace(recipe.goodsID, recipe.MaterialIDList());
    if (!conversions) return;
    for (auto& row : conversions->mergePropGenerateData) {
        // A battery names itself to say that nothing is left of it.
        const auto prop = props.find(row.ID);
        if (prop == props.end() || prop->second->propType != PropType::ChangeToOtherProp_3)
            continue;
        // Turned round: the row says what a prop becomes, the walk asks what a prop came from.
        for (auto& item : row.ConvertionPropList()) converters[item.itemID].push_back(row.ID);
    }
}

std::vector<int> PropOrigins::Of(int propID) const {
    const auto found = props.find(propID);
    if (found == props.end()) return {};
    const MergePropData& prop = *found->second;
    std::vector<int> origins = prop.SourceIntList();
    // The lowest level finds nothing here, and neither does a prop without a series.
    const auto below = propOfLevel.find({prop.Series, prop.Level - 1});
    if (below != propOfLevel.end()) origins.push_back(below->second);
    for (const auto* made : {&materials, &converters})
        if (const auto from = made->find(propID); from != made->end())
            AddAll(origins, from->second);
    return origins;
}

std::optional<std::string> PropOrigins::FindCircle(int propID) {
    finished.clear();
    return Follow(propID);
}

std::optional<std::string> PropOrigins::Follow(int propID) {
    // A prop that many ways lead to is followed once; without this, shared origins would be walked
    // again for each way.
    if (finished.contains(propID)) return std::nullopt;
    const auto open = std::ranges::find(way, propID);
    if (open != way.end()) {
        std::string circle;
        // With 100, 101, 102 on the way and 101 met again, this gives "101 < 102 < 101"; 100 only
        // leads there and is left out.
        for (auto each = open; each != way.end(); ++each) circle += std::to_string(*each) + " < ";
        return circle + std::to_string(propID);
    }
    way.push_back(propID);
    std::optional<std::string> circle;
    // Once a circle is found the other origins are not followed.
    for (const int origin : Of(propID))
        if (!circle) circle = Follow(origin);
    way.pop_back();
    finished.insert(propID);
    return circle;
}
