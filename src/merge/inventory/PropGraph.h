// Which of some wanted props the player covers, and which cannot be covered from what there is.
//
//   PropGraph graph;
//   graph.AddDemand(103, 1);        a loaf: it takes two of 102, or four of 101
//   graph.AddSupply(101, 3);        all demand comes first, then all supply
//   graph.IsInShortage(103);        true: one 101 is missing
//
// Each prop knows what makes it: the materials of its recipe, two props of the level below, or a
// prop that turns into several of it. Demand flows down to these, and so does what is covered.
#pragma once

#include <optional>
#include <vector>

#include "engine/base/SlotMap.h"

struct MergePropData;

class PropGraph {
public:
    // What goes into a prop. Above 0: so many for each one; else one of it yields so many (-4: 4).
    struct Producer {
        int propID = 0;
        int multiplier = 1;
    };
    struct Node {
        std::vector<Producer> producers;
        int demand = 0;
        int supply = 0;
        bool isBuilt = false;
        std::optional<bool> isInShortage;  // settled when it is first asked
    };

    void AddDemand(int propID, int count);
    // Nothing happens for a prop that nobody wants.
    void AddSupply(int propID, int count);

    // Less of it than wanted, and nothing that could make up for it. Demand and supply that come
    // after the first question change the answer no more.
    bool IsInShortage(int propID);
    // Whether there is as much of it as wanted; none when nobody wants it.
    std::optional<bool> IsPropFulfilled(int propID) const;
    // Whether something is missing that this prop turns into; none when nobody wants any of that.
    std::optional<bool> IsPropNeedToConvert(int propID) const;

    // In the order in which they were first wanted.
    const SlotMap<int, Node>& GetNodes() const { return nodes; }

private:
    void Build(int propID);
    std::vector<Producer> FindProducers(int propID) const;
    std::vector<Producer> FindIngredients(int dishID) const;

    SlotMap<int, Node> nodes;
};
