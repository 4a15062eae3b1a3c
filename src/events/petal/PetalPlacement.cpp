#include "events/petal/PetalPlacement.h"

#include "tables/DataTableComponent.h"
#include "tables/props/DTMergePropData.h"

namespace {
constexpr int MarkedTargets = 2;

// An ordinary order pays experience and then coins. Coins decide, unless an order pays only one
// thing; the choice is made for all orders at once, so that the comparison is an ordering.
void SortByPay(std::vector<PetalPlacement::Order>& orders) {
    const bool allPayCoins = std::ranges::all_of(
        orders, [](const PetalPlacement::Order& order) { return order.rewards.size() >= 2; });
    const std::size_t compared = allPayCoins ? 1 : 0;
    std::ranges::stable_sort(orders, {}, [=](const PetalPlacement::Order& order) {
        const auto& rewards = order.rewards;
        return compared < rewards.size() ? rewards[compared].itemNum : 0;
    });
}

std::int64_t SaleValue(const MergeItemData& target) {
    const MergePropData* prop = TableOf<DTMergePropData>()->GetDataRow(target.itemID);
    return prop ? std::int64_t{target.itemNum} * prop->SalePrice : 0;
}
}  // namespace

bool PetalPlacement::IsMet(const std::vector<MergeItemData>& targets, int targetIndex,
                           const Holdings& holdings) {
    if (targetIndex >= std::ssize(targets)) return false;
    const int* held = holdings.Find(targets[targetIndex].itemID);
    return held && *held >= targets[targetIndex].itemNum;
}

std::vector<int> PetalPlacement::Choose(std::vector<PetalPlacement::Order> orders,
                                        const Holdings& holdings, int count) {
    SortByPay(orders);
    std::vector<int> marks;
    for (const PetalPlacement::Order& order : orders) {
        const int left = count - static_cast<int>(marks.size());
        if (left <= 0) break;
        const auto& targets = order.targets;
        std::vector<int> open;
        for (int index = 0; index < MarkedTargets && index < std::ssize(targets); ++index)
            if (!IsMet(targets, index, holdings)) open.push_back(index);
        // The last petal goes to the cheaper of two targets.
        if (std::ssize(open) > left) open = {SaleValue(targets[0]) > SaleValue(targets[1]) ? 1 : 0};
        for (int index : open) marks.push_back(MarkOf(order.id, index));
    }
    return marks;
}
