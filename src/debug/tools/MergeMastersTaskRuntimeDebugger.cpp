/*
 * Fills a fixed set of popup rows with the orders of one group. SetGroupID collects the order ids
 * from the masters table, ShowOrders looks each one up and hands it to its row, and the row fills
 * its item slots. Opening the popup hides all rows, so a group has to be set after that.
 */
#include "debug/tools/MergeMastersTaskRuntimeDebugger.h"

#include "engine/scene/SceneObject.h"
#include "events/masters/DTMergeMasters.h"
#include "merge/orders/DTMergeTaskData.h"
#include "merge/orders/MergeTaskComponent.h"
#include "merge/orders/MergeTaskData.h"
#include "tables/DataTableComponent.h"
#include "ui/widgets/items/FillSlots.h"
#include "ui/widgets/items/UISingleItem.h"

FIELDS_OF(MergeTaskInfoRow, ingredients, rewards)
FIELDS_OF_AFTER(MergeMastersTaskRuntimeDebugger, Popup, mergeTaskInfoRows)

void MergeTaskInfoRow::OnInit(const MergeTaskData& order) {
    FillSlots(ingredients, order.RecipeItemDataList());
    FillSlots(rewards, order.RewardItemDataList());
}

void MergeMastersTaskRuntimeDebugger::SetGroupID(int groupID) {
    std::vector<int> orderIds;
    if (const auto* table = TableOf<DTMergeMasters>()) {
        // Task ids in this table are relative: the order itself is found under the id plus
        // MERGE_MASTERS_TASK_ID_MIN.
        for (const MergeMastersTaskData& task : table->mergeMastersTaskData)
            if (task.group == groupID)
                orderIds.push_back(task.id + DTMergeTaskData::MERGE_MASTERS_TASK_ID_MIN);
    }
    ShowOrders(orderIds);
}

void MergeMastersTaskRuntimeDebugger::ShowOrders(const std::vector<int>& orderIds) {
    for (std::size_t i = 0; i < mergeTaskInfoRows.size(); ++i) {
        const MergeTaskData* order =
            i < orderIds.size() ? GameManager::MergeTask->GetRow(orderIds[i]) : nullptr;
        // Hides rows beyond the last id, and also a row whose id has no order.
        mergeTaskInfoRows[i]->GetObject().SetActive(order != nullptr);
        if (order) mergeTaskInfoRows[i]->OnInit(*order);
    }
}
