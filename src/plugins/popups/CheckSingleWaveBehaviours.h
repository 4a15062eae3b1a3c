// Makes up for rewards of order waves that are due when the player comes to the board.
#pragma once

#include "framework/core/Front.h"
#include "plugins/MainBoardBehaviours.h"

class CustomContentBehaviourCollection;

// The checks of order waves and of the stage competition. One that answers true has begun to show
// something, and ends the step Mainboard_SingleWave_Reissue itself.
class OrderWaveChecks : public Front<OrderWaveChecks> {
public:
    virtual bool CheckOrderSingleWaveReward() { return false; }
    virtual void UpdatePlayerRealPoint() {}  // of the stage competition
    virtual bool CheckNeedToPlayStageCompAnimFromReissue() { return false; }
    virtual bool CheckOrderMultiWaveRewardAndTaskPassOpen() { return false; }
};

class CheckSingleWaveReissueBehaviour : public MainBoardPopupBehaviour {
public:
    bool Active() const override { return true; }
    int Priority() const override { return 100; }
    ProcessType Type() const override { return ProcessType::Mainboard_SingleWave_Reissue; }
    void MainBoardPopup() override;
};

namespace CheckSingleWaveBehaviours {
void GetCustomContentBehaviour(CustomContentBehaviourCollection& content);
}
