// Among an event's rewards, a prop that gives rewards of its own wears a question mark.
#pragma once

#include <vector>

#include "engine/base/Ref.h"
#include "tables/items/MergeItemData.h"

class DelayButton;
class UISingleItem;

namespace SecretReward {
// Puts the button on the slot of the first such prop; hides it when there is none.
void Mark(DelayButton& button, const std::vector<MergeItemData>& rewards,
          const std::vector<Ref<UISingleItem>>& slots);
}  // namespace SecretReward
