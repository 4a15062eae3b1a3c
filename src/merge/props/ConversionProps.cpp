/*
 * Answers which prop converts into a given one, from an index built out of the tables at the first
 * query. Each conversion is kept once in a list, and the index maps the props on the merge routes
 * of its results to its place there.
 */
#include "merge/props/ConversionProps.h"

#include "tables/DataTableComponent.h"
#include "tables/generators/DTMergePropGenerateData.h"
#include "tables/props/DTMergePropData.h"
#include "tables/props/DTMergePropMergeData.h"

const ConversionPropsInfo* ConversionPropsInfoManager::GetConversionPropsInfoFromResultID(
    int resultPropID) {
    // The tables are read only once, so they must be loaded before the first query.
    if (!std::exchange(isPrepared, true)) PrepareProps();
    const std::size_t* info = infoOfProp.Find(resultPropID);
    return info ? &infos[*info] : nullptr;
}

void ConversionPropsInfoManager::PrepareProps() {
    const auto* generators = TableOf<DTMergePropGenerateData>();
    const auto* props = TableOf<DTMergePropData>();
    if (!generators || !props) return;
    for (const MergePropGenerateData& row : generators->mergePropGenerateData) {
        const MergePropData* prop = row.IsConversionProp() ? props->GetDataRow(row.ID) : nullptr;
        if (prop && prop->propType == PropType::ChangeToOtherProp_3) Add(row);
    }
}

void ConversionPropsInfoManager::Add(const MergePropGenerateData& row) {
    ConversionPropsInfo info{row.ID, row.ConvertionPropList(), {}, row.maxCapacity};
    auto* routes = TableOf<DTMergePropMergeData>();
    for (const MergeItemData& item : info.MIDAfterConversionList) {
        const MergePropData* prop = TableOf<DTMergePropData>()->GetDataRow(item.itemID);
        if (!prop) continue;
        info.seriesIDAfterConversionList.push_back(prop->Series);
        const PropMergeData* route =
            routes && prop->Series != 0 ? routes->GetDataRow(prop->Series) : nullptr;
        if (!route) continue;
        // The place is noted before the entry is added: with two entries in the list it is 2,
        // which the single push below then fills.
        for (int id : route->MergeRoute())
            if (!infoOfProp.Find(id)) infoOfProp[id] = infos.size();
    }
    infos.push_back(std::move(info));
}
