// The three little scenes of the post dog. They have no buttons and hide by themselves.
#pragma once

#include <vector>

#include "merge/orders/cards/MergeTaskUnit.h"
#include "merge/props/PropLogic.h"
#include "merge/ui/orderbar/scrolling/TaskFocusOperation.h"
#include "ui/forms/UIForm.h"

class SceneObject;
class Skeleton;
class Transform;
class UIGroup;
class UISingleItem;

// Puts the dog on its card, if the start panel has not come so far.
void ShowTimedOrderWithoutScene();

// The dog runs onto the order's card and takes the villager's place.
class TimeLimitedMergeTaskStartPanel : public UIForm {
public:
    Ref<Transform> targetTaskUnitFocusPosXRef, dogStart, clock;
    Ref<Skeleton> dogSpine;
    Ref<SceneObject> particle;
    HAS_FIELDS

    void OnShowInit() override;
    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;
    void OnRelease() override;

private:
    void Focus();
    void PlayEntrance();
    void SeatTheDog();
    void Hide();

    Ref<TaskFocusOperation> focusOperation;
    Ref<MergeTaskUnit> card;
    bool isFocusing = false;
};

// The dog drops a parcel, and five props fly out of it.
class TimeLimitedMergeTaskClaimRewardPanel : public UIForm {
public:
    Ref<Skeleton> dogSpine;
    Ref<Transform> rewardBornPos, parcel;
    std::vector<Ref<Transform>> rewardPosRefs;
    std::vector<Ref<UISingleItem>> flyRewards;
    Ref<SceneObject> giftBoxOpenEffect;
    HAS_FIELDS

    void OnShowInit() override;

private:
    void HandOut(int orderID);
};

// The dog throws a rocket at the instrument that is its data, and the dish is ready.
class TimeLimitedMergeTaskBuffPanel : public UIForm {
public:
    Ref<Transform> targetTaskUnitFocusPosXRef, flyItem;
    HAS_FIELDS

    void OnInit(UIGroup* group, const Action<>& ready, const Value& userData) override;
    void OnShowInit() override;

private:
    void Throw(MergeTaskUnit& card);
    void FinishCooking();

    Ref<PropLogic> propLogic;
};
