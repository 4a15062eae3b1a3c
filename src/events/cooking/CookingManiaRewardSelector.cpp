/*
 * Picks a prop in three steps: Select checks the order's recipe, Candidates gathers the props that
 * may be given, and Nearest takes one whose recycle value is closest to the order's worth times
 * the rate. Nothing is stored here; the result depends on the tables, the current orders and what
 * the player has.
 */
#include "events/cooking/CookingManiaRewardSelector.h"

#include "engine/base/Chance.h"
#include "engine/base/Format.h"
#include "engine/base/Lists.h"
#include "merge/inventory/Production.h"
#include "merge/inventory/PropGraph.h"
#include "merge/inventory/PropsIngrediantManager.h"
#include "merge/orders/MergeTaskComponent.h"
#include "merge/orders/MergeTaskData.h"
#include "player/PlayerDataComponent.h"
#include "tables/DataTableComponent.h"
#include "tables/items/MergeItemData.h"
#include "tables/props/DTMergePropData.h"
#include "tables/props/DTMergePropMergeData.h"

namespace CookingManiaRewardSelector {
namespace {
constexpr int FallbackSeries[] = {1150, 1151, 1003, 1002, 1005, 1152, 1004, 1013, 1015};

double RecycleValueOf(int propId) {
    // An unknown prop counts as 0, which makes Select refuse an order that asks for it.
    const MergePropData* prop = Production::FindProp(propId);
    return prop ? prop->RecycleValue : 0;
}

// The pools are tried in turn and the first that yields anything is used alone, even if a later
// one had a closer value.
std::vector<int> Candidates() {
    std::vector<int> orderIds = GameManager::MergeTask->GetCurrentMergeTaskIds();
    std::vector<int> candidates = Shortages(orderIds);
    if (!candidates.empty()) return candidates;

    const int nextWave = GameManager::PlayerData->GetOrderSingleWaveRewardIndex() + 1;
    // The next wave joins the current orders instead of replacing them, so props are counted
    // against both together. An order in both lists counts once.
    for (int id : GameManager::MergeTask->GetTargetSingleWaveTasks(nextWave)) AddOnce(orderIds, id);
    candidates = Shortages(orderIds);
    if (!candidates.empty()) return candidates;

    for (int series : FallbackSeries)
        if (const PropMergeData* chain = TableOf<DTMergePropMergeData>()->GetDataRow(series))
            std::ranges::copy_if(chain->MergeRoute(), std::back_inserter(candidates), IsEligible);
    return candidates;
}
}  // namespace

Choice Select(const MergeTaskData& order, float rate) {
    // One bad line fails the whole order, because it would distort the worth that the aim is taken
    // from.
    for (const MergeItemData& item : order.RecipeItemDataList()) {
        const double value = RecycleValueOf(item.itemID);
        if (!std::isfinite(value) || value <= 0 || item.itemNum < 1)
            return {0, Format("Invalid recipe value: order={0}, prop={1}, count={2}", order.ID,
                              item.itemID, item.itemNum)};
    }
    // An order worth 50 at a rate of 0.2 aims at a prop worth 10.
    if (const int propId = Nearest(Candidates(), WorthOf(order) * rate)) return {propId, ""};
    return {0, Format("No generated eligible candidate in current/next/fixed pools: order={0}",
                      order.ID)};
}

bool IsEligible(int propId) {
    constexpr int Cooked = 1;
    const MergePropData* prop = Production::FindProp(propId);
    // Written as a negated comparison so that a value which is not a number fails too.
    if (!prop || !(prop->RecycleValue > 0) ||
        !GameManager::PlayerData->CheckPropHasGenerated(propId))
        return false;
    // Cooked props pass without a look at their chain; others need a chain of series type 1 or 2.
    if (prop->ProductionType == Cooked) return true;
    const PropMergeData* chain = TableOf<DTMergePropMergeData>()->GetDataRow(prop->Series);
    return chain && (chain->SeriesType == 1 || chain->SeriesType == 2);
}

std::vector<int> Shortages(const std::vector<int>& orderIds) {
    std::vector<const MergeTaskData*> orders;
    // Ids without a row in the task table are passed over.
    for (int id : orderIds)
        if (const MergeTaskData* order = GameManager::MergeTask->GetRow(id))
            orders.push_back(order);
    PropGraph graph = PropsIngrediantManager::BuildPropGraph(
        orders, PropsIngrediantManager::Instance().PreparePropDic());

    std::vector<int> props;
    for (const auto& [propId, node] : graph.GetNodes())
        if (graph.IsInShortage(propId) && IsEligible(propId)) props.push_back(propId);
    return props;
}

int Nearest(const std::vector<int>& candidates, double aim) {
    const auto distance = [aim](int propId) { return std::fabs(RecycleValueOf(propId) - aim); };
    // Must come first, as the minimum of an empty range is undefined.
    if (candidates.empty()) return 0;
    const double least = distance(std::ranges::min(candidates, {}, distance));
    std::vector<int> nearest = candidates;
    // Ties stay in and chance decides between them. For an aim of 10 and values 8, 12 and 15 the
    // distances are 2, 2 and 5, so 8 or 12 is given.
    std::erase_if(nearest, [&](int propId) { return distance(propId) > least; });
    return nearest[Chance::Range(0, static_cast<int>(nearest.size()))];
}

double WorthOf(const MergeTaskData& order) {
    double worth = 0;
    // Two props worth 10 and one worth 30 make 50.
    for (const MergeItemData& item : order.RecipeItemDataList())
        worth += RecycleValueOf(item.itemID) * item.itemNum;
    return worth;
}
}  // namespace CookingManiaRewardSelector
