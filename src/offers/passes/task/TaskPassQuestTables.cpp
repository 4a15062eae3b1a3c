/*
 * Draws the day's quests and reads their conditions and rewards. Up to five quests come from the
 * pool by weight and up to three from the merge table, whose rows are first turned into ordinary
 * quest data, so that both kinds are handled alike. Drawing takes entries out of working copies,
 * which rules out repeats and leaves the tables' row lists intact. The conditions are strings of
 * numbers separated by bars, read again at each request.
 */
#include "offers/passes/task/TaskPassQuestTables.h"

#include <algorithm>

#include "engine/base/Chance.h"
#include "engine/base/Format.h"
#include "engine/base/Lists.h"
#include "player/PlayerDataComponent.h"
#include "tables/DataTableComponent.h"
#include "tables/items/LazyItems.h"
#include "tables/items/MergeItemDataType.h"
#include "tables/props/DTMergePropMergeData.h"
#include "tables/reading/Cells.h"
#include "tables/reading/WeightedPick.h"

namespace {
// Copies the entry before erasing it, and keeps the order of the rest. The index must lie within
// the list.
template <class T>
T TakeAt(std::vector<T>& list, int index) {
    T taken = list[static_cast<std::size_t>(index)];
    list.erase(list.begin() + index);
    return taken;
}

// The upper bound of Range is exclusive, so the size itself fits. The list must not be empty.
template <class T>
T TakeAny(std::vector<T>& list) {
    return TakeAt(list, Chance::Range(0, static_cast<int>(list.size())));
}

// Weights are listed in the order of the candidates, so the picked index fits both lists.
TaskPassQuestData TakeByWeight(std::vector<TaskPassQuestData>& candidates) {
    std::vector<int> weights;
    for (auto& quest : candidates) weights.push_back(quest.weight);
    return TakeAt(candidates, WeightedPick::Fair(weights));
}

// A series is known once the player has generated at least one prop of its merge route; a series
// without a row counts as unknown.
bool IsKnownSeries(int seriesID) {
    const auto* series = TableOf<DTMergePropMergeData>()->GetDataRow(seriesID);
    return series && std::ranges::any_of(series->MergeRoute(), [](int propID) {
               return GameManager::PlayerData->CheckPropHasGenerated(propID);
           });
}

std::vector<int> Numbers(const TaskPassQuestData& quest) {
    return Cells::Ints(quest.condition, {"TaskPassQuestData", quest.TaskID, "condition"}, '|');
}
}  // namespace

// The target is the last number, whether or not a product stands before it: "1011|4" gives 4, and
// "5" gives 5.
int TaskPassQuestData::ConditionInt() const {
    const std::vector<int> numbers = Numbers(*this);
    return numbers.empty() ? 0 : numbers.back();
}

// For merge quests this is the product to make, 1011 in "1011|4". Other types answer 0.
int TaskPassQuestData::ConditionInt2() const {
    const std::vector<int> numbers = Numbers(*this);
    return finishType == TaskPassTaskType::MergeToCreate_101 && !numbers.empty() ? numbers[0] : 0;
}

// Puts the pass points ahead of the rewards listed in the row.
std::vector<MergeItemData> TaskPassQuestData::RewardItemDataList() const {
    std::vector<MergeItemData> items = ItemsOf(questReward);
    items.emplace(items.begin(), MergeItemDataType::Item, MergeItemData::TASKPASS_SCORE_ID, score);
    return items;
}

// The needed count is drawn at the first request and kept with the row, so later lookups show the
// same target. The + 1 makes the maximum possible: 2 to 4 draws from 2, 3 and 4.
const TaskPassQuestData& TaskPassMergeQuest::GetTaskPassQuestDataVersion() const {
    if (!questData) {
        questData = {.TaskID = ID,
                     .type = 3,
                     .finishType = TaskPassTaskType::MergeToCreate_101,
                     .condition = Format("{0}|{1}", ProductID,
                                         Chance::Range(MinNeedCount, MaxNeedCount + 1)),
                     .weight = 100,
                     .taskDesc = "taskpass_task_101",
                     .completeDesc = "taskpass_task_101",
                     .score = 50,
                     .questReward = "1|1002|2"};
    }
    return *questData;
}

