/*
 * Checks and takes diamonds. Pay goes through Afford, which sends a player who is short to the
 * shop, or shows a hint when the shop is off.
 */
#include "ui/DiamondPurchase.h"

#include "engine/scene/Pointer.h"
#include "player/PlayerDataComponent.h"
#include "player/fronts/ShopFront.h"
#include "services/remote/FirebaseExtension.h"
#include "ui/GameUIComponent.h"
#include "ui/UIExtension.h"

bool DiamondPurchase::Afford(int price, const Action<>& led) {
    if (GameManager::PlayerData->GetDiamondNum() >= price) return true;
    GameManager::PlayerData->RecordMessageForFirstDiamondNotEnough();
    if (ShopFront::Get().IsOn()) {
        GameManager::UI->JumpToShopIAPTab(Always([led](UIForm&) { led(); }), false);
    } else {
        // No screen opens here, so `led` does not run.
        UIExtension::ShowWeakHint("WeakHint.DiamondsAreShort");
    }
    return false;
}

bool DiamondPurchase::Pay(int price, const std::string& source) {
    if (price <= 0) return true;
    // The order matters: a finger that taps on stops here before Afford could open the shop, and
    // the spend is recorded only after UseDiamond has succeeded.
    if (Pointer::IsTappingOn() || !Afford(price) || !GameManager::PlayerData->UseDiamond(price))
        return false;
    FirebaseExtension::RecordDiaSpend(source, price);
    return true;
}
