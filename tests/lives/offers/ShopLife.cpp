// A visit to the shop: the free gift, a fixed good, and the welcome pack.
#include "offers/shop/MergeShopItemSlot.h"
#include "offers/shop/MergeShopMenu.h"
#include "offers/shop/SectionTabs.h"
#include "offers/shop/ShopOfferUnits.h"
#include "offers/shop/ShopShelfUnits.h"
#include "player/PlayerDataComponent.h"
#include "player/behaviour/PlayerBehaviorModel.h"
#include "tests/harness/Visitor.h"
#include "tests/lives/Life.h"
#include "ui/buttons/DelayButton.h"

namespace {
// BuyBoosts waits for a purchase counted under this row but taps a stall of normalBar102, so the
// two must belong together or the wait never ends well.
constexpr int BoostsRow = 10201;

// Goes on until `isDone`, whatever was broken off.
void Shop(Visitor& visitor, MergeShopMenu::Section section, bool (*isDone)(),
          const std::function<const Component&(MergeShopMenu&)>& button) {
    // The check comes first, so a good already taken costs no visit. A shop that does not open
    // uses up a try as well: tries 0 to 3 go ahead, and the test fails at 4 if the good is still
    // missing.
    for (int tries = 0; !isDone(); ++tries) {
        Require(tries < 4, "the shop never hands it over");
        visitor.GoToBoard();
        if (!visitor.Open("shopButton", "MergeShopMenu")) continue;
        MergeShopMenu::Find()->tabs->JumpTo(section);
        // The button comes from a callback because it can be looked up only in the menu that this
        // try has opened, after the jump to its section.
        visitor.Tap(button(*MergeShopMenu::Find()));
        visitor.Settle();
    }
}

void TakeGift(Visitor& visitor) {
    Shop(
        visitor, MergeShopMenu::FreeReward,
        [] { return !GameManager::PlayerData->FreeDailyPropAvailable(); },
        [](MergeShopMenu & shop) -> auto& {
            return *shop.dailyPropUnitArea1->m_MergeShopItemSlots[0]->buyFreeButton;
        });
}

void BuyBoosts(Visitor& visitor) {
    // Credited before the first check in Shop, so each call pays in, even when the boosts have
    // been bought already.
    visitor.Credit({1, MergeItemData::DIAMOND_ID, 15});
    Shop(
        visitor, MergeShopMenu::FixedGoods,
        [] { return GameManager::PlayerData->GetNormalBarBuyTimes(BoostsRow) > 0; },
        [](MergeShopMenu & shop) -> auto& {
            return *shop.normalBar102->GetObject().FindBeneath<ShopStall>()->buyWithDiaButton;
        });
}

void TakeWelcomePack(Visitor& visitor) {
    Shop(
        visitor, MergeShopMenu::Offers,
        [] { return !GameManager::PlayerData->NeedToShowWelcomePack(); },
        [](MergeShopMenu & shop) -> auto& { return *shop.welcomePackUnit->purchaseButton; });
}

const Life::Row shop(
    {.feature = "Shop",
     .needs = {"WelcomePack", "WeeklyPass"},
     .arrange = [] { PlayerBehaviorModel::Instance().RecordPlayerReachLv5TimeStamp(); },
     .mustShow = {"MergeShopMenu"},
     .stations = {{"gift", TakeGift}, {"bought", BuyBoosts}, {"claimed", TakeWelcomePack}},
     .sources = {"ShopBuy_Dia", "IAP"},
     // A tap that is meant for a reward panel may take an offer behind it: diamonds and speed cards.
     .measure =
         [](Life::Amounts paid) {
             // Works on its own copy of the amounts. The first key is dropped, the second is
             // capped: 13 becomes 10, while 7 stays 7. If the second key is missing, the brackets
             // add it with 0, so it is always in the result.
             constexpr int BoughtCards = 10;
             paid.erase("1|1003");
             paid["1|1007"] = std::min(paid["1|1007"], BoughtCards);
             return paid;
         }});
}  // namespace
