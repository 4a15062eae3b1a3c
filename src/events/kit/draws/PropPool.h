// What is in an event's box of props: a table's cell "101|30;102|10", each prop with its weight. A
// draw prefers props that lead toward what the current orders lack.
#pragma once

#include <string_view>
#include <vector>

#include "tables/reading/Cells.h"

namespace PropPool {
// Entries that are not two numbers above 0 are left out.
WeightedIds Read(std::string_view pool);
// `count` props, each drawn from the whole. When no prop helps an order, all chains that the player
// has met can come.
std::vector<int> Draw(std::string_view pool, int count);
}  // namespace PropPool
