/*
 * Shows what one line pays, free and from the pack, with tick, glow and lock. A slot fetches the
 * row for its line and stage, hands each item its rewards and then sets the claimed and locked
 * state from the model. The items keep no claim state, just whether their lock is opening, so that
 * a refresh in the meantime does not cut the animation short.
 */
#include "events/bingo/card/WC26FlipBingoLineRewardSlot.h"

#include "engine/motion/Sequence.h"
#include "engine/motion/Skeleton.h"
#include "engine/scene/SceneObject.h"
#include "events/bingo/WC26ActivityModel.h"
#include "events/bingo/card/WC26FlipBingoCellView.h"
#include "ui/widgets/items/UISingleItem.h"

FIELDS_OF(WC26FlipBingoLineRewardItem, rewardItem, checkMark, claimedMask, hightLightMarkImg,
          lockSkeleton | MayBeMissing)
FIELDS_OF(WC26FlipBingoLineRewardSlot, freeReward, packReward)

namespace {
WC26ActivityModel& Model() {
    return WC26ActivityModel::Instance();
}
}  // namespace

// An empty list hides the item, which is what IsShown reports. Of several rewards the first is
// shown.
void WC26FlipBingoLineRewardItem::Bind(const std::vector<MergeItemData>& rewards) {
    GetObject().SetActive(!rewards.empty());
    if (!rewards.empty()) rewardItem->InitWithNoPlusNorx(rewards.front());
}

void WC26FlipBingoLineRewardItem::OnRelease() {
    // Locking gets through even while the lock is opening, so this also ends an unlock under way.
    ApplyPackLocked(true);
    WC26FlipBingoCellView::StopLineHighlightPulseOn(*hightLightMarkImg);
    rewardItem->OnRelease();
}

bool WC26FlipBingoLineRewardItem::IsShown() const {
    return GetObject().IsActiveSelf();
}

void WC26FlipBingoLineRewardItem::SetClaimed(bool claimed) {
    checkMark->SetActive(claimed);
    claimedMask->SetActive(claimed);
}

void WC26FlipBingoLineRewardItem::PlayLineHighlightPulse() {
    // Ticked as the glow starts, which ends the unpaid look of a deferred line.
    SetClaimed(true);
    WC26FlipBingoCellView::PlayLineHighlightPulseOn(*hightLightMarkImg);
}

void WC26FlipBingoLineRewardItem::ApplyPackLocked(bool locked) {
    // Items without a lock have nothing to do. While the lock opens, a request to unlock is
    // ignored, as the animation hides the lock itself at the end.
    if (!lockSkeleton || (isUnlocking && !locked)) return;
    isUnlocking = false;
    // Also drops an opening that is still waiting out its delay.
    Motion::Kill(*lockSkeleton);
    lockSkeleton->ClearTracks();
    lockSkeleton->ResetPose();
    lockSkeleton->GetObject().SetActive(locked);
}

void WC26FlipBingoLineRewardItem::PlayUnlockAnim(float delay, Action<> onComplete) {
    // Calls back before returning, so a caller must have its own state ready first.
    if (!lockSkeleton) return onComplete();
    // Brings the lock back if a refresh has already hidden it. The flag is set afterwards because
    // this call clears it.
    ApplyPackLocked(true);
    isUnlocking = true;
    const Action<> opened = On(this, [=, this] {
        isUnlocking = false;
        lockSkeleton->GetObject().SetActive(false);
        // Comes last, so that a refresh made by the callback finds the lock no longer opening.
        onComplete();
    });
    Sequence(*lockSkeleton).Wait(delay).Call(On(this, [=, this] {
        lockSkeleton->PlayClip("active").OnComplete(opened);
    }));
}

void WC26FlipBingoLineRewardSlot::Bind() {
    using Items = WC26ActivityModel::Items;
    const WC26FlipBingoLineReward* row = Model().ActivityDataTable().GetWC26FlipBingoLineReward(
        Model().InfoID(), Model().Stage(), lineId);
    const int tier = Model().GetCurrentStagePackPriceTier();
    // Without a row for the line both lists are empty and both items hide.
    freeReward->Bind(row ? row->Rewards() : Items{});
    packReward->Bind(row ? row->GetPackRewardsForTier(tier) : Items{});
    RefreshClaimedState(false);
}

void WC26FlipBingoLineRewardSlot::RefreshClaimedState(bool deferClaimVisual) {
    const bool hasPack = Model().HasPurchasedCurrentStagePack();
    freeReward->SetClaimed(!deferClaimVisual && Model().IsLineClaimed(lineId));
    packReward->SetClaimed(!deferClaimVisual && hasPack && Model().IsPackLineClaimed(lineId));
    // The lock follows the purchase even when the ticks are deferred.
    packReward->ApplyPackLocked(!hasPack);
}

void WC26FlipBingoLineRewardSlot::PlayLineHighlight() {
    freeReward->PlayLineHighlightPulse();
    // Without the pack its item stays unticked, since the pulse would mark it as claimed.
    if (Model().HasPurchasedCurrentStagePack()) packReward->PlayLineHighlightPulse();
}
