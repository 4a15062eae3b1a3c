// Packs come in tiers, from the cheapest package to the dearest, counted from 1. The player's
// spending group allows a band of them; a pack that was taken comes back one tier higher, one that
// was not, lower.
#pragma once

#include <algorithm>
#include <vector>

#include "tables/ProductNameType.h"

class TierLadder {
public:
    explicit TierLadder(std::vector<ProductNameType> packages);

    int Lowest() const { return lowest; }
    int Highest() const { return highest; }
    int Clamp(int tier) const { return std::max(std::min(tier, highest), lowest); }
    // Without an earlier tier (below 1) it is the lowest.
    int Next(int previous, bool wasTaken) const;
    ProductNameType PackageOf(int tier) const;  // the nearest one for a tier beyond the ladder

private:
    std::vector<ProductNameType> packages;
    int lowest = 1, highest = 1;
};
