/*
 * Decides which orders can carry a cake layer, by pricing what the player still has to make for
 * each. Orders that are too easy, too hard or too slow to cook fall away, and the rest are thinned
 * to a group whose difficulties rise evenly. PickTask drives this: it tops up the reserve kept in
 * the run's data, takes one order out and leaves that order's difficulty in the run. Nothing here
 * saves, so the caller has to store the run afterwards.
 */
#include "offers/packs/stacked/StackedOrders.h"

#include <algorithm>
#include <limits>
#include <map>
#include <utility>

#include "engine/base/Lists.h"
#include "merge/inventory/PropGraph.h"
#include "merge/inventory/PropsIngrediantManager.h"
#include "merge/orders/MergeTaskComponent.h"
#include "merge/orders/MergeTaskData.h"
#include "merge/orders/OrderPoints.h"
#include "offers/kit/OfferBasics.h"
#include "offers/packs/stacked/StackedPackModel.h"
#include "tables/DataTableComponent.h"
#include "tables/cooking/DTMergeLevelInstrumentMaking.h"
#include "tables/generators/DTMergePropGenerateData.h"
#include "tables/items/MergeItemData.h"
#include "tables/props/DTMergePropData.h"

namespace {
// Both bounds are inclusive. The lower one also throws out the -1 that stands for an unknown
// order.
constexpr float MinDifficulty = 50, MaxDifficulty = 1000;

const MergeTaskComponent& Orders() {
    return *GameManager::MergeTask;
}

// What props that turn into others use by use have given already; it is missing from them now.
std::map<int, int> ExtraDemand(const PropsIngrediantManager::Holdings& holdings) {
    std::map<int, int> demand;
    for (const auto& [propID, usesLeft] : holdings.usesLeft) {
        const auto* maker = TableOf<DTMergePropGenerateData>()->GetDataRow(propID);
        if (!maker || maker->ConvertionPropList().empty()) continue;
        int spent = 0;
        // Two makers of capacity 10 with 7 and 4 uses left have spent 3 + 6 = 9, which goes to the
        // first prop they convert into.
        for (const int left : usesLeft) spent += maker->MaxCapacity() - left;
        if (spent > 0) demand[maker->ConvertionPropList()[0].itemID] += spent;
    }
    return demand;
}

// Prices the whole order, then takes off the share of its basic props that the player holds. Gives
// -1 when the order has no row.
float GetTaskDifficulty(int taskID, const PropsIngrediantManager::Holdings& holdings,
                        const std::map<int, int>& extraDemand) {
    const MergeTaskData* order = Orders().GetRow(taskID);
    if (!order) return -1;
    PropGraph graph;
    float value = 0;
    for (const MergeItemData& item : order->RecipeItemDataList()) {
        graph.AddDemand(item.itemID, item.itemNum);
        if (const auto* prop = TableOf<DTMergePropData>()->GetDataRow(item.itemID))
            value += prop->RecycleValue * static_cast<float>(item.itemNum);
    }
    // Only props that the order's own graph contains get the extra demand; the others have no
    // bearing on this order.
    for (const auto& [propID, count] : extraDemand)
        if (graph.GetNodes().contains(propID)) graph.AddDemand(propID, count);
    for (const auto& [propID, count] : holdings.counts) graph.AddSupply(propID, count);

    float demand = 0, supply = 0;
    for (const auto& [propID, node] : graph.GetNodes()) {
        // A prop that others in the graph produce is skipped, so that the same need is not counted
        // at two stages.
        if (!node.producers.empty()) continue;
        demand += static_cast<float>(node.demand);
        supply += static_cast<float>(node.supply);
    }
    // With a full price of 400, a demand of 8 and a supply of 6, a quarter is left: 100. The clamp
    // keeps a surplus from making it negative, and an order without basic demand keeps its full
    // price.
    return value * OrderPoints::PerWorth *
           (1 - (demand < 1 ? 0 : std::clamp(supply / demand, 0.0f, 1.0f)));
}
// A dish that the player lacks must be ready before the shortest layer is over.
bool CooksInTime(int taskID, float difficulty, const PropsIngrediantManager::Holdings& holdings) {
    // The last layer has the least time for a given difficulty: 525 gives 5 + 0.5 * 33 = 21.5
    // minutes, or 1290 seconds.
    const int seconds =
        StackedPackModel::GetTaskDurationSeconds(difficulty, StackedPackModel::MaxLayer);
    return std::ranges::all_of(
        Orders().GetRow(taskID)->RecipeItemDataList(), [&](const MergeItemData& item) {
            const int* held = holdings.counts.Find(item.itemID);
            const auto* making =
                (held ? *held : 0) < item.itemNum
                    ? TableOf<DTMergeLevelInstrumentMaking>()->GetDataRowByProductId(item.itemID)
                    : nullptr;
            // An item held in full number, or one without a making row, passes. Otherwise its
            // longest making time must be strictly shorter than the layer.
            return !making || std::ranges::max(making->MakingTimeList()) < seconds;
        });
}

bool CanCarryALayer(int taskID, float difficulty,
                    const PropsIngrediantManager::Holdings& holdings) {
    // The range test has to come first: it stops an unknown order before CooksInTime dereferences
    // its row.
    return MinDifficulty <= difficulty && difficulty <= MaxDifficulty &&
           CooksInTime(taskID, difficulty, holdings);
}
}  // namespace

