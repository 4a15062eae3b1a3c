// What the recycle task asks for and gives.
#include <cmath>

#include "engine/base/Chance.h"
#include "engine/base/SlotSet.h"
#include "framework/core/DryRun.h"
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
    // Kept as a set, so the order of the last task's props plays no part in the comparison.
    explicit DiffersFromLastTask(const std::vector<int>& ids) {
        for (int id : ids) last.insert(id);
    }
    // Equal size without a new prop means the same task. After {1, 2, 3}, {1, 4, 5} passes with
    // two new ones, but {1, 2, 4} fails with one. For other sizes a single new prop is enough: {1,
    // 3} may follow {1, 2}.
    bool Accepts(const std::vector<int>& ids) const override {
        const auto newOnes = CountNew(ids);
        if (ids.size() == last.size() && newOnes == 0) return false;
        return ids.size() != 3 || newOnes >= 2;
    }
    std::ptrdiff_t CountNew(const std::vector<int>& ids) const {
        return std::ranges::count_if(ids, [this](int id) { return !last.contains(id); });
    }

private:
    SlotSet<int> last;
};
}  // namespace

bool PropsIngrediantManager::IsPropValidForRecycleTaskV2(int propID, float& recycleValue) {
    // Set before any check, so a caller that gets false finds 0 here and not an old value.
    recycleValue = 0;
    const MergePropData* prop = Production::FindProp(propID);
    if (!prop || prop->RecycleValue <= 0) return false;
    // Cooked props are out, except those that turn into others.
    if (Production::IsCooked(*prop) && prop->propType != PropType::ChangeToOtherProp_3)
        return false;
    auto* routes = TableOf<DTMergePropMergeData>();
    const PropMergeData* route = routes ? routes->GetDataRow(prop->Series) : nullptr;
    // The prop's series must have a row in the merge table and be of type 1 or 2; a missing table
    // rules out everything.
    if (!route || (route->SeriesType != 1 && route->SeriesType != 2)) return false;
    recycleValue = prop->RecycleValue;
    return true;
}

