// The small panels around the rank's main menu.
#pragma once

#include "rewards/RewardArea.h"
#include "rewards/RewardPanel.h"
#include "ui/popups/Popup.h"
#include "ui/tutorials/ActivityTutorialBase.h"

class Text;

// Tells by how much the pool has grown since the player last saw it.
class WC26RankMoreRewardPanel : public Popup {
public:
    Ref<DelayButton> closeButton2;
    Ref<Text> rewardDeltaText;
    Ref<Transform> energyPos;  // from here the energy flies into the main menu's pool
    HAS_FIELDS

protected:
    void OnOpen(const Value& userData) override;
};

class WC26RankEndPanel : public Popup {
public:
    Ref<DelayButton> closeButton2;
    HAS_FIELDS

protected:
    void OnOpen(const Value& userData) override;
};

// A winner's energy jumps out of the cup.
class WC26RankRewardPanel : public RewardPanelWithEffect {
public:
    Ref<RewardArea> chestRewardArea;
    HAS_FIELDS

    RewardArea* CustomRewardArea() override { return chestRewardArea.Get(); }
};

class WC26RankTutorial : public ActivityTutorialBase {};