bool StackedOrders::IsOnBar(int taskID) {
    return Contains(Orders().GetCurrentMergeTaskIds(), taskID);
}

bool StackedOrders::IsFinished(int taskID) {
    return Orders().GetFinishedMergeTaskIds().contains(taskID);
}

bool StackedOrders::IsLastWave() {
    return Orders().GetTargetSingleWaveTasks(Offers::Wave() + 1).empty();
}

// Late waves have one or two that are easy enough.
bool StackedOrders::AllLayersCanHaveOne() {
    const PropsIngrediantManager::Holdings holdings =
        PropsIngrediantManager::Instance().PreparePropDic();
    const std::map<int, int> extraDemand = ExtraDemand(holdings);
    int found = 0;
    // Adds up suitable orders wave by wave, say 2 + 1 + 2, and stops at five. A wave without
    // orders ends the search, since nothing is expected beyond it.
    for (int wave = std::max(Offers::Wave(), 1); found < StackedPackModel::MaxLayer; ++wave) {
        const std::vector<int> orders = Orders().GetTargetSingleWaveTasks(wave);
        if (orders.empty()) return false;
        found += static_cast<int>(std::ranges::count_if(orders, [&](int id) {
            return !IsFinished(id) &&
                   CanCarryALayer(id, GetTaskDifficulty(id, holdings, extraDemand), holdings);
        }));
    }
    return true;
}

int StackedOrders::WaveOf(int taskID) {
    // Only the present wave is looked up, so an order found in neither wave is also reported as
    // belonging to the next.
    return Offers::Wave() +
           (Contains(Orders().GetTargetSingleWaveTasks(Offers::Wave()), taskID) ? 0 : 1);
}

