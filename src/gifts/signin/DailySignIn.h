// The rules of the calendar. The signed days themselves are part of the player's login record.
#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "tables/items/MergeItemData.h"

namespace DailySignIn {
inline constexpr const char* AdKey = "DoubleDailySignInReward";

// Of the cell with this index, 0 to 6; none when the table lacks it.
std::optional<MergeItemData> RewardOfCell(int index);
std::vector<MergeItemData> RewardsOfBox(int index);

struct Signed {
    std::optional<MergeItemData> reward;  // credited, and queued to be shown
    int accumulatedDays = 0;
    // Credited already, so that no interruption loses it; to be shown when the box has opened.
    std::vector<MergeItemData> box;
};
// Signs the day of that Unix time, which may have ended since.
Signed SignDayOf(std::int64_t time);
}  // namespace DailySignIn
