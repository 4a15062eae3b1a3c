/*
 * Finds the first reward that holds rewards of its own and moves a hint button onto its slot.
 * Rewards and slots are matched by index, so the caller must pass them in the same order.
 */
#include "events/kit/screens/SecretReward.h"

#include <algorithm>

#include "engine/scene/SceneObject.h"
#include "tables/DataTableComponent.h"
#include "tables/PropType.h"
#include "tables/props/DTMergePropData.h"
#include "ui/UIExtension.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/items/UISingleItem.h"

namespace {
bool IsSecret(const MergeItemData& reward) {
    // Other items are turned away before the table is asked.
    if (!reward.IsCakeBoardMergeProp() && !reward.IsWishBoardMergeProp()) return false;
    const MergePropData* prop = TableOf<DTMergePropData>()->GetDataRow(reward.itemID);
    return prop &&
           prop->propType == (reward.IsCakeBoardMergeProp() ? PropType::BattleBoardRewardProp_121
                                                            : PropType::Converter_32);
}
}  // namespace

void SecretReward::Mark(DelayButton& button, const std::vector<MergeItemData>& rewards,
                        const std::vector<Ref<UISingleItem>>& slots) {
    const auto index =
        static_cast<std::size_t>(std::ranges::find_if(rewards, IsSecret) - rewards.begin());
    // Without a match the index equals rewards.size() and fails the test. It also fails for a
    // match without a slot, such as index 3 with three slots.
    const bool hasOne = index < std::min(rewards.size(), slots.size());
    button.GetObject().SetActive(hasOne);
    if (!hasOne) return;
    button.GetObject().SetParent(&slots[index]->GetObject());
    button.OnInit([] { UIExtension::ShowWeakHint("UI.WishActivity.SecretRewards", Vector2()); });
}
