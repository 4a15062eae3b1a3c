/*
 * Puts together the props that a timed order pays out, aiming at a total value and a fixed count.
 * Generate runs up to three searches: for the current orders, then for these and the next wave
 * together, and last among plain chains without regard to need. When the first misses, PartToKeep
 * saves part of its result and the later ones only fill the remaining count and value. Search
 * holds what one such run needs and works on copies of its graph, so attempts do not affect each
 * other. Picks are partly random.
 */
#include "events/timedorder/TimedOrderRewards.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <optional>

#include "engine/base/Chance.h"
#include "engine/base/Lists.h"
#include "events/timedorder/TimedOrderChoice.h"
#include "framework/core/DryRun.h"
#include "merge/inventory/Production.h"
#include "merge/inventory/PropGraph.h"
#include "merge/inventory/PropsIngrediantManager.h"
#include "merge/orders/MergeTaskComponent.h"
#include "player/PlayerDataComponent.h"
#include "tables/DataTableComponent.h"
#include "tables/PropType.h"
#include "tables/props/DTMergePropData.h"
#include "tables/props/DTMergePropMergeData.h"

namespace TimedOrderRewards {
namespace {
using Props = std::vector<int>;

constexpr int FallbackRewardPropID = 100020;
// Also sets the odds of straying in Attempt, so changing it changes more than the number of tries.
constexpr int Attempts = 8;

float Value(int propID) {
    const MergePropData* prop = Production::FindProp(propID);
    return prop ? prop->RecycleValue : 0;
}

bool IsPlainChain(const PropMergeData* route) {
    return route && (route->SeriesType == 1 || route->SeriesType == 2);
}

// Without a graph every prop will do.
bool IsNeeded(const std::optional<PropGraph>& graph, int propID) {
    // With a graph, a prop that has no node in it is not needed.
    const PropGraph::Node* node = graph ? graph->GetNodes().Find(propID) : nullptr;
    return !graph || (node && node->supply < node->demand);
}

// The lowest props of plain chains that are short, and what is merged from them and short too.
Props CollectCandidates(PropGraph graph) {
    // reached grows while it is walked, hence the index and the copied id below. A prop that is
    // not short itself still leads on to what is merged from it; only the candidates are tested
    // for shortage and value.
    Props reached, candidates;
    for (auto& [propID, node] : graph.GetNodes()) {
        const MergePropData* prop = Production::FindProp(propID);
        if (node.producers.empty() && prop &&
            IsPlainChain(TableOf<DTMergePropMergeData>()->GetDataRow(prop->Series)) &&
            graph.IsInShortage(propID))
            reached.push_back(propID);
    }
    for (std::size_t next = 0; next < reached.size(); ++next) {
        const int lower = reached[next];
        if (Value(lower) > 0 && graph.IsInShortage(lower)) candidates.push_back(lower);
        // Only steps where two of the lower prop make one are followed. AddOnce keeps the walk
        // finite.
        for (auto& [propID, node] : graph.GetNodes())
            for (const PropGraph::Producer& producer : node.producers)
                if (producer.propID == lower && producer.multiplier == 2) AddOnce(reached, propID);
    }
    return candidates;
}

Props FallbackCandidates() {
    Props candidates;
    for (const PropMergeData& route : TableOf<DTMergePropMergeData>()->GetAllRoutes()) {
        const Props& levels = route.MergeRoute();
        const MergePropData* first = IsPlainChain(&route) && !levels.empty()
                                         ? Production::FindProp(levels.front())
                                         : nullptr;
        const MergePropData* source = first ? Production::FindFirstSource(*first) : nullptr;
        // Keeps only chains whose first level comes from a Generator_2 source; a missing row or
        // source drops the chain too.
        if (!source || source->propType != PropType::Generator_2) continue;
        // Takes the first six levels of series type 1 and the first four of type 2, or fewer if
        // the chain is shorter, and of these only props the player has already generated.
        for (std::size_t i = 0;
             i < std::min<std::size_t>(levels.size(), route.SeriesType == 1 ? 6 : 4); ++i)
            if (Value(levels[i]) > 0 && GameManager::PlayerData->CheckPropHasGenerated(levels[i]))
                candidates.push_back(levels[i]);
    }
    return candidates;
}

// One search for count props worth target together. Without a graph, need plays no part and a prop
// may be picked repeatedly.
struct Search {
    std::optional<PropGraph> graph;
    Props candidates;
    float target = 0;
    int count = 0;

