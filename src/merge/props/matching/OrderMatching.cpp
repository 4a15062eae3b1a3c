/*
 * Answers its questions by walking from a wanted prop down through its recipe or its conversion.
 * The constructor walks all orders once over one shared Stock: Classify first judges an order
 * against the full holdings, then CheckPropRecur and CheckMaterials use the stock up and fill the
 * public lists as they meet shortages. Producible walks again later through TryConsume, over a new
 * copy of the stock, so it changes neither the lists nor the counts.
 */
#include "merge/props/matching/OrderMatching.h"

#include <cmath>

#include "engine/base/Lists.h"
#include "merge/inventory/Production.h"
#include "merge/orders/MergeTaskData.h"
#include "merge/props/ConversionProps.h"
#include "tables/cooking/DTMergeLevelGoodsCooking.h"
#include "tables/props/DTMergePropData.h"

namespace {
int CountOf(const OrderMatching::Counts& counts, int propId) {
    const int* count = counts.Find(propId);
    return count ? *count : 0;
}

// Returns how many are still missing.
int Take(OrderMatching::Counts& counts, int propId, int need) {
    int* count = counts.Find(propId);
    // Takes no more than there is, and nothing for a need of zero or less: with 2 in stock and a
    // need of 5 it takes 2 and returns 3.
    const int taken = count ? std::clamp(need, 0, *count) : 0;
    if (count) *count -= taken;
    return need - taken;
}

struct Source {
    int propId, count;
};
// The props whose first-level results merge up to so many of this one.
std::optional<Source> FindConversion(int propId, int need) {
    const auto* info =
        ConversionPropsInfoManager::Instance().GetConversionPropsInfoFromResultID(propId);
    const MergePropData* row = info ? Production::FindProp(propId) : nullptr;
    if (!row) return std::nullopt;
    // Without a usable number to divide by, one source is assumed to be enough.
    if (info->conversionNum < 1) return Source{info->propIDBeforeConversion, 1};
    // Two props merge into one of the next level, so each takes 2^(Level - 1) of the first. A need
    // of 3 at level 4 is 24 of those; with a conversionNum of 5 that is 4.8, rounded up to 5
    // sources.
    const double count = std::ceil(std::ldexp(need, row->Level - 1) / info->conversionNum);
    // Capped while still a double, because a high level can exceed what an int holds.
    return Source{info->propIDBeforeConversion, static_cast<int>(std::min<double>(count, INT_MAX))};
}
}  // namespace

// What is left while a walk uses it up.
struct OrderMatching::Stock {
    Counts held, cooking;
    std::vector<std::pair<int, int>> inInstruments;  // series, material
    std::vector<int> path;

    // Returns how many lie in no instrument of that series yet.
    int TakeFromInstruments(int series, int material, int need) {
        // Each entry stands for one piece and is erased when counted, so the same piece cannot
        // serve a second dish.
        std::erase_if(inInstruments, [&](auto entry) {
            if (need < 1 || entry != std::pair(series, material)) return false;
            --need;
            return true;
        });
        return need;
    }

    bool TryConsume(int propId, int need) {
        // Held ones go first, then those that are cooking; only the rest has to be made. What is
        // taken here is not put back if a material turns out to be missing further down.
        need = Take(cooking, propId, Take(held, propId, need));
        if (need <= 0) return true;
        const Descent step(path, propId);
        if (!step) return false;
        if (const auto* recipe = Production::RecipeOf(propId))
            return std::ranges::all_of(recipe->MaterialIDList(),
                                       [&](int material) { return TryConsume(material, need); });
        const auto source = FindConversion(propId, need);
        return source && TryConsume(source->propId, source->count);
    }
};

