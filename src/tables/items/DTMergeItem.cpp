/*
 * Finds items by ID and names their icons. Resolve takes the row's key by reference, so the key is
 * compared only after that call.
 */
#include "tables/items/DTMergeItem.h"

#include "tables/fronts/DynamicAtlases.h"

std::string DTMergeItemData::GetAssetName() const {
    if (icon.empty()) return icon;
    const std::string name = DynamicAtlases::Get().Resolve(icon, dynamicAtlasKey);
    return dynamicAtlasKey == DynamicAtlasKey::None ? name : name + "_" + std::to_string(ID);
}

const DTMergeItemData* DTMergeItem::GetDataRow(int id) const {
    for (auto& row : mergeItemData)
        if (row.ID == id) return &row;
    return nullptr;
}
