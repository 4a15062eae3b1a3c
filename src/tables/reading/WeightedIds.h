// What a weighted draw chooses from: ids and their weights, matched by position.
#pragma once

#include <vector>

struct WeightedIds {
    std::vector<int> ids;
    std::vector<int> weights;
};
