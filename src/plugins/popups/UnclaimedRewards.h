// Popups that hand out rewards which the player won and did not collect.
#pragma once

#include <string>
#include <vector>

#include "framework/steps/HandOver.h"
#include "plugins/popups/PopupStep.h"
#include "tables/items/MergeItemData.h"

// UnclaimedRewardPanel: lists the rewards, and credits them when it closes.
class IUnclaimedRewardForm {
public:
    virtual ~IUnclaimedRewardForm() = default;
    virtual void SetUnclaimedRewards(const std::vector<MergeItemData>& rewards,
                                     const std::string& source) = 0;
};

struct UnclaimedRewardRow {
    static constexpr const char* Panel = "UnclaimedRewardPanel";

    ProcessType type{};
    int priority = 0;  // the largest first
    Question<std::vector<MergeItemData>()> availableRewardHandler;
    std::string source;  // under which they are credited
    Action<> onPopupReady{};
    Action<> onPopupHide{};
    Filters filters{};  // whether there is something

    // Gives the rewards to the panel once it is shown.
    ShowAction HandOver() const;
};
