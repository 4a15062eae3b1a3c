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

// A scene on the dog's card, which the order row brings to its place and holds there until the end.
class TimedCardScene : public UIForm {
public:
    Ref<Transform> targetTaskUnitFocusPosXRef;
    HAS_FIELDS

    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;
    void OnRelease() override;

protected:
    // Ends in Play, or hides the form when the card cannot be shown.
    void FocusCard();
    virtual void Play() = 0;
    void Hide();

    Ref<MergeTaskUnit> card;

private:
    Ref<TaskFocusOperation> focusOperation;
    bool isFocusing = false;
};

// The dog runs onto the order's card and takes the villager's place.
class TimeLimitedMergeTaskStartPanel : public TimedCardScene {
public:
    Ref<Transform> dogStart, clock;
    Ref<Skeleton> dogSpine;
    Ref<SceneObject> particle;
    HAS_FIELDS

    void OnShowInit() override;

private:
    void Play() override;
    void SeatTheDog();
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
class TimeLimitedMergeTaskBuffPanel : public TimedCardScene {
public:
    Ref<Transform> flyItem;
    HAS_FIELDS

    void OnInit(UIGroup* group, const Action<>& ready, const Value& userData) override;
    void OnShowInit() override;

    // A blaze that speeds things up, at a place on the open board.
    static void ShowRocketEffect(Vector2 place);

private:
    void Play() override;
    void ThrowRocket();
    void FinishCooking();

    Ref<PropLogic> propLogic;
};

// The dog on its card. Dust flies as it comes and as it leaves.
class TimeLimitedMergeTaskSpineControl : public Component {
public:
    Ref<Skeleton> dogSpine;
    Ref<SceneObject> dogEffect1, dogEffect2;
    HAS_FIELDS

    void EachFrame() override;
};
