// A screen that holds a reward panel and its area, for whoever shows it to fill.
#pragma once

#include "rewards/RewardArea.h"
#include "rewards/RewardPanel.h"
#include "ui/forms/UIForm.h"

class RewardMenu : public UIForm {
public:
    Ref<RewardArea> rewardArea;
    Ref<RewardPanel> currentRewardPanel;
    FIELDS_AFTER(RewardMenu, UIForm, rewardArea, currentRewardPanel | MayBeMissing)
};
