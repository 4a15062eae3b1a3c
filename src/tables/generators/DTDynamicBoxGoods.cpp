#include "tables/generators/DTDynamicBoxGoods.h"

#include "tables/DataTableComponent.h"
#include "tables/fronts/KnownProps.h"
#include "tables/items/MergeItemDataType.h"
#include "tables/props/DTMergePropData.h"
#include "tables/props/DTMergePropMergeData.h"

namespace {
bool IsKnown(int propID) {
    return KnownProps::Get().CheckPropHasGenerated(propID);
}

bool IsRouteKnown(int propID) {
    auto* routes = TableOf<DTMergePropMergeData>();
    const auto* route = routes ? routes->GetDataRowContainingTargetPropID(propID) : nullptr;
    return route && std::ranges::any_of(route->MergeRoute(), IsKnown);
}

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
        const bool canCome = dropType == ROUTE_DROP_TYPE
                                 ? IsRouteKnown(row.goodsID)
                                 : IsCollectable(row) || IsKnown(row.goodsID);
        if (canCome) offered.push_back(&row);
    }
    return offered;
}
