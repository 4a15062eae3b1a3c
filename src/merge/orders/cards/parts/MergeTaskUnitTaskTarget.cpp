/*
 * Draws one target of an order and passes its state on to the cooking and shop marks. Init sets
 * what belongs to the prop itself, and Show follows with each new count. The order matters, since
 * Init resets the cooking indicator and would wipe out a state shown before it. OnRelease clears
 * the pictures and marks so that the object can take another target.
 */
#include "merge/orders/cards/parts/MergeTaskUnitTaskTarget.h"

#include "engine/base/Format.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Tween.h"
#include "framework/assets/AssetAddressUtils.h"
#include "merge/orders/cards/parts/MergeTaskShopAvailableMark.h"
#include "merge/orders/cards/parts/MergeTaskUnitCookingIndicator.h"
#include "ui/buttons/DelayButton.h"

FIELDS_OF(MergeTaskUnitTaskTarget, taskTargetBackImage, tasksImage, tasksTextOrange, tasksTextGreen,
          targetIndicator, tipButton, shopIcon, taskTargetExtraRoot, taskTargetExtraImage,
          taskTargetExtraBgImage)

namespace {
constexpr Colour TOTAL_FINISH_COLOR{166 / 255.0f, 1, 89 / 255.0f, 1};
constexpr Colour PART_FINISH_COLOR{94 / 255.0f, 204 / 255.0f, 115 / 255.0f, 1};
}  // namespace

void MergeTaskUnitTaskTarget::Init(const MergeItemData& asked) {
    GetObject().SetActive(true);
    picture.Load(*tasksImage, asked, {}, false);
    targetIndicator->Init(asked.itemID);
    shopIcon->Init(asked.itemID);
}

void MergeTaskUnitTaskTarget::Show(const OrderTarget& target, bool isOrderMet) {
    const bool isMet = target.IsMet();
    // Just one of the two texts is active and only that one is written. The count is capped at the
    // need, so 5 held of 3 reads 3/3.
    tasksTextOrange->GetObject().SetActive(!isMet);
    tasksTextGreen->GetObject().SetActive(isMet);
    (isMet ? tasksTextGreen : tasksTextOrange)
        ->SetText(Format("{0}/{1}", std::min(target.have, target.need), target.need));
    taskTargetBackImage->GetObject().SetActive(isMet);
    // The back is seen only when this target is met, so PART_FINISH_COLOR means that another one
    // is still missing.
    taskTargetBackImage->SetColour(isOrderMet ? TOTAL_FINISH_COLOR : PART_FINISH_COLOR);
    targetIndicator->UpdateCookingState(target);
}

std::string MergeTaskUnitTaskTarget::GetCountText() const {
    // Goes by which text is active, because the hidden one may still hold an older count.
    return (tasksTextGreen->GetObject().IsActiveSelf() ? tasksTextGreen : tasksTextOrange)
        ->GetText();
}

void MergeTaskUnitTaskTarget::SetTaskTargetExtra(
    const std::optional<MergeTaskUnitTargetExtraBehaviour::Extra>& extra) {
    taskTargetExtraRoot->SetActive(extra.has_value());
    if (!extra) return;
    extraPicture.Load(*taskTargetExtraImage, extra->item, {}, false);
    const std::string& background = extra->backgroundSprite;
    // A background that cannot be loaded yet is passed over, and the extra appears with its
    // picture alone.
    if (!background.empty() && AssetAddressUtils::IsReadyToLoad(background))
        extraBackground.Load(*taskTargetExtraBgImage, background, {}, false);
}

void MergeTaskUnitTaskTarget::PlayArrivalPulse() {
    // When props land in quick succession, the new pulse replaces the running one and starts from
    // full size, not from somewhere on the way to 1.2.
    Motion::Kill(*tasksImage);
    tasksImage->GetTransform().SetScale(1);
    Sequence(*tasksImage)
        .Append(Motion::Scale(*tasksImage, 1.2f, 0.1f).Ease(Ease::InOutSine))
        .Append(Motion::Scale(*tasksImage, 1, 0.15f).Ease(Ease::InOutSine));
}

void MergeTaskUnitTaskTarget::OnRelease() {
    // A pulse cut short would leave the picture enlarged for the next target.
    Motion::Kill(*tasksImage);
    tasksImage->GetTransform().SetScale(1);
    targetIndicator->OnRelease();
    shopIcon->Release();
    tipButton->OnReset();
    for (ImageSlot* slot : {&picture, &extraPicture, &extraBackground}) slot->Release();
    GetObject().SetActive(false);
}
