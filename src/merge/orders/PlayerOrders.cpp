/*
 * Reads the order component anew at each call and keeps no copy, so the answers follow the orders
 * at once. While that component is absent the lists are empty and the ids are nullopt.
 */
#include "merge/orders/PlayerOrders.h"

#include "engine/base/SlotSet.h"
#include "merge/orders/MergeTaskComponent.h"
#include "merge/orders/MergeTaskData.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/OrderBehaviours.h"

// Orders that an active behaviour pretends count too, and are asked before the real ones; one
// without data matches nothing.
bool PlayerOrders::IsAskedFor(int propId) const {
    const auto asks = [propId](const MergeTaskData* order) {
        return order &&
               std::ranges::count(order->RecipeItemDataList(), propId, &MergeItemData::itemID) > 0;
    };
    auto& content = CustomContentBehaviourCollection::Instance();
    for (const auto* pretended : content.GetActiveBehaviours<MergeTaskBehaviour>())
        if (pretended->AffectMergeTaskMark() && asks(pretended->GetFakeMergeTaskData()))
            return true;
    return std::ranges::any_of(GetRows(), asks);
}

std::vector<const MergeTaskData*> PlayerOrders::GetRows() const {
    std::vector<const MergeTaskData*> rows;
    // An id without a row is left out here, while SmallestCurrentOrderID still counts it.
    if (const MergeTaskComponent* orders = GameManager::MergeTask.Get())
        for (const int id : orders->GetCurrentMergeTaskIds())
            if (const MergeTaskData* row = orders->GetRow(id)) rows.push_back(row);
    return rows;
}

std::optional<int> PlayerOrders::SmallestCurrentOrderID() const {
    const MergeTaskComponent* orders = GameManager::MergeTask.Get();
    if (!orders || orders->GetCurrentMergeTaskIds().empty()) return std::nullopt;
    return std::ranges::min(orders->GetCurrentMergeTaskIds());
}

std::optional<int> PlayerOrders::LargestFinishedOrderID() const {
    const MergeTaskComponent* orders = GameManager::MergeTask.Get();
    if (!orders || orders->GetFinishedMergeTaskIds().empty()) return std::nullopt;
    // Looks through the whole set, so no sorting is assumed. The check for an empty set comes
    // first because max_element would then return end().
    const SlotSet<int>& finished = orders->GetFinishedMergeTaskIds();
    return *std::max_element(finished.begin(), finished.end());
}
