/*
 * Measures the current orders against what the player holds and picks one whose missing part suits
 * a wanted difficulty. RangeFor turns the last results into a difficulty range; Select takes such
 * a range and passes it to Closest, or sets it aside for EasyWin from two losses in a row. Both
 * work on candidates from Measure, which compares demand and supply in a graph built for a single
 * order. No state is kept here between calls, but Closest draws by chance among fitting orders, so
 * equal input can give different results.
 */
#include "events/timedorder/TimedOrderChoice.h"

#include <limits>
#include <numeric>

#include "engine/base/Chance.h"
#include "framework/core/DryRun.h"
#include "merge/fronts/MergeMastersFront.h"
#include "merge/inventory/Production.h"
#include "merge/inventory/PropsIngrediantManager.h"
#include "merge/orders/MergeTaskComponent.h"
#include "merge/orders/MergeTaskData.h"
#include "merge/orders/OrderPoints.h"
#include "tables/items/MergeItemData.h"
#include "tables/props/DTMergePropData.h"

namespace TimedOrderChoice {
namespace {
using Holdings = PropsIngrediantManager::Holdings;

// As a rule a wave has one order with a dish, so a nearer one does not come soon.
constexpr float FarthestLoneOrder = 100 * OrderPoints::PerWorth;
// A completion of 1 gives a difficulty of 0; anything below this bound leaves the player nothing
// to do.
constexpr float NoDifficulty = 0.0001f;

// All the given orders go into one graph, so their demands for the same item add up against the
// same holdings. Ids without a row are left out.
PropGraph BuildGraph(const std::vector<int>& orderIDs, const Holdings& holdings) {
    PropGraph graph;
    for (int id : orderIDs) {
        if (const MergeTaskData* order = GameManager::MergeTask->GetRow(id))
            for (const MergeItemData& item : order->RecipeItemDataList())
                graph.AddDemand(item.itemID, item.itemNum);
    }
    // A prop that is half used up counts as whole below, so what it has given is wanted again.
    for (auto& [propID, usesLeft] : holdings.usesLeft) {
        const std::vector<int> products = Production::ConversionsOf(propID);
        // With a capacity of 10 and two props that have 3 and 10 uses left, this is 20 - 13 = 7.
        const int used = Production::MaxCapacity(propID) * static_cast<int>(usesLeft.size()) -
                         std::accumulate(usesLeft.begin(), usesLeft.end(), 0);
        // Only the first product is asked for, and only if the orders have already brought it into
        // the graph. Otherwise a used prop would add demand that these orders do not have.
        if (!products.empty() && used > 0 && graph.GetNodes().contains(products.front()))
            graph.AddDemand(products.front(), used);
    }
    for (auto& [propID, count] : holdings.counts) graph.AddSupply(propID, count);
    return graph;
}

// Otherwise the dog could not help.
bool LacksADish(const MergeTaskData& order, const Holdings& holdings) {
    // Items without a prop row or with ProductionType 0 do not count here, however many are
    // missing. An item absent from the holdings counts as 0 held.
    return std::ranges::any_of(order.RecipeItemDataList(), [&](const MergeItemData& item) {
        const MergePropData* prop = Production::FindProp(item.itemID);
        const int* held = holdings.counts.Find(item.itemID);
        return prop && prop->ProductionType != 0 && (held ? *held : 0) < item.itemNum;
    });
}

Candidate Measure(int orderID, const Holdings& holdings) {
    int demand = 0, supply = 0;
    const PropGraph graph = BuildGraph({orderID}, holdings);
    for (auto& [propID, node] : graph.GetNodes()) {
        // Nodes with producers are passed over, because their need is already expressed by what
        // they are made from.
        if (!node.producers.empty()) continue;
        demand += node.demand;
        supply += node.supply;
    }
    // Supply 6 against demand 8 gives 0.75, so an order worth 400 has a difficulty of 100. The
    // clamp keeps a surplus from making the difficulty negative, and without any demand the whole
    // value remains.
    const float completion =
        demand > 0 ? std::clamp(static_cast<float>(supply) / static_cast<float>(demand), 0.0f, 1.0f)
                   : 0;
    return {orderID, completion, RecycleValueOf(orderID) * (1 - completion)};
}

// After losses: the dearest of the wave's orders with a dish, once most of it is there.
std::optional<Candidate> EasyWin(std::vector<Candidate> candidates, int loseStreak) {
    const std::vector<int> wave = MergeMastersFront::Get().MergeMastersRound().value_or(
        GameManager::MergeTask->GetCurrentSingleWaveTasks());
    std::erase_if(candidates, [&](const Candidate& each) { return !Contains(wave, each.orderID); });
    // The maximum below needs at least one element.
    if (candidates.empty()) return std::nullopt;
    const Candidate dearest = std::ranges::max(
        candidates, {}, [](const Candidate& each) { return RecycleValueOf(each.orderID); });
    // Select calls this from two losses on, so the last value stands for four or more. Only the
    // dearest order is tested: if it falls short, no cheaper one steps in.
    const float enough = loseStreak == 2 ? 0.6f : loseStreak == 3 ? 0.675f : 0.75f;
    return dearest.completion < enough ? std::nullopt : std::optional(dearest);
}
}  // namespace

DifficultyRange RangeFor(bool isFirst, float lastDifficulty, float targetScore) {
    if (isFirst) return {100, 200, true};
    if (lastDifficulty <= 0 || targetScore <= 140) return {50, 150, true};
    float from = 100;
    // Each bound passed moves the range up by 200: a score of 400 passes 175, stops at 500 and
    // gives 300 to 500. The lower end is excluded here, so neighbouring ranges do not overlap.
    for (float highestScore : {175.0f, 500.0f, 825.0f, 1200.0f, 1600.0f}) {
        if (targetScore <= highestScore) return {from, from + 200};
        from += 200;
    }
    // Five steps have brought the lower end to 1100 by now.
    return {from, std::numeric_limits<float>::infinity()};
}

std::optional<Candidate> Select(const DifficultyRange& range, int loseStreak) {
    const Holdings holdings = PropsIngrediantManager::Instance().PreparePropDic();
    std::vector<Candidate> candidates;
    for (int id : GameManager::MergeTask->GetCurrentMergeTaskIds()) {
        const MergeTaskData* order = GameManager::MergeTask->GetRow(id);
        if (!order || !LacksADish(*order, holdings)) {
            DryRun::Tell("order {0}: no dish is missing", id);
            continue;
        }
        // The reference holds only until the next emplace_back, which may move the elements.
        const Candidate& added = candidates.emplace_back(Measure(id, holdings));
        DryRun::Tell("order {0}: value {1}, {2:F2} of it is there, difficulty {3:F2}", id,
                     RecycleValueOf(id), added.completion, added.difficulty);
    }
    DryRun::Tell("wanted: a difficulty from {0} to {1}", range.min, range.max);
    const std::optional<Candidate> chosen =
        loseStreak >= 2 ? EasyWin(candidates, loseStreak) : Closest(candidates, range);
    DryRun::Tell(chosen ? "order {0} is taken" : "the dog waits for a better moment",
                 chosen ? chosen->orderID : 0);
    return chosen;
}

std::optional<Candidate> Closest(const std::vector<Candidate>& candidates,
                                 const DifficultyRange& range) {
    std::vector<Candidate> open = candidates;
    std::erase_if(open, [](const Candidate& each) { return each.difficulty < NoDifficulty; });
    if (open.empty()) return std::nullopt;
    std::vector<Candidate> fitting = open;
    std::erase_if(fitting, [&](const Candidate& each) { return !range.Contains(each.difficulty); });
    if (!fitting.empty()) return fitting[Chance::Range(0, static_cast<int>(fitting.size()))];
    // Nothing fits, so the smallest distance to the centre wins. For a range without an upper end
    // the centre is its lower end.
    const Candidate nearest = std::ranges::min(open, {}, [&](const Candidate& each) {
        return std::abs(each.difficulty - range.Center());
    });
    // The limit applies only if there was a single candidate before the finished ones were
    // dropped. It counts from the edge of the range: 450 is 150 away from 100 to 300.
    if (candidates.size() == 1 && range.GetDistance(nearest.difficulty) >= FarthestLoneOrder)
        return std::nullopt;
    return nearest;
}

float RecycleValueOf(int orderID) {
    const MergeTaskData* order = GameManager::MergeTask->GetRow(orderID);
    // A negative result tells a missing row from an order whose props are worth nothing.
    if (!order) return -1;
    float value = 0;
    for (const MergeItemData& item : order->RecipeItemDataList())
        if (const MergePropData* prop = Production::FindProp(item.itemID))
            value += std::max(prop->RecycleValue, 0.0f) * static_cast<float>(item.itemNum);
    return value * OrderPoints::PerWorth;
}

PropGraph BuildPropGraphByTasks(const std::vector<int>& orderIDs) {
    return BuildGraph(orderIDs, PropsIngrediantManager::Instance().PreparePropDic());
}

}  // namespace TimedOrderChoice