namespace {
// Keeps as many orders in reserve as the run still needs, preferably of this wave, and tells how hard
// each is.
StackedOrders::Difficulties FillReserve(StackedPackModelData& run) {
    using namespace StackedOrders;
    std::vector<int>& reserve = run.selectedTaskIDs;
    const auto isGone = [&](int id) {
        return id < 1 || id == run.currentTaskID || IsFinished(id) ||
               Contains(run.completedTargetTaskIDs, id);
    };
    std::erase_if(reserve, isGone);
    // The order in play fills a layer of its own. With one layer completed and none in play, 5 - 1
    // - 0 = 4 are needed.
    const int need = StackedPackModel::MaxLayer -
                     static_cast<int>(run.completedTargetTaskIDs.size()) -
                     (run.currentTaskID > 0 ? 1 : 0);
    const auto lacking = [&] { return need - static_cast<int>(reserve.size()); };

    std::vector<int> near = Orders().GetCurrentSingleWaveTasks();
    std::vector<int> later = Orders().GetTargetSingleWaveTasks(Offers::Wave() + 1);
    // Orders of this wave must already be on the bar, while those of the next cannot be asked for
    // that yet.
    std::erase_if(near,
                  [&](int id) { return isGone(id) || Contains(reserve, id) || !IsOnBar(id); });
    std::erase_if(later, [&](int id) { return isGone(id) || Contains(reserve, id); });

    const PropsIngrediantManager::Holdings holdings =
        PropsIngrediantManager::Instance().PreparePropDic();
    const std::map<int, int> extraDemand = ExtraDemand(holdings);
    Difficulties difficulties;
    // The old reserve is priced and tested again as well, because holdings have changed since it
    // was chosen. Difficulties are noted before the removal, so that each order that stays has an
    // entry for the selection to look up.
    for (std::vector<int>* orders : {&reserve, &near, &later}) {
        for (const int id : *orders)
            difficulties[id] = GetTaskDifficulty(id, holdings, extraDemand);
        std::erase_if(*orders,
                      [&](int id) { return !CanCarryALayer(id, difficulties[id], holdings); });
    }

    AddAll(reserve, SelectMinimumVarianceTasks(near, difficulties, lacking()));
    // When this wave cannot fill the gap, the reserve competes again together with the next wave.
    // An order already in reserve may lose its place if a group without it has more even steps.
    if (lacking() > 0 && !later.empty()) {
        later.insert(later.begin(), reserve.begin(), reserve.end());
        reserve = SelectMinimumVarianceTasks(later, difficulties, need);
    }
    return difficulties;
}
}  // namespace

int StackedOrders::PickTask(StackedPackModelData& run) {
    Difficulties difficulties = FillReserve(run);
    std::vector<int>& reserve = run.selectedTaskIDs;
    if (reserve.empty()) return 0;

    const std::vector<int> thisWave = Orders().GetCurrentSingleWaveTasks();
    // False sorts before true, so an order of this wave with difficulty 300 goes before one of the
    // next wave with 100. Difficulty decides only within the same wave.
    const int chosen = std::ranges::min(
        reserve, {}, [&](int id) { return std::pair(!Contains(thisWave, id), difficulties[id]); });
    std::erase(reserve, chosen);
    // This is set as soon as an order is picked, even if its layer is revealed much later. Reports
    // about the previous order must be made before.
    run.currentTaskDifficulty = difficulties[chosen];
    return chosen;
}

std::vector<int> StackedOrders::SelectMinimumVarianceTasks(std::vector<int> pool,
                                                           const Difficulties& difficulties,
                                                           int count) {
    // Slides a window of the wanted size over the sorted pool and keeps the one whose gaps differ
    // least from their average. Each order of the pool needs an entry in the difficulties, as at()
    // throws without one.
    if (count < 1) return {};
    std::ranges::stable_sort(pool, {}, [&](int id) { return difficulties.at(id); });
    if (count >= std::ssize(pool)) return pool;

    auto best = pool.begin();
    float bestScore = std::numeric_limits<float>::max();
    for (auto first = pool.begin(); pool.end() - first >= count; ++first) {
        const auto at = [&](int place) { return difficulties.at(first[place]); };
        // From 100, 110, 300 and 490, three are wanted. The first window has a step of 100 and
        // gaps of 10 and 190, scoring 8100 + 8100; the second has two gaps of 190, scores 0 and
        // wins. The inner max avoids a division by zero for a single order.
        const float step = (at(count - 1) - at(0)) / static_cast<float>(std::max(count - 1, 1));
        float score = 0;
        for (int place = 1; place < count; ++place) {
            const float deviation = at(place) - at(place - 1) - step;
            score += deviation * deviation;
        }
        // On a tie the earlier, easier window stays. One or two orders always score 0, so the
        // easiest are taken then.
        if (score >= bestScore) continue;
        bestScore = score;
        best = first;
    }
    return {best, best + count};
}
