// A screen that holds a reward panel and its area, for whoever shows it to fill.
#pragma once

#include "player/rewards/RewardArea.h"
#include "player/rewards/RewardPanel.h"
#include "ui/forms/UIForm.h"

class RewardMenu : public UIForm {
public:
    Ref<RewardArea> rewardArea;
    Ref<RewardPanel> currentRewardPanel;
    FIELDS_AFTER(RewardMenu, UIForm, rewardArea, currentRewardPanel | MayBeMissing)
};
