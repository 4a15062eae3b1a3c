// The stall of the jumble sale among the orders. It follows the model one animation at a time, and
// pays a hand-in at once; the reward panel only shows that.
#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "engine/motion/Sequence.h"
#include "engine/motion/Tween.h"
#include "events/recycle/jumble/RecycleTaskV2Screens.h"
#include "merge/orders/cards/GeneralMergeTaskUnit.h"
#include "tables/items/MergeItemData.h"
#include "ui/widgets/countdown/CountdownTimer.h"

class HiddenInstructionWithoutClicker;
class LocalizedText;
class SceneObject;
class Skeleton;
class Text;
class Transform;

// Changes its colour for the last 30 seconds.
class RecycleTaskV2TwoColorCountdownTimer : public CountdownTimer {
public:
    Colour normalColor{1, 1, 1, 1}, warningColor{1, 235 / 255.0f, 4 / 255.0f, 1};
    HAS_FIELDS

protected:
    void RefreshTimeText() override;
};

// Puts the time into a sentence, behind some words: "Closes in (2h 5min)".
class RecycleTaskV2CountdownTimer : public CountdownTimer {
public:
    Ref<Text> prefixTimeText;
    Ref<LocalizedText> actualTimeTextLocale;
    HAS_FIELDS

protected:
    void RefreshTimeText() override;
};

class RecycleTaskV2Unit : public GeneralMergeTaskUnit {
public:
    Ref<Skeleton> figureSkeleton, chestSkeleton;
    // The stall for a small, a fair and a great order.
    Ref<SceneObject> guideImgObj1, guideImgObj2, guideImgObj3;
    // The card, green when the order can be handed in, before its last 30 seconds and in them.
    Ref<SceneObject> greenNormalRoot, greenLast30sRoot, grayNormalRoot, grayLast30sRoot;
    Ref<CountdownTimer> greenLast30sCountdown, grayLast30sCountdown;
    Ref<CountdownTimer> totalCountdownTimer, refreshCountdownTimer;
    Ref<SceneObject> coolDownRoot, noOrderRoot;
    Ref<HiddenInstructionWithoutClicker> hiddenInstruction;
    HAS_FIELDS

    static int EnergyFor(float value, float factor);
    // 0 to 2: the look of the chest and of the stall.
    static int ChestLevelFor(float value) { return value <= 25 ? 0 : value <= 100 ? 1 : 2; }

    void OnSpawn(const Value& unitData) override;
    void OnUpdate(float deltaTime, float realElapseSeconds) override;
    void OnUnspawn() override;

protected:
    std::vector<MergeItemData> InitTaskTargetsList() override;
    bool UseDefaultTaskRewardFlow() const override { return false; }
    bool CanBeClaimedNow() const override;
    void AfterTaskTargetsClaimed() override;
    void ShowMergeTaskRewardAnim() override;

private:
    bool IsIdle() const { return !isAnimating && !IsClaiming(); }
    Transform& Content() const;
    std::array<Ref<CountdownTimer>, 4> AllCountdowns() const;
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
