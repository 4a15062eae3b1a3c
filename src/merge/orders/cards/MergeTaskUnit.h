// The card of a current order: who asks, for what, and what it pays. It counts again in the frame
// after the player's props have changed, and offers its button once all is there. Its data is the
// order's id.
//
// A tap on the button serves the order at once (ServedOrder). All that follows only shows it:
//
//   ConsumingMaterials   the props fly to their targets
//   ShowingRewards       the rewards fly to their counters, the card shrinks, its place closes
//   LeavingOldContent    the counters catch up; the card leaves, and a full wave is paid
//
// Touches are blocked meanwhile, so each wait has a time limit.
//
// Sources by chapter: MergeTaskUnit.cpp (life, counting), ...Looks.cpp (what events change),
// ...Claim.cpp.
#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "framework/core/HeldTime.h"
#include "merge/orders/cards/OrderTargets.h"
#include "merge/orders/units/IOrderCard.h"
#include "merge/orders/units/MergeBarUnit.h"
#include "merge/ui/orderbar/MergeTopBarClaim.h"
#include "player/items/PendingItemPool.h"
#include "tables/items/MergeItemData.h"
#include "ui/MaskToken.h"

class Button;
class CountdownTimer;
class HiddenInstructionWithoutClicker;
class MergeTaskUnit;
class MergeTaskUnitConfirmButtonV2;
class MergeTaskUnitEventRewardPropRoot;
class MergeTaskUnitTaskTarget;
class OrderCustomer;
class OrderRewardRow;
class Skeleton;
class UISingleItem;
struct CommonEventArgs;
struct HandIn;
struct MergeTaskData;

// What a feature puts on every card, by a node in its layout: a gift box, an egg, an offer.
class IOrderCardPart {
public:
    virtual ~IOrderCardPart() = default;
    virtual void OnCardSpawn(MergeTaskUnit& card) = 0;
    virtual void OnTimeLimitedStateChange() {}
    virtual void OnOrderServed() {}
    virtual void OnCardUnspawn() {}
};

class MergeTaskUnit : public MergeBarUnit, public IOrderCard {
public:
    static constexpr float IngredientPresentationTimeoutSeconds = 1.5f;
    static constexpr float RewardPresentationTimeoutSeconds = 5;

    Ref<Image> normalBg;
    // Shown over `normalBg` once the order can be served. Only the plain card turns green.
    Ref<SceneObject> canFinishBg, greenBg;
    Ref<SceneObject> simpleCanFinishEffect, timeLimitedMergeTaskCanFinishEffectRoot;
    std::string normalBGSprite, mergeMastersSprite, timeLimitedMergeTaskBGSprite;
    Ref<Transform> normalBgRectTransForGuide;
    Ref<OrderCustomer> customer;
    std::vector<Ref<MergeTaskUnitTaskTarget>> taskTargets;
    Ref<Button> claimButton;
    Ref<MergeTaskUnitConfirmButtonV2> confirmButtonAnim;
    Ref<OrderRewardRow> rewardRow;
    Ref<MergeTaskUnitEventRewardPropRoot> eventRewardPropRoot;
    Ref<UISingleItem> packItem;
    Ref<SceneObject> doubleIconObj;
    Ref<Particles> doubleIconParticle;
    Ref<Skeleton> feverModeFireSpine;
    Ref<SceneObject> feverModeExtraEffect;
    Ref<SceneObject> timeLimitedMergeTaskEffectRoot, timeLimitedMergeTaskCountdownRoot;
    Ref<CountdownTimer> timeLimitedMergeTaskCountdownTimer;
    Ref<HiddenInstructionWithoutClicker> timeLimitedMergeTaskInstruction;
    // Templates: the card vanishes, and two card packs are won.
    Ref<SceneObject> DisappearEffect, doubleIconParticle2;
    HAS_FIELDS

    void OnSpawn(const Value& unitData) override;
    void OnShow(bool skipAnim) override;
    void OnUpdate(float deltaTime, float realElapseSeconds) override;
    void OnUnspawn() override;
    bool LoadFinished() const override;
    float GetSortValue() const override { return targets.SortValue(taskId); }

    int GetTaskId() const { return taskId; }
    const OrderTargets& GetTargets() const { return targets; }  // as last counted
    bool IsClaimPresentationActive() const { return static_cast<bool>(claim); }
    void Refresh();
    Transform* GetClaimButtonTrans() const override;
    Transform* GetFirstTargetTrans() const override;
    // Where the card shows this prop, in the world.
    std::optional<Vector2> TryGetRecipeItemImageWorldPos(int propId) const;

    // ---- For events

    void ResetTaskTargetExtra();
    bool isStackedPackStateShown = false;
    bool IsStackedPackShown() const override { return isStackedPackStateShown; }
    bool IsTimeLimitedShown() const override { return isTimeLimitedStateShown; }
    // Their actions run when the customer has come, and has left.
    void RefreshTimeLimitedMergeTaskState(Action<> loadOver = {});
    void TryPlayOutAnimation(Action<> over);
    void ResetBG(bool forceTimeLimited) override;
    void MakeWayFor(const Transform& cover) override;
    void PauseCountDown() { countDownPaused = true; }
    void ResumeCountDown() { countDownPaused = false; }

private:
    void Listen();
    void OnCommonEvent(const CommonEventArgs& event);
    void InitTargets();
    void OnTargetTapped(std::size_t index);
    void ShowClaimButton(bool isShown);
    void PointAtClaimSoon();
    void WhenSeen(Action<> action);
    void TellParts(void (IOrderCardPart::*happening)()) const;

    void RefreshEventRewards();
    void RefreshCardPack();
    void RefreshDoubleCardPackActivityStatus(bool withAnim);
    void RefreshFeverModeFire();
    void OnCountdownOver();

    void OnClaimButtonClick();
    bool MayClaim() const;
    void BeginClaimAfterFocus();
    void PrepareWhatFollows();
    void FlyProps(const std::vector<std::vector<HandIn>>& props);
    void ShowMergeTaskRewardAnim();
    void ShrinkAway();
    // Outlives the card, which shrinks meanwhile.
    void LeaveEffect(const SceneObject& effect, Vector2 place) const;
    void BeginSlotCollapse();
    void OnRewardPresentationFinished();
    void FinishWhenAllIsOver();
    void Leave();
    void EndClaim();
    // For the running claim alone. When it fails the card leaves without more ado.
    Action<> ClaimStep(void (MergeTaskUnit::*step)());
    void Guarded(const Action<>& step);

    int taskId = 0;
    const MergeTaskData* order = nullptr;
    OrderTargets targets;
    std::vector<MergeItemData> extraActivityMIDList;
    bool needsCounting = false;
    bool skipAnimCache = false;
    bool isTimeLimitedStateShown = false;
    bool countDownPaused = false;
    bool blockClaimAction = false;  // while a customer whose time is up makes way
    // From the tap until the bar has centred the card. What the order pays depends on the tap.
    TimeUtil::HeldTime claimFocusPending;

    // What lasts from the tap until the card has left.
    struct Serving {
        MaskToken mask{GlobalMaskReason::TaskUnitClaimReward};
        MaskToken waveMask;
        PendingItemPool::Unseen unseenRewards;
        std::unique_ptr<CompletionBarrier> flights;
        std::vector<int> unseenPacks;  // as in ServedOrder
        bool slotCollapseStarted = false, slotCollapseFinished = false;
    };
    TaskClaim claim;
    std::unique_ptr<Serving> serving;
};
