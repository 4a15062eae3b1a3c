/*
 * Turns the claimed slots into chances in two steps: the number of claimed slots sets the share of
 * the critical kind, and each kind's share is then split among its open slots by weight.
 */
#include "events/wheelv2/LotteryWheelV2Pool.h"

#include <cstdint>
#include <numeric>

double LotteryWheelV2Pool::CriticalChance(int claimedCount) const {
    const auto total = std::accumulate(hitWeights.begin(), hitWeights.end(), std::int64_t{0});
    // Past the last entry, or without weights, a critical hit is certain. With weights {1, 1, 2},
    // no claims give 1/4 and three claims give 1.
    if (claimedCount >= std::ssize(hitWeights) || total < 1) return 1;
    return hitWeights[claimedCount] / static_cast<double>(total);
}

LotteryWheelV2Pool::Chances LotteryWheelV2Pool::Probabilities(int claimedMask) const {
    const auto isOpen = [=](int slot) { return (claimedMask >> slot & 1) == 0; };
    double normalWeight = 0, criticalWeight = 0;
    int claimedCount = 0;
    for (int slot = 0; slot < SlotCount; ++slot) {
        if (isOpen(slot))
            (IsCritical(slot) ? criticalWeight : normalWeight) += weights[slot];
        else
            ++claimedCount;
    }

    const double critical = CriticalChance(claimedCount);
    Chances chances{};
    for (int slot = 0; slot < SlotCount; ++slot) {
        const double share = IsCritical(slot) ? critical : 1 - critical;
        const double weight = IsCritical(slot) ? criticalWeight : normalWeight;
        // A kind without open weight is skipped, which also avoids dividing by zero.
        if (isOpen(slot) && weight >= 1) chances[slot] = share * weights[slot] / weight;
    }
    return chances;
}
