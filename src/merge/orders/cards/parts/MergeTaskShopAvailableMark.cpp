/*
 * Shows a mark while a prop, or a material of its recipe, has a price in HotSales, and scales it
 * in or out when that changes. Init starts from the released state, listens for the shop's daily
 * change and shows the present state at once; Release ends the listening and hides the mark.
 */
#include "merge/orders/cards/parts/MergeTaskShopAvailableMark.h"

#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "framework/events/EventComponent.h"
#include "merge/ui/routes/page/HotSales.h"
#include "player/PlayerDataComponent.h"
#include "tables/DataTableComponent.h"
#include "tables/cooking/DTMergeLevelGoodsCooking.h"

bool MergeTaskShopAvailableMark::IsOnOffer(int propID) {
    const auto* recipes = TableOf<DTMergeLevelGoodsCooking>();
    const auto* recipe = recipes ? recipes->GetDataRowFromProductID(propID) : nullptr;
    const auto isSold = [](int id) { return HotSales::PriceOf(id).has_value(); };
    return isSold(propID) || (recipe && std::ranges::any_of(recipe->MaterialIDList(), isSold));
}

void MergeTaskShopAvailableMark::Init(int propID) {
    Release();
    // Without the shop entrance the mark stays hidden and listens to nothing.
    if (!GameManager::PlayerData->ShowShopEntrance()) return;
    GameManager::Event->Subscribe<CommonEventArgs>(
        On(watching, [this, propID](const CommonEventArgs& event) {
            if (event.Type == CommonEventType::MergeShopDailyAvailablePropChange)
                Show(IsOnOffer(propID));
        }));
    Show(IsOnOffer(propID));
}

void MergeTaskShopAvailableMark::Show(bool isAvailable) {
    // After Release the state is false, so a first Show(false) returns here and the hidden mark
    // does not flash up just to shrink.
    if (std::exchange(isAvailableInShop, isAvailable) == isAvailable) return;
    constexpr float Small = 0.2f;
    Motion::Kill(*this);
    GetObject().SetActive(true);
    GetTransform().SetScale(isAvailable ? Small : 1);
    Motion::Scale(*this, isAvailable ? 1 : Small, 0.2f).OnComplete(On(this, [this] {
        // The object has to stay active while it shrinks, so it is turned off only at the end.
        GetObject().SetActive(isAvailableInShop);
    }));
}

void MergeTaskShopAvailableMark::Release() {
    watching.Retire();
    isAvailableInShop = false;
    Motion::Kill(*this);
    GetObject().SetActive(false);
}
