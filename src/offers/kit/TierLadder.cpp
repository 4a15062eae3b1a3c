/*
 * Moves a player's tier up or down within the band allowed for these packages and maps it to a
 * package.
 */
#include "offers/kit/TierLadder.h"

#include <algorithm>
#include <tuple>

#include "ads/AdsModel.h"
#include "engine/base/Numbers.h"

TierLadder::TierLadder(std::vector<ProductNameType> ladder) : packages(std::move(ladder)) {
    std::tie(lowest, highest) = AdsModel::Instance().GetProductPriceTierByGroup(packages);
}

int TierLadder::Next(int previous, bool wasTaken) const {
    // In a band from 2 to 4, a taken 4 stays 4, an untaken 2 stays 2, and 0 gives 2.
    return previous < 1 ? lowest : Clamp(AddSaturated(previous, wasTaken ? 1 : -1));
}

ProductNameType TierLadder::PackageOf(int tier) const {
    if (packages.empty()) return ProductNameType::None;
    return packages[static_cast<std::size_t>(
        std::clamp(tier, 1, static_cast<int>(packages.size())) - 1)];
}
