/*
 * Looks up in the data tables how props are merged, cooked, generated and converted. Each lookup
 * stands alone, and a missing table or row ends in null, 0 or an empty list instead of a failure.
 * Only the map of one-time instruments is kept between calls. Descent guards recursive walks over
 * this data by keeping the ids under way in a path that the caller owns.
 */
#include "merge/inventory/Production.h"

#include "engine/base/Lists.h"
#include "framework/core/Log.h"
#include "framework/core/Singleton.h"
#include "tables/DataTableComponent.h"
#include "tables/cooking/DTMergeLevelGoodsCooking.h"
#include "tables/generators/DTMergePropGenerateData.h"
#include "tables/items/MergeItemData.h"
#include "tables/props/DTMergePropData.h"
#include "tables/props/DTMergePropMergeData.h"

namespace {
const MergePropGenerateData* FindGenerateData(int propID) {
    const auto* table = TableOf<DTMergePropGenerateData>();
    return table ? table->GetDataRow(propID) : nullptr;
}

// Found once: the prop table is long.
struct OneTimeInstruments : Singleton<OneTimeInstruments> {
    std::unordered_map<int, int> ofSeries;

    OneTimeInstruments() {
        const auto* props = TableOf<DTMergePropData>();
        if (!props) return;
        // Rows with a positive `skip` are left out, and of several instruments in one series the
        // first in the table stays.
        for (auto& prop : props->mergePropData)
            if (prop.propType == PropType::OneTimeCookingInstrument_13 && prop.skip <= 0)
                ofSeries.try_emplace(prop.Series, prop.ID);
    }
};
}  // namespace

const MergePropData* Production::FindProp(int propID) {
    const auto* props = TableOf<DTMergePropData>();
    return props ? props->GetDataRow(propID, true) : nullptr;
}

bool Production::IsCooked(const MergePropData& prop) {
    return prop.ProductionType == 1;
}

const DTMergeLevelGoodsCookingData* Production::RecipeOf(int propID) {
    const auto* table = TableOf<DTMergeLevelGoodsCooking>();
    return table ? table->GetDataRowFromProductID(propID) : nullptr;
}

const DTMergeLevelGoodsCookingData* Production::FindRecipe(int dishID) {
    const auto* recipe = RecipeOf(dishID);
    if (!recipe) Log::Error("Recipe Not Found {0}", dishID);
    return recipe;
}

std::vector<int> Production::MaterialsOf(int dishID) {
    constexpr int Bowls = 1006;
    constexpr int Bowl = 100051;
    const auto* recipe = FindRecipe(dishID);
    if (!recipe) return {};
    // The list is a local one, so the bowl can be added for this answer: materials 5 and 7 mixed
    // in a bowl become 5, 7 and 100051.
    std::vector<int> materials = recipe->MaterialIDList();
    if (recipe->instrumentType == Bowls) materials.push_back(Bowl);
    return materials;
}

const MergePropData* Production::FindFirstSource(const MergePropData& prop) {
    const std::vector<int> sources = prop.SourceIntList();
    return sources.empty() ? nullptr : FindProp(sources.front());
}

int Production::LowerPropID(const MergePropData& prop) {
    auto* routes = TableOf<DTMergePropMergeData>();
    const auto* route = routes ? routes->GetDataRowContainingTargetPropID(prop.ID) : nullptr;
    // Levels count from 1 and places from 0, so the prop below level 3 is at place 1. Level 1
    // gives -1 and thus 0.
    const int place = prop.Level - 2;
    if (!route || place < 0 || place >= std::ssize(route->MergeRoute())) return 0;
    return route->MergeRoute()[static_cast<std::size_t>(place)];
}

std::vector<int> Production::RouteUpTo(const MergePropData& prop) {
    auto* routes = TableOf<DTMergePropMergeData>();
    const PropMergeData* row = routes ? routes->GetDataRow(prop.Series) : nullptr;
    if (!row || prop.Level < 1) return {};
    std::vector<int> route = row->MergeRoute();
    // Level 3 keeps the first three props of the route; a level beyond its end leaves the route
    // whole.
    route.resize(std::min(route.size(), static_cast<std::size_t>(prop.Level)));
    return route;
}

std::vector<int> Production::RouteBelow(int propID) {
    auto* routes = TableOf<DTMergePropMergeData>();
    const PropMergeData* row = routes ? routes->GetDataRowContainingTargetPropID(propID) : nullptr;
    if (!row) return {};
    const std::vector<int>& route = row->MergeRoute();
    // A reverse iterator made from the prop's position starts just before it: for 3 in the route
    // 1, 2, 3, 4 this yields 2, 1, and for the first prop nothing.
    return {std::make_reverse_iterator(std::ranges::find(route, propID)), route.rend()};
}

std::vector<int> Production::ConversionsOf(int propID) {
    std::vector<int> ids;
    if (const auto* row = FindGenerateData(propID))
        for (auto& item : row->ConvertionPropList()) ids.push_back(item.itemID);
    return ids;
}

int Production::MaxCapacity(int propID) {
    const auto* row = FindGenerateData(propID);
    return row ? row->MaxCapacity() : 0;
}

int Production::OneTimeInstrumentOfSeries(int series) {
    auto& known = OneTimeInstruments::Instance().ofSeries;
    // Looks with find, because the index operator would add an entry for each unknown series.
    const auto found = known.find(series);
    return found == known.end() ? 0 : found->second;
}

// The path is searched before the id is pushed, or the id would find itself. It is pushed even
// when it closes a circle, so that the destructor has one entry to remove in either case. Steps on
// the same path must therefore end in reverse order, as nested scopes do.
Descent::Descent(std::vector<int>& path, int propID) : path(path), isNew(!Contains(path, propID)) {
    if (!isNew) Log::Error("Prop {0} is made from itself", propID);
    path.push_back(propID);
}
Descent::~Descent() {
    path.pop_back();
}
