/*
 * Answers questions about the special page from a list of row pointers sorted by index, which
 * GetAllData builds on demand and the lookups by place share. Recycling rules are found by prop,
 * and GetPropIndex joins both into one sort key.
 */
#include "tables/storage/DTMergeStorageSpecialPage.h"

#include "tables/reading/Cells.h"

std::unordered_map<int, int> PropRecycleConfig::RecycleConfigDic() const {
    std::unordered_map<int, int> pays;
    for (auto& pair : Cells::Rows(recycleConfig, 2, {"PropRecycleConfig", propID, "recycleConfig"}))
        pays.try_emplace(pair[0], pair[1]);
    return pays;
}

const std::vector<const MergeStorageSpecialPageData*>& DTMergeStorageSpecialPage::GetAllData()
    const {
    // The list points into the table, so rows must stay where they are. Only a changed row count
    // makes it build again; new rows in equal number would go unnoticed.
    if (sorted.size() != mergeStorageSpecialPageData.size()) {
        sorted.clear();
        for (auto& row : mergeStorageSpecialPageData) sorted.push_back(&row);
        // Stable, so that rows with the same index keep their table order.
        std::ranges::stable_sort(sorted, {}, &MergeStorageSpecialPageData::index);
    }
    return sorted;
}

const MergeStorageSpecialPageData* DTMergeStorageSpecialPage::GetDataRow(int place) const {
    const auto& slots = GetAllData();
    return place >= 0 && place < static_cast<int>(slots.size()) ? slots[place] : nullptr;
}

int DTMergeStorageSpecialPage::FirstRequiredSilverPlateNum() const {
    const MergeStorageSpecialPageData* first = GetDataRow(0);
    return first ? first->requiredSilverPlateNum : 0;
}

const PropRecycleConfig* DTMergeStorageSpecialPage::GetPropRecycleConfig(int propID) const {
    for (auto& rule : propRecycleConfig)
        if (rule.propID == propID) return &rule;
    return nullptr;
}

int DTMergeStorageSpecialPage::GetPropIndex(int propID) const {
    constexpr int PaysCards = 1, EnergyFirst = 1000;
    const auto& slots = GetAllData();
    const auto slot = std::ranges::find(slots, propID, &MergeStorageSpecialPageData::propID);
    if (slot == slots.end()) return -1;
    const PropRecycleConfig* rule = GetPropRecycleConfig(propID);
    const int place = static_cast<int>(slot - slots.begin());
    // At place 2 a prop that pays cards gives 2, and one that pays energy, or has no rule, gives
    // 1002. The two kinds stay apart as long as the page has at most 1000 slots.
    return rule && rule->recycleType == PaysCards ? place : place + EnergyFirst;
}
