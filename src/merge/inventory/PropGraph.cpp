/*
 * Keeps a graph of props and what makes them, built the first time a prop is wanted. Demand runs
 * down from a prop to its producers, and supply follows the same links, but only as far as it
 * covers something missing. A shortage is then found by asking the producers in turn, and the
 * answer is kept in the node. This is why demand has to come first, supply second and questions
 * last.
 */
#include "merge/inventory/PropGraph.h"

#include "framework/core/Log.h"
#include "merge/inventory/Production.h"
#include "tables/cooking/DTMergeLevelGoodsCooking.h"
#include "tables/props/DTMergePropData.h"

namespace {
// Producers that yield several units each are counted in whole ones.
int ProducersFor(int units, int yield) {
    // Rounds up: 5 units at a yield of 4 take 2 producers, and 4 units take 1.
    return units > 0 ? (units + yield - 1) / yield : 0;
}
}  // namespace

void PropGraph::Build(int propID) {
    // The node is entered unbuilt before its producers are sought, so that a circle leading back
    // here can be recognised.
    nodes[propID];
    std::vector<Producer> producers = FindProducers(propID);
    std::erase_if(producers, [&](const Producer& producer) {
        if (!nodes.contains(producer.propID)) Build(producer.propID);
        // One that is not built yet waits for this prop: the tables lead in a circle.
        const bool closesCircle = !nodes.Find(producer.propID)->isBuilt;
        if (closesCircle) Log::Error("Prop {0} is made from itself", producer.propID);
        return closesCircle;
    });
    // Looked up only now, since building the producers may have added nodes.
    Node& node = nodes[propID];
    node.producers = std::move(producers);
    node.isBuilt = true;
}

std::vector<PropGraph::Producer> PropGraph::FindProducers(int propID) const {
    const MergePropData* prop = Production::FindProp(propID);
    if (!prop) return {};
    if (Production::IsCooked(*prop)) return FindIngredients(propID);
    if (prop->Level > 1) {
        // Two of the level below make one. Without a lower prop the node has no producers and can
        // be covered only by its own supply.
        const int lower = Production::LowerPropID(*prop);
        return lower ? std::vector<Producer>{{lower, 2}} : std::vector<Producer>();
    }
    const MergePropData* source = Production::FindFirstSource(*prop);
    // Only a source that turns into this prop counts as a producer; with a generator, the walk
    // ends here.
    if (!source || source->propType != PropType::ChangeToOtherProp_3) return {};
    const int yield = Production::MaxCapacity(source->ID);
    return {{source->ID, yield > 1 ? -yield : 1}};
}

std::vector<PropGraph::Producer> PropGraph::FindIngredients(int dishID) const {
    std::vector<Producer> ingredients;
    const auto* recipe = Production::FindRecipe(dishID);
    if (!recipe) return ingredients;
    for (int material : recipe->MaterialIDList()) ingredients.push_back({material, 1});
    if (const int instrument = Production::OneTimeInstrumentOfSeries(recipe->instrumentType))
        ingredients.push_back({instrument, 1});
    return ingredients;
}

void PropGraph::AddDemand(int propID, int count) {
    if (!nodes.contains(propID)) Build(propID);
    // The reference stays good during the loop: Build has already added all producers further
    // down, so the recursion inserts nothing.
    Node& node = *nodes.Find(propID);
    const int before = node.demand;
    node.demand += count;
    for (auto& [producer, multiplier] : node.producers) {
        if (multiplier >= 1) {
            AddDemand(producer, count * multiplier);
        } else {
            // Rounded totals are compared, not the added units. At a yield of 4, demand rising
            // from 3 to 5 needs one more producer, but from 1 to 3 none.
            const int more =
                ProducersFor(node.demand, -multiplier) - ProducersFor(before, -multiplier);
            if (more >= 1) AddDemand(producer, more);
        }
    }
}

void PropGraph::AddSupply(int propID, int count) {
    Node* node = nodes.Find(propID);
    if (!node) return;
    const int missing = node->demand - node->supply;
    // Only what fills a gap is passed on; a surplus stays in this node. If two of 102 are missing
    // and three arrive, two are covered, which saves four of 101.
    const int covered = std::min(count, missing);
    node->supply += count;
    if (covered < 1) return;
    for (auto& [producer, multiplier] : node->producers) {
        if (multiplier >= 1) {
            AddSupply(producer, covered * multiplier);
        } else {
            // At a yield of 4, covering one of 5 missing units saves a producer, while covering
            // one of 4 saves none.
            const int fewer =
                ProducersFor(missing, -multiplier) - ProducersFor(missing - covered, -multiplier);
            if (fewer >= 1) AddSupply(producer, fewer);
        }
    }
}

bool PropGraph::IsInShortage(int propID) {
    Node* node = nodes.Find(propID);
    if (!node) return false;
    // One short producer is enough, since a prop needs all of them. Build has removed links that
    // close a circle, so the recursion ends.
    if (!node->isInShortage)
        node->isInShortage =
            node->supply < node->demand &&
            (node->producers.empty() ||
             std::ranges::any_of(node->producers, [this](const Producer& producer) {
                 return IsInShortage(producer.propID);
             }));
    return *node->isInShortage;
}

std::optional<bool> PropGraph::IsPropFulfilled(int propID) const {
    const Node* node = nodes.Find(propID);
    if (!node) return std::nullopt;
    return node->supply >= node->demand;
}

std::optional<bool> PropGraph::IsPropNeedToConvert(int propID) const {
    std::optional<bool> needed;
    for (int converted : Production::ConversionsOf(propID)) {
        const std::optional<bool> isFulfilled = IsPropFulfilled(converted);
        // Conversions that nobody wants are passed over; one that is wanted and covered turns the
        // answer from none to false, and the first gap makes it true.
        if (!isFulfilled) continue;
        if (!*isFulfilled) return true;
        needed = false;
    }
    return needed;
}