OrderMatching::OrderMatching(Counts heldNow, MergeComponent::InstrumentCounts instrumentsNow,
                             const Orders& orders)
    : held(std::move(heldNow)), instruments(std::move(instrumentsNow)) {
    // The stock gets copies. The members stay whole, since Classify and the counts by id need the
    // full numbers.
    Stock stock{held, instruments.cookingOrFinished, instruments.materials, {}};
    for (const MergeTaskData* order : orders) {
        Classify(*order);
        for (auto& item : order->RecipeItemDataList())
            CheckPropRecur(stock, item.itemID, item.itemNum);
    }
}

int OrderMatching::Held(int propId) const {
    return CountOf(held, propId);
}
int OrderMatching::CookingOrFinished(int dishId) const {
    return CountOf(instruments.cookingOrFinished, dishId);
}
int OrderMatching::Finished(int dishId) const {
    return CountOf(instruments.finishedOnly, dishId);
}
int OrderMatching::ReadyToCook(int dishId) const {
    return CountOf(instruments.readyToCook, dishId);
}

void OrderMatching::Classify(const MergeTaskData& order) {
    const auto& items = order.RecipeItemDataList();
    const bool isHeld =
        std::ranges::all_of(items, [&](auto& item) { return Held(item.itemID) >= item.itemNum; });
    // A single missing item puts all items of the order on the partly matched list. A prop wanted
    // by several orders can be on both lists.
    for (auto& item : items)
        AddOnce(isHeld ? propIDTotalMatchTaskList : propIDPartlyMatchTaskList, item.itemID);
}

void OrderMatching::CheckPropRecur(Stock& stock, int propId, int need) {
    need = Take(stock.held, propId, need);
    if (need <= 0) return;
    // Both hints are set before the cooking ones are taken, because a finished dish may cover the
    // need there and end the walk. The first dish found keeps its place.
    if (dishToStart == 0 && ReadyToCook(propId) > 0) dishToStart = propId;
    if (dishToTakeOut == 0 && Finished(propId) > 0) dishToTakeOut = propId;
    need = Take(stock.cooking, propId, need);
    if (need <= 0) return;

    // An empty path means an item of the order itself; further down the path holds the dish above,
    // so this prop is a material.
    AddOnce(stock.path.empty() ? propIDNotFinishedList : propIDAsMaterialNotEnoughList, propId);
    const Descent step(stock.path, propId);
    if (!step) return;
    if (const auto* recipe = Production::RecipeOf(propId)) {
        CheckMaterials(stock, *recipe, need);
    } else if (const auto source = FindConversion(propId, need)) {
        CheckPropRecur(stock, source->propId, source->count);
    }
}

void OrderMatching::CheckMaterials(Stock& stock, const DTMergeLevelGoodsCookingData& recipe,
                                   int need) {
    for (int material : recipe.MaterialIDList()) {
        AddOnce(weakHintToPutIntoInstrumentInfoList,
                {material, recipe.instrumentType, recipe.goodsID});
        material2CookingDataDic[material].push_back(&recipe);
        // If 2 are needed and 1 already lies in an instrument of that series, 1 remains and the
        // material is listed.
        if (stock.TakeFromInstruments(recipe.instrumentType, material, need) > 0)
            AddOnce(propIDAsMaterialList, material);
        // All of them: those in instruments are among the held ones.
        CheckPropRecur(stock, material, need);
    }
}

int OrderMatching::Producible(int propId, int maximum, int finishedTaken, int readyTaken) const {
    // The materials in instruments are left out of this stock, as TryConsume does not look at
    // them.
    Stock stock{held, instruments.cookingOrFinished, {}, {}};
    // Promised dishes are used up first: finished ones leave the cooking count, and those ready to
    // cook go through TryConsume.
    Take(stock.cooking, propId, finishedTaken);
    while (readyTaken > 0 && stock.TryConsume(propId, 1)) --readyTaken;
    // Each success uses up stock, so the count is of props that can be had together, not each by
    // itself.
    int count = 0;
    while (count < maximum && stock.TryConsume(propId, 1)) ++count;
    return count;
}
