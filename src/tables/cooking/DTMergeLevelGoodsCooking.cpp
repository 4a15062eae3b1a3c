/*
 * Answers which recipe makes a dish and which recipes an instrument series has. The first question
 * builds both lookups in Prepare, which drops recipes that lead into a circle. The lookups hold
 * pointers into mergeLevelGoodsCooking, so its rows must stay where they are from then on.
 */
#include "tables/cooking/DTMergeLevelGoodsCooking.h"

#include <optional>

#include "framework/core/Log.h"
#include "tables/DataTableComponent.h"
#include "tables/cooking/PropOrigins.h"
#include "tables/generators/DTMergePropGenerateData.h"
#include "tables/items/MergeItemData.h"
#include "tables/props/DTMergePropData.h"

const std::vector<int>& DTMergeLevelGoodsCookingData::MaterialIDList() const {
    if (materialIDList.empty())
        MergeItemData::ParseMergeItemDataListToIntList(materials, materialIDList);
    return materialIDList;
}

void DTMergeLevelGoodsCooking::Prepare() const {
    const auto* props = TableOf<DTMergePropData>();
    if (isPrepared) return;
    isPrepared = true;
    std::optional<PropOrigins> origins;
    if (props) origins.emplace(*props, *this, TableOf<DTMergePropGenerateData>());
    for (auto& recipe : mergeLevelGoodsCooking) {
        const auto circle = origins ? origins->FindCircle(recipe.goodsID) : std::nullopt;
        // The circle need not contain the dish itself; it is enough that one of its origins runs
        // into one.
        if (circle) {
            Log::Error("The recipe of {0} is left out, it leads round in a circle: {1}",
                       recipe.goodsID, *circle);
            continue;
        }
        // The first row of a dish wins. A dish that the prop table lacks is still found by its
        // product ID, but is not offered for its instrument.
        recipeOf.try_emplace(recipe.goodsID, &recipe);
        if (props && props->GetDataRow(recipe.goodsID, true))
            ofInstrument[recipe.instrumentType].push_back(&recipe);
    }
}

const DTMergeLevelGoodsCookingData* DTMergeLevelGoodsCooking::GetDataRowFromProductID(
    int productID) const {
    Prepare();
    const auto found = recipeOf.find(productID);
    return found == recipeOf.end() ? nullptr : found->second;
}

const std::vector<const DTMergeLevelGoodsCookingData*>&
DTMergeLevelGoodsCooking::GetDataRowFromInstrumentType(int instrumentType) const {
    // The caller gets a reference, so the empty answer has to outlive the call.
    static const std::vector<const DTMergeLevelGoodsCookingData*> none;
    Prepare();
    const auto found = ofInstrument.find(instrumentType);
    return found == ofInstrument.end() ? none : found->second;
}
