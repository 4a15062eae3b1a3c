// Finds the sets of so many ids whose values add up to nearly a target.
//
//   CombinationFinder::FindTopK({{1, 1}, {2, 2}, {3, 3}, {4, 4}}, 2, 5, 2);     {1, 4} and {2, 3}
#pragma once

#include <vector>

#include "engine/base/SlotMap.h"

struct CombinationResult {
    std::vector<int> Ids;  // ascending
    double Sum = 0;
    double Distance = 0;  // of the sum from the target
};

// Which sets may be chosen at all; their ids come by value.
class CombinationFilter {
public:
    virtual ~CombinationFilter() = default;
    virtual bool Accepts(const std::vector<int>& ids) const = 0;
};

namespace CombinationFinder {
// The nearest ones first, at most `topK`; of equally near ones the smaller sum, then the one that
// was found first. Fails with std::out_of_range when there are fewer ids than are to be chosen, and
// with std::invalid_argument for a value that is no number.
std::vector<CombinationResult> FindTopK(const SlotMap<int, float>& values, int chooseCount,
                                        float target, int topK,
                                        const CombinationFilter* filter = nullptr);
}  // namespace CombinationFinder
