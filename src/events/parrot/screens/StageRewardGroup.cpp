/*
 * Fills a row of item slots with a stage's rewards and hides the slots left over.
 */
#include "events/parrot/screens/StageRewardGroup.h"

#include "engine/draw/Text.h"
#include "engine/scene/SceneObject.h"
#include "tables/items/MergeItemData.h"
#include "ui/widgets/items/UISingleItem.h"

FIELDS_OF(StageRewardGroup, slots)

bool StageRewardGroup::SetMergeItems(const std::vector<MergeItemData>& rewards) {
    // Too many rewards hide every slot rather than show a shortened list.
    const std::size_t shown = rewards.size() <= slots.size() ? rewards.size() : 0;
    for (std::size_t i = 0; i < slots.size(); ++i) {
        UISingleItem& slot = *slots[i];
        slot.GetObject().SetActive(i < shown);
        // A slot that holds this item already is shown again without being set up anew.
        if (i >= shown || slot.GetItem() == rewards[i]) continue;
        slot.InitWithNoPlusNorx(rewards[i]);
        slot.itemNumText->GetObject().SetActive(rewards[i].itemNum != 1);
    }
    return shown > 0;
}
