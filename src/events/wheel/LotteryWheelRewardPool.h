// One wheel of twelve prizes. Its table row lists them in "table order", in groups; the game numbers
// them by "slot", with the critical ones last; and each stands at a "place" on the wheel.
#pragma once

#include <array>
#include <optional>
#include <string>
#include <vector>

#include "engine/data/Fields.h"
#include "tables/items/MergeItemData.h"

struct LotteryWheelGroup {
    int groupSize = 0;
    int normalWeight = 0, highWeight = 0;  // of each of its prizes; high while it is favoured
    bool crit = false;
};

struct LotteryWheelPrizes {
    static constexpr int SlotCount = 12;
    static constexpr float PlaceAngle = 30;
    using Chances = std::array<double, SlotCount>;

    std::vector<MergeItemData> rewards;  // by slot
    std::vector<int> positionDic;        // the place of each slot
    std::vector<int> indexMap;           // the slot of each table position
    std::vector<LotteryWheelGroup> originalGroups;
    int critIndexBit = 0;

    bool IsCritical(int slot) const { return (critIndexBit >> slot & 1) != 0; }
    // In table order. With k slots claimed, the group of the next prize after the k-th is favoured.
    Chances Probabilities(int claimedMask) const;
};

struct LotteryWheelRewardPool {
    int poolID = 0;
    std::string rewardsString;
    std::string groupsString;  // "size|normal|high", with a fourth field for the critical group
    std::string positionString;
    FIELDS(LotteryWheelRewardPool, poolID, rewardsString, groupsString, positionString)

    // Null, and logged once, unless the row has twelve prizes and exactly one critical group.
    const LotteryWheelPrizes* Prizes() const;

private:
    mutable bool isRead = false;
    mutable std::optional<LotteryWheelPrizes> prizes;
};
