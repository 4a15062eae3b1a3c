// The board's shop. Its goods and what was bought of them are in the player's behaviour record.
#include "map/MapFronts.h"
#include "offers/shop/MergeShopItemSlot.h"
#include "offers/shop/MergeShopMenu.h"
#include "offers/shop/SectionTabs.h"
#include "offers/shop/ShopOfferUnits.h"
#include "offers/shop/ShopShelfUnits.h"
#include "player/fronts/ShopFront.h"
#include "plugins/Feature.h"

void AddShop(Feature& shop) {
    shop.Classes<MergeShopMenu, SectionTabs>();
    shop.Classes<MergeShopDailyPropUnit, MergeShopItemSlot, MergeShopNormalBar,
                 MergeShopNormalBarUnit>();
    shop.Classes<MergeShopDiamondUnit, MergeShopDiamondSlot, MergeShopWelcomePackUnit,
                 MergeShopSeasonalPackUnit>();
    shop.Implements<ShopFront, SwitchedOn<ShopFront>>();
}
