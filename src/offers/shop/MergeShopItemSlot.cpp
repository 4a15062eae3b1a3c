/*
 * Runs one slot of the shop. An Init method stores the area, the slot number, the way of paying
 * and the limit, then Show wires the buttons and Refresh draws the state. A purchase hands over
 * the good and is counted by RecordBuy, which writes to the player's data and redraws from it. The
 * slot itself keeps no count, so what it shows follows that data, and an Init method has to run
 * before a refresh or a purchase means anything.
 */
#include "offers/shop/MergeShopItemSlot.h"

#include <set>

#include "engine/base/Format.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "framework/steps/HandOver.h"
#include "merge/inventory/Production.h"
#include "merge/orders/MergeTaskComponent.h"
#include "merge/orders/MergeTaskData.h"
#include "offers/shop/MergeShopMenu.h"
#include "player/PlayerDataComponent.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/OrderBehaviours.h"
#include "services/remote/FirebaseComponent.h"
#include "tables/cooking/DTMergeLevelGoodsCooking.h"
#include "tables/items/DTShopRandomGoods.h"
#include "ui/buttons/DelayButton.h"

FIELDS_OF_AFTER(MergeShopItemSlot, ShopStall, buyFreeButton, buyWithAdsButton, usefulMark)

namespace {
constexpr int DailyArea = 1;
constexpr float SmallMark = 0.2f, MarkSeconds = 0.1f;
// Each good has its own limit of one a day, so the ads for them are not counted.
constexpr RVType UncountedAd = RVType::AdsActivity;
// The key of the ad for a slot's good, and the event that reports it, if there is one.
struct AdNames {
    std::string key, event;
};
// Area 1 counts its slots from 1, hence the empty entry at index 0: slot 3 gives
// "ShopBuyProp_Generator" and "Shop_Ad_For_Generator", while slots 0 and 6 fall through to the
// plain key. In area 2, slots below 3 share one pair of names. An empty event means that nothing
// is reported.
AdNames AdNamesOf(int area, int slot) {
    constexpr const char* DailyGoods[] = {"",          "EnergyChest", "CookingBoost",
                                          "Generator", "Equipment",   "Diamond"};
    constexpr int HotSalesArea = 2, NamedHotSales = 3;
    if (area == DailyArea && slot >= 1 && slot < std::ssize(DailyGoods))
        return {Format("ShopBuyProp_{0}", DailyGoods[slot]),
                Format("Shop_Ad_For_{0}", DailyGoods[slot])};
    if (area == HotSalesArea && slot < NamedHotSales)
        return {"ShopBuyProp_HotSales", "Shop_Buy_HotSales"};
    return {"ShopBuyProp", ""};
}

// What the orders ask for, and what their dishes are cooked from.
std::set<int> UsefulProps() {
    std::vector<int> orders = GameManager::MergeTask->GetCurrentMergeTaskIds();
    // Behaviours can add orders that are not among the current ones. An added id goes through the
    // same row lookup as a real one.
    for (auto* pretended :
         CustomContentBehaviourCollection::Instance().GetBehaviourSet<MergeTaskBehaviour>())
        if (pretended->Active() && pretended->AffectMergeShopItemSlotUsefulMark())
            orders.push_back(pretended->GetFakeTaskID());
    std::set<int> props;
    for (const int id : orders) {
        const MergeTaskData* order = GameManager::MergeTask->GetRow(id);
        // An id without a row is skipped, so one unknown order does not lose the marks of the
        // others.
        if (!order) continue;
        for (const MergeItemData& wanted : order->RecipeItemDataList()) {
            props.insert(wanted.itemID);
            const MergePropData* prop = Production::FindProp(wanted.itemID);
            if (!prop || !Production::IsCooked(*prop)) continue;
            // Goes one level deep: the materials of a cooked dish are added, but not what those
            // materials are made from. The set absorbs props that several orders share.
            if (const auto* recipe = Production::FindRecipe(wanted.itemID))
                for (const int material : recipe->MaterialIDList()) props.insert(material);
        }
    }
    return props;
}
}  // namespace

void MergeShopItemSlot::InitWithNonIAP(int area, int slot, const MergeItemData& item,
                                       ShopPriceType priceType) {
    // Returns before anything is stored, so a hidden slot keeps the values of its earlier good.
    if (item.itemID == 0) return GetObject().SetActive(false);
    areaCache = area;
    slotCache = slot;
    priceTypeCache = priceType;
    // No price is stored for this kind of good. Refresh reads priceValueCache only when the good
    // costs diamonds.
    limit = 1;
    Show(item);
}

