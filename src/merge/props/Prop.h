// The view of a prop: its picture, its marks and effects, and how it moves. It lives from the
// model's spawn to its release; each kind of prop has a class of its own.
//
// Rules are PropLogic's. Hops and flights are in world units, pulses and floats in local ones.
//
// Sources, in views/: Prop.cpp (life), PropMotion.cpp (drags, glides, bounces), PropAnims.cpp (what
// it is shown as), PropMarks.cpp, PropEffects.cpp.
#pragma once

#include <array>
#include <initializer_list>
#include <memory>

#include "engine/assets/Assets.h"
#include "engine/base/Action.h"
#include "engine/base/Geometry.h"
#include "engine/data/Fields.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "merge/props/PropMovementState.h"
#include "merge/props/views/effects/BorrowedEffect.h"

class GeneratorMark;
class GeneratorStorageMaterialEffect;
class LockMark;
class MergeCookingMark;
class MergeMaxLevelMark;
class MergeTaskMark;
class PropLogic;
class PropTimer;
class PropTimerAccelerateEffect;
class SceneObject;
struct PropUnlockStateChangeEventArgs;

class Prop : public Component {
public:
    Ref<SceneObject> body;  // holds the picture; wobbles and turns grey
    HAS_FIELDS

    int GetId() const { return id; }
    int GetRank() const { return rank; }  // on its merge route, from 1 on

    // ---- Life

    virtual void Initialize(PropLogic& propLogic);
    virtual void OnReset();
    virtual void OnRelease();  // back to how it rests
    void EachFrame() override;
    virtual void ExtraUpdate() {}  // last in each frame
    PropLogic* GetPropLogic() const { return propLogic.Get(); }
    // Called as it goes: its picture stays until that of what comes next is there.
    void LeaveAfterimage() const;

    // ---- Motion

    PropMovementState GetMovementState() const { return movementState; }
    // Enters a state, with the motion that belongs to it.
    void SetMovementState(PropMovementState to);
    // Only notes it; coming to rest is told to the model.
    void StoreMovementState(PropMovementState to);
    virtual void OnDragStart();
    virtual void OnDragEnd();
    virtual void StartIdle();
    virtual void OnMoveStart();
    virtual void OnMoveEnd();
    virtual void OnBounceStart();
    virtual void OnBounceStartNew(bool withScaleAnim);
    virtual void OnBounceFromStatueStart();
    virtual void OnBounceEnd();
    virtual void OnBounceInterrupt(float deltaTime) {}
    // The next landing is one from the storage.
    bool showStorageBounceEndEffect = false;
    // Ends what it is being shown as, and stands on its square again.
    void ClearAnim();

    // ---- What the player does with it

    virtual void OnSelected();
    virtual bool OnClick() { return false; }  // true: the tap was for the view
    virtual bool OnHoverEnter(PropLogic& hovering);
    virtual void OnHoverExit();
    virtual void OnGeneratedByMerge();
    // `finished` also runs when the motion is cut short: two props wait for it.
    virtual void OnMergeToDisappear(Action<> finished);
    virtual void BreakIce() {}  // a frozen prop merges
    virtual void OnSold(int salePrice, Action<> shrinkStart, Action<> complete);
    virtual void OnCancelSold();
    virtual void BreakTheBubble() {}
    virtual void BuyTheBubble() {}
    virtual void OnChestOpen() {}  // its key was brought
    virtual void ShowBubble() {}   // says which key it waits for

    // ---- Looks

    virtual void SetGray(float grayValue);
    virtual void SetNormal();
    virtual void SetToOccupied(bool onlyUpdateUselessMark) {}
    virtual void SetToEmpty() {}
    virtual void SetToCooking(float progress, bool forceStartCooking) {}
    virtual void SetToFinished() {}

    void ShowMergeHintAnim(PropLogic& other);
    void StopMergeHintAnim();
    void ShowTimeAcceleratedAnim(float delay);
    // The burst on the ring of a timer that was sped up; `finished` runs only when there is a ring.
    // The ring can be hidden until the burst is over.
    void ShowTimerSpedUp(bool hideRing, Action<> finished, float burstAfter = 0);
    void ShowAcquiredByMergeTaskAnim(Vector2 target, Action<> done);
    void ShowPutIntoAnim();
    void ShowAdd8TimesAnim();
    void ShowFindAnim();
    void ShowScaleUpAnimForFeverRelayModeHit();
    void ShowSpeedUpCookingAnim();
    void ShowEnergyReturnAnim(int taskId, Vector2 bornPosition);

