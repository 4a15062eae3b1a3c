/*
 * Turns pack rows into lists of stars and finds the rows for progress, cap and pity. Lookups scan
 * their table in order and return a pointer into it, or null when nothing fits. The stars from
 * Draw are what a card draw then takes one by one.
 */
#include "cards/tables/CardPackTables.h"

#include "tables/reading/Cells.h"
#include "tables/reading/WeightedPick.h"

std::vector<int> CardPackData::Draw(int count) const {
    std::vector<int> stars = guaranteeCardStarList;
    if (stars.empty()) {
        const CellPlace place{"CardPackData", cardPackID, "guaranteeCardString"};
        // The text "3|1;1|2" gives the stars 3, 1, 1. A negative number of copies counts as none.
        for (const auto& row : Cells::Rows(guaranteeCardString, 2, place))
            stars.insert(stars.end(), static_cast<std::size_t>(std::max(row[1], 0)), row[0]);
    }
    WeightedIds others{randomStarNumList, randomWeightList};
    if (others.ids.empty())
        others =
            Cells::Weighted(randomCardsString, {"CardPackData", cardPackID, "randomCardsString"});
    // Only the gap up to the count is drawn: three promised stars in a pack of five leave two
    // draws. Promised stars beyond the count are kept, and without weighted stars the pack stays
    // short.
    while (static_cast<int>(stars.size()) < count && !others.ids.empty())
        stars.push_back(others.ids[static_cast<std::size_t>(WeightedPick::Fair(others.weights))]);
    return stars;
}

const CardPackData* DTCardPackConfig::GetCardPackData(int cardPackID) const {
    for (auto& pack : cardPackData)
        if (pack.cardPackID == cardPackID) return &pack;
    return nullptr;
}

const CardPackProgressData* DTCardPackProgress::GetProgressData(int taskID) const {
    const CardPackProgressData* latest = nullptr;
    for (auto& row : cardPackProgressData) {
        const bool covers = row.startTaskID <= taskID && taskID <= row.endTaskID;
        // Of rows with the same infoID the first one stays.
        if (covers && (!latest || row.infoID > latest->infoID)) latest = &row;
    }
    return latest;
}

const CardGuarantedNegativeData* DTCardGuarantedConfig::GetNegativeData(int info,
                                                                        int totalCardNums) const {
    // With ranges 0 to 10 and 10 to 20, a total of 10 belongs to the second.
    for (auto& row : DTCardGuarantedConfig_Negative)
        if (row.Info == info && row.TotalCardNums_min <= totalCardNums &&
            totalCardNums < row.TotalCardNums_max)
            return &row;
    return nullptr;
}

const CardGuarantedPositiveData* DTCardGuarantedConfig::GetPositiveData(int info, int star) const {
    for (auto& row : DTCardGuarantedConfig_Positive)
        if (row.Info == info && row.Star == star) return &row;
    return nullptr;
}
