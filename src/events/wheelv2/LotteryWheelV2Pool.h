// One wheel of eight slots: a free and a paid reward in each, and the chances of the next spin.
#pragma once

#include <array>
#include <vector>

#include "tables/items/MergeItemData.h"

struct LotteryWheelV2Pool {
    static constexpr int SlotCount = 8;
    static constexpr float SlotAngle = 45;
    using Chances = std::array<double, SlotCount>;

    std::vector<MergeItemData> rewards, paidRewards;
    std::array<int, SlotCount> weights{};
    // Entry k weighs the chance of a critical slot once k slots are claimed.
    std::vector<int> hitWeights;
    int criticalMask = 0;

    bool IsCritical(int slot) const { return (criticalMask >> slot & 1) != 0; }
    // Claimed slots have none. The sum is below 1 when one kind of slot has run out.
    Chances Probabilities(int claimedMask) const;

private:
    double CriticalChance(int claimedCount) const;
};
