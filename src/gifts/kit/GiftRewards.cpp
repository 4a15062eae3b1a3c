/*
 * Turns a reward text into items and deals them out to the slots a caller hands over; Release
 * later lets go of those slots.
 */
#include "gifts/kit/GiftRewards.h"

#include "engine/scene/SceneObject.h"
#include "ui/widgets/items/ItemSlot.h"

std::vector<MergeItemData> GiftRewards::Parse(std::string_view text) {
    std::vector<MergeItemData> items;
    if (!text.empty()) MergeItemData::ParseMergeItemDataList(text, items);
    return items;
}

void GiftRewards::Show(const std::vector<MergeItemData>& items,
                       const std::vector<Ref<SimpleItemSlot>>& slots) {
    for (std::size_t i = 0; i < slots.size(); ++i) {
        // With three slots and two items the third slot is switched off and gets no OnInit, yet
        // Release still calls OnRelease on it.
        slots[i]->GetObject().SetActive(i < items.size());
        if (i < items.size()) slots[i]->OnInit(items[i]);
    }
}

void GiftRewards::Release(const std::vector<Ref<SimpleItemSlot>>& slots) {
    for (const Ref<SimpleItemSlot>& slot : slots) slot->OnRelease();
}