std::optional<PropsIngrediantManager::QuestTargets>
PropsIngrediantManager::PrepareRecycleTaskV2QuestTargets(int count, int valueMinimum,
                                                         int valueMaximum,
                                                         const std::vector<int>& previous) const {
    DryRun::Tell("输入: resNum={0}, valueRange=[{1}, {2}], previousTargets={3}", count,
                 valueMinimum, valueMaximum, DryRun::TextOf(previous));
    // Read once and used for both the graph and the candidates, so that the two cannot disagree
    // about what is held.
    const Holdings held = PreparePropDic();
    DryRun::Tell("棋盘物品统计完成: propCount={0}, specialPropCount={1}", held.counts.size(),
                 held.usesLeft.size());
    std::optional<PropGraph> graph = GetCurrentPropGraph(held);
    if (!graph) return std::nullopt;
    SlotMap<int, float> candidates;
    for (auto& [propID, pieces] : held.counts) {
        // A held prop that the graph does not know is wanted by no order, so only its own
        // configuration decides.
        const PropGraph::Node* node = graph->GetNodes().Find(propID);
        float value = 0;
        if (node && graph->IsInShortage(propID)) {
            DryRun::Tell("排除目标 {0}: PropGraph 判定为短缺", propID);
        } else if (node && node->demand >= node->supply) {
            DryRun::Tell("排除目标 {0}: demand={1}, supply={2}", propID, node->demand,
                         node->supply);
        } else if (!IsPropValidForRecycleTaskV2(propID, value)) {
            DryRun::Tell("排除目标 {0}: 不符合 RecycleTaskV2 物品配置要求", propID);
        } else {
            DryRun::Tell("有效目标 {0}: count={1}, recycleValue={2:F2}", propID, pieces, value);
            // One entry per prop, however many pieces are held, so the check below compares the
            // number of different props with the count.
            candidates[propID] = value;
        }
    }
    DryRun::Tell("有效目标数量: {0}", candidates.size());
    if (std::ssize(candidates) < count) {
        DryRun::Tell("生成失败: 有效目标数量 {0} 小于需求数量 {1}", candidates.size(), count);
        return std::nullopt;
    }

    DryRun::Tell("原任务约束: enabled={0}, targets={1}", !previous.empty(),
                 DryRun::TextOf(previous));
    const DiffersFromLastTask differs(previous);
    // Halved as whole numbers before the cast: a range from 10 to 15 aims at 12.
    const float middle = static_cast<float>((valueMinimum + valueMaximum) / 2);
    // Asks for up to five combinations near the middle. Without a last task there is nothing to
    // differ from, and no filter is passed.
    const auto nearest = CombinationFinder::FindTopK(candidates, count, middle, 5,
                                                     previous.empty() ? nullptr : &differs);
    if (nearest.empty()) {
        DryRun::Tell("生成失败: 没有满足新旧任务差异约束的组合");
        return std::nullopt;
    }
    DryRun::Tell("Top-K 组合数量: {0}, valueMid={1}", nearest.size(), middle);
    // Points into the list above, which must stay unchanged until the choice is made.
    std::vector<const CombinationResult*> inRange;
    int number = 0;
    for (auto& each : nearest) {
        // Both ends of the range belong to it.
        const bool fits = each.Sum >= valueMinimum && each.Sum <= valueMaximum;
        if (fits) inRange.push_back(&each);
        DryRun::Tell(
            "组合 {0}: ids={1}, sum={2:F2}, distance={3:F2}, newTargetCount={4}, inRange={5}",
            ++number, DryRun::TextOf(each.Ids), each.Sum, each.Distance, differs.CountNew(each.Ids),
            fits);
    }
    DryRun::Tell("价值区间内组合数量: {0}", inRange.size());
    // Among those in range chance decides, not the distance, so tasks vary. If none is in range,
    // the first of the list is taken, and the total may then lie outside the range.
    const CombinationResult& chosen = inRange.empty()
                                          ? nearest.front()
                                          : *inRange[static_cast<std::size_t>(Chance::Range(
                                                0, static_cast<int>(inRange.size())))];
    DryRun::Tell("最终任务目标: ids={0}, valueTotal={1:F2}", DryRun::TextOf(chosen.Ids),
                 chosen.Sum);
    return QuestTargets{chosen.Ids, static_cast<float>(chosen.Sum)};
}

int PropsIngrediantManager::PrepareRecycleTaskV2RewardItemID(float targetValue) const {
    DryRun::Tell("输入: targetValue={0:F2}", targetValue);
    std::optional<PropGraph> graph = GetCurrentPropGraph();
    if (!graph) return -1;
    int best = -1;
    float bestValue = 0, leastDifference = 0;
    // Runs over the props of the graph, held or not, because a reward should be something that the
    // orders are short of. The targets above leave out exactly those, so with the same graph no
    // prop can be both.
    for (auto& [propID, node] : graph->GetNodes()) {
        float value = 0;
        if (!graph->IsInShortage(propID) || !IsPropValidForRecycleTaskV2(propID, value)) continue;
        const float difference = std::abs(value - targetValue);
        DryRun::Tell("有效奖励候选 {0}: recycleValue={1:F2}, difference={2:F2}", propID, value,
                     difference);
        // The first candidate is taken whatever its distance, since the least difference starts at
        // 0. After that only a nearer one replaces it: for a target of 50, a 60 does not displace
        // a 40, but a 55 does.
        if (best != -1 && difference >= leastDifference) continue;
        best = propID;
        bestValue = value;
        leastDifference = difference;
    }
    if (best == -1) {
        DryRun::Tell("奖励生成失败: 没有满足短缺和物品配置要求的候选");
    } else {
        DryRun::Tell("最终奖励: id={0}, recycleValue={1:F2}, difference={2:F2}", best, bestValue,
                     leastDifference);
    }
    return best;
}
