/*
 * Fills one slot with its free and its paid reward from a pool and turns it to its place on the
 * wheel. Bind sets everything up and passes the claimed state on to SetClaimed, which can also be
 * called alone when a reward is taken.
 */
#include "events/wheelv2/screens/LotteryWheelV2Slot.h"

#include "engine/draw/GroupAlpha.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/wheelv2/LotteryWheelV2Pool.h"
#include "tables/items/MergeItemData.h"
#include "ui/widgets/items/UISingleItem.h"

FIELDS_OF(LotteryWheelV2Slot, rewardItem, paidRewardItem, bg_Claimed, bg_Critical, paidLockedMark,
          rewardGroup, innerRotateRoot, outerRotateRoot)

namespace {
float GetSlotItemPicScale(const MergeItemData& item) {
    if (item.IsEnergy() || item.IsDiamond()) return 1.3f;
    return item.IsLotteryWheelV2Ticket() ? 0.9f : 1;
}

void Show(UISingleItem& icon, const MergeItemData& item) {
    icon.InitWithNoPlusNorx(item);
    icon.SetImageScale(GetSlotItemPicScale(item));
}
}  // namespace

// The index must be valid in both reward lists, as neither access is checked.
void LotteryWheelV2Slot::Bind(const LotteryWheelV2Pool& pool, int index, bool claimed) {
    Show(*rewardItem, pool.rewards[index]);
    Show(*paidRewardItem, pool.paidRewards[index]);
    bg_Critical->SetActive(pool.IsCritical(index));
    SetClaimed(claimed);
    // Slots share one centre and differ by angle: with a SlotAngle of 45, index 2 is turned by 90.
    GetTransform().SetRotation(static_cast<float>(index) * pool.SlotAngle);
}

void LotteryWheelV2Slot::SetClaimed(bool claimed) {
    bg_Claimed->SetActive(claimed);
    rewardGroup->alpha = claimed ? 0.4f : 1;
}

void LotteryWheelV2Slot::OnRelease() {
    rewardItem->OnRelease();
    paidRewardItem->OnRelease();
}
