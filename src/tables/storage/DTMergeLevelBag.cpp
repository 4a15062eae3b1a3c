/*
 * Looks up a slot's price by its index, first match first.
 */
#include "tables/storage/DTMergeLevelBag.h"

const DTMergeLevelBagData* DTMergeLevelBag::GetDataRow(int index) const {
    for (auto& row : levelBagData)
        if (row.index == index) return &row;
    return nullptr;
}
