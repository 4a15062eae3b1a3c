/*
 * Picks the rows of a drop type that the player may get now; the weights are left to the caller.
 * The result is empty when nothing qualifies, and its pointers lead into dynamicBoxGoods.
 */
#include "tables/generators/DTDynamicBoxGoods.h"

#include "tables/DataTableComponent.h"
#include "tables/fronts/KnownProps.h"
#include "tables/items/MergeItemDataType.h"
#include "tables/props/DTMergePropData.h"

namespace {
bool IsCollectable(const DynamicBoxGoods& row) {
    const auto* props = TableOf<DTMergePropData>();
    const MergePropData* prop = props ? props->GetDataRow(row.goodsID, true) : nullptr;
    const int type = prop ? static_cast<int>(prop->propType) : row.propType;
    return type == static_cast<int>(PropType::CollectaleProp_9);
}
}  // namespace

std::vector<const DynamicBoxGoods*> DTDynamicBoxGoods::GetRowFromDropType(int dropType) const {
    std::vector<const DynamicBoxGoods*> offered;
    for (auto& row : dynamicBoxGoods) {
        if (row.dropType != dropType) continue;
        if (row.type != static_cast<int>(MergeItemDataType::MergeProp)) continue;
        const KnownProps& known = KnownProps::Get();
        // For drop type 2 a known chain is enough. For others the prop itself must have appeared
        // too, except collectables, which need neither.
        const bool isMet =
            known.KnowsChainOf(row.goodsID) &&
            (dropType == ROUTE_DROP_TYPE || known.CheckPropHasGenerated(row.goodsID));
        if (isMet || (dropType != ROUTE_DROP_TYPE && IsCollectable(row))) offered.push_back(&row);
    }
    return offered;
}
