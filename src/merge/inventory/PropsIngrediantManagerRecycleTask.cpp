// What the recycle task asks for and gives.
#include <cmath>

#include "engine/base/Chance.h"
#include "engine/base/SlotSet.h"
#include "merge/inventory/CombinationFinder.h"
#include "merge/inventory/Production.h"
#include "merge/inventory/PropsIngrediantManager.h"
#include "tables/DataTableComponent.h"
#include "tables/props/DTMergePropData.h"
#include "tables/props/DTMergePropMergeData.h"

namespace {
// A new task is not the last one again; of three props at least two are new.
class DiffersFromLastTask : public CombinationFilter {
public:
    explicit DiffersFromLastTask(const std::vector<int>& ids) {
        for (int id : ids) last.insert(id);
    }
    bool Accepts(const std::vector<int>& ids) const override {
        const auto newOnes =
            std::ranges::count_if(ids, [this](int id) { return !last.contains(id); });
        if (ids.size() == last.size() && newOnes == 0) return false;
        return ids.size() != 3 || newOnes >= 2;
    }

private:
    SlotSet<int> last;
};
}  // namespace

bool PropsIngrediantManager::IsPropValidForRecycleTaskV2(int propID, float& recycleValue) {
    recycleValue = 0;
    const MergePropData* prop = Production::FindProp(propID);
    if (!prop || prop->RecycleValue <= 0) return false;
    if (Production::IsCooked(*prop) && prop->propType != PropType::ChangeToOtherProp_3)
        return false;
    auto* routes = TableOf<DTMergePropMergeData>();
    const PropMergeData* route = routes ? routes->GetDataRow(prop->Series) : nullptr;
    if (!route || (route->SeriesType != 1 && route->SeriesType != 2)) return false;
    recycleValue = prop->RecycleValue;
    return true;
}

std::optional<PropsIngrediantManager::QuestTargets>
PropsIngrediantManager::PrepareRecycleTaskV2QuestTargets(int count, int valueMinimum,
                                                         int valueMaximum,
                                                         const std::vector<int>& previous) const {
    const Holdings held = PreparePropDic();
    std::optional<PropGraph> graph = GetCurrentPropGraph(held);
    if (!graph) return std::nullopt;
    SlotMap<int, float> candidates;
    for (auto& [propID, pieces] : held.counts) {
        const PropGraph::Node* node = graph->GetNodes().Find(propID);
        const bool isNeeded = node && (node->demand >= node->supply || graph->IsInShortage(propID));
        float value = 0;
        if (!isNeeded && IsPropValidForRecycleTaskV2(propID, value)) candidates[propID] = value;
    }
    if (std::ssize(candidates) < count) return std::nullopt;

    const DiffersFromLastTask differs(previous);
    const float middle = static_cast<float>((valueMinimum + valueMaximum) / 2);
    const auto nearest = CombinationFinder::FindTopK(candidates, count, middle, 5,
                                                     previous.empty() ? nullptr : &differs);
    if (nearest.empty()) return std::nullopt;
    std::vector<const CombinationResult*> inRange;
    for (auto& each : nearest)
        if (each.Sum >= valueMinimum && each.Sum <= valueMaximum) inRange.push_back(&each);
    const CombinationResult& chosen = inRange.empty()
                                          ? nearest.front()
                                          : *inRange[static_cast<std::size_t>(Chance::Range(
                                                0, static_cast<int>(inRange.size())))];
    return QuestTargets{chosen.Ids, static_cast<float>(chosen.Sum)};
}

int PropsIngrediantManager::PrepareRecycleTaskV2RewardItemID(float targetValue) const {
    std::optional<PropGraph> graph = GetCurrentPropGraph();
    if (!graph) return -1;
    int best = -1;
    float leastDifference = 0;
    for (auto& [propID, node] : graph->GetNodes()) {
        float value = 0;
        if (!graph->IsInShortage(propID) || !IsPropValidForRecycleTaskV2(propID, value)) continue;
        const float difference = std::abs(value - targetValue);
        if (best != -1 && difference >= leastDifference) continue;
        best = propID;
        leastDifference = difference;
    }
    return best;
}
