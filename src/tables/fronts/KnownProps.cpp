/*
 * Knows a chain once one prop on its merge route has appeared, unless the series is retired.
 * Without the table or a route the answer is no.
 */
#include "tables/fronts/KnownProps.h"

#include "tables/DataTableComponent.h"
#include "tables/props/DTMergePropMergeData.h"

bool KnownProps::KnowsChainOf(int propID) const {
    auto* routes = TableOf<DTMergePropMergeData>();
    const auto* route = routes ? routes->GetDataRowContainingTargetPropID(propID) : nullptr;
    return route && !IsSeriesRetired(route->ID) &&
           std::ranges::any_of(route->MergeRoute(),
                               [this](int each) { return CheckPropHasGenerated(each); });
}
