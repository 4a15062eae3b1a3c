// The popups of the main board that most features plug in. They have no limits.
#pragma once

#include "plugins/MainBoardBehaviours.h"
#include "plugins/popups/PopupStep.h"
#include "plugins/popups/UnclaimedRewards.h"

class GeneralMainBoardPopupBehaviour : public MainBoardPopupBehaviour {
public:
    explicit GeneralMainBoardPopupBehaviour(PopupRow row) : row(std::move(row)) {}
    bool Active() const override { return true; }
    int Priority() const override { return row.priority; }
    ProcessType Type() const override { return row.type; }
    void MainBoardPopup() override { PopupStep::Play(row); }

protected:
    const PopupRow row;
};

// May come up after the player has claimed an order.
class AfterTaskFinishPopupBehaviour : public CustomContentBehaviour {
public:
    explicit AfterTaskFinishPopupBehaviour(PopupRow row) : row(std::move(row)) {}
    bool Active() const override { return true; }
    int Priority() const { return row.priority; }
    ProcessType Type() const { return row.type; }
    // Its step has begun, and must end on every way out.
    virtual void AfterTaskFinishPopup() { PopupStep::Play(row); }

protected:
    const PopupRow row;
};

class MainBoardlUnclaimRewardPanelPopup : public MainBoardPopupBehaviour {
public:
    explicit MainBoardlUnclaimRewardPanelPopup(UnclaimedRewardRow row) : row(std::move(row)) {}
    bool Active() const override { return AllPass(row.filters); }
    int Priority() const override { return row.priority; }
    ProcessType Type() const override { return row.type; }
    void MainBoardPopup() override;

private:
    const UnclaimedRewardRow row;
};
