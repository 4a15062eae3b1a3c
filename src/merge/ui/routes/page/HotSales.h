// The props that the board's shop sells today can also be bought where an order asks for them.
#pragma once

#include <optional>

#include "engine/base/Action.h"

// What the route page uses of the shop, MergeShopMenu.
class IHotSalesShop {
public:
    virtual ~IHotSalesShop() = default;
    virtual void ExternalChangeToHotSales() = 0;
};

namespace HotSales {
// In diamonds. None when it is not sold today or sold out, and before the shop has opened.
std::optional<int> PriceOf(int propId);
// A player who lacks the diamonds is led to the shop; `left` runs once that is shown.
void Buy(int propId, const Action<>& left);

bool ShopExists();
void GoToShop(const Action<>& left);
}  // namespace HotSales
