#include "tables/reading/WeightedPick.h"

#include <limits>

#include "engine/base/Chance.h"

namespace {
// A number from `low` to, not including, the sum of the weights and `more`.
int Draw(std::span<const int> weights, int low, int more) {
    std::int64_t sum = more;
    for (int weight : weights) sum += std::max(weight, 0);
    constexpr std::int64_t highest = std::numeric_limits<int>::max();
    return Chance::Range(low, static_cast<int>(std::min(sum, highest)));
}
}  // namespace

int WeightedPick::Fair(std::span<const int> weights) {
    return Reaching(weights, Draw(weights, 1, 1));
}
int WeightedPick::LastLendsFirst(std::span<const int> weights) {
    return Reaching(weights, Draw(weights, 0, 0));
}
int WeightedPick::FirstHasOneMore(std::span<const int> weights) {
    return Reaching(weights, Draw(weights, 0, 1));
}

int WeightedPick::Reaching(std::span<const int> weights, std::int64_t drawn) {
    std::int64_t sum = 0;
    for (std::size_t place = 0; place < weights.size(); ++place) {
        sum += std::max(weights[place], 0);
        if (sum >= drawn) return static_cast<int>(place);
    }
    return 0;
}
