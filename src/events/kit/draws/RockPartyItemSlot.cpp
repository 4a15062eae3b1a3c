/*
 * Shows the items of a prize in a group of slots, and fits size and position to how many there
 * are. OnInit stores the number of items and the place, which InitSingleReward reads to scale the
 * picture and, outside Plain, to move things through Arrange.
 */
#include "events/kit/draws/RockPartyItemSlot.h"

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "player/items/ItemIcons.h"
#include "ui/widgets/items/ItemSlot.h"

namespace {
constexpr float HiddenNumImagePosY = -10.5f;
constexpr float SingleItemWithNumSlotPosY = -31.8f;
constexpr float ProbabilityHiddenNumSlotPosY = -81;

float IconScale(const MergeItemData& item, bool isAlone) {
    // Diamonds, energy and coins are drawn larger than other items: 1.2 against 1 when alone, 1
    // against 0.8 otherwise.
    if (item.IsDiamond() || item.IsEnergy() || item.IsCoin()) return isAlone ? 1.2f : 1;
    return isAlone ? 1 : 0.8f;
}
}  // namespace

void RockPartyItemSlot::OnInit(const MergeItemData& item, int itemsInPrize, Place where) {
    // Both are set before the inner OnInit, so that they already describe this prize when the item
    // is drawn.
    itemsInSlot = itemsInPrize;
    place = where;
    OnInit(item);
}

void RockPartyItemSlot::InitSingleReward(const MergeItemData& item) {
    LoadPicture(GameUtility::GetRewardAtlas(item));
    itemImage->GetTransform().SetScale(IconScale(item, itemsInSlot == 1));
    const bool showsCount = item.itemNum > 1;
    itemNumText->GetObject().SetActive(showsCount);
    itemNumText->SetText(std::to_string(item.itemNum));
    itemNumText->GetTransform().SetScale(item.itemNum > 999 ? 0.85f : 1);
    if (place != Place::Plain) Arrange(showsCount);
}

void RockPartyItemSlot::Arrange(bool showsCount) {
    Transform& image = itemImage->GetTransform();
    // Saved only once, because on a later call the transforms may already be moved.
    if (!home) home = {image.GetAnchoredPosition(), GetTransform().GetAnchoredPosition()};
    Home now = *home;
    // In Prize, a lone item with count 5 moves its slot to -31.8, while with count 1 its picture
    // moves to -10.5.
    if (place == Place::Prize) {
        if (!showsCount) now.image.y = HiddenNumImagePosY;
        if (showsCount && itemsInSlot == 1) now.slot.y = SingleItemWithNumSlotPosY;
    } else if (!showsCount && itemsInSlot == 2) {
        now.slot.y = ProbabilityHiddenNumSlotPosY;
    }
    image.SetAnchoredPosition(now.image);
    GetTransform().SetAnchoredPosition(now.slot);
}

void RockPartyItemSlot::OnRelease() {
    itemsInSlot = 1;
    place = Place::Plain;
    // Emptying home lets the next Arrange save the layout afresh.
    if (const auto was = std::exchange(home, std::nullopt)) {
        itemImage->GetTransform().SetAnchoredPosition(was->image);
        GetTransform().SetAnchoredPosition(was->slot);
    }
    ClickableItemSlot::OnRelease();
}

// Items beyond the last slot are not shown, but still count in the size passed to OnInit.
void RockPartyItemSlot::ShowPrize(const std::vector<Ref<RockPartyItemSlot>>& slots,
                                  const std::vector<MergeItemData>& prize, Place where) {
    for (std::size_t i = 0; i < slots.size(); ++i) {
        if (i < prize.size())
            slots[i]->OnInit(prize[i], static_cast<int>(prize.size()), where);
        else
            slots[i]->OnHide();
    }
}
