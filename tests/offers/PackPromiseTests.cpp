// What a pack's or pass's screen promised is the player's after the take, also when the pack has ended
// since.
#include <gmock/gmock.h>

#include "engine/base/Format.h"
#include "engine/draw/Text.h"
#include "engine/scene/Scene.h"
#include "events/kit/board/EventMapEntrance.h"
#include "framework/core/TimeUtil.h"
#include "offers/catalogue/TakeOffer.h"
#include "offers/packs/combo/ComboFivePackModel.h"
#include "offers/packs/spire/SpirePackModel.h"
#include "offers/packs/treasure/EndlessTreasureModels.h"
#include "offers/packs/treasure/EndlessTreasureTables.h"
#include "offers/passes/task/screens/TaskPassPurchaseScreens.h"
#include "player/PlayerDataComponent.h"
#include "player/behaviour/PlayerBehaviorModel.h"
#include "player/items/ItemModel.h"
#include "tables/ProductNameType.h"
#include "tests/harness/Screens.h"
#include "tests/lives/offers/OfferLives.h"
#include "tests/offers/OfferTest.h"
#include "ui/popups/Popup.h"
#include "ui/widgets/countdown/CountdownTimer.h"

namespace {
using PackPromises = OfferTest;

// Repeated items add up under one key, and IAP keys are left out of the promise. The sums are
// added to what the map already holds, so several lists can share one map.
void Add(std::map<std::string, int>& sums, const std::vector<MergeItemData>& items) {
    for (const MergeItemData& item : items)
        if (!item.IsIAPKey()) sums[OfferTest::KeyOf(item)] += item.itemNum;
}

TEST_F(PackPromises, TheBeesLastOfferPaysAllStepsThatItShowedAtOnce) {
    Wake({"SpirePack"});
    SpirePackModel& bee = SpirePackModel::Instance();
    bee.AddPoints(1000);
    bee.MarkTutorialShown();
    // The claim moves nextStep on, so it is read anew for every call, and the first refusal ends
    // the loop. What is left then is what the points alone could not claim.
    while (bee.TryClaim(bee.Data.startTimestamp, bee.Data.nextStep)) {
    }
    game.Sleep(3 * TimeUtil::SECONDS_PER_DAY + 60);
    std::map<std::string, int> promised;
    // The promise is read after the time has run out but before the purchase, as the take changes
    // what is left.
    Add(promised, bee.GetPurchaseLastChanceRewards());
    ASSERT_GT(promised.size(), 3u);
    ASSERT_TRUE(OfferLives::Show(visitor, "SpirePackMainPanel"));
    ASSERT_TRUE(visitor.Open("closeButton", "SpirePackPurchaseLastChancePanel"));
    credited.clear();
    ASSERT_TRUE(visitor.Tap("purchaseButton"));
    // Whatever was credited under type 5 is dropped, so the promise must hold nothing of that type
    // either. The bar in the prefix keeps types such as 50 in the comparison.
    std::erase_if(credited, [](const auto& each) { return each.first.starts_with("5|"); });
    EXPECT_EQ(credited, promised);
}

TEST_F(PackPromises, ThePrizeForFiveBasketsComesAfterTheEndToWhoMissedIt) {
    // Wake is not used here, so no listener fills the credited sums. The prize is read from the
    // player's diamonds instead.
    visitor.BecomePlayer(7, 7);
    game.WakeAtNextStart({.names = {"ComboFivePack"}});
    visitor.ComeBackAt(DateTime::Of(2026, 6, 2, 15));
    // Two ways to miss the prize: in the first round the player is back the next day, in the
    // second only on 22 July, after a run begun on 30 June. Both times all five days are taken and
    // claimed, but the final prize is not.
    for (const bool returnsInTheNextRun : {false, true}) {
        ComboFivePackModel& baskets = ComboFivePackModel::Instance();
        ASSERT_TRUE(baskets.CheckAndStartActivity());
        for (int day = 1; day <= DTComboFivePack::MaxDay; ++day) {
            ASSERT_TRUE(TakeOffer(baskets.GetProduct(day)));
            ASSERT_TRUE(baskets.TryClaimDayWithKey(day));
        }
        std::map<std::string, int> prize;
        Add(prize, baskets.GetFinalPrize());
        // Counted before the return, because the prize is paid on the way in and would otherwise
        // already be part of the number.
        const int diamonds = GameManager::PlayerData->GetDiamondNum();
        visitor.ComeBackAt(returnsInTheNextRun ? DateTime::Of(2026, 7, 22, 12)
                                               : DateTime::Of(2026, 6, 3, 12));
        visitor.Settle();
        EXPECT_EQ(GameManager::PlayerData->GetDiamondNum() - diamonds, prize["1|1003"]);
        if (!returnsInTheNextRun) visitor.ComeBackAt(DateTime::Of(2026, 6, 30, 15));
    }
}

// Both treasures are left with free steps open. Four weeks later the start of the next run has to
// pay those steps out, and starting once more must not pay them again.
TEST_F(PackPromises, OpenStepsOfATreasureAreKeptWhenTheNextBegins) {
    Wake({"EndlessTreasure", "EndlessTreasureType2"}, DateTime::Of(2026, 5, 19, 12));
    EndlessTreasureType2Model& shells = EndlessTreasureType2Model::Instance();
    EndlessTreasureModel& picnic = EndlessTreasureModel::Instance();
    const auto begin = [&] {
        shells.StartCurrentActivity();
        picnic.TryStartInActivityBoard();
        EXPECT_TRUE(picnic.AvailableInActivityBoard());
    };
    begin();
    std::map<std::string, int> left;
    // The casts give the braced list one element type; the two models are different classes and
    // would not deduce to one.
    for (TreasureChain* chain :
         {static_cast<TreasureChain*>(&shells), static_cast<TreasureChain*>(&picnic)}) {
        // With false the rewards are only looked at, so the steps are still open when the time
        // passes.
        const std::vector<MergeItemData> open = chain->GetAvailableFreeRewards(false);
        ASSERT_FALSE(open.empty());
        Add(left, open);
    }
    game.Sleep(28 * TimeUtil::SECONDS_PER_DAY);
    credited.clear();
    begin();
    EXPECT_EQ(credited, left);
    EXPECT_EQ(ItemModel::Instance().GetCoinAdditional(), 0) << "the bar leaves coins out";
    begin();
    EXPECT_EQ(credited, left) << "once";
}

TEST_F(PackPromises, ThisWeeksPicnicOutlastsALookAtTheMapWithTheDateAWeekAhead) {
    Wake({"EndlessTreasure", "SmallBoard"}, DateTime::Of(2026, 6, 22, 12));
    // The game restarts twice below, so the model is asked for on each use and no reference is
    // kept.
    const auto picnic = []() -> EndlessTreasureModel& { return EndlessTreasureModel::Instance(); };
    picnic().TryStartInActivityBoard();
    const std::vector<MergeItemData> open = picnic().GetAvailableFreeRewards(false);
    ASSERT_FALSE(open.empty());

    constexpr double Week = 7 * TimeUtil::SECONDS_PER_DAY;
    // The clock goes a week ahead, the map is visited, and the clock comes back. That visit must
    // not end the present picnic or pay out its steps, as the start of a later run would.
    game.RestartAfter(Week);
    visitor.GoToMap();
    ASSERT_TRUE(Scene::Root().FindBeneath<EventMapEntrance>())
        << "it fetches the picnic's pictures";
    game.RestartAfter(-Week);
    visitor.GoToMap();
    // Nothing of the first open reward may have been credited, and the picnic must still be
    // running with free steps to take.
    EXPECT_EQ(credited[KeyOf(open.front())], 0);
    picnic().TryStartInActivityBoard();
    EXPECT_TRUE(picnic().AvailableInActivityBoard());
    EXPECT_FALSE(picnic().GetAvailableFreeRewards(false).empty());
}

TEST_F(PackPromises, AnOfferLeftOpenPastItsTimeIsALastChanceThatStillPays) {
    Wake({"WelcomePack", "EndlessTreasure"});
    PlayerBehaviorModel::Instance().RecordPlayerReachLv5TimeStamp();
    EndlessTreasureModel& picnic = EndlessTreasureModel::Instance();
    picnic.TryStartInActivityBoard();
    // The free steps are taken until the chain stands at a product, since only a product has a
    // purchase button with a promise to keep. The promise is then copied into the table below
    // before time runs out.
    ASSERT_TRUE(picnic.AvailableInActivityBoard());
    while (!picnic.CurrentStep()->IsProduct()) ASSERT_TRUE(picnic.RecordTakeReward());
    const struct {
        const char *form, *button;
        std::vector<MergeItemData> promised;
    } offers[] = {
        {"EndlessTreasureMainPanel", "purchaseBtn", picnic.CurrentStep()->Rewards()},
        {"WelcomePackPopupMenu", "purchaseButton",
         PackageContents(ProductNameType::WelcomeGiftPack_0_0)},
    };
    for (const auto& offer : offers) {
        ASSERT_TRUE(OfferLives::Show(visitor, offer.form));
        // The form is open before the three days pass and stays open over them; the second short
        // pass lets its countdown notice that the time is up.
        game.Pass(1);
        game.Sleep(3 * TimeUtil::SECONDS_PER_DAY);
        game.Pass(1);
        const auto* popup = dynamic_cast<const Popup*>(Visitor::FindShown(offer.form));
        ASSERT_TRUE(popup) << offer.form;
        EXPECT_EQ(popup->countdownTimer->timeText->GetText(), "Last chance!") << offer.form;
        credited.clear();
        ASSERT_TRUE(visitor.Tap(offer.button)) << offer.form;
        // At least the promised amount has to arrive. Other rewards credited by the same take do
        // not fail the check.
        for (const MergeItemData& item : offer.promised)
            EXPECT_GE(credited[KeyOf(item)], item.itemNum) << offer.form;
        visitor.Settle();
    }
}

TEST_F(PackPromises, EachTaskPassShowsTheEnergyThatItPays) {
    Wake({"TaskPass"});
    using Menu = TaskPassPurchaseMenuV2;
    // Each pair joins a text of the menu, as a pointer to member, with the button whose purchase
    // it describes. The menu is opened anew for each pair.
    for (const auto& [energy, button] :
         {std::pair{&Menu::premiumEnergyNumText, "purchaseButton"},
          std::pair{&Menu::energyNumText, "superVIPPurchaseButton"}}) {
        // Copied before the tap, so the comparison does not depend on the menu still being there.
        // If the take credits 120 energy, the text must have been x120.
        const std::string shown = (Screens::Open<Menu>(game).*energy)->GetText();
        credited.clear();
        ASSERT_TRUE(visitor.Tap(button));
        visitor.Settle();
        EXPECT_EQ(shown, Format("x{0}", credited["1|1004"])) << button;
    }
}
}  // namespace
