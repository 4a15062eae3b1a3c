// The strip of the day's quests in the pass's screen, with the two daily chests: one for three
// quests, one for the bonus points of all.
#pragma once

#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

class DelayButton;
class SceneObject;
class ScrollView;
class SimpleSlider;
class Skeleton;
class TaskPassMainMenuV2;
class UIBreatheEffect;

class TaskPassTaskAreaHorizontalV2 : public Component {
public:
    Ref<ScrollView> scrollRect;
    Ref<SceneObject> taskPropParent;
    // The chest for three quests; it moves to the strip's end once it is open.
    Ref<SceneObject> EnergyGiftPack, taskText, Finish, taskChestBack_CanClaimParticle;
    Ref<Skeleton> taskChestSkeleton;
    Ref<DelayButton> taskChestButton, taskChestInfoButton;
    Ref<UIBreatheEffect> taskChestButtonBreatheEffect;
    Ref<SimpleSlider> taskChestProgressSlider;
    // The chest for bonus points.
    Ref<SimpleSlider> pointSlider;
    Ref<DelayButton> pointRewardButton, PointInfoButtonText;
    Ref<Skeleton> pointRewardSkeleton;
    Ref<SceneObject> Claimed, pointRewardCanClaimParticle;
    HAS_FIELDS

    void Init(TaskPassMainMenuV2& menu);
    void OnRelease();
    void Refresh(bool skipAnim);
    void TryClaimBonusPointReward(Action<> done = {});
    // The reward panel takes the chest from here; returns where it stood.
    Vector2 HideChestAndGetChestPosition(bool isBonusChest);

private:
    void ApplyGiftPackVisualState(bool skipAnim);
    void RefreshPointSlider(bool skipAnim);
    void OnTaskChestClicked();
    void OnPointChestClicked();
    void ShowTaskChestContents();
    void ShowPointChestContents();
    void PresentChest(Action<> done);

    Ref<TaskPassMainMenuV2> parentMenuCache;
    bool isChestOnItsPanel = false;
};
