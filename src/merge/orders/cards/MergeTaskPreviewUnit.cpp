/*
 * Shows the pictures of an order's recipe, one slot for each item as far as the slots reach, and
 * gives them back when the card leaves.
 */
#include "merge/orders/cards/MergeTaskPreviewUnit.h"

#include "engine/draw/Image.h"
#include "engine/scene/SceneObject.h"
#include "merge/orders/MergeTaskComponent.h"
#include "merge/orders/MergeTaskData.h"

FIELDS_OF_AFTER(MergeTaskPreviewUnit, MergeBarUnit, rootObj, taskTargets, tasksImage)

void MergeTaskPreviewUnit::OnSpawn(const Value& unitData) {
    const MergeTaskData* order = GameManager::MergeTask->GetRow(unitData.Or(0));
    rootObj->SetActive(order != nullptr);
    if (!order) return;
    const std::vector<MergeItemData>& recipe = order->RecipeItemDataList();
    for (std::size_t i = 0; i < taskTargets.size(); ++i) {
        taskTargets[i]->SetActive(i < recipe.size());
        if (i < recipe.size())
            pictures.emplace_back().Load(*tasksImage.at(i), recipe[i], {}, false);
    }
}

void MergeTaskPreviewUnit::OnUnspawn() {
    // OnSpawn only appends, so pictures left here would pile up when the card is used again.
    for (ImageSlot& picture : pictures) picture.Release();
    pictures.clear();
}
