/*
 * Reads the reward and price cells of a shop row when asked, and finds rows by scanning the table
 * in its order.
 */
#include "tables/items/DTShopNormalBar.h"

#include "tables/items/LazyItems.h"
#include "tables/reading/Cells.h"

std::vector<MergeItemData> ShopNormalBarData::RewardItemDataList() const {
    return ItemsOf(reward);
}

int ShopNormalBarData::GetPrice(int boughtToday) const {
    const auto steps = Cells::Rows(price, 2, {"ShopNormalBarData", id, "price"});
    // Better dear than free.
    if (steps.empty()) return std::numeric_limits<int>::max();
    // The place in the list decides, not the number before the bar: "1|10;2|20" gives 10 at 0
    // bought, 20 at 1 and still 20 at 5.
    const int last = static_cast<int>(steps.size()) - 1;
    return steps[std::clamp(boughtToday, 0, last)][1];
}

const ShopNormalBarData* DTShopNormalBar::GetDataRow(int id) const {
    for (auto& row : shopNormalBarData)
        if (row.id == id) return &row;
    return nullptr;
}

std::vector<const ShopNormalBarData*> DTShopNormalBar::GetAllDataRowOfZoneID(int zone) const {
    std::vector<const ShopNormalBarData*> rows;
    for (auto& row : shopNormalBarData)
        if (row.zoneID == zone) rows.push_back(&row);
    return rows;
}
