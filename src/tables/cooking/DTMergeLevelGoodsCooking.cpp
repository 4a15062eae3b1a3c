#include "tables/cooking/DTMergeLevelGoodsCooking.h"

#include "player/items/MergeItemData.h"
#include "tables/DataTableComponent.h"
#include "tables/props/DTMergePropData.h"

const std::vector<int>& DTMergeLevelGoodsCookingData::MaterialIDList() const {
    if (materialIDList.empty())
        MergeItemData::ParseMergeItemDataListToIntList(materials, materialIDList);
    return materialIDList;
}

const DTMergeLevelGoodsCookingData* DTMergeLevelGoodsCooking::GetDataRowFromProductID(
    int productID) const {
    return index.Find(mergeLevelGoodsCooking, productID,
                      [](const DTMergeLevelGoodsCookingData& row) { return row.goodsID; });
}

const std::vector<const DTMergeLevelGoodsCookingData*>&
DTMergeLevelGoodsCooking::GetDataRowFromInstrumentType(int instrumentType) const {
    const auto [known, isNew] = ofInstrument.try_emplace(instrumentType);
    const auto* props = TableOf<DTMergePropData>();
    if (!isNew || !props) return known->second;
    for (auto& recipe : mergeLevelGoodsCooking)
        if (recipe.instrumentType == instrumentType && props->GetDataRow(recipe.goodsID, true))
            known->second.push_back(&recipe);
    return known->second;
}
