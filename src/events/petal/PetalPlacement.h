// Where the petals of a round go. A petal is a mark on one of the first two things that an order
// asks for, kept as the order's id: positive for the first target, negative for the second.
#pragma once

#include <cstdlib>
#include <vector>

#include "engine/base/SlotMap.h"

#include "tables/items/MergeItemData.h"

namespace PetalPlacement {
using Holdings = SlotMap<int, int>;  // how many the player has, by prop id

struct Order {
    int id = 0;
    std::vector<MergeItemData> targets, rewards;
};

constexpr int MarkOf(int orderId, int targetIndex) {
    return targetIndex == 0 ? orderId : -orderId;
}
constexpr int TargetIndexOf(int mark) {
    return mark < 0 ? 1 : 0;
}

// The player has what a marked target asks for; false when the order has no such target.
bool IsMet(const std::vector<MergeItemData>& targets, int targetIndex, const Holdings& holdings);

// Up to `count` marks on targets that are not met, the orders that pay least first.
std::vector<int> Choose(std::vector<Order> orders, const Holdings& holdings, int count);
}  // namespace PetalPlacement
