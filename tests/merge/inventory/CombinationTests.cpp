/*
 * Checks FindTopK, which picks exactly so many ids from a map of values and returns the picks
 * whose sums lie nearest to a target. Small cases worked by hand fix the order, the filter and the
 * refusals. Random ones are then compared with a plain try of every subset.
 */
#include <gtest/gtest.h>

#include <bit>
#include <cmath>
#include <random>

#include "merge/inventory/CombinationFinder.h"

namespace {
using Ids = std::vector<int>;

std::vector<Ids> IdsOf(const std::vector<CombinationResult>& results) {
    std::vector<Ids> ids;
    for (auto& result : results) ids.push_back(result.Ids);
    return ids;
}

struct Without : CombinationFilter {
    explicit Without(int id) : id(id) {}
    bool Accepts(const Ids& ids) const override { return std::ranges::find(ids, id) == ids.end(); }
    int id;
};
}  // namespace

TEST(Combinations, TheNearestComeFirstAndOfEqualOnesTheFirstFound) {
    const SlotMap<int, float> values{{1, 1}, {2, 2}, {3, 3}, {4, 4}};
    // 1+4 and 2+3 both hit 5, so the one found first leads.
    EXPECT_EQ(IdsOf(CombinationFinder::FindTopK(values, 2, 5, 2)),
              (std::vector<Ids>{{1, 4}, {2, 3}}));
    // Five are asked for, but only one choice of four exists.
    EXPECT_EQ(IdsOf(CombinationFinder::FindTopK(values, 4, 0, 5)),
              (std::vector<Ids>{{1, 2, 3, 4}}));
    EXPECT_EQ(IdsOf(CombinationFinder::FindTopK(values, 0, 5, 5)), (std::vector<Ids>{{}}));
    const Without four(4);
    // 3+4 would be nearest to 9, but the filter refuses it, which leaves 2+3.
    EXPECT_EQ(IdsOf(CombinationFinder::FindTopK(values, 2, 9, 1, &four)),
              (std::vector<Ids>{{2, 3}}));
    EXPECT_TRUE(CombinationFinder::FindTopK(values, 4, 9, 1, &four).empty());
}

TEST(Combinations, RefusesWhatCannotBeChosen) {
    const SlotMap<int, float> broken{{1, 1}, {2, NAN}};
    // The count is checked before the values, so the NAN does not matter yet.
    EXPECT_THROW(CombinationFinder::FindTopK(broken, 3, 0, 1), std::out_of_range);
    EXPECT_THROW(CombinationFinder::FindTopK(broken, -1, 0, 1), std::out_of_range);
    EXPECT_THROW(CombinationFinder::FindTopK(broken, 1, 0, 1), std::invalid_argument);
    // With no results wanted, the NAN is not even complained about.
    EXPECT_TRUE(CombinationFinder::FindTopK(broken, 1, 0, 0).empty());
}

// What it skips must never be nearer than what it finds.
TEST(Combinations, AreAsNearAsATryOfAllOfThem) {
    // The fixed seed gives the same rounds on every run.
    std::mt19937 random(7);
    for (int round = 0; round < 200; ++round) {
        SlotMap<int, float> values;
        std::vector<float> each;
        for (int id = 0; id < 10; ++id)
            each.push_back(values[id] = static_cast<float>(random() % 400) / 10 - 5);
        const int count = 1 + static_cast<int>(random() % 4);
        const float target = static_cast<float>(random() % 80);
        std::vector<double> distances;
        // Each of the 1024 bit patterns is one subset of the ten ids.
        for (unsigned chosen = 0; chosen < 1024; ++chosen) {
            if (std::popcount(chosen) != count) continue;
            double sum = 0;
            for (unsigned id = 0; id < 10; ++id) sum += chosen >> id & 1 ? each[id] : 0;
            distances.push_back(std::abs(sum - target));
        }
        std::ranges::sort(distances);
        const auto found = CombinationFinder::FindTopK(values, count, target, 5);
        ASSERT_EQ(found.size(), 5u);
        // Distances are compared, not ids, since equal sums may come in another order.
        for (std::size_t i = 0; i < 5; ++i) EXPECT_NEAR(found[i].Distance, distances[i], 1e-6);
    }
}
