// Finds the row of any order: of the main line, of an experiment with it, or of a feature that
// makes up orders of its own. There is one for the whole run.
#pragma once

#include <map>
#include <optional>
#include <vector>

#include "merge/orders/DTMergeTaskGraph.h"
#include "merge/orders/MergeTaskData.h"
#include "tables/reading/LazyIndex.h"

// Orders that replace those of the main line for players of an experiment.
struct DTMergeTaskDataOverrider {
    std::vector<MergeTaskData> mergeTaskData;
    FIELDS(DTMergeTaskDataOverrider, mergeTaskData)

    const MergeTaskData* GetDataRow(int id) const;
    void ClearRecipeAndRewardCache() const;

private:
    mutable LazyIndex<int> index;
};

// Where the rows of the main line come from.
class MainLineOrders {
public:
    virtual ~MainLineOrders() = default;
    virtual const MergeTaskData* GetDataRow(int id) = 0;  // may have to load it
    virtual void ClearLoadedRecipeAndRewardCache() = 0;
};

class DTMergeTaskData {
public:
    static constexpr int MERGE_MASTERS_TASK_ID_MIN = 1000;
    static constexpr int MERGE_MASTERS_TASK_ID_MAX = 2000;  // the first one after them
    static constexpr int SPECIAL_ORDER_TASK_ID = 2147483647;
    static constexpr int MURMEL_ORDER_TASK_ID = 2147482647;
    static constexpr int RECYCLE_TASK_ID = 2147481647;
    static constexpr int RECYCLE_TASK_V2_ID = 2147480647;

    static bool TaskIsMergeMastersTask(int id) {
        return id >= MERGE_MASTERS_TASK_ID_MIN && id < MERGE_MASTERS_TASK_ID_MAX;
    }

    // Before this there is no main line.
    void BindGraph(const DTMergeTaskGraph& line, MainLineOrders& rows);

    int TaskCount() const { return graph ? graph->TaskCount() : 0; }
    int GetTaskIdByListIndex(int index) const {
        return graph ? graph->GetTaskIdByListIndex(index) : 0;
    }
    const std::vector<int>& GetSuccessorTaskIds(int id) const;
    // None for an order that nobody knows.
    const MergeTaskData* GetDataRow(int id);
    void ClearRecipeAndRewardCache();

private:
    const MergeTaskData* GetMergeMastersOrder(int id);
    const MergeTaskData* GetMurmelOrder();

    const DTMergeTaskGraph* graph = nullptr;
    MainLineOrders* mainLine = nullptr;
    std::map<int, MergeTaskData> mergeMasters;
    MergeTaskData murmelOrder;
};
