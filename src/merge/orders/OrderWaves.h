// From order 10702 on, served orders are counted in waves. A full wave pays a silver dish, every
// fifth a gold dish after it. The counts stand in the main board's model, so a wave that was full
// when the game ended is paid when the player next comes to the board.
//
// `fromFinishTask`: the check follows a served order, and ends by firing
// StartMainBoardFinishTaskProcess. Without it, it is the step Mainboard_SingleWave_Reissue of the
// board's popups, and ends that.
#pragma once

#include "framework/core/Singleton.h"
#include "plugins/popups/CheckSingleWaveBehaviours.h"
#include "ui/MaskToken.h"

struct OrderSingleWaveReward;

class OrderWaves : public OrderWaveChecks, public Singleton<OrderWaves> {
public:
    static constexpr int OpeningOrder = 10702;
    static constexpr int WavesOfAGoldDish = 5;

    // None for a wave that the table lacks; such a one is never paid.
    static const OrderSingleWaveReward* FindWave(int index);
    // Where in the main line a wave begins.
    static int FirstListIndexOf(int index);

    void InitOrderSingleWaveRewardProgress();
    void AddOrderSingleWaveRewardProgress();
    // The present wave is full.
    bool PredictOrderSingleWaveReward() const;

    // True when a wave was paid; its panel follows, and then the next check.
    bool CheckOrderSingleWaveReward(bool fromFinishTask);
    // True when a gold dish was paid.
    bool CheckOrderMultiWaveRewardAndTaskPassOpen(bool fromFinishTask);

private:
    bool CheckOrderSingleWaveReward() override { return CheckOrderSingleWaveReward(false); }
    bool CheckOrderMultiWaveRewardAndTaskPassOpen() override {
        return CheckOrderMultiWaveRewardAndTaskPassOpen(false);
    }
    void UpdatePlayerRealPoint() override;
    bool CheckNeedToPlayStageCompAnimFromReissue() override;

    void BeginSilverDish(bool fromFinishTask, const OrderSingleWaveReward& wave);
    void ShowSilverDish(bool fromFinishTask);
    void AfterSilverDish(bool fromFinishTask);
    void PayGoldDish(bool fromFinishTask);

    MaskToken mask;  // until the next panel is there
};
