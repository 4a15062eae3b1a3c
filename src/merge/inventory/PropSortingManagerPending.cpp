// By series and level alone.
#include "merge/inventory/PropSortingManager.h"
#include "tables/DataTableComponent.h"
#include "tables/props/DTMergePropData.h"

// Series 12 at level 3 gives 1203, so series stay apart while levels are below 100. Unknown props
// share the last place with empty slots.
int PropSortingManager::CalculateSortValue(int propID) {
    const auto* props = TableOf<DTMergePropData>();
    const MergePropData* row = props && propID > 0 ? props->GetDataRow(propID) : nullptr;
    return row ? row->Series * 100 + row->Level : std::numeric_limits<int>::max();
}
