// The ways into the race: its button on the map and its card in the order bar.
#pragma once

#include "events/kit/contest/ContestEntrances.h"
#include "merge/orders/units/MergeBarUnit.h"

class MergeTaskUnitConfirmButtonV2;
class RaceActivityV2ProgressManager;
class RectMaskSlider;
class Text;

class RaceActivityV2Entrance : public ContestEntrance {
public:
    std::int64_t EndTime() const override;
    void OnButtonClicked() override;

protected:
    ContestPhase GetPhase() const override;
    bool HasRoundToShow() const override;
};

// Points and rank while a round runs, an invitation before it, and the result afterwards.
class RaceActivityV2EntranceUnit : public MergeBarUnit {
public:
    Ref<DelayButton> button;
    Ref<SceneObject> progressRoot, rankTextRoot, redPointGO;
    Ref<RectMaskSlider> progressSlider;
    Ref<Text> progressText, rankText;
    Ref<Transform> flyRewardRoot;
    Ref<MergeTaskUnitConfirmButtonV2> goButton, victoryButton;
    Ref<CountdownTimer> countDownTimer;
    Ref<SceneObject> finalChanceGO, victoryInfo, failInfo;
    Ref<RaceActivityV2ProgressManager> rankBanner;
    HAS_FIELDS

    void OnSpawn(const Value& unitData) override;
    void OnUnspawn() override;
    void OnUpdate(float deltaTime, float realElapseSeconds) override;
    void OnRefresh() override { UpdateBtnAndInfoState(); }
    void ShowRewardFlyIn(Vector2 worldPosition) override { ShowBasePropFlyIn(worldPosition); }
    void ShowBasePropFlyIn(Vector2 worldPosition);  // the points of an order, from there

private:
    void UpdateBtnAndInfoState();
    void UpdateProgressSliderRedPointAndClaimButton();
};
