/*
 * Chooses a group of equal props whose merge is worth showing. The constructor gathers the spare
 * ids once, and most searches pick from them; the one for better generators tests the groups
 * directly, so it may choose props that an order needs. A search answers the whole group of one
 * id, or an empty list, and PairOf then narrows it to two props. The groups and needs are held by
 * reference and must outlive the search.
 */
#include "merge/props/hints/MergeHintSearch.h"

#include "engine/base/Lists.h"
#include "merge/board/MergeComponent.h"
#include "merge/inventory/Production.h"
#include "merge/props/PropLogic.h"
#include "merge/props/matching/OrderNeeds.h"
#include "tables/props/DTMergePropData.h"

namespace {
bool IsImmovable(const Ref<PropLogic>& prop) {
    return prop->IsImmovable();
}

// These give nothing yet, so merging them costs nothing.
bool IsLowGenerator(const MergePropData& prop) {
    constexpr int Series[] = {1001, 1011, 1017, 1019, 1021, 1148, 1149, 1153};
    return prop.Level <= 3 && Contains(Series, prop.Series);
}

// Through the props that turn into others, back to what gives those.
std::vector<int> LowestGenerators(int propId) {
    // Remembers the ids already visited. If the way back comes round to one of them, the search
    // ends with no generator instead of running forever.
    std::vector<int> path;
    while (!Contains(path, propId)) {
        path.push_back(propId);
        std::vector<int> generators = GameManager::Merge->GetLowestPropGenerator(propId);
        const auto* first = generators.empty() ? nullptr : Production::FindProp(generators.front());
        // Goes on only while the first generator is itself a prop that turns into others. If X
        // comes from such a Y, and Y from an ordinary Z, the answer is the generators of Y.
        if (!first || first->propType != PropType::ChangeToOtherProp_3) return generators;
        propId = first->ID;
    }
    return {};
}
}  // namespace

MergeHintSearch::MergeHintSearch(const Groups& groups, const OrderNeeds& needs)
    : groups(groups), needs(needs) {
    // A prop of the highest rank is left out, since it has nothing to merge into.
    for (auto& [propId, group] : groups)
        if (IsMergeable(propId) && !needs.IsNeeded(propId) &&
            GameManager::Merge->GetNextRankPropID(propId) > 0)
            spare.push_back(propId);
}

// The id must be one of the groups, as the spare ones and those that passed IsMergeable are.
const PropList& MergeHintSearch::Of(int propId) const {
    return *groups.Find(propId);
}

// Two props in webs cannot be brought together, so at least one of the group must be free to move.
bool MergeHintSearch::IsMergeable(int propId) const {
    const PropList* group = groups.Find(propId);
    return group && group->size() >= 2 && !std::ranges::all_of(*group, IsImmovable);
}

// Goals are tried in their order, and the first spare prop on the way to one wins.
PropList MergeHintSearch::FindBelow(const std::vector<int>& goals) const {
    for (int goal : goals)
        for (int lower : Production::RouteBelow(goal))
            if (Contains(spare, lower)) return Of(lower);
    return {};
}

PropList MergeHintSearch::FindUrgent() const {
    for (int propId : spare)
        if (std::ranges::any_of(Of(propId), IsImmovable)) return Of(propId);
    for (int propId : spare)
        if (IsLowGenerator(*Of(propId).front()->propData)) return Of(propId);
    PropList found = FindBelow(needs.shortIngredients);
    return found.empty() ? FindBelow(needs.shortProps) : found;
}

PropList MergeHintSearch::FindTowardConversion() const {
    return FindBelow(needs.ConversionProps());
}

PropList MergeHintSearch::FindBetterGenerator() const {
    // Ingredients are tried before props, as in FindUrgent.
    for (const auto* goals : {&needs.shortIngredients, &needs.shortProps}) {
        for (int goal : *goals) {
            for (int generator : LowestGenerators(goal)) {
                const std::vector<int> route = GameManager::Merge->GetMergeRouteList(generator);
                if (route.empty()) continue;
                for (int propId : Production::RouteBelow(route.back()))
                    if (IsMergeable(propId)) return Of(propId);
            }
        }
    }
    return {};
}

PropList MergeHintSearch::FindAny(int selectedPropId) const {
    if (spare.empty()) return {};
    if (Contains(spare, selectedPropId)) return Of(selectedPropId);
    constexpr int NoLevel = 100;
    // A level outside 1 to 99 counts as 100 and so comes last: of levels 0, 4 and 2 the prop with
    // 2 is chosen. The empty case was answered above, because there is no least of nothing.
    return Of(std::ranges::min(spare, {}, [&](int propId) {
        const int level = Of(propId).front()->propData->Level;
        return level >= 1 && level < NoLevel ? level : NoLevel;
    }));
}

// A prop in a web comes first, and at most one is taken, so that the other can move to it. From
// two free props and a held one come the held one and the first free one.
PropList MergeHintSearch::PairOf(const PropList& group) {
    PropList pair;
    if (const auto held = std::ranges::find_if(group, IsImmovable); held != group.end())
        pair.push_back(*held);
    for (auto& prop : group)
        if (pair.size() < 2 && !prop->IsImmovable()) pair.push_back(prop);
    return pair;
}
