/*
 * Counts spent energy down and earns an item when the countdown falls below 0, then refills it by
 * the cost with a random shift.
 */
#include "events/kit/board/EnergyTarget.h"

#include <algorithm>

#include "engine/base/Chance.h"
#include "engine/base/Numbers.h"

bool EnergyTarget::Spend(int energy, int costPerItem, int randomRange) {
    target = AddSaturated(target, -energy);
    expectedTarget = AddSaturated(expectedTarget, -energy);
    if (target >= 0) return false;
    // The overdraft carries over: target 3, spend 5 and cost 10 leave 8.
    target = AddSaturated(target, costPerItem);
    expectedTarget = AddSaturated(expectedTarget, costPerItem);

    // Halfway back toward the expected target, so that the spread never accumulates.
    const float drawn = Chance::Range(0.0f, 1.0f);
    const float smoothed = drawn * drawn * (3 - 2 * drawn);
    const float half = static_cast<float>(std::max(randomRange, 0)) / 2;
    const float offset = -half + smoothed * 2 * half;
    const auto plain = static_cast<float>(target);
    const float mean = (offset + plain + static_cast<float>(expectedTarget)) / 2;
    // With both targets at 8 and a range of 4, the result lies between 7 and 9.
    target = ToInt(RoundHalfEven(std::clamp(mean, plain - half, plain + half)));
    return true;
}
