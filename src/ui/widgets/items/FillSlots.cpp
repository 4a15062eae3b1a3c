/*
 * Both overloads run the same loop and differ only in the call that fills a slot. With five slots
 * and three items, slots 0 to 2 are filled and 3 and 4 are switched off.
 */
#include "ui/widgets/items/FillSlots.h"

#include "ui/widgets/items/ItemSlot.h"
#include "ui/widgets/items/UISingleItem.h"

namespace {
template <class Slot, class Show>
void Fill(const std::vector<Ref<Slot>>& slots, const std::vector<MergeItemData>& items, Show show) {
    for (std::size_t i = 0; i < slots.size(); ++i) {
        // Switched on before it is filled: a SimpleItemSlot hides itself for an item of type 0,
        // and that has to last.
        slots[i]->GetObject().SetActive(i < items.size());
        if (i < items.size()) show(*slots[i], items[i]);
    }
}
}  // namespace

void FillSlots(const std::vector<Ref<SimpleItemSlot>>& slots,
               const std::vector<MergeItemData>& items) {
    Fill(slots, items, [](SimpleItemSlot& slot, const MergeItemData& item) { slot.OnInit(item); });
}

void FillSlots(const std::vector<Ref<UISingleItem>>& slots,
               const std::vector<MergeItemData>& items) {
    Fill(slots, items,
         [](UISingleItem& slot, const MergeItemData& item) { slot.InitWithxNum(item); });
}
