// The cat is down from its tree. Stages that the player has not watched are paid as this opens,
// and listed once it is closed.
#pragma once

#include <vector>

#include "events/kit/panels/EXCVStyleEndAndUnclaimedRewardPanel.h"
#include "tables/items/MergeItemData.h"

class Text;

class CatRescueActivityFinishMenu : public EXCVStyleEndAndUnclaimedRewardPanel {
public:
    Ref<Text> currStageNumText;  // beside a bar that the layout shows full
    HAS_FIELDS

private:
    void OnOpen(const Value& userData) override;
    void OnCloseClicked() override;

    std::vector<MergeItemData> unclaimedRewardsCache;
};