const TaskPassMergeQuest* DTTaskPassMergeQuest::GetTaskPassMergeQuest(int id) const {
    const auto row = std::ranges::find(taskPassMergeQuest, id, &TaskPassMergeQuest::ID);
    return row == taskPassMergeQuest.end() ? nullptr : &*row;
}

// Each draw removes its generator, so the quests come from different ones. The three fixed ids
// guarantee an entry for each of the three draws.
std::vector<TaskPassQuestData> DTTaskPassMergeQuest::GetRandomMergeQuest() const {
    std::vector<int> generators{1001, 1149, 1011};  // every player has these
    for (auto& row : taskPassMergeQuest)
        if (IsKnownSeries(row.GeneratorSeriesID)) AddOnce(generators, row.GeneratorSeriesID);
    const int level = GameManager::PlayerData->GetLevel();
    std::vector<TaskPassQuestData> quests;
    for (int draw = 0; draw < 3; ++draw) {
        const int generator = TakeAny(generators);
        std::vector<int> products;
        for (auto& row : taskPassMergeQuest)
            if (row.GeneratorSeriesID == generator) AddOnce(products, row.ProductSeriesID);
        // The draw is used up without a replacement, so fewer than three quests may result.
        if (products.empty()) continue;
        const int product = TakeAny(products);
        std::vector<const TaskPassMergeQuest*> rows;
        for (auto& row : taskPassMergeQuest) {
            // A negative maximum means no upper limit. The product was chosen before this test, so
            // a draw may also end here without a row.
            const bool suitsLevel = row.MinPlayerLevel <= level &&
                                    (row.MaxPlayerLevel < 0 || level <= row.MaxPlayerLevel);
            if (suitsLevel && row.GeneratorSeriesID == generator && row.ProductSeriesID == product)
                rows.push_back(&row);
        }
        if (!rows.empty()) quests.push_back(TakeAny(rows)->GetTaskPassQuestDataVersion());
    }
    return quests;
}

// The pool is searched first and wins if both tables hold the id.
const TaskPassQuestData* DTTaskPassQuestsPool::GetTaskPassQuest(int id) const {
    const auto row = std::ranges::find(taskPassQuestData, id, &TaskPassQuestData::TaskID);
    if (row != taskPassQuestData.end()) return &*row;
    const auto* merge = TableOf<DTTaskPassMergeQuest>()->GetTaskPassMergeQuest(id);
    return merge ? &merge->GetTaskPassQuestDataVersion() : nullptr;
}

// Starts with one quest of payType 2 and fills up to five with payType 1. Without a first quest
// the pool gives nothing at all.
std::vector<TaskPassQuestData> DTTaskPassQuestsPool::GetRandomTask() const {
    std::vector<TaskPassQuestData> firsts, others;
    for (auto& quest : taskPassQuestData) {
        if (quest.type == 1 && quest.payType == 2) firsts.push_back(quest);
        if (quest.type == 1 && quest.payType == 1) others.push_back(quest);
    }
    if (firsts.empty()) return {};
    std::vector<TaskPassQuestData> drawn{TakeByWeight(firsts)};
    // Keeps the others from asking for the same thing as the first quest; among themselves they
    // may still share a type.
    std::erase_if(others, [&](auto& quest) { return quest.finishType == drawn[0].finishType; });
    while (drawn.size() < 5 && !others.empty()) drawn.push_back(TakeByWeight(others));
    return drawn;
}

// Pool quests come before merge quests, eight at most.
std::vector<TaskPassQuestData> GetRandomTaskPassQuest() {
    std::vector<TaskPassQuestData> quests = TableOf<DTTaskPassQuestsPool>()->GetRandomTask();
    AddAll(quests, TableOf<DTTaskPassMergeQuest>()->GetRandomMergeQuest());
    return quests;
}
