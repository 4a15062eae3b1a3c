/*
 * Fills the shop's shelves from the player's records and the data tables, and sells their fixed
 * goods. A spawned shelf starts its clock, hooks its own renewal to the clock's end and fills its
 * slots; when the time is up, the same steps run again. One class serves both the daily props and
 * the hot sales, and isArea1 picks the clock, the goods and whether the refresh buttons are set
 * up. A refresh or fixed good bought with diamonds is paid first, then counted, and only then
 * shown anew, because prices come from those counts.
 */
#include "offers/shop/ShopShelfUnits.h"

#include <algorithm>

#include "ads/limits/AdsStateManager.h"
#include "engine/draw/Text.h"
#include "engine/scene/SceneObject.h"
#include "framework/steps/HandOver.h"
#include "offers/shop/MergeShopItemSlot.h"
#include "offers/shop/MergeShopMenu.h"
#include "player/PlayerDataComponent.h"
#include "services/remote/FirebaseComponent.h"
#include "services/remote/FirebaseExtension.h"
#include "tables/DataTableComponent.h"
#include "tables/items/DTShopNormalBar.h"
#include "tables/items/DTShopRandomGoods.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/countdown/ClockBar.h"
#include "ui/widgets/countdown/CountdownTimer.h"

FIELDS_OF(ShopShelf, clockBar)
FIELDS_OF_AFTER(MergeShopDailyPropUnit, ShopShelf, m_MergeShopItemSlots, isArea1, rowHeight,
                refreshWithAdsButton | MayBeMissing, refreshWithDiaButton | MayBeMissing,
                refreshWithDiaPriceText | MayBeMissing, emptyNote | MayBeMissing)
FIELDS_OF_AFTER(MergeShopNormalBar, ShopShelf, zoneID, m_MergeShopNormalBarUnitList)

namespace {
constexpr int GiftSlot = 0, BoostSlot = 2;
constexpr int FirstSlotAlsoSold = 3, LastSlotAlsoSold = 4;  // for diamonds when there are no ads
constexpr int BoostsForAnAd = 30;
constexpr int RefreshPriceStep = 10, RefreshPriceSteps = 9;

PlayerDataComponent& Player() {
    return *GameManager::PlayerData;
}

// Gives 0 for a slot beyond the end of the list, which FindHotSale turns into null without asking
// the table.
int PropAt(const std::vector<int>& goods, int slot) {
    return slot < std::ssize(goods) ? goods[slot] : 0;
}

const ShopRandomGoodsData* FindHotSale(int propId) {
    const auto* table = TableOf<DTShopRandomGoods>();
    return table && propId != 0 ? table->GetRandomGoodsData(propId) : nullptr;
}
}  // namespace

// ---- Every shelf

void ShopShelf::OnSpawn() {
    GetObject().SetActive(true);
    Renew();
}

// Each run starts the next countdown and hooks itself to its end, so a shelf that stays open goes
// on renewing itself.
void ShopShelf::Renew() {
    StartClock();
    clockBar->timer->CountdownOver.Add(On(this, &ShopShelf::Renew));
    Fill();
}

void ShopShelf::StartClock() {
    clockBar->StartCountdownTillDayEnd();
}

void ShopShelf::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    clockBar->OnUpdate(elapseSeconds, realElapseSeconds);
}

void ShopShelf::OnUnspawn() {
    clockBar->OnReset();
}

// ---- Daily props and hot sales

int MergeShopDailyPropUnit::RefreshPrice(int refreshesSoFar) {
    // Rises by 10 with each refresh and stops at 90: after none it is 10, after three 40, after
    // eight or more 90.
    return RefreshPriceStep * (std::clamp(refreshesSoFar, 0, RefreshPriceSteps - 1) + 1);
}

void MergeShopDailyPropUnit::OnSpawn() {
    ShopShelf::OnSpawn();
    if (isArea1) return;
    refreshWithDiaButton->OnInit(On(this, &MergeShopDailyPropUnit::RefreshWithDiamonds));
    refreshWithAdsButton->OnInit(On(this, &MergeShopDailyPropUnit::RefreshWithAd));
}

void MergeShopDailyPropUnit::StartClock() {
    if (isArea1) {
        ShopShelf::StartClock();
    } else {
        clockBar->StartCountdownTill_0_6_12_18();
    }
}

void MergeShopDailyPropUnit::Fill() {
    if (isArea1) {
        FillDailyProps();
    } else {
        FillHotSales();
    }
}

void MergeShopDailyPropUnit::FillDailyProps() {
    const std::vector<int> goods = Player().GetDailyPropArea1IDArray();
    const bool hasAds = AdsStateManager::AllowShopArea1BuyWithAds();
    for (int i = 0; i < std::ssize(m_MergeShopItemSlots); ++i) {
        MergeShopItemSlot& slot = *m_MergeShopItemSlots[i];
        const MergeItemData item = i == BoostSlot
                                       ? MergeItemData::AccelerateItemData(BoostsForAnAd)
                                       : MergeItemData::FromSinglePropID(PropAt(goods, i));
        // With ads, slot 0 is free and the others are for an ad. Without them, slot 0 stays free,
        // slots 3 and 4 look up their row among the hot sales, and the rest get null.
        if (i == GiftSlot || hasAds) {
            slot.InitWithNonIAP(1, i, item,
                                i == GiftSlot ? ShopPriceType::Free : ShopPriceType::Ad);
        } else {
            const bool isSold = i >= FirstSlotAlsoSold && i <= LastSlotAlsoSold;
            slot.InitWithShopRandomGoodsData(1, isSold ? FindHotSale(item.itemID) : nullptr, i);
        }
    }
    MakeRoomForTwoRows(hasAds);
    if (MergeShopMenu* shop = MergeShopMenu::Find()) shop->RefreshFreePropRedPoint();
}

