#include "tables/reading/WeightedPick.h"

#include <limits>

#include "engine/base/Chance.h"

namespace {
int SumOf(std::span<const int> weights) {
    std::int64_t sum = 0;
    for (int weight : weights) sum += std::max(weight, 0);
    return static_cast<int>(std::min<std::int64_t>(sum, std::numeric_limits<int>::max() - 1));
}

// The first place at which the sum of the weights so far reaches `drawn`; place 0 when none does.
int Reaching(std::span<const int> weights, int drawn) {
    std::int64_t sum = 0;
    for (std::size_t place = 0; place < weights.size(); ++place) {
        sum += std::max(weights[place], 0);
        if (sum >= drawn) return static_cast<int>(place);
    }
    return 0;
}
}  // namespace

int WeightedPick::Fair(std::span<const int> weights) {
    return Reaching(weights, Chance::Range(1, SumOf(weights) + 1));
}
int WeightedPick::LastLendsFirst(std::span<const int> weights) {
    return Reaching(weights, Chance::Range(0, SumOf(weights)));
}
