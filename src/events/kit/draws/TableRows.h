// Look-ups in the short tables of events.
#pragma once

#include <algorithm>
#include <vector>

#include "services/experiments/ABTestManager.h"
#include "tables/DataTableComponent.h"
#include "tables/tiers/DTPlayerActivityTier.h"

// The first row whose member `id` has that value; null when there is none.
template <class Row>
const Row* RowWithId(const std::vector<Row>& rows, int Row::*id, int value) {
    const auto found = std::ranges::find(rows, value, id);
    return found == rows.end() ? nullptr : &*found;
}

// The config id that a tier's list names at `index`, counted from 1; -1 when there is none.
inline int ConfigOfTier(std::vector<int> (PlayerActivityTier::*list)() const, int index,
                        int rewardSet = ABTestManager::GetActivityRewardConfigDictionaryIndex()) {
    const PlayerActivityTier* tier = TableOrEmpty<DTPlayerActivityTier>().GetTier();
    if (!tier) return -1;
    return ABTestManager::ResolvePlayerActivityTierDictionaryEntry((tier->*list)(), index,
                                                                   rewardSet);
}
