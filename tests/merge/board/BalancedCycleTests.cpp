/*
 * Checks how weights become an order of item numbers, counted from 1, in which an item comes as
 * often as its weight says. The weight of the last item also sets the number of parts the order is
 * spread over. Random weights test the totals and the spacing, small fixed ones the shares, the
 * seams and the refusals.
 */
#include <gtest/gtest.h>

#include <numeric>

#include "engine/base/Chance.h"
#include "merge/board/model/BalancedCycleGenerator.h"

namespace {
using Counts = std::vector<int>;

Counts CountItems(auto begin, auto end, std::size_t kinds) {
    Counts counts(kinds);
    // Item 1 is counted at index 0; an item outside 1 to kinds makes at() throw instead of being
    // miscounted.
    for (auto item = begin; item != end; ++item) ++counts.at(static_cast<std::size_t>(*item - 1));
    return counts;
}

// Whatever the weights, nothing is lost and the last item comes once in each part.
TEST(BalancedCycle, KeepsItsPromisesForAnyWeights) {
    Chance::Seed(7);
    for (int round = 0; round < 2000; ++round) {
        Counts weights(static_cast<std::size_t>(Chance::Range(1, 8)));
        for (int& weight : weights) weight = Chance::Range(0, 30);
        // At least 1, because this weight is the divisor below.
        weights.back() = Chance::Range(1, 12);
        const auto order = BalancedCycleGenerator::Generate(weights);
        ASSERT_EQ(CountItems(order.begin(), order.end(), weights.size()), weights);

        const int last = static_cast<int>(weights.size());
        // With weights {5, 4, 4}, 13 items in 4 parts give a shortest part of 3, so the last item
        // may be at most 8 places from the one before.
        const auto parts = weights.back(), shortest = static_cast<int>(order.size()) / parts;
        int sinceLast = 0;
        for (const int item : order) {
            // Two neighbours lie at most two parts apart.
            ASSERT_LE(++sinceLast, 2 * (shortest + 1));
            if (item == last) sinceLast = 0;
        }
    }
}

TEST(BalancedCycle, GivesEachPartItsShare) {
    // Ten items in two parts of five: one 3 in each half, and four others, among them at least two
    // of the five 1s and one of the three 2s.
    const auto order = BalancedCycleGenerator::Generate({5, 3, 2});
    const auto middle = order.begin() + 5;
    for (const Counts& half :
         {CountItems(order.begin(), middle, 3), CountItems(middle, order.end(), 3)}) {
        EXPECT_EQ(half[2], 1);
        EXPECT_EQ(half[0] + half[1], 4);
        EXPECT_GE(half[0], 2);
        EXPECT_GE(half[1], 1);
    }
}

TEST(BalancedCycle, DoesNotRepeatAtASeamWhereItCanHelpIt) {
    for (int seed = 0; seed < 50; ++seed) {
        Chance::Seed(static_cast<std::uint64_t>(seed));
        // Three parts of two items, with seams after the second and the fourth: 1 2 1 2 1 2
        // passes, 1 2 2 1 1 2 does not.
        const auto order = BalancedCycleGenerator::Generate({3, 3, 0});
        EXPECT_NE(order[1], order[2]);
        EXPECT_NE(order[3], order[4]);
    }
    // A single kind has to repeat, so this is no error.
    EXPECT_EQ(BalancedCycleGenerator::Generate({3}), Counts({1, 1, 1}));
}

TEST(BalancedCycle, RefusesWeightsThatGiveNothing) {
    for (const Counts& weights : {Counts{}, Counts{0, 0}, Counts{1, -1}})
        EXPECT_THROW(BalancedCycleGenerator::Generate(weights), std::invalid_argument);
}
}  // namespace
