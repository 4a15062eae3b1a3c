// What mail, calendar and gifts all do with a list of rewards.
#pragma once

#include <string_view>
#include <vector>

#include "engine/base/Ref.h"
#include "player/items/MergeItemData.h"

class SimpleItemSlot;

namespace GiftRewards {
// The items of a reward text; none for an empty one.
std::vector<MergeItemData> Parse(std::string_view text);
// Slot i shows item i. Slots without an item are hidden, items without a slot are not shown.
void Show(const std::vector<MergeItemData>& items, const std::vector<Ref<SimpleItemSlot>>& slots);
void Release(const std::vector<Ref<SimpleItemSlot>>& slots);
}  // namespace GiftRewards
