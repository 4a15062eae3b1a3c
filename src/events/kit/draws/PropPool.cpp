/*
 * Reads a pool's text into ids with weights and draws props from it at random. Draw narrows the
 * pool twice, first to chains that are known and then to props that are wanted. Each filter gives
 * back its input when nothing would be left, so the draw itself has at least one entry to pick
 * from.
 */
#include "events/kit/draws/PropPool.h"

#include "engine/base/Lists.h"
#include "framework/util/Split.h"
#include "framework/util/WholeNumber.h"
#include "merge/board/MergeComponent.h"
#include "merge/board/MergeComponentType.h"
#include "merge/inventory/PropsIngrediantManager.h"
#include "merge/props/PropsManager.h"
#include "tables/fronts/KnownProps.h"
#include "tables/reading/WeightedPick.h"

namespace {
template <class Keeps>
WeightedIds Filter(const WeightedIds& all, Keeps keeps) {
    WeightedIds kept;
    for (std::size_t i = 0; i < all.ids.size(); ++i) {
        // Ids and weights are matched by index, so an entry must be kept or dropped in both lists.
        if (!keeps(all.ids[i])) continue;
        kept.ids.push_back(all.ids[i]);
        kept.weights.push_back(all.weights[i]);
    }
    return kept.ids.empty() ? all : kept;
}

// A pool names the chains of the whole game.
WeightedIds KeepKnown(const WeightedIds& all) {
    return Filter(all, [](int id) { return KnownProps::Get().KnowsChainOf(id); });
}

// On the main board those that are still short, elsewhere all that lead to what an order asks for.
SlotSet<int> FindWanted(const std::vector<int>& ids) {
    // The two searches below take different containers: the set goes to one, the list without
    // duplicates to the other.
    SlotSet<int> pool, wanted;
    std::vector<int> props;
    for (int id : ids) {
        pool.insert(id);
        AddOnce(props, id);
    }
    PropsManager* board = PropsManager::Instance.Get();
    if (!board || GameManager::Merge->RecentType != MergeComponentType::MainBoard_1)
        return PropsIngrediantManager::Instance().PickTaskUsefulPropID(pool);
    board->PrepareMergeTaskNeedPropInfo();
    for (int id : board->FindOutUsefulPropFromList(props)) wanted.insert(id);
    return wanted;
}

WeightedIds KeepUseful(const WeightedIds& all) {
    const SlotSet<int> wanted = FindWanted(all.ids);
    return Filter(all, [&](int id) { return wanted.contains(id); });
}
}  // namespace

// From "101|30;102|0;103" only 101 with weight 30 remains: the second weight is not above 0, and
// the third entry has no bar.
WeightedIds PropPool::Read(std::string_view pool) {
    WeightedIds entries;
    for (const std::string_view entry : Split(pool, ';')) {
        const std::size_t bar = entry.find('|');
        if (bar == entry.npos) continue;
        const int id = ReadWholeNumberOr(entry.substr(0, bar), 0);
        const int weight = ReadWholeNumberOr(entry.substr(bar + 1), 0);
        if (id <= 0 || weight <= 0) continue;
        entries.ids.push_back(id);
        entries.weights.push_back(weight);
    }
    return entries;
}

std::vector<int> PropPool::Draw(std::string_view pool, int count) {
    const WeightedIds all = Read(pool);
    if (all.ids.empty() || count < 1) return {};
    // Known chains come first, so when nothing is wanted the fallback is the known part and not
    // the whole pool.
    const WeightedIds entries = KeepUseful(KeepKnown(all));
    std::vector<int> props;
    // Nothing is taken out between draws, so one prop can come several times.
    for (int i = 0; i < count; ++i)
        props.push_back(entries.ids[WeightedPick::Fair(entries.weights)]);
    return props;
}
