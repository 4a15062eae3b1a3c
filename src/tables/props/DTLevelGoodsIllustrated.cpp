/*
 * Sorts the rows of the prop book into tabs and areas on the first request and keeps them for
 * later ones.
 */
#include "tables/props/DTLevelGoodsIllustrated.h"

#include "framework/core/Log.h"
#include "tables/DataTableComponent.h"
#include "tables/props/DTMergePropData.h"

const DTLevelGoodsIllustrated::Areas* DTLevelGoodsIllustrated::GetInfoInTargetLabel(
    int targetLabel) const {
    if (areasOfLabel.empty()) PrepareInfo();
    const auto found = areasOfLabel.find(targetLabel);
    if (found != areasOfLabel.end()) return &found->second;
    Log::Error("DTLevelGoodsIllustrated.GetInfoInTargetLabel {0} failed", targetLabel);
    return nullptr;
}

void DTLevelGoodsIllustrated::PrepareInfo() const {
    const auto* props = TableOf<DTMergePropData>();
    if (!props) return;
    // Each row is copied, since the gaps are filled in below and the table itself stays as loaded.
    for (LevelGoodsIllustrated row : levelGoodsIllustratedData) {
        if (row.skip > 0) continue;
        Areas& areas = areasOfLabel[row.label];
        const MergePropData* prop = props->GetDataRow(row.goodsID, true);
        if (!prop) continue;
        if (row.CustomClassifyID == 0) {
            row.CustomClassifyID = prop->Series;
            row.CustomClassifyOrder = prop->Level;
        }
        // Must follow the step above: with both ids 0 and a prop of series 12, the area becomes 12
        // only because CustomClassifyID was filled first.
        if (row.groupOrderID == 0) row.groupOrderID = row.CustomClassifyID;
        areas[row.groupOrderID].push_back(row);
    }
}
