/*
 * Resolves an order's id to its row by asking the sources in a fixed sequence: the experiment's
 * table, behaviours that make orders, the id range of the masters, the Murmel id, and last the
 * main line. Side orders are converted into rows and kept in members, so that a pointer to them
 * can be handed out. Before BindGraph the main line simply yields nothing.
 */
#include "merge/orders/DTMergeTaskData.h"

#include "engine/base/Format.h"
#include "merge/fronts/MergeMastersFront.h"
#include "merge/fronts/StoryOrdersFront.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/OrderBehaviours.h"
#include "tables/DataTableComponent.h"
#include "tables/fronts/TableChoices.h"

namespace {
// All variants of the recipe and of the reward get the same text, so it makes no difference which
// one a reader picks. Item 7 with 20 points gives "1|7|20".
MergeTaskData OrderOf(const SideOrder& side, int id, int pointsItem) {
    MergeTaskData order;
    order.ID = id;
    order.RecipeIDString = order.RecipeIDString_Alter = side.recipeIDString;
    order.RewardString = Format("1|{0}|{1}", pointsItem, side.points);
    order.RewardString_Alter = order.RewardString_251208 = order.RewardString;
    order.Score = side.activityScore;
    order.Score2 = side.activityScore2;
    order.TaskStar = side.taskStar;
    order.HeadId = side.headID;
    return order;
}

const DTMergeTaskDataOverrider* OtherOrders() {
    return TableChoices::Get().UseMergeTaskOverrider() ? TableOf<DTMergeTaskDataOverrider>()
                                                       : nullptr;
}

MergeTaskBehaviour* FindMaker(int id) {
    for (auto* maker :
         CustomContentBehaviourCollection::Instance().GetBehaviourSet<MergeTaskBehaviour>())
        if (maker->GetFakeTaskID() == id) return maker;
    return nullptr;
}
}  // namespace

const MergeTaskData* DTMergeTaskDataOverrider::GetDataRow(int id) const {
    return index.Find(mergeTaskData, id, [](const MergeTaskData& row) { return row.ID; });
}
void DTMergeTaskDataOverrider::ClearRecipeAndRewardCache() const {
    for (auto& row : mergeTaskData) row.ClearRecipeAndRewardCache();
}

void DTMergeTaskData::BindGraph(const DTMergeTaskGraph& line, MainLineOrders& rows) {
    graph = &line;
    mainLine = &rows;
}

const std::vector<int>& DTMergeTaskData::GetSuccessorTaskIds(int id) const {
    static const std::vector<int> none;
    return graph ? graph->GetSuccessorTaskIds(id) : none;
}

const MergeTaskData* DTMergeTaskData::GetDataRow(int id) {
    if (const auto* others = OtherOrders()) {
        if (const MergeTaskData* row = others->GetDataRow(id)) {
            // The table does not link its rows to the graph itself, so this is done at each
            // lookup.
            row->BindGraph(graph);
            return row;
        }
    }
    if (const MergeTaskBehaviour* maker = FindMaker(id)) return maker->GetFakeMergeTaskData();
    // An id from 1000 to 1999 ends here even when no such order exists, so the main line cannot
    // use these ids.
    if (TaskIsMergeMastersTask(id)) return GetMergeMastersOrder(id);
    if (id == MURMEL_ORDER_TASK_ID) return GetMurmelOrder();
    return mainLine ? mainLine->GetDataRow(id) : nullptr;
}

const MergeTaskData* DTMergeTaskData::GetMergeMastersOrder(int id) {
    // Filled at the first request that finds orders, then kept. A side id of 5 is stored as 1005,
    // and of two equal ids the first wins.
    if (mergeMasters.empty())
        for (auto& side : MergeMastersFront::Get().MergeMastersOrders()) {
            const int own = side.id + MERGE_MASTERS_TASK_ID_MIN;
            mergeMasters.try_emplace(own, OrderOf(side, own, MergeItemData::MERGE_MASTERS_SCORE));
        }
    const auto found = mergeMasters.find(id);
    return found == mergeMasters.end() ? nullptr : &found->second;
}

// Made anew each time, since the story goes on.
const MergeTaskData* DTMergeTaskData::GetMurmelOrder() {
    const std::optional<SideOrder> current = StoryOrdersFront::Get().CurrentMurmelOrder();
    if (!current) return nullptr;
    // Overwrites the row that pointers from earlier calls lead to.
    murmelOrder = OrderOf(*current, MURMEL_ORDER_TASK_ID, MergeItemData::MURMEL_COIN_ID);
    return &murmelOrder;
}

void DTMergeTaskData::ClearRecipeAndRewardCache() {
    // Asks for the table directly and not through OtherOrders, so that its caches are cleared even
    // while the experiment is not chosen.
    if (const auto* others = TableOf<DTMergeTaskDataOverrider>())
        others->ClearRecipeAndRewardCache();
    if (mainLine) mainLine->ClearLoadedRecipeAndRewardCache();
}
