// One line of a list of chances.
#pragma once

#include <optional>
#include <vector>

#include "tables/items/MergeItemData.h"

struct PrizeOdds {
    std::vector<MergeItemData> prize;
    std::optional<double> chance;  // none: already won
    bool isCritical = false;

    // Critical prizes first, the last of them on top; prizes already won last. `byChance` sorts
    // those in between, the likeliest first.
    static std::vector<PrizeOdds> InShownOrder(const std::vector<PrizeOdds>& all, bool byChance);
};