    bool IsMetBy(const Props& props) const {
        return std::ssize(props) == count && std::abs(ValueOf(props) - target) <= Tolerance;
    }

    // Each pick is near what is left for it; early attempts sometimes stray.
    Props Attempt(int attempt) const {
        // Each pick is added to this copy as supply, so a prop that is short by one cannot be
        // picked twice.
        std::optional<PropGraph> left = graph;
        Props picked;
        for (int open = count; open > 0; --open) {
            Props available = candidates;
            std::erase_if(available, [&](int id) {
                return Value(id) > target + Tolerance || !IsNeeded(left, id);
            });
            if (available.empty()) break;
            // With a target of 50 and five picks the first looks for 10; if it takes 14, the next
            // looks for 36 / 4 = 9. After an overshoot this turns negative and favours the
            // cheapest.
            const float desired = (target - ValueOf(picked)) / static_cast<float>(open);
            std::ranges::stable_sort(available, {},
                                     [&](int id) { return std::abs(Value(id) - desired); });
            // The first attempt never strays, the second does so at 6 in 16 for each pick, and the
            // last at 0.
            const bool strays =
                attempt > 0 && Chance::Unit() < static_cast<float>(Attempts - 1 - attempt) / 16;
            const int size = static_cast<int>(available.size());
            // A regular pick is drawn from as many of the nearest props as there are open places,
            // so the last place gets the nearest one. A straying pick may be any available prop.
            picked.push_back(available[Chance::Range(0, strays ? size : std::min(open, size))]);
            if (left) left->AddSupply(picked.back(), 1);
        }
        return picked;
    }

    // Empty when no attempt comes to the full count.
    Props Best() const {
        Props best;
        float bestMiss = std::numeric_limits<float>::max();
        // Stops early once the miss is at most 1; whether the result is good enough is decided
        // separately by IsMetBy.
        for (int attempt = 0; attempt < Attempts && bestMiss > 1; ++attempt) {
            const Props picked = Attempt(attempt);
            const float miss = std::abs(ValueOf(picked) - target);
            // Equally good attempts replace each other half the time, so the result does not
            // always favour the earlier one.
            if (std::ssize(picked) < count || miss > bestMiss ||
                (miss == bestMiss && Chance::Unit() >= 0.5f))
                continue;
            best = picked;
            bestMiss = miss;
        }
        return best;
    }

