/*
 * Chooses which props can be sold to this player and at which diamond price. Both lookups pass
 * over rows that are switched off.
 */
#include "tables/items/DTShopRandomGoods.h"

#include "tables/fronts/KnownProps.h"
#include "tables/fronts/TableChoices.h"
#include "tables/items/MergeItemDataType.h"

int ShopRandomGoodsData::DiamondPrice() const {
    return TableChoices::Get().UseDiaBuyPropABTestColumns() ? diamondPrice_ABTest : diamondPrice;
}

std::vector<const ShopRandomGoodsData*> DTShopRandomGoods::GetAllAvailableRandomGoodsData() const {
    std::vector<const ShopRandomGoodsData*> available;
    // The player's history is asked only for rows that need an unlock.
    for (auto& row : ShopRandomGoods)
        if (row.discard != 1 && row.itemType == static_cast<int>(MergeItemDataType::MergeProp) &&
            (row.needUnlock == 0 || KnownProps::Get().CheckPropHasGenerated(row.id)))
            available.push_back(&row);
    return available;
}

// Unlike the list above, this checks neither the item type nor the unlock, so a prop still locked
// can be found.
const ShopRandomGoodsData* DTShopRandomGoods::GetRandomGoodsData(int propID) const {
    return index.Find(
        ShopRandomGoods, propID, [](const ShopRandomGoodsData& row) { return row.id; },
        [](const ShopRandomGoodsData& row) { return row.discard != 1; });
}
