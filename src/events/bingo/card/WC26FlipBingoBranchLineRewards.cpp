/*
 * Places a copy of one slot template at each line anchor of the layout and passes the card's state
 * on to those slots. The first Bind builds them; later ones fill the same slots with the new
 * stage's rewards, and Release lets go of their items without destroying them. What is claimed or
 * locked is read by the slots from the model.
 */
#include "events/bingo/card/WC26FlipBingoBranchLineRewards.h"

#include "engine/base/Lists.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/bingo/FlipBingoGrid.h"
#include "framework/core/Log.h"

FIELDS_OF(WC26FlipBingoBranchLineRewards, slotTemplate, packSpacingHorizontal, packSpacingVertical,
          packUnlockAnimStagger)

void WC26FlipBingoBranchLineRewards::BuildSlots(int gridSize) {
    auto anchors = GetObject().FindAllBeneath<WC26FlipBingoLineRewardSlotAnchor>(true);
    // The slot list stays empty here, so the next Bind tries again and logs again.
    if (anchors.empty())
        return Log::Error(
            "WC26FlipBingoBranchLineRewards on {0}: no WC26FlipBingoLineRewardSlotAnchor children.",
            GetObject().GetName());
    // The unlock animation walks the slots in this order, so locks open by ascending line id.
    std::ranges::sort(anchors, {}, &WC26FlipBingoLineRewardSlotAnchor::lineId);

    const float itemScale = FlipBingoGridSize::GetLineRewardItemScale(gridSize);
    for (const WC26FlipBingoLineRewardSlotAnchor* anchor : anchors) {
        SceneObject& copy = slotTemplate->GetObject().Copy(&GetObject());
        copy.SetName(Format("LineReward_{0}", anchor->lineId));
        copy.GetTransform().SetAnchoredPosition(anchor->GetTransform().GetAnchoredPosition());
        copy.SetActive(true);
        auto* slot = copy.Find<WC26FlipBingoLineRewardSlot>();
        slot->lineId = anchor->lineId;
        // Scaling the two items rather than the slot leaves the spacing between them unscaled.
        slot->freeReward->GetTransform().SetScale(itemScale);
        slot->packReward->GetTransform().SetScale(itemScale);
        slot->packReward->GetTransform().SetAnchoredPosition(
            ResolvePackLocalPos(slot->lineId, gridSize));
        slots.push_back(slot);
    }
}

// With the default spacing a column gives (0, -156) and another kind of line (152, 0). An id that
// does not decode gives (0, 0).
Vector2 WC26FlipBingoBranchLineRewards::ResolvePackLocalPos(int lineId, int gridSize) const {
    const auto line = FlipBingoLineIds::TryDecode(lineId, gridSize);
    if (!line) return {};
    if (line->kind == FlipBingoLineKind::Col) return {0, -packSpacingVertical};
    return {packSpacingHorizontal, 0};
}

void WC26FlipBingoBranchLineRewards::Bind(int gridSize) {
    // The grid size counts at the first call alone: slots already built keep their scale and
    // positions.
    if (slots.empty()) BuildSlots(gridSize);
    for (const auto& slot : slots) slot->Bind();
}

void WC26FlipBingoBranchLineRewards::Release() {
    for (const auto& slot : slots) {
        slot->freeReward->OnRelease();
        slot->packReward->OnRelease();
    }
}

void WC26FlipBingoBranchLineRewards::RefreshClaimedState(const std::vector<int>& deferredLineIds) {
    for (const auto& slot : slots)
        slot->RefreshClaimedState(Contains(deferredLineIds, slot->lineId));
}

void WC26FlipBingoBranchLineRewards::PlayLineHighlightForLine(int lineId) {
    for (const auto& slot : slots)
        if (slot->lineId == lineId) return slot->PlayLineHighlight();
}

void WC26FlipBingoBranchLineRewards::PlayPackUnlockAnims() {
    std::vector<WC26FlipBingoLineRewardItem*> items;
    for (const auto& slot : slots)
        if (slot->packReward->IsShown()) items.push_back(slot->packReward.Get());

    // The full count must be set before the loop, because an item without a lock calls back at
    // once. Three items start at 0, 0.05 and 0.10 seconds, and the third callback to arrive
    // refreshes the ticks. With no pack item shown, no refresh follows.
    locksOpening = static_cast<int>(items.size());
    float delay = 0;
    for (WC26FlipBingoLineRewardItem* item : items) {
        item->PlayUnlockAnim(delay, On(this, [this] {
                                 if (--locksOpening == 0) RefreshClaimedState();
                             }));
        delay += packUnlockAnimStagger;
    }
}
