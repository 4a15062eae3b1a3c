/*
 * Sells today's shop props from the route page and leads to the shop itself. PriceOf and Buy both
 * go through OfferOf, so the price shown and the purchase follow the same rules. Buy looks the
 * offer up again at the tap, because the stock may have changed since the price was shown.
 */
#include "merge/ui/routes/page/HotSales.h"

#include "player/PlayerDataComponent.h"
#include "player/fronts/ShopFront.h"
#include "rewards/RewardManager.h"
#include "services/remote/FirebaseComponent.h"
#include "tables/DataTableComponent.h"
#include "tables/items/DTShopRandomGoods.h"
#include "ui/DiamondPurchase.h"
#include "ui/GameUIComponent.h"
#include "ui/forms/MeetAs.h"

namespace {
constexpr const char* Shop = "MergeShopMenu";
// The number under which purchases are recorded; the slots recorded with it are indices into
// GetDailyPropArea2IDArray.
constexpr int ShopArea = 2;

struct Offer {
    int slot, price;
};

// The draw may have given a prop several places, each with a stock of its own.
std::optional<Offer> OfferOf(int propId) {
    PlayerDataComponent& player = *GameManager::PlayerData;
    const auto* goods = TableOf<DTShopRandomGoods>();
    const ShopRandomGoodsData* row = goods ? goods->GetRandomGoodsData(propId) : nullptr;
    if (!row || !player.ShowShopEntrance()) return {};
    const std::vector<int> today = player.GetDailyPropArea2IDArray();
    // Takes the first place with stock left. If a prop is in slots 1 and 4 with a dailyBuyNum of
    // 3, and slot 1 has been bought 3 times, the offer is slot 4.
    for (int slot = 0; slot < std::ssize(today); ++slot)
        if (today[slot] == propId && player.GetDailyPropArea2BuyTimes(slot) < row->dailyBuyNum)
            return Offer{slot, row->DiamondPrice()};
    return {};
}
}  // namespace

std::optional<int> HotSales::PriceOf(int propId) {
    const auto offer = OfferOf(propId);
    return offer ? std::optional(offer->price) : std::nullopt;
}

void HotSales::Buy(int propId, const Action<>& left) {
    const auto offer = OfferOf(propId);
    // The order matters: payment is tried once the player is known to afford it, and the reward
    // and the record below follow a successful payment.
    if (!offer || !DiamondPurchase::Afford(offer->price, left) ||
        !DiamondPurchase::Pay(offer->price, "Buy_HotSales"))
        return;
    RewardManager& rewards = RewardManager::Instance();
    rewards.AddNeedGetReward(MergeItemData::FromSinglePropID(propId), "ShopBuy_Dia");
    rewards.ShowNeedGetRewards(RewardPanelType::ShopRewardPanel);
    GameManager::PlayerData->RecordDailyPropBuy(ShopArea, offer->slot);
    GameManager::Firebase->RecordMessageByEvent("Shop_Buy_HotSales",
                                                {{"DiamondNum", offer->price}});
}

bool HotSales::ShopExists() {
    return ShopFront::Get().IsOn();
}

void HotSales::GoToShop(const Action<>& left) {
    GameManager::UI->ShowUIFormWithGlobalMask(Shop, Always([left](UIForm& form) {
                                                  // The caller's page is told to leave before the shop
                                                  // switches to its hot sales.
                                                  left();
                                                  if (auto* shop = MeetAs<IHotSalesShop>(form))
                                                      shop->ExternalChangeToHotSales();
                                              }));
}
