#include "merge/orders/cards/parts/MergeTaskShopAvailableMark.h"

#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "framework/events/EventComponent.h"
#include "player/PlayerDataComponent.h"
#include "tables/DataTableComponent.h"
#include "tables/cooking/DTMergeLevelGoodsCooking.h"
#include "tables/items/DTShopRandomGoods.h"

namespace {
bool CanBeBought(int propID) {
    const auto* goods = TableOf<DTShopRandomGoods>();
    const ShopRandomGoodsData* row = goods ? goods->GetRandomGoodsData(propID) : nullptr;
    if (!row) return false;
    PlayerDataComponent& player = *GameManager::PlayerData;
    const std::vector<int> offers = player.GetDailyPropArea2IDArray();
    for (int slot = 0; slot < std::ssize(offers); ++slot)
        if (offers[slot] == row->id && player.GetDailyPropArea2BuyTimes(slot) < row->dailyBuyNum)
            return true;
    return false;
}
}  // namespace

bool MergeTaskShopAvailableMark::IsOnOffer(int propID) {
    const auto* recipes = TableOf<DTMergeLevelGoodsCooking>();
    const auto* recipe = recipes ? recipes->GetDataRowFromProductID(propID) : nullptr;
    return CanBeBought(propID) ||
           (recipe && std::ranges::any_of(recipe->MaterialIDList(), CanBeBought));
}

void MergeTaskShopAvailableMark::Init(int propID) {
    Release();
    if (!GameManager::PlayerData->ShowShopEntrance()) return;
    GameManager::Event->Subscribe<CommonEventArgs>(
        On(watching, [this, propID](const CommonEventArgs& event) {
            if (event.Type == CommonEventType::MergeShopDailyAvailablePropChange)
                Show(IsOnOffer(propID));
        }));
    Show(IsOnOffer(propID));
}

void MergeTaskShopAvailableMark::Show(bool isAvailable) {
    if (std::exchange(isAvailableInShop, isAvailable) == isAvailable) return;
    constexpr float Small = 0.2f;
    Motion::Kill(*this);
    GetObject().SetActive(true);
    GetTransform().SetScale(isAvailable ? Small : 1);
    Motion::Scale(*this, isAvailable ? 1 : Small, 0.2f).OnComplete(On(this, [this] {
        GetObject().SetActive(isAvailableInShop);
    }));
}

void MergeTaskShopAvailableMark::Release() {
    watching.Retire();
    isAvailableInShop = false;
    Motion::Kill(*this);
    GetObject().SetActive(false);
}
