// The weekly passes, the piggy bank, the energy ladder and the ad pass.
#include "engine/base/DateTime.h"
#include "offers/passes/ads/AdsActivityManager.h"
#include "offers/passes/energy/DTEndlessEnergy.h"
#include "offers/passes/energy/EndlessEnergyMenu.h"
#include "offers/passes/piggy/PiggyBankManager.h"
#include "offers/passes/weekly/WeeklyPassModel.h"
#include "player/PlayerDataComponent.h"
#include "player/behaviour/PlayerBehaviorModel.h"
#include "tables/items/MergeItemData.h"
#include "tests/harness/Visitor.h"
#include "tests/lives/Life.h"
#include "tests/lives/offers/OfferLives.h"
#include "ui/GameUIComponent.h"

namespace {
using namespace OfferLives;

// ---- Weekly passes

void TakeGoldenCard(Visitor& visitor) {
    WeeklyPassModel& model = WeeklyPassModel::Instance();
    visitor.GoToMap();
    // With a pass already active the menu is not asked for, so running this station again buys no
    // second one. If the form does not come, Show gives false and the tap is left out.
    if (!model.AnyWeeklyPassActivated() && Show(visitor, "WeeklyPassDetailMenu"))
        visitor.Tap("purchaseButton");
    visitor.Settle();
    // ComeToMap goes by way of the board, so a waiting reward meets a fresh arrival on the map and
    // not a visitor who is standing there already.
    if (model.HaveRewardToClaim()) ComeToMap(visitor);
}

// Moves the clock on by one day and visits the map, again and again, until no weekly pass is
// active. The loop has no cap of its own: it ends only because the days run the pass out. With no
// pass active it does nothing.
void ComeEachDay(Visitor& visitor) {
    while (WeeklyPassModel::Instance().AnyWeeklyPassActivated()) {
        visitor.ComeBackAt(visitor.Now().AddDays(1));
        visitor.GoToMap();
    }
}

// ComeEachDay loops on the very condition that isOver denies, so the pass is over whenever that
// step returns. Change one and the other has to follow.
const Life::Row weekly(
    {.feature = "WeeklyPass",
     .end = DateTime::Of(2026, 5, 11, 16),
     .answers = {{"WeeklyPassDetailMenu", "closeButton"}},
     .mustShow = {"WeeklyPassDetailMenu", "WeeklyPassRewardPanel", "WeeklyPassDailyRewardPanel"},
     .stations = {{"announced", ComeToMap}, {"claimed", TakeGoldenCard}},
     .openScreen = [](Visitor& visitor) { Show(visitor, "WeeklyPassDetailMenu"); },
     .isOver = [] { return !WeeklyPassModel::Instance().AnyWeeklyPassActivated(); },
     .later = {{"on its first day", ComeToMap}},
     .take = ComeEachDay,
     .sources = {"IAP", "WeeklyPass"}});

// ---- Piggy bank

void FillBank(Visitor& visitor) {
    visitor.GoToBoard();
    // One point is spent through the visitor, as a player would; the 5000 that follow go straight
    // to the bank's manager, which spares the test thousands of taps.
    visitor.SpendEnergy(1);
    PiggyBankManager::Instance().SpendEnergy(5000);
    visitor.game.Pass(0.5);
}

// IsFullState gives a state and not a yes or no, and isOver compares by order: whatever ranks
// below CanBeTaken counts as over. The order of that enum therefore matters here.
const Life::Row piggy(
    {.feature = "PiggyBank",
     .atlases = {"PiggyAtlas"},
     .end = DateTime::Of(2026, 5, 7, 13),
     .level = 8,
     .answers = {{"PiggyBankLastChanceMenu", "buyButton"}},
     .mustShow = {"PiggyBankPopUp"},
     .stations = {{"announced", ComeToMap},
                  {"earned", FillBank},
                  {"claimed",
                   [](Visitor& visitor) {
                       // The button is named because TapIn would otherwise tap purchaseButton.
                       TapIn(visitor, "PiggyBankEntrance", "PiggyBankPopUp", "buyButton");
                   }}},
     .openScreen = Opener("PiggyBankEntrance", "PiggyBankPopUp"),
     .isOver =
         [] { return PiggyBankManager::Instance().IsFullState() < PiggyBankManager::CanBeTaken; },
     .sources = {"BuyPiggyBank"}});

// ---- Energy ladder

bool OpenLadder(Visitor& visitor) {
    visitor.GoToBoard();
    // The ladder is reached through the call for the no-energy menu, so the result tells whether
    // EndlessEnergyMenu is the form that really came up.
    GameManager::UI->ShowNoEnergyMenu(true, false);
    return visitor.SettleUntil("EndlessEnergyMenu");
}

// Climbs by the index in the player's data and not by a count of its own, so a broken climb is
// resumed: at index 1 it taps two more rungs, at 3 none. The ten diamonds are credited on each
// call, before it is known whether the ladder opens.
void ClimbThreeRungs(Visitor& visitor) {
    visitor.Credit(MergeItemData::DiamondItemData(10));
    if (!OpenLadder(visitor)) return;
    while (GameManager::PlayerData->GetTodayEndlessEnergyRewardIndex() < 3) {
        // The front of the list is looked up anew on each turn, since the rung to tap next is
        // expected there. The menu must still be shown at this point.
        const EndlessEnergyProp& rung = *Visitor::FindShown<EndlessEnergyMenu>()->propList.front();
        // A rung with a price above 0 is tapped on its diamond button, one at 0 on its free
        // button. A refused tap fails the test here; otherwise the index would stay put and the
        // loop would go on forever.
        Require(visitor.Tap(rung.GetRow()->diaConsume > 0 ? *rung.costDiaButton : *rung.freeButton),
                "the top rung takes no tap");
        visitor.game.Pass(1.5);
    }
    visitor.Settle();
}

// After three rungs the index is 3, so isOver holds only once it has gone back to 0.
const Life::Row ladder(
    {.feature = "EndlessEnergy",
     .atlases = {"LadderAtlas"},
     .end = DateTime::Of(2026, 5, 4, 16),
     .arrange =
         [] { PlayerBehaviorModel::Instance().Data.ShopData.todayUseEndlessRewardPanel = true; },
     .mustShow = {"EndlessEnergyMenu"},
     .stations = {{"announced", ComeToMap}, {"claimed", ClimbThreeRungs}},
     .openScreen = OpenLadder,
     .isOver = [] { return GameManager::PlayerData->GetTodayEndlessEnergyRewardIndex() == 0; },
     .sources = {"EndlessEnergy"}});

// ---- Ad pass

const Life::Row adPass({.feature = "AdPass",
                        .end = DateTime::Of(2026, 5, 4, 16),
                        .mustShow = {"AdsActivityPopUp"},
                        .stations = {{"announced", ComeToMap},
                                     {"claimed",
                                      [](Visitor& visitor) {
                                          TapIn(visitor, "AdsActivityEntrance", "AdsActivityPopUp",
                                                "buyButton");
                                      }}},
                        .openScreen = Opener("AdsActivityEntrance", "AdsActivityPopUp"),
                        .isOver = [] { return AdsActivityManager::AdsActivityClaimedIndex() == 0; },
                        .sources = {"AdsActivity"}});
}  // namespace