void MergeShopDailyPropUnit::MakeRoomForTwoRows(bool on) {
    // Only a change moves the height, so a repeated fill does not shrink the shelf twice. It
    // starts with two rows: with a rowHeight of 200, calls with false, false, true give -200, 0,
    // +200.
    if (std::exchange(hasTwoRows, on) != on)
        GetTransform().SetHeight(GetTransform().GetHeight() + (on ? rowHeight : -rowHeight));
}

void MergeShopDailyPropUnit::FillHotSales() {
    const std::vector<int> goods = Player().GetDailyPropArea2IDArray();
    for (int i = 0; i < std::ssize(m_MergeShopItemSlots); ++i)
        m_MergeShopItemSlots[i]->InitWithShopRandomGoodsData(2, FindHotSale(PropAt(goods, i)), i);
    // Nobody pays for new goods where there are none to draw.
    const bool isEmpty = std::ranges::none_of(goods, FindHotSale);
    // An empty list counts as nothing to sell, as does one whose ids have no row in the table.
    if (emptyNote) emptyNote->SetActive(isEmpty);
    MakeRoomForTwoRows(!isEmpty);
    refreshWithDiaButton->GetObject().SetActive(!isEmpty);
    refreshWithAdsButton->GetObject().SetActive(
        !isEmpty && RVManager::CheckRVRestTimeAvailable(RVType::RefreshHotSale));
    refreshWithDiaPriceText->SetText(
        std::to_string(RefreshPrice(Player().GetManualRefreshArea2Times())));
}

void MergeShopDailyPropUnit::RefreshWithDiamonds() {
    if (!PayInShop(RefreshPrice(Player().GetManualRefreshArea2Times()), "Refresh_HotSales")) return;
    // Counted before the new draw, since FillHotSales shows the price of the next refresh: the
    // first costs 10, and the label then says 20.
    Player().AddManualRefreshArea2Times();
    DrawNewGoods("Shop_Diamond_Refresh_HotSales");
}

void MergeShopDailyPropUnit::RefreshWithAd() {
    // An ad draws new goods without raising the refresh count, so it does not make the next
    // diamond refresh dearer.
    ad.Show("RefreshPropArea2", RVType::RefreshHotSale, *refreshWithAdsButton,
            On(this, [this] { DrawNewGoods("Shop_Ad_Refresh_HotSales"); }));
}

void MergeShopDailyPropUnit::DrawNewGoods(const std::string& analyticsEvent) {
    Player().ManualRefreshArea2PropIDArray();
    FillHotSales();
    GameManager::Firebase->RecordMessageByEvent(analyticsEvent);
}

// ---- Fixed goods

void MergeShopNormalBarUnit::InitWithNonIAP(const ShopNormalBarData* row) {
    // Refresh and the click read this row unchecked, so they must not run after a null one.
    normalBarDataCache = row;
    if (!row || row->RewardItemDataList().empty()) return GetObject().SetActive(false);
    ShowGood(row->RewardItemDataList().front());
    buyWithDiaButton->OnInit(On(this, &MergeShopNormalBarUnit::OnDiamondButtonClick));
    Refresh();
}

void MergeShopNormalBarUnit::Refresh() {
    const ShopNormalBarData& row = *normalBarDataCache;
    const int bought = Player().GetNormalBarBuyTimes(row.id);
    // A limit of 0 or less means no limit. With a limit of 5 and 3 bought, 2 are left, and the
    // price is the one for the next purchase.
    ShowStock(row.limitBuyNum > 0 ? std::optional(row.limitBuyNum - bought) : std::nullopt,
              row.GetPrice(bought));
}

void MergeShopNormalBarUnit::OnDiamondButtonClick() {
    const ShopNormalBarData& row = *normalBarDataCache;
    const int price = row.GetPrice(Player().GetNormalBarBuyTimes(row.id));
    // The stock is tested first, so a click on a sold-out good spends nothing.
    if (IsSoldOut() || !PayInShop(price, "Buy_NormalBar")) return;
    HandOver(Good(), "ShopBuy_Dia");
    Player().AddNormalBarBuyTimes(row.id);
    FirebaseExtension::RecordNormalBarBuy(row.id, price);
    Refresh();
}

void MergeShopNormalBar::Fill() {
    std::vector<const ShopNormalBarData*> rows;
    if (const auto* table = TableOf<DTShopNormalBar>()) rows = table->GetAllDataRowOfZoneID(zoneID);
    // Matches rows to units: missing rows become null, which hides the unit, and surplus rows are
    // dropped. Three units with two rows hide the third.
    rows.resize(m_MergeShopNormalBarUnitList.size());
    for (size_t i = 0; i < rows.size(); ++i)
        m_MergeShopNormalBarUnitList[i]->InitWithNonIAP(rows[i]);
}
