// A card in the order bar for an order that stands in no order table. A derived card names what it
// asks for and what it pays, and may replace steps of the claim:
//
//   std::vector<MergeItemData> InitTaskTargetsList() override { return model.Targets(); }
//   void OnClaimTaskReward() override { model.Finish(); }
//
// Its layout takes the style "general-order". The tap on its button pays and takes the props at
// once; all that follows only shows it, under a mask that falls however the card leaves.
#pragma once

#include <memory>
#include <vector>

#include "merge/orders/cards/OrderTargets.h"
#include "merge/orders/units/MergeBarUnit.h"
#include "player/items/PendingItemPool.h"
#include "tables/items/MergeItemData.h"
#include "ui/MaskToken.h"

class Button;
class MergeTaskUnitConfirmButtonV2;
class MergeTaskUnitTaskTarget;
class OrderRewardRow;
class UISingleItem;

class GeneralMergeTaskUnit : public MergeBarUnit {
public:
    Ref<SceneObject> m_NormalBg, m_CanFinishBg, m_TaskTargetsArea;
    std::vector<Ref<MergeTaskUnitTaskTarget>> taskTargets;
    Ref<Button> m_ClaimButton;
    Ref<MergeTaskUnitConfirmButtonV2> confirmButtonAnim;
    Ref<OrderRewardRow> rewardRow;
    HAS_FIELDS

    void OnSpawn(const Value& unitData) override;
    void OnShow(bool skipAnim) override;
    void OnUpdate(float deltaTime, float realElapseSeconds) override;
    void OnUnspawn() override;
    float GetSortValue() const override;

    // Counts the targets again.
    void Refresh();
    // For a card that stays in the bar after a claim: asks for targets and rewards anew, drops the
    // mask and can be claimed again.
    void RestoreTaskInteractionAfterRefresh();
    bool IsComplete() const { return !targets.all.empty() && targets.AreMet(); }
    bool IsClaiming() const { return claim != nullptr; }
    // It is met, or will be by what the instruments are making.
    virtual bool CheckTargetRecipeItemIndexIsEnough(int index) const;

protected:
    virtual std::vector<MergeItemData> InitRewardList() { return {}; }
    virtual std::vector<MergeItemData> InitTaskTargetsList() { return {}; }
    virtual void RefreshByNewFinishProgress(float /*newFinishProgress*/) {}

    // False: the card credits its rewards itself, and does not wait for other rewards being shown.
    virtual bool UseDefaultTaskRewardFlow() const { return true; }
    // False while the card shows none of what it asks for: it has no button then.
    virtual bool CanBeClaimedNow() const { return true; }
    virtual float SecondsToReward() const;  // from the tap
    virtual void OnClaimButtonClick();
    virtual void OnClaimTaskReward() {}        // before anything is credited
    virtual void AfterTaskTargetsClaimed() {}  // all props are taken
    virtual std::vector<MergeItemData> GetExtraActivityMIDList() { return {}; }
    // The icons of those, from which they set off.
    virtual std::vector<Ref<UISingleItem>> GetExtraActivityRewardPositionRefList() { return {}; }
    // Once the props have landed: flies the rewards, then LeaveBar.
    virtual void ShowMergeTaskRewardAnim();
    void LeaveBar();
    virtual void OnTargetTipButtonClick(std::size_t index);
    // The owner of what belongs to the running claim.
    const Living& Claiming() const { return claim->life; }
    void EndClaim();
    // Asks for targets and rewards anew, also during a claim.
    void Fill();

    std::vector<MergeItemData> rewardItemDataList, taskTargetsList;
    int m_MergeTaskId = 0;
    float taskFinishProgress = 0, taskSortProgress = 0;
    bool skipAnimCache = false;

private:
    struct Claim {
        Living life;
        MaskToken mask{GlobalMaskReason::TaskUnitClaimReward};
        PendingItemPool::Unseen unseenRewards;
        bool isLeaving = false;
    };

    void ShowProgress();
    void TakeTargets();
    void RunClaimStepAfter(float seconds, Action<> step);
    void Unspawn();

    OrderTargets targets;
    std::unique_ptr<Claim> claim;
    bool needsCounting = false;
};