    // Takes the cheapest or dearest props that are still needed, repeating one while it stays
    // short. It may return fewer than count, and it requires a graph, since left is used without a
    // test.
    Props Extreme(bool highest) const {
        std::optional<PropGraph> left = graph;
        Props sorted = candidates, picked;
        std::ranges::stable_sort(sorted, {},
                                 [&](int id) { return highest ? -Value(id) : Value(id); });
        while (std::ssize(picked) < count) {
            const auto next =
                std::ranges::find_if(sorted, [&](int id) { return IsNeeded(left, id); });
            if (next == sorted.end()) break;
            picked.push_back(*next);
            left->AddSupply(*next, 1);
        }
        return picked;
    }
};

// The part of a missed search that is kept. The later searches fill up the rest of the value.
Props PartToKeep(const Search& search, const Props& best) {
    const Props lowest = search.Extreme(false), highest = search.Extreme(true);
    const auto miss = [&](const Props& props) {
        return props.empty() ? std::numeric_limits<float>::max()
                             : std::abs(ValueOf(props) - search.target);
    };
    const auto isNearer = [&](const Props& one, const Props& other) {
        return miss(one) < miss(other);
    };
    // If even the cheapest set is too dear or the dearest too cheap, that set is the base;
    // otherwise the nearest of the three, with best winning ties.
    Props kept = ValueOf(lowest) > search.target    ? lowest
                 : ValueOf(highest) < search.target ? highest
                                                    : std::min({best, lowest, highest}, isNearer);
    if (ValueOf(kept) > search.target) {
        // Drops the dearest until there is room in value. With a target of 40 and a Tolerance of
        // 1, props of 20, 15 and 10 lose the 20 and leave 25.
        while (!kept.empty() && ValueOf(kept) > search.target - Tolerance)
            kept.erase(std::ranges::max_element(kept, {}, Value));
    } else if (std::ssize(kept) >= Count) {
        // A full set below the target gives up its cheapest prop. Either way fewer than Count
        // remain, so the next search has a place to fill.
        kept.erase(std::ranges::min_element(kept, {}, Value));
    }
    return kept;
}

// Returns the very reference it was given, so callers must copy or use a temporary within the same
// expression.
const Props& Told(const char* search, const Props& props) {
    DryRun::Tell("{0}: {1}, worth {2:F2}", search, DryRun::TextOf(props), ValueOf(props));
    return props;
}

Props Joined(Props first, const Props& second) {
    AddAll(first, second);
    return first;
}
}  // namespace

float TargetValue(float rewardReference) {
    // A reference of 600 gives 30; below 250 the result stays at 12.5 and above 1400 at 70.
    return std::clamp(rewardReference * 0.05f, 12.5f, 70.0f);
}

float ValueOf(const std::vector<int>& propIDs) {
    float sum = 0;
    for (int id : propIDs) sum += Value(id);
    return sum;
}

std::vector<int> Generate(float rewardReference) {
    const std::optional<PropGraph> current =
        PropsIngrediantManager::Instance().GetCurrentPropGraph();
    if (!current) return {};
    const Search now{current, CollectCandidates(*current), TargetValue(rewardReference), Count};
    DryRun::Tell("wanted: {0} props worth {1:F2}", Count, now.target);
    const Props best = Told("for the current orders", now.Best());
    if (now.IsMetBy(best)) return best;

    const Props kept = Told("kept of them", PartToKeep(now, best));
    // If three of five props worth 18 are kept for a target of 30, two worth 12 are still wanted.
    Search rest{.target = now.target - ValueOf(kept),
                .count = Count - static_cast<int>(kept.size())};
    const Props nextWave = GameManager::MergeTask->GetTargetSingleWaveTasks(
        GameManager::PlayerData->GetOrderSingleWaveRewardIndex() + 1);
    if (!nextWave.empty()) {
        rest.graph = TimedOrderChoice::BuildPropGraphByTasks(
            Joined(GameManager::MergeTask->GetCurrentMergeTaskIds(), nextWave));
        // The new graph knows only what the player holds, so the kept props are added by hand;
        // otherwise they could be picked again for a need they already meet.
        for (int id : kept) rest.graph->AddSupply(id, 1);
        rest.candidates = CollectCandidates(*rest.graph);
        if (const Props more = Told("for the next wave", rest.Best()); rest.IsMetBy(more))
            return Joined(kept, more);
    }
    // The second result was not joined to kept, so target and count still hold. Without the graph
    // every candidate counts as needed.
    rest.graph.reset();
    rest.candidates = FallbackCandidates();
    // This last result is taken even if it misses the value. If it is empty, the fallback prop
    // fills the open places, so the count is right in any case.
    Props all = Joined(kept, Told("from plain chains", rest.Best()));
    all.resize(Count, FallbackRewardPropID);
    return all;
}

}  // namespace TimedOrderRewards
