// Turns the weights of a generator's outputs into the order in which it gives them: each as often
// as its weight says, spread evenly, and still a surprise.
//
//   BalancedCycleGenerator::Generate({5, 3, 2});     e.g. 1 3 1 2 1   2 1 3 2 1
//
// The rarest thing of a generator stands last in its list. It comes once in each part of the order;
// the parts are equally long, or differ by one.
#pragma once

#include <vector>

namespace BalancedCycleGenerator {
// Item numbers from 1 on; item k occurs allocations[k - 1] times. Fails with std::invalid_argument
// when there is nothing to give or a count is below 0.
std::vector<int> Generate(const std::vector<int>& allocations);
}  // namespace BalancedCycleGenerator
