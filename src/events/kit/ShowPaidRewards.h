// The popup "unclaimed rewards" for rewards that an event has credited already: it only lists them.
#pragma once

#include <vector>

#include "rewards/popups/UnclaimedRewardPanel.h"
#include "tables/items/MergeItemData.h"

namespace PaidRewardsPanel {
inline constexpr const char* Name = UnclaimedRewardRow::Panel;
inline constexpr bool OnlyLists = true;  // its user data

// Fills the panel once it is shown.
inline ShowAction Listing(std::vector<MergeItemData> rewards) {
    return Always([rewards = std::move(rewards)](UIForm& form) {
        dynamic_cast<IUnclaimedRewardForm&>(form).SetUnclaimedRewards(rewards, "");
    });
}
}  // namespace PaidRewardsPanel
