// Shows a list of items in the slots of a layout: slot i shows item i. Slots without an item are
// hidden, and items without a slot are left out.
#pragma once

#include <vector>

#include "engine/base/Ref.h"
#include "tables/items/MergeItemData.h"

class SimpleItemSlot;
class UISingleItem;

void FillSlots(const std::vector<Ref<SimpleItemSlot>>& slots,
               const std::vector<MergeItemData>& items);
// With their counts as "x50".
void FillSlots(const std::vector<Ref<UISingleItem>>& slots,
               const std::vector<MergeItemData>& items);
