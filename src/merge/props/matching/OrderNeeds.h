// What the orders need, in the sequence of the order bar: the props that they ask for, and the
// materials of the dishes that are short. Each order is held against all that the player has.
#pragma once

#include <vector>

class OrderMatching;
struct MergeTaskData;

struct OrderNeeds {
    OrderNeeds() = default;
    OrderNeeds(const std::vector<const MergeTaskData*>& orders, const OrderMatching& stock);

    std::vector<int> props, shortProps;
    std::vector<int> ingredients, shortIngredients;
    std::vector<int> allShort;  // both kinds, as they were found

    bool IsNeeded(int propId) const;  // as it is, so it should not be merged away
    // The props that turn into the routes of the short ones.
    std::vector<int> ConversionProps() const;
    // Whether merging it up leads to something that is short.
    bool IsOnTheWay(int propId) const;
    // For each thing that is short, the first candidate that is it or leads to it.
    std::vector<int> PickUseful(const std::vector<int>& candidates) const;
};
