// The stall of the jumble sale among the orders. It follows the model one animation at a time, and
// pays a hand-in at once; the reward panel only shows that.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/motion/Sequence.h"
#include "engine/motion/Tween.h"
#include "events/recycle/jumble/RecycleTaskV2Screens.h"
#include "merge/orders/cards/GeneralMergeTaskUnit.h"
#include "tables/items/MergeItemData.h"

class CountdownTimer;
class HiddenInstructionWithoutClicker;
class SceneObject;
class Skeleton;
class Transform;

class RecycleTaskV2Unit : public GeneralMergeTaskUnit {
public:
    Ref<Skeleton> figureSkeleton, chestSkeleton;
    Ref<CountdownTimer> totalCountdownTimer, refreshCountdownTimer;
    Ref<SceneObject> coolDownRoot, noOrderRoot;
    Ref<HiddenInstructionWithoutClicker> hiddenInstruction;
    Colour normalColor, warningColor;  // of the time left
    HAS_FIELDS

    static int EnergyFor(float value, float factor);

    void OnSpawn(const Value& unitData) override;
    void OnUpdate(float deltaTime, float realElapseSeconds) override;
    void OnUnspawn() override;

protected:
    std::vector<MergeItemData> InitTaskTargetsList() override;
    bool UseDefaultTaskRewardFlow() const override { return false; }
    void OnClaimButtonClick() override;
    void AfterTaskTargetsClaimed() override;
    void ShowMergeTaskRewardAnim() override;

private:
    bool IsIdle() const { return !isAnimating && !IsClaiming(); }
    Transform& Content() const;
    bool ShowsCurrentTask() const;
    void ShowTask();
    void ShowTimes();
    void Animate(Sequence animation);
    void PlayEntrance();
    void PlayChangeOfTask();
    void PlayExpiry();
    void Pay(float value);

    RecycleTaskV2Reward reward;
    std::string chestSkin;
    std::int64_t shownEnd = 0, shownRefresh = 0;
    Tween animation;
    bool isAnimating = false;
};
