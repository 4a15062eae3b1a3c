// The carousel's two ways in: on the map and in the order bar.
#pragma once

#include <cstdint>

#include "merge/orders/units/MergeBarUnit.h"
#include "plugins/entrances/GeneralMapTopEntrance.h"

class CountdownTimer;
class DelayButton;
class SceneObject;
class Text;
class Transform;

// Counts down to the period's end, or to its start during the preview.
class LotteryWheelV2MapTopEntrance : public GeneralMapTopEntrance {
public:
    Ref<SceneObject> redPoint;
    HAS_FIELDS

    std::int64_t EndTime() const override;
    void OnButtonClicked() override;
    void OnCountdownOver() override;
    void UpdateObj() override;

private:
    bool previewMode = false;
};

// Shows how many spins the tokens pay for, and catches those that orders pay.
class LotteryWheelV2MergeBarUnit : public MergeBarUnit {
public:
    Ref<DelayButton> button;
    Ref<CountdownTimer> countdown;
    Ref<Text> countText;
    Ref<SceneObject> redPoint;
    Ref<Transform> flyRewardTo;
    HAS_FIELDS

    void OnSpawn(const Value& unitData) override;
    void OnUpdate(float deltaTime, float realElapseSeconds) override;
    void OnUnspawn() override;
    Transform* TopBarActivityRewardTarget() const override { return flyRewardTo.Get(); }

private:
    void Refresh();
};
