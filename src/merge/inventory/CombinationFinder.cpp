/*
 * Searches depth first through items sorted by value, choosing indexes in ascending order so that
 * each set comes up once. FindTopK checks the input, sorts the items and builds running sums;
 * Search::Choose then uses these sums to drop branches that cannot beat the worst result kept. The
 * results are ordered only at the end.
 */
#include "merge/inventory/CombinationFinder.h"

#include <cmath>
#include <limits>
#include <stdexcept>

namespace {
// Goes through all combinations in the order of their values. Once enough were found, it skips
// those that cannot come nearer.
struct Search {
    struct Item {
        int id;
        double value;
    };
    std::vector<Item> items;   // by value, then by id
    std::vector<double> sums;  // of so many first items
    std::size_t chooseCount;
    double target;
    std::size_t topK;
    const CombinationFilter* filter;

    std::vector<int> chosen;
    std::vector<CombinationResult> results;
    // Stays infinite until `topK` results are kept, so that no branch is dropped for its distance
    // before then.
    double worstDistance = std::numeric_limits<double>::infinity();

    void Choose(std::size_t start, double sum) {
        const std::size_t remaining = chooseCount - chosen.size();
        if (remaining == 0) return TryAdd(sum);
        // Stops when too few items are left, or when even the best sum is no nearer than the worst
        // result; TryAdd would turn down an equal distance as well.
        if (items.size() - start < remaining ||
            LeastDistance(start, remaining, sum) >= worstDistance)
            return;
        for (std::size_t i = start; i + remaining <= items.size(); ++i) {
            chosen.push_back(items[i].id);
            Choose(i + 1, sum + items[i].value);
            chosen.pop_back();
        }
    }

    // The next items give the smallest sum and the last ones the largest. For values 1 to 4, start
    // 1 and two to choose, these are 5 and 7: a target of 9 is at least 2 away, a target of 5
    // possibly 0.
    double LeastDistance(std::size_t start, std::size_t remaining, double sum) const {
        const double smallest = sum + sums[start + remaining] - sums[start];
        const double largest = sum + sums.back() - sums[items.size() - remaining];
        return std::max({smallest - target, target - largest, 0.0});
    }

    void TryAdd(double sum) {
        // The filter gets the ids in order of value; only the stored copy is sorted by id.
        if (filter && !filter->Accepts(chosen)) return;
        CombinationResult found{chosen, sum, std::abs(sum - target)};
        if (found.Distance >= worstDistance) return;
        std::ranges::sort(found.Ids);
        if (results.size() < topK) {
            results.push_back(std::move(found));
        } else {
            *Worst() = std::move(found);
        }
        if (results.size() == topK) worstDistance = Worst()->Distance;
    }
    std::vector<CombinationResult>::iterator Worst() {
        return std::ranges::max_element(results, {}, &CombinationResult::Distance);
    }
};
}  // namespace

std::vector<CombinationResult> CombinationFinder::FindTopK(const SlotMap<int, float>& values,
                                                           int chooseCount, float target, int topK,
                                                           const CombinationFilter* filter) {
    // Choosing 0 is allowed and yields the empty set with sum 0, if the filter accepts it.
    if (chooseCount < 0 || chooseCount > std::ssize(values)) throw std::out_of_range("chooseCount");
    if (topK < 1) return {};
    Search search{{},
                  {0},
                  static_cast<std::size_t>(chooseCount),
                  target,
                  static_cast<std::size_t>(topK),
                  filter,
                  {},
                  {}};
    for (auto& [id, value] : values) {
        // A NaN would also break the strict order that the sort below relies on.
        if (!std::isfinite(value))
            throw std::invalid_argument("dictionary: 字典中的 Value 不能是 NaN 或无穷大。");
        search.items.push_back({id, value});
    }
    std::ranges::sort(search.items, [](const Search::Item& a, const Search::Item& b) {
        return std::tie(a.value, a.id) < std::tie(b.value, b.id);
    });
    for (auto& item : search.items) search.sums.push_back(search.sums.back() + item.value);
    search.Choose(0, 0);
    std::ranges::stable_sort(search.results, [](const auto& a, const auto& b) {
        return std::tie(a.Distance, a.Sum) < std::tie(b.Distance, b.Sum);
    });
    // A member of a local object would be copied without the explicit move.
    return std::move(search.results);
}
