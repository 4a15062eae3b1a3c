// The reward panels of the pass's chests. Each chest jumps in from its place in the pass's screen.
#pragma once

#include "engine/base/Action.h"
#include "engine/base/Ref.h"
#include "rewards/panels/ChestScreens.h"

class TaskPassColumnEndlessChestV2;

class TaskPassEndlessChestRewardPanel : public ClaimChestPanel {
public:
    TaskPassEndlessChestRewardPanel();
    void OnHide(bool quickHide, Action<> onHideComplete, Action<> onBlackBgHideStart) override;

protected:
    void Enter() override;

private:
    Ref<TaskPassColumnEndlessChestV2> column;
};

// Both daily chests; an ad may double the one for three quests.
class TaskPassDailyProgressChestRewardPanelV2 : public AdDoubledChestPanel {
public:
    TaskPassDailyProgressChestRewardPanelV2();

protected:
    void Enter() override;
    bool AllowsAd() const override;

private:
    bool isBonusChest = false;
    ChestScene ownScene{};
};