    // ---- Marks. They are loaded when first needed, and `loaded` runs then.

    GeneratorMark* GetGeneratorMark() const { return generatorMark.Get(); }
    PropTimer* GetPropTimer() const { return propTimer.Get(); }
    PropTimerAccelerateEffect* GetPropTimerAccelerateEffect() const {
        return propTimerAccelerateEffect.Get();
    }
    LockMark* GetLockMark() const { return lockMark.Get(); }
    MergeTaskMark* GetMergeTaskMark() const { return mergeTaskMark.Get(); }
    MergeCookingMark* GetCookingMark() const { return cookingMark.Get(); }
    MergeMaxLevelMark* GetMaxLevelMark() const { return mergeMaxLevelMark.Get(); }
    void CreateGeneratorMark(int energyConsumedForGeneration, Action<> loaded);
    void CreatePropTimer(Action<> loaded);
    void CreateLockMark(Action<> loaded);
    void CreateMergeTaskMark(Action<> loaded);
    void CreateCookingMark(Action<> loaded);
    void CreateMaxLevelMark(Action<> loaded);

    // ---- Effects, borrowed from a pool

    void ShowPropMergeEffect();
    void ShowPropGenerateEffect();
    void ShowPropGroundFromStorageEffect();
    void ShowPropCanMergeEffect();
    void RecyclePropCanMergeEffect();
    void ShowItemTargetEffect(int animType);
    void RecycleItemTargetEffect();
    void ShowCanUpgradeEffect();
    void RecycleCanUpgradeEffect();
    void ShowPropSmokeEffect(bool delay);
    void ShowPropTrailEffect();
    void RecyclePropTrailEffect();
    void ShowFeverModeEffect();
    void RecycleFeverModeEffect();

protected:
    Ref<PropLogic> propLogic;

    struct Beat {
        float scale, seconds;
    };
    // Ends the current animation and keeps idle motions away for as long as the next one lasts.
    void BeginShow(float seconds);
    // Changes its size step by step.
    Sequence Pulse(Component& of, std::initializer_list<Beat> beats, EaseCurve ease = {});

private:
    enum MarkAsset {
        GeneratorAsset,
        TimerAsset,
        AccelerateAsset,
        LockAsset,
        TaskAsset,
        CookingAsset,
        MaxLevelAsset,
        MarkAssetCount
    };

    void FollowState();
    void YieldToFinger();
    void FollowFinger();
    void GlideToSquare();
    bool IsInFlight() const;
    void StopShow();
    void StandOnSquare();
    void MoveToFront();
    void MoveToNormalLayer();
    void LandAfter(Tween flight, Vector2 target);
    void Land(Vector2 target);
    void ShowFrameWhenSelected();
    void LoadMark(MarkAsset mark, const std::string& address, Action<SceneObject&> made);
    void OnUnlockStateChange(const PropUnlockStateChangeEventArgs& event);
    void HideTimerRing(float burstAfter);

    int id = 0;
    int rank = 1;
    float bodySize = 1;  // under the finger
    PropMovementState movementState = PropMovementState::Static;
    float showAnimTime = 0;  // what is left of it
    int mergeHintTask = 0;   // the hint is about to begin
    Tween mergeHintAnim;

    std::array<AssetRequest, MarkAssetCount> markAssets;  // each is asked for once
    Ref<GeneratorMark> generatorMark;
    Ref<PropTimer> propTimer;
    Ref<PropTimerAccelerateEffect> propTimerAccelerateEffect;
    Ref<LockMark> lockMark;
    Ref<MergeTaskMark> mergeTaskMark;
    Ref<MergeCookingMark> cookingMark;
    Ref<MergeMaxLevelMark> mergeMaxLevelMark;
    std::shared_ptr<GeneratorStorageMaterialEffect> storageMaterialEffect;

    BorrowedEffect mergeEffect, generateEffect, canMergeEffect, itemTargetEffect, canUpgradeEffect,
        trailEffect, feverModeEffect;
};
