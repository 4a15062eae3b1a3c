// Lists the orders of one group of the merge masters, each with its recipe and its rewards. The game
// itself never opens it.
#pragma once

#include <vector>

#include "ui/popups/Popup.h"

class UISingleItem;
struct MergeTaskData;

class MergeTaskInfoRow : public Component {
public:
    std::vector<Ref<UISingleItem>> ingredients, rewards;
    HAS_FIELDS

    void OnInit(const MergeTaskData& order);
};

class MergeMastersTaskRuntimeDebugger : public Popup {
public:
    std::vector<Ref<MergeTaskInfoRow>> mergeTaskInfoRows;
    HAS_FIELDS

    // One row for each of its orders, as far as the rows go; none for an unknown group.
    void SetGroupID(int groupID);

private:
    void ShowOrders(const std::vector<int>& orderIds);
    void OnOpen(const Value&) override { ShowOrders({}); }
};