void MergeShopItemSlot::InitWithShopRandomGoodsData(int area, const ShopRandomGoodsData* row,
                                                    int slot) {
    if (!row) return GetObject().SetActive(false);
    areaCache = area;
    slotCache = slot;
    priceTypeCache = ShopPriceType::Diamonds;
    priceValueCache = row->DiamondPrice();
    limit = row->dailyBuyNum;
    Show(MergeItemData::FromSinglePropID(row->goodsID));
}

// All three buttons are wired whatever the way of paying; Refresh decides which can be seen.
void MergeShopItemSlot::Show(const MergeItemData& item) {
    ShowGood(item);
    buyFreeButton->OnInit(On(this, &MergeShopItemSlot::TakeFreeGood));
    buyWithAdsButton->OnInit(On(this, &MergeShopItemSlot::BuyWithAd));
    buyWithDiaButton->OnInit(On(this, &MergeShopItemSlot::BuyWithDiamonds));
    Refresh();
}

void MergeShopItemSlot::Refresh() {
    PlayerDataComponent& player = *GameManager::PlayerData;
    // Any area other than 1 is looked up in the counter of area 2.
    const int bought = areaCache == DailyArea ? player.GetDailyPropArea1BuyTimes(slotCache)
                                              : player.GetDailyPropArea2BuyTimes(slotCache);
    const bool costsDiamonds = priceTypeCache == ShopPriceType::Diamonds;
    // With a limit of 3 and 1 bought, 2 are left. Without a diamond price the stall is told so by
    // nullopt rather than by 0.
    ShowStock(limit - bought, costsDiamonds ? std::optional(priceValueCache) : std::nullopt);
    buyFreeButton->GetObject().SetActive(priceTypeCache == ShopPriceType::Free && !IsSoldOut());
    buyWithAdsButton->GetObject().SetActive(priceTypeCache == ShopPriceType::Ad && !IsSoldOut());
    ShowUsefulMark(costsDiamonds && UsefulProps().contains(Good().itemID));
}

void MergeShopItemSlot::ShowUsefulMark(bool isUseful) {
    // Refresh runs after each counted purchase, so an unchanged state must end here or the mark
    // would animate again. A new slot whose good is not useful also ends here and leaves the mark
    // as the scene has it.
    if (std::exchange(usefulArea2Prop, isUseful) == isUseful) return;
    usefulMark->SetActive(true);
    Transform& mark = usefulMark->GetTransform();
    // Starts from the opposite size: 0.2 growing to 1 when the mark appears, 1 shrinking to 0.2
    // when it goes.
    mark.SetScale(isUseful ? SmallMark : 1);
    Motion::Scale(mark, isUseful ? 1 : SmallMark, MarkSeconds).OnComplete(On(this, [this] {
        // Reads the member and not the parameter, so a change during the animation still leaves
        // the mark in its latest state.
        usefulMark->SetActive(usefulArea2Prop);
    }));
}

void MergeShopItemSlot::TakeFreeGood() {
    // The tutorial also calls this method when its step finishes, without a tap on the button, so
    // the checks cannot be left to the button's visibility.
    if (priceTypeCache != ShopPriceType::Free || IsSoldOut()) return;
    HandOver(Good(), "ShopBuy_Free");
    RecordBuy();
    GameManager::Firebase->RecordMessageByEvent("Shop_DailyGift_Claim");
    // Comes after RecordBuy because the red point is worked out from the player's data.
    if (MergeShopMenu* shop = MergeShopMenu::Find()) shop->RefreshFreePropRedPoint();
}

void MergeShopItemSlot::BuyWithDiamonds() {
    // The order matters: a sold-out good must not reach the payment, and without payment nothing
    // is handed over or counted.
    if (IsSoldOut() || !PayInShop(priceValueCache, "Buy_HotSales")) return;
    HandOver(Good(), "ShopBuy_Dia");
    GameManager::Firebase->RecordMessageByEvent("Shop_Buy_HotSales",
                                                {{"DiamondNum", priceValueCache}});
    RecordBuy();
}

void MergeShopItemSlot::BuyWithAd() {
    if (IsSoldOut()) return;
    const AdNames names = AdNamesOf(areaCache, slotCache);
    // The day may end while the ad plays: the player gets what the slot showed, and the new day's
    // good is still to be had.
    ad.Show(names.key, UncountedAd, *buyWithAdsButton,
            On(this, [this, event = names.event, item = Good()] {
                HandOver(item, "ShopBuy_Ads");
                // When the ad began on an earlier day, the good is handed over but neither counted
                // nor redrawn here.
                if (ad.BeganToday()) RecordBuy();
                if (!event.empty()) GameManager::Firebase->RecordMessageByEvent(event);
            }));
}

void MergeShopItemSlot::RecordBuy() {
    // Has to be written before Refresh, which reads the count back.
    GameManager::PlayerData->RecordDailyPropBuy(areaCache, slotCache);
    Refresh();
}
