// The rules of the packs that their lives do not reach.
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <map>

#include "engine/base/DateTime.h"
#include "engine/draw/Text.h"
#include "engine/scene/SceneObject.h"
#include "framework/steps/ProcessComponent.h"
#include "merge/board/Square.h"
#include "merge/orders/MergeTaskComponent.h"
#include "merge/orders/OrderPoints.h"
#include "merge/props/PropLogic.h"
#include "offers/catalogue/DTShopPackageData.h"
#include "offers/catalogue/TakeOffer.h"
#include "offers/kit/OfferBasics.h"
#include "offers/kit/TierLadder.h"
#include "offers/packs/choice/GiftChoice.h"
#include "offers/packs/climbing/ClimbingPackModel.h"
#include "offers/packs/climbing/ClimbingPackScreens.h"
#include "offers/packs/combo/ComboFivePackModel.h"
#include "offers/packs/market/BlackFriday2025PackModel.h"
#include "offers/packs/seasonal/SeasonalPackManager.h"
#include "offers/packs/spire/SpirePackModel.h"
#include "offers/packs/spire/SpirePackScreens.h"
#include "offers/packs/stacked/StackedOrders.h"
#include "offers/packs/stacked/StackedPackModel.h"
#include "player/PlayerDataComponent.h"
#include "player/behaviour/PlayerBehaviorModel.h"
#include "rewards/popups/MergeNoEnergyMenu.h"
#include "services/experiments/ABTestModel.h"
#include "services/language/LocalizedText.h"
#include "tables/DataTableComponent.h"
#include "tables/ProductNameType.h"
#include "tables/items/MergeItemData.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/harness/GiveTable.h"
#include "tests/harness/MainBoard.h"
#include "tests/harness/Screens.h"
#include "tests/lives/offers/OfferLives.h"
#include "tests/offers/OfferTest.h"
#include "ui/buttons/DelayButton.h"

namespace {
using OfferLives::Show;
using testing::ElementsAre;
using Packs = OfferTest;

// Takes every row of the catalogue and compares what arrives with what the row lists. Credits are
// counted by item key, so both a missing and a doubled item show up.
TEST_F(Packs, EveryPackageCreditsExactlyItsRowOnce) {
    Wake({"Offers"});
    int packages = 0;
    for (const ShopPackageData& row : TableOf<DTShopPackageData>()->shopPackageDatasV3) {
        // Rows may list the same item more than once. The amounts are summed by key: two entries
        // of 5 and 3 under one key are expected as a single 8.
        std::map<std::string, int> expected;
        for (const MergeItemData& item : PackageContents(row.Type))
            expected[KeyOf(item)] += item.itemNum;
        credited.clear();
        // The callback tries to take the same package again while the first take is still under
        // way, and that inner take has to be refused. The comparison follows without a frame in
        // between, so the credit must be complete when the outer call returns.
        EXPECT_TRUE(TakeOffer(row.Type, Always([&] { EXPECT_FALSE(TakeOffer(row.Type)); })));
        EXPECT_EQ(credited, expected) << EnumName(row.Type);
        ++packages;
    }
    // A loop over an empty table would check nothing and pass, so the number of rows visited is
    // checked as well.
    EXPECT_GT(packages, 100);
}

// Compares the numbers written on the popup with the accelerating items in the three packages of
// its ladder. Both lists are compared in order, so the texts must also stand in the order of the
// ladder.
TEST_F(Packs, EachCupOfCocoaShowsTheSpeedCardsThatItsPackageHolds) {
    Wake({"EnergyEmptyPack"});
    PlayerBehaviorModel::Instance().SetPopEnergyEmptyPackTimeStamp(Offers::Now());
    ASSERT_TRUE(Show(visitor, "EnergyEmptyPackPopupMenu"));
    std::vector<std::string> shown, held;
    for (const Text* text :
         Visitor::FindShown("EnergyEmptyPackPopupMenu")->GetObject().FindAllBeneath<Text>())
        if (text->GetObject().GetName() == "speedCards") shown.push_back(text->GetText());
    for (const ProductNameType package : Offers::Ladder(ProductNameType::EnergyPack1, 3))
        for (const MergeItemData& item : PackageContents(package))
            if (item.IsAccelerateItem()) held.push_back(std::to_string(item.itemNum));
    // Two empty lists would be equal too. One speed card item for each of the three packages is
    // required before the comparison means anything.
    EXPECT_EQ(held.size(), 3u);
    EXPECT_EQ(shown, held);
}

// The popup opens with the full catalogue, and only then is the table replaced by an empty one.
// The tap therefore meets a package that has vanished, and neither the purchase record nor the
// player's goods may change.
TEST_F(Packs, APackageWithoutARowIsRefusedBeforeAnythingIsMarked) {
    Wake({"BlackFridayPack"}, DateTime::Of(2026, 5, 15, 12));
    visitor.GoToMap();
    ASSERT_TRUE(visitor.Open("BlackFriday2025PackEntrance", "BlackFriday2025PackPopUp"));
    // The error is announced before the tap that raises it.
    ExpectError("The catalogue has no package");
    GiveTable(DTShopPackageData());
    ASSERT_TRUE(visitor.Tap("purchaseButton"));
    EXPECT_FALSE(BlackFriday2025PackModel::Instance().Data.everBought);
    EXPECT_TRUE(credited.empty());
}

// Runs the ladder's rule through a table of cases. A take moves one tier up and a refusal one tier
// down, and the results stay between 1 and 3.
TEST_F(Packs, ATierRisesAfterATakeAndSinksWithoutOneWithinTheBand) {
    Wake({"MatrixPack"});
    using enum ProductNameType;
    const TierLadder ladder({MatrixPack_99, MatrixPack_299, MatrixPack_499, MatrixPack_799});
    // From 0 the next tier is 1 whether or not something was taken. At the edges, 3 with a take
    // stays 3 and 1 without one stays 1. A recorded 9 lies beyond the four tiers and comes back to
    // 3.
    const struct {
        int previous;
        bool wasTaken;
        int next;
    } cases[] = {{0, false, 1}, {0, true, 1}, {1, false, 1}, {1, true, 2}, {2, true, 3},
                 {2, false, 1}, {3, true, 3}, {3, false, 2}, {9, false, 3}};
    for (auto& one : cases)
        EXPECT_EQ(ladder.Next(one.previous, one.wasTaken), one.next)
            << one.previous << " " << one.wasTaken;
}

// First the energy is carried over several phases in one call, then the event is over and its last
// chance is asked. Closing the reopened pack has to lead back to the question, and only giving up
// clears the schedule.
TEST_F(Packs, MarketWeekCarriesEnergyOverPhasesAndItsLastChanceAsksUntilItIsGivenUp) {
    Wake({"BlackFridayPack"}, DateTime::Of(2026, 5, 15, 12));
    BlackFriday2025PackModel& model = BlackFriday2025PackModel::Instance();
    // One short of the first phase's 200, so the phase must not change yet.
    model.UseEnergy(199);
    EXPECT_EQ(model.Data.phaseID, 1);
    // The 1 completes phase 1 at 200, 400 completes phase 2 and 700 completes phase 3. The last 5
    // must not be lost: they are the progress of phase 4.
    model.UseEnergy(1 + 400 + 700 + 5);
    EXPECT_EQ(model.Data.phaseID, 4);
    EXPECT_EQ(model.Data.accumulatedUsedEnergy, 5);

    // The clock moves past the end of the event, and the restart has to bring the question up
    // without a tap on the entrance.
    visitor.ComeBackAt(DateTime::Of(2026, 5, 20, 12));
    ASSERT_TRUE(visitor.SettleUntil("BlackFriday2025PackLastChancePopUp"));
    ASSERT_TRUE(visitor.Open("reconsiderButton", "BlackFriday2025PackPopUp"));
    ASSERT_TRUE(visitor.Open("closeButton", "BlackFriday2025PackLastChancePopUp"));
    visitor.Tap("giveUpButton");
    visitor.Settle();
    // A schedule of 0 means that no event is held any more, so the last chance has nothing left to
    // ask about.
    EXPECT_EQ(BlackFriday2025PackModel::Instance().Data.scheduleID, 0);
}

// Checks each condition of a claim by itself: enough points, the right window, the next step and
// the right kind of step. Refused calls must leave the points alone, which the sum at the end
// proves.
TEST_F(Packs, TheBeeTakesOnlyTheNextStepOfItsOwnWindowAndOnlyWithThePoints) {
    Wake({"SpirePack"});
    SpirePackModel& model = SpirePackModel::Instance();
    // The start of the window identifies it. Each claim names the window it belongs to, so one
    // meant for another window can be told apart.
    const std::int64_t period = model.Data.startTimestamp;
    // The first step costs 100, as the final sum shows, so 99 points are one too few.
    model.AddPoints(99);
    EXPECT_FALSE(model.TryClaim(period, 0));
    model.AddPoints(5000);
    // With 5099 points the count still stops at 2, because a step that has to be bought blocks the
    // free ones above it.
    EXPECT_EQ(model.GetClaimableStepCount(), 2) << "the third is an offer";
    // The four refusals that matter here are a wrong window, a step that is not yet due, a
    // purchase of a free step and, after the claim, the same step a second time.
    EXPECT_FALSE(model.TryClaim(period + 1, 0));
    EXPECT_FALSE(model.TryClaim(period, 1));
    EXPECT_FALSE(model.TryPurchase(period, 0, {}));
    EXPECT_TRUE(model.TryClaim(period, 0));
    EXPECT_FALSE(model.TryClaim(period, 0));
    // 99 + 5000 - 100 = 4999: the first step was paid for once, and none of the refused calls took
    // anything.
    EXPECT_EQ(model.Data.points, 4999);
}

// Walks through the end of the event and kills the game at each stage. Until the player has
// answered the last question, every restart must bring the panel back with the same points and the
// same promised rewards.
TEST_F(Packs, TheBeesLastChanceOutlastsAKillAtEachMomentUntilItIsAnswered) {
    Wake({"SpirePack"});
    // The model is fetched at each use, because the game is restarted several times below and a
    // reference kept from before would span those restarts.
    const auto model = []() -> SpirePackModel& { return SpirePackModel::Instance(); };
    model().MarkTutorialShown();
    model().AddPoints(3000);
    ASSERT_TRUE(model().TryClaim(model().Data.startTimestamp, 0));
    // The points left after the first step is paid for are noted here, so that the restart after
    // the event can be shown to keep them.
    const int points = model().Data.points;
    visitor.ComeBackAt(DateTime::Of(2026, 5, 7, 14));
    ASSERT_TRUE(visitor.SettleUntil("SpirePackMainPanel"));

    // Kills the game without a proper leave and reports whether the panel comes up by itself. The
    // same helper proves both that it returns and, at the end, that it no longer does.
    const auto comesAgain = [&] {
        game.KillAndRestart();
        return visitor.SettleUntil("SpirePackMainPanel");
    };
    ASSERT_TRUE(comesAgain());
    EXPECT_EQ(model().Data.points, points);
    ASSERT_TRUE(visitor.Open("closeButton", "SpirePackClaimLastChancePanel"));
    ASSERT_TRUE(comesAgain());
    // Claiming the second free step leaves the offer as the next one. From here on the last chance
    // concerns a purchase instead of a claim.
    ASSERT_TRUE(model().TryClaim(model().Data.startTimestamp, 1));
    game.Pass(1);
    // The number of rewards is noted before the kill. It must be above zero, or the equality after
    // the restart would hold for an empty list too.
    const std::size_t promised = model().GetPurchaseLastChanceRewards().size();
    EXPECT_GT(promised, 0u);
    ASSERT_TRUE(comesAgain());
    EXPECT_EQ(model().GetPurchaseLastChanceRewards().size(), promised);
    ASSERT_TRUE(visitor.Open("closeButton", "SpirePackPurchaseLastChancePanel"));
    // The question was open but not answered when the game was killed, so it has to be asked
    // again. Only the tap on its own close button below counts as the answer.
    ASSERT_TRUE(comesAgain());
    ASSERT_TRUE(visitor.Open("closeButton", "SpirePackPurchaseLastChancePanel"));
    ASSERT_TRUE(visitor.Tap("closeButton"));
    visitor.Settle();
    EXPECT_FALSE(comesAgain()) << "it was answered";
}

// Each start leaves a record behind, and the next one may lie earlier. The schedule has to refresh
// although the record speaks of a later time.
TEST_F(Packs, TheBeeComesAgainAfterAVisitWithTheClockWeeksAhead) {
    Wake({"SpirePack"});
    // The shifts add up: the clock stands 57, then 28, then again 57 days after the first start.
    // The second start is thus 29 days before the moment that the first one recorded.
    for (const int days : {57, -29, 29}) {
        game.RestartAfter(days * 86'400.0);
        EXPECT_TRUE(SpirePackModel::Instance().RefreshSchedule()) << "after " << days << " days";
    }
}

// The way to an event's board empties the queue of popups.
TEST_F(Packs, APackThatBeginsOverTheOpenMapComesAlsoAfterTheQueueWasEmptied) {
    // The game wakes a minute before 16:00, and the 90 seconds passed below carry the open map
    // over the hour at which the pack begins.
    Wake({"MatrixPack"}, DateTime::Of(2026, 5, 22, 15, 59));
    visitor.GoToMap();
    // The registered step does nothing and so never reports an end by itself. It puts the queue to
    // work, and UnregisterAll then takes everything out of it, after which a newly begun pack must
    // still find its way onto the map.
    GameManager::Process->Register("a popup", 1, [] {});
    GameManager::Process->ExecuteProcess();
    GameManager::Process->UnregisterAll();
    game.Pass(90);
    EXPECT_TRUE(Visitor::FindShown("MatrixPackMainPanel"));
}

// A table with a single season takes the place of the real one, so that the test does not depend
// on its dates. The clock stands inside that season during both rounds.
TEST_F(Packs, TheSeasonsNextOfferStandsOnTheOpenMapAtOnce) {
    Wake({"SeasonalPack"}, DateTime::Of(2026, 5, 4, 17));
    DTSeasonalPack seasons;
    SeasonalPackData& season = seasons.seasonalPackData.emplace_back();
    season.startDay = "2026/5/1";
    season.endDay = "2026/5/8";
    season.productSeriesName = "Normal";
    GiveTable(std::move(seasons));
    ABTestModel::Instance().Data.playerIsIAPScheme = 1;
    PlayerBehaviorModel::Instance().RecordPlayerReachLv5TimeStamp();
    PlayerBehaviorModel::Instance().RecordWelcomPackEverBought();
    visitor.GoToMap();
    // The second round is the real check: the map is never left, so the entrance must lead to a
    // new offer after the first one has run out.
    for (int offer = 0; offer < 2; ++offer) {
        ASSERT_TRUE(visitor.Open("SeasonalPackEntrance", "SeasonalPackPopup_Normal")) << offer;
        visitor.Settle();
        // An offer lasts four hours, and one second more puts it past its end. The two seconds
        // after that give the open map time to notice.
        game.Sleep(4 * 3600 + 1);
        game.Pass(2);
        visitor.Settle();
    }
}

// The pack on offer is noted, its six hours are let run out, and then both the model and the
// button on the map must have moved on without a return to the map.
TEST_F(Packs, TheNextWelcomePackTakesItsPlaceOnTheOpenMap) {
    Wake({"WelcomePack"}, DateTime::Of(2026, 5, 4, 17));
    PlayerBehaviorModel::Instance().RecordPlayerReachLv5TimeStamp();
    PlayerBehaviorModel::Instance().RecordWelcomPackEverBought();
    visitor.GoToMap();
    // Asks the model anew on each call, so the value before the wait can be compared with the one
    // after it.
    const auto offered = [] { return PlayerBehaviorModel::Instance().GetWelcomePart2PackType(); };
    const ProductNameType first = offered();
    game.Sleep(6 * 3600 + 1);
    game.Pass(2);
    visitor.Settle();
    EXPECT_NE(offered(), first);
    EXPECT_TRUE(visitor.Open("welcomePackBtn_Part2", "WelcomePackPart2PopupMenu"));
}

// Below level five the first welcome pack must appear among the offers after an empty energy menu,
// but no longer once one has been bought.
TEST_F(Packs, TheFirstWelcomePackIsOfferedOnlyOnceBelowLevelFiveToo) {
    Wake({"WelcomePack", "EnergyEmptyPack"});
    const auto leaveWithoutEnergy = [this] {
        std::vector<std::string> offered;
        game.Sleep(40 * 60);  // until each offer may have its turn again
        // The offers take turns, so a single visit could meet another one. Three visits are
        // collected and searched for the pack, whatever its place in the turn.
        for (int visit = 0; visit < 3; ++visit) {
            visitor.GoToBoard();
            Screens::Open(game, "MergeNoEnergyMenu");
            visitor.Tap("closeButton");
            game.Pass(2);
            // The name is read after the menu has closed and before Settle, which would put the
            // offer away.
            offered.push_back(Visitor::TopForm()->UIFormName);
            visitor.Settle();
        }
        return offered;
    };
    // A moment of 0 means that level five has not been reached.
    PlayerBehaviorModel::Instance().Data.LoginData.playerReachLv5TimeStamp = 0;
    EXPECT_THAT(leaveWithoutEnergy(), testing::Contains("WelcomePackPopupMenu"));
    PlayerBehaviorModel::Instance().RecordWelcomPackEverBought();
    EXPECT_THAT(leaveWithoutEnergy(), testing::Not(testing::Contains("WelcomePackPopupMenu")));
}

// Each pack is started on its own day, then with the clock half a year ahead and then back on the
// first day. What the later run wrote down must not stop the run of today.
TEST_F(Packs, WhatAClockMonthsAheadHasBegunKeepsTodaysPacksNotAway) {
    constexpr double HalfAYear = 6 * 28 * 86'400.0;  // the calendar comes round every four weeks
    const struct {
        const char* name;
        int day;
        bool (*runs)();
    } packs[] = {
        {"apple ladder", 8, [] { return ClimbingPackModel::Instance().CheckAndStartActivity(); }},
        {"market week", 15, [] { return BlackFriday2025PackModel::Instance().ShowEntrance(); }}};
    Wake({"ClimbingPack", "BlackFridayPack"});
    for (auto& pack : packs) {
        SCOPED_TRACE(pack.name);
        visitor.ComeBackAt(DateTime::Of(2026, 5, pack.day, 12));
        // 168 days are six whole rounds of 28, so the same pack is due at both ends. The second
        // shift is the one that goes back in time and meets a record from the future.
        for (const double shift : {HalfAYear, -HalfAYear}) {
            game.RestartAfter(shift);
            visitor.GoToMap();
            EXPECT_TRUE(pack.runs());
            visitor.Settle();
        }
    }
}

// The ladder's menu stays open while the event ends beneath it. The text must change, and the
// button then closes the menu instead of selling.
TEST_F(Packs, TheAppleLadderLeftOpenPastItsEndSellsNoDraw) {
    Wake({"ClimbingPack"}, DateTime::Of(2026, 5, 8, 12));
    visitor.GoToMap();
    ClimbingPackModel& model = ClimbingPackModel::Instance();
    // Puts the player on a layer whose draw has to be bought and is not yet paid for.
    model.Data.layerIndex = 1;
    model.SetReadyToDraw(false);
    // With no product there would be nothing to sell, and the last check would pass without
    // proving anything.
    ASSERT_NE(model.GetCurrentProduct(), ProductNameType::None);
    ASSERT_TRUE(visitor.Open("ClimbingPackEntrance", "ClimbingPackMainMenu"));
    // The wait is measured from the present moment, since opening the menu has already used some
    // time. It ends 60 seconds after the event, however long that took.
    game.Sleep(static_cast<double>(model.GetCurrentEndTime() - Offers::Now() + 60));
    game.Pass(2);
    EXPECT_EQ(Visitor::FindShown<ClimbingPackMainMenu>()->PriceText->Target().GetText(),
              "See you!");
    ASSERT_TRUE(visitor.Tap("BuyAndStartButton"));
    game.Pass(2);
    EXPECT_FALSE(Visitor::FindShown("ClimbingPackMainMenu"));
    EXPECT_FALSE(model.Data.readyToDraw);
}

// A free button may turn into one with a price under a finger that goes on tapping. Quick taps
// must not run into a purchase, while a tap after a rest must still buy.
TEST_F(Packs, WhoGoesOnTappingFreeBuysNothing) {
    const struct {
        const char *feature, *form, *button;
        DateTime start;
    } cases[] = {
        {"ClimbingPack", "ClimbingPackMainMenu", "BuyAndStartButton", DateTime::Of(2026, 5, 8, 12)},
        {"EndlessTreasureType2", "EndlessTreasureType2PackPanel", "purchaseBtn",
         DateTime::Of(2026, 5, 18, 12)},
    };
    for (const auto& [feature, form, button, start] : cases) {
        SCOPED_TRACE(feature);
        Wake({feature}, start);
        visitor.GoToMap();
        ASSERT_TRUE(Show(visitor, form));
        game.Pass(2);
        const SceneObject* free = nullptr;
        // Several buttons can carry the same name, so the first one found beneath the form is
        // taken.
        for (const auto* each : Visitor::FindShown(form)->GetObject().FindAllBeneath<DelayButton>())
            if (!free && each->GetObject().GetName() == button) free = &each->GetObject();
        ASSERT_TRUE(free);
        // The place on the screen is fixed once. The taps go on hitting it whatever has moved
        // there in the meantime, as a finger would.
        const Vector2 place = GameRun::PointOf(*free);
        const float spent = GameManager::PlayerData->GetIapValue2();
        const auto tapOn = [&](int taps) {
            for (int i = 0; i < taps; ++i) {
                game.Tap(place);
                game.Pass(0.3);
            }
        };
        // 40 taps at intervals of 0.3 seconds last 12 seconds, long enough for the free steps to
        // be used up and the priced one to come under the finger.
        tapOn(40);
        EXPECT_EQ(GameManager::PlayerData->GetIapValue2(), spent);
        // With the pause that follows the last quick tap, the finger rests for 1.3 seconds.
        // Without this second part, a button that never sells would pass as well.
        game.Pass(1);
        tapOn(1);
        EXPECT_GT(GameManager::PlayerData->GetIapValue2(), spent) << "it is for sale after a rest";
    }
}

// Opens the panel at the lowest and at the highest step. The step that is next must be within
// reach without scrolling.
TEST_F(Packs, TheClimbOpensWhereTheBeeIsAndPointsToTheRewardAboveHer) {
    Wake({"SpirePack"});
    visitor.GoToMap();
    SpirePackModel& model = SpirePackModel::Instance();
    model.MarkTutorialShown();
    const auto isInReach = [](std::size_t step) {
        const auto& view = Visitor::FindShown<SpirePackMainPanel>()->stepViews.at(step);
        return Visitor::CanBeTouched(view->unlockButton->GetObject());
    };
    const int last = model.StepCount() - 1;
    for (const int step : {0, last}) {
        model.Data.nextStep = step;
        ASSERT_TRUE(visitor.Open("SpirePackEntrance", "SpirePackMainPanel"));
        EXPECT_TRUE(isInReach(static_cast<std::size_t>(step)));
        // last - step is the opposite end: the top while the bee is at 0, and 0 while she is at
        // the top. That it is out of reach proves that the panel really scrolled.
        EXPECT_FALSE(isInReach(static_cast<std::size_t>(last - step)));
        // The arrow points to the final reward only while that lies above the visible part, so it
        // is on at the bottom and off at the top.
        EXPECT_EQ(Visitor::FindShown<SpirePackMainPanel>()->finalRewardArrowObj->IsActiveSelf(),
                  step == 0);
        visitor.Settle();
    }
}

// Goes through one run and the start of the next, restarting the game at each moment. The run
// begins between 15 and 17 o'clock on 26 May.
TEST_F(Packs, ABasketOpensOnItsDayAndTheNextRunBeginsAfresh) {
    visitor.BecomePlayer(7, 7);
    game.WakeAtNextStart({.names = {"ComboFivePack"}});
    // 1 June would be the seventh day of the run, yet the fifth is the last there is, so it stays
    // 5. 23 June is 28 days after the first start and has to count from 1 again.
    const struct {
        DateTime moment;
        int day;  // 0: no run
    } cases[] = {{DateTime::Of(2026, 5, 26, 15), 0}, {DateTime::Of(2026, 5, 26, 17), 1},
                 {DateTime::Of(2026, 5, 27, 17), 2}, {DateTime::Of(2026, 6, 1, 17), 5},
                 {DateTime::Of(2026, 6, 2, 17), 0},  {DateTime::Of(2026, 6, 23, 17), 1}};
    for (auto& one : cases) {
        visitor.ComeBackAt(one.moment);
        ComboFivePackModel& model = ComboFivePackModel::Instance();
        EXPECT_EQ(model.CheckAndStartActivity() ? model.CurrentDayID() : 0, one.day);
    }
}

// A cake has just begun, and the board is open.
struct RunningCake : OfferTest {
    // The feature is named for the next start, so this must come before ComeBackAt, which is that
    // start.
    RunningCake() {
        visitor.BecomePlayer(16, 20);
        game.WakeAtNextStart({.names = {"StackedPack"}});
        visitor.ComeBackAt(DateTime::Of(2026, 5, 22, 12));
        visitor.GoToBoard();
    }
    static StackedPackModel& Cake() { return StackedPackModel::Instance(); }
};

// Finishes one cake by serving its orders and then, four weeks later, lets another run out of
// time. Both ends clear the current layer, and only lastFinished tells them apart.
TEST_F(RunningCake, FiveOrdersInTimeFinishTheCakeAndOneThatIsLateEndsIt) {
    // Returns a copy of the record, so each call shows the state at that moment.
    const auto run = [] { return Cake().Data; };
    // The loop ends when no layer is current any more. The limit of 60 keeps a cake that does not
    // advance from hanging the test.
    for (int orders = 0; orders < 60 && run().currentLayer > 0; ++orders) {
        visitor.ServeOrder(run().currentTaskID);
        visitor.GoToMap();
        visitor.GoToBoard();
    }
    EXPECT_TRUE(run().lastFinished);
    EXPECT_EQ(run().lastFinishedLayer, 5);

    visitor.ComeBackAt(DateTime::Of(2026, 6, 19, 12));
    visitor.GoToBoard();
    for (int orders = 0; orders < 10 && run().currentLayer == 0; ++orders) {
        visitor.ServeOrder();
        visitor.GoToMap();
        visitor.GoToBoard();
    }
    ASSERT_TRUE(StackedPackModel::Instance().IsRunning());
    // 46 minutes are 2760 seconds, longer than the 2700 that a layer of difficulty 1000 gets at
    // the bottom of the cake.
    game.Sleep(46 * 60);
    game.Pass(1);
    EXPECT_EQ(run().currentLayer, 0);
    EXPECT_FALSE(run().lastFinished);
}

// From an empty board, at the rate of 0.7 of worth for an energy; one comes back every two minutes.
TEST_F(Packs, TheLayersOfACakeThatFollowEachOtherFitTheEnergyThatAPlayerHolds) {
    // Each wave's cake is simulated layer by layer on a record of its own. The energy for an order
    // is added, the energy that returns in its time is taken off, and the highest sum must fit
    // what the player holds.
    constexpr float EnergyHeld = 150, PointsPerEnergy = 0.7f * OrderPoints::PerWorth;
    constexpr int FirstWave = 5, LastWave = 95;
    Wake({"StackedPack"});
    MainBoard::Clear(game);
    int affordable = 0;
    for (int wave = FirstWave; wave <= LastWave; ++wave) {
        GameManager::MergeTask->DEBUG_SetMergeTaskIdToBeginingOfTargetSingleWaveIndex(wave);
        GameManager::PlayerData->SetOrderSingleWaveRewardIndexAndProgress(wave, 0);
        StackedPackModelData run;
        float needed = 0, most = 0;
        for (int layer = 1; layer <= StackedPackModel::MaxLayer; ++layer) {
            const int order = StackedOrders::PickTask(run);
            // The cake breaks off where no order is left or the next one belongs to a later wave,
            // and only the layers up to there are counted.
            if (order == 0 || StackedOrders::WaveOf(order) > wave) break;
            needed += run.currentTaskDifficulty / PointsPerEnergy;
            // One energy returns in 120 seconds, so a layer of 300 seconds gives back 2.5. The
            // carried sum lets a hard layer weigh on the ones after it.
            needed -= static_cast<float>(StackedPackModel::GetTaskDurationSeconds(
                          run.currentTaskDifficulty, layer)) /
                      120;
            most = std::max(most, needed);
            // The order is noted as done, so that the next layer's pick starts from there.
            run.completedTargetTaskIDs.push_back(order);
        }
        affordable += most <= EnergyHeld ? 1 : 0;
    }
    // There are 91 waves from 5 to 95, and 90 * 9 / 10 = 81 of them have to be affordable.
    EXPECT_GE(affordable, (LastWave - FirstWave) * 9 / 10);
}

// First no cake may begin for a player in the last wave. Then one is put in place by hand with no
// order left to take, and it has to end at once instead of waiting.
TEST_F(Packs, TheCakeNeitherBeginsNorWaitsForOrdersInTheLastWave) {
    visitor.BecomePlayer(37, 100);
    game.WakeAtNextStart({.names = {"StackedPack"}});
    visitor.ComeBackAt(DateTime::Of(2026, 5, 22, 12));
    visitor.GoToBoard();
    StackedPackModel& cake = StackedPackModel::Instance();
    EXPECT_EQ(cake.Data.currentLayer, 0);

    cake.Data.scheduleID =
        Offers::FirstRow(TableOf<DTStackedPack>()->StackedPackSchedule, [](auto& row) {
            return row.CanTriggerStart(Offers::Now());
        })->scheduleID;
    cake.Data.currentLayer = cake.Data.displayedLayer = 3;
    // All orders of the current wave count as used, so the third layer cannot find one.
    cake.Data.completedTargetTaskIDs = GameManager::MergeTask->GetCurrentSingleWaveTasks();
    visitor.GoToMap();
    visitor.GoToBoard();
    // The end keeps the layer that was reached, but the cake does not count as finished.
    EXPECT_EQ(cake.Data.lastFinishedLayer, 3);
    EXPECT_FALSE(cake.Data.lastFinished);
}

// An id of 0 stands for a layer without an order. The board is not left here, so the missing order
// has to be found while it stays open, and the cake moves on to its second layer.
TEST_F(RunningCake, ALayerThatFoundNoOrderGetsOneWhileTheBoardStaysOpen) {
    ASSERT_TRUE(Cake().IsRunning());
    Cake().Data.currentTaskID = 0;
    visitor.ServeOrder();
    visitor.Settle();
    EXPECT_EQ(Cake().Data.currentLayer, 2);
    EXPECT_TRUE(Cake().IsRunning());
}

// A layer ends at its own time or with the event, whichever comes first. A layer set to run 600
// seconds beyond the event is cut to the event's end at 16:00 on 26 May.
TEST_F(RunningCake, ALayersTimeEndsWithTheEvent) {
    ASSERT_TRUE(Cake().IsRunning());
    EXPECT_EQ(Cake().LayerEnd(), Cake().Data.layerEndTimestamp);
    const std::int64_t end = DateTime::Of(2026, 5, 26, 16).UnixSeconds();
    Cake().Data.layerEndTimestamp = end + 600;
    EXPECT_EQ(Cake().LayerEnd(), end);
}

// The time runs out under the open menu, which must give way to the end menu by itself within five
// seconds.
TEST_F(RunningCake, TheCakeThatRunsOutWhileItIsOpenLeadsToItsEnd) {
    ASSERT_TRUE(Cake().IsRunning());
    GameManager::UI->ShowUIFormWithGlobalMask("StackedPackMainMenu");
    game.Pass(1);
    game.Sleep(46 * 60);
    EXPECT_TRUE(game.Until([] { return Visitor::FindShown("StackedPackEndMenu"); }, 5));
}

// Stops at the first introduction, which RunningCake has already passed. The check is an EXPECT
// because a fatal assertion cannot be used in a constructor.
struct FirstCake : OfferTest {
    FirstCake() {
        visitor.BecomePlayer(16, 20);
        game.WakeAtNextStart({.names = {"StackedPack"}});
        visitor.ComeBackAt(DateTime::Of(2026, 5, 22, 12));
        MainBoard::Open(game);
        EXPECT_TRUE(visitor.SettleUntil("StackedPackMainMenu"));
    }
};

TEST_F(FirstCake, ThatIsLookedAtUntilTheEventIsOverLeadsToItsEnd) {
    // 101 hours after noon on 22 May is 17:00 on 26 May, an hour after the event has ended. The
    // start button must not begin a cake then.
    game.Sleep(101 * 3600);
    ASSERT_TRUE(visitor.Tap("startButton"));
    EXPECT_TRUE(game.Until([] { return Visitor::FindShown("StackedPackEndMenu"); }, 5));
    EXPECT_FALSE(StackedPackModel::Instance().IsRunning());
}

// The close button begins the cake just as the start button does. A second later the introduction
// is still going on and no time may run; two seconds after that the menu is there and the cake is
// running.
TEST_F(FirstCake, IsBegunByAnyButtonAndItsTimeRunsOnlyAfterTheIntroduction) {
    ASSERT_TRUE(visitor.Tap("closeButton"));
    game.Pass(1);
    EXPECT_FALSE(StackedPackModel::Instance().Data.startPopupShown);
    EXPECT_FALSE(StackedPackModel::Instance().IsRunning());
    game.Pass(2);
    EXPECT_TRUE(Visitor::FindShown("StackedPackMainMenu"));
    EXPECT_TRUE(StackedPackModel::Instance().IsRunning());
}

// The popup is pushed and closed twice, and only the first time may the shop follow.
TEST_F(Packs, TheFirstPushedCocoaThatIsLeftLeadsToTheShopAndLaterOnesDoNot) {
    Wake({"EnergyEmptyPack", "Shop"});
    for (const bool leadsToShop : {true, false}) {
        // Clearing the moment of the last push lets the popup be offered again in the second
        // round, which would otherwise come too soon.
        PlayerBehaviorModel::Instance().SetPopEnergyEmptyPackTimeStamp(0);
        MergeNoEnergyMenu::OfferEnergyPack();
        ASSERT_TRUE(visitor.SettleUntil("EnergyEmptyPackPopupMenu"));
        ASSERT_TRUE(visitor.Tap("closeButton"));
        game.Pass(2);
        EXPECT_EQ(Visitor::FindShown("MergeShopMenu") != nullptr, leadsToShop);
        visitor.Settle();
    }
}

// Each round asks for an offer and names the form on top. The three offers come in turn, the first
// one once more, and after that the board stays uncovered.
TEST_F(Packs, WhoLeavesTheEnergyMenuAgainMeetsTheOtherOffersInTurnAndThenNone) {
    Wake({"EnergyEmptyPack", "Shop", "WelcomePack"});
    PlayerBehaviorModel& records = PlayerBehaviorModel::Instance();
    // Marks the leap to the shop as already made. Otherwise closing the cocoa would open the shop
    // by itself and disturb the order.
    records.Data.activityPackData.everJumpToShopFromEnergyEmptyPack = true;
    records.RecordPlayerReachLv5TimeStamp();
    for (const char* form : {"EnergyEmptyPackPopupMenu", "WelcomePackPopupMenu", "MergeShopMenu",
                             "EnergyEmptyPackPopupMenu", "MergeMainBoard", "MergeMainBoard"}) {
        MergeNoEnergyMenu::OfferEnergyPack();
        game.Pass(2);
        ASSERT_TRUE(Visitor::TopForm());
        const UIForm& top = *Visitor::TopForm();
        // The form is held by reference, so typeid gives its actual class and not UIForm.
        EXPECT_EQ(ShortTypeName(typeid(top)), form);
        visitor.Settle();
    }
}

// Choosing a slot alone must leave the box on its square. Only the confirmation replaces it, and
// the new prop has to be one of the three that were offered.
TEST_F(Packs, AGiftBoxStaysUntilAChoiceIsConfirmedAndThenBecomesThatProp) {
    Wake({"ChoiceGifts"});
    MainBoard::Clear(game);
    MainBoard::Put(game, 100764, 4, 3);
    // The choice follows from the box's id and its stored seed. It has to be worked out now,
    // because the box and its seed are gone after the confirmation.
    const std::vector<int> choice =
        GiftChoice::GetRewardList_V2(100764, MainBoard::At(4, 3).GetFilledProp()->randomSeed);
    ASSERT_EQ(choice.size(), 3u);
    for (int tap = 0; tap < 2; ++tap) {
        game.Tap(MainBoard::PointOf(4, 3));
        game.Pass(1);
    }
    ASSERT_TRUE(visitor.Tap("ChooseOneFromThreeSlot"));
    EXPECT_EQ(MainBoard::Text(), "100764 at 4,3");
    ASSERT_TRUE(visitor.Tap("confirmButton"));
    game.Pass(2);
    EXPECT_THAT(choice, testing::Contains(MainBoard::At(4, 3).GetFilledProp()->propId));
}

// The cases fit a line from 300 seconds at difficulty 50 to 2700 at 1000. The part above 300
// shrinks by 4.375 percent for each layer above the first, and the result is rounded up. For 525
// on layer 2: 1200 * 0.95625 = 1147.5, which gives 1448.
TEST(LayerCake, ALayersTimeGrowsWithDifficultyAndShrinksWithHeight) {
    const struct {
        float difficulty;
        int layer, seconds;
    } cases[] = {{50, 1, 300},   {50, 5, 300},    {100, 1, 427},  {100, 5, 405},
                 {525, 2, 1448}, {1000, 1, 2700}, {1000, 5, 2280}};
    for (auto& one : cases)
        EXPECT_EQ(StackedPackModel::GetTaskDurationSeconds(one.difficulty, one.layer), one.seconds);
}

// The first two rows have the same tier and layer, and the 7 of the second one wins over the 5.
// The third belongs to another tier, so its 9 must not count although it comes last.
TEST_F(Packs, OfTwoRowsForALayersPrizeTheLaterOneCounts) {
    DTStackedPack table;
    table.StackedPackRewardsConfig = {
        {.PlayerTier = 1, .ID = 2, .HavePrize = 1, .Rewards = "1|1002|5"},
        {.PlayerTier = 1, .ID = 2, .HavePrize = 1, .Rewards = "1|1002|7"},
        {.PlayerTier = 2, .ID = 2, .HavePrize = 1, .Rewards = "1|1002|9"}};
    GiveTable(std::move(table));
    EXPECT_THAT(StackedPackModel::Instance().GetRewards(2),
                ElementsAre(MergeItemData::CointItemData(7)));
}

// In order of difficulty the orders are 2, 5, 3, 4, 1 with 50, 200, 300, 400, 900. Of the runs of
// three, 200, 300, 400 varies least, so 5, 3, 4 is chosen, easiest first.
TEST(LayerCake, TheReserveIsTheMostEvenRunOfOrders) {
    const StackedOrders::Difficulties difficulties{{1, 900}, {2, 50}, {3, 300}, {4, 400}, {5, 200}};
    EXPECT_THAT(StackedOrders::SelectMinimumVarianceTasks({1, 2, 3, 4, 5}, difficulties, 3),
                ElementsAre(5, 3, 4));
    // Single orders all have a variance of 0, and the easiest one wins the tie.
    EXPECT_THAT(StackedOrders::SelectMinimumVarianceTasks({1, 2, 3}, difficulties, 1),
                ElementsAre(2));
    // When fewer orders exist than are asked for, all of them come back, again from the easiest
    // up.
    EXPECT_THAT(StackedOrders::SelectMinimumVarianceTasks({1, 2}, difficulties, 5),
                ElementsAre(2, 1));
}

// The first list is used up before the second one helps out. {7, 8} lacks one of three, so 1 is
// added, and the result stands in ascending order.
TEST(ChoiceGift, NeededPropsComeFirstAndTooFewGiveAShorterChoice) {
    EXPECT_THAT(GiftChoice::Pick({7, 8}, {1}, 3, "a"), ElementsAre(1, 7, 8));
    // A prop in both lists is offered once, and the choice is then shorter than three.
    EXPECT_THAT(GiftChoice::Pick({7}, {7}, 3, "a"), ElementsAre(7));
    // Six props are enough for three places, so the 9 must not change the draw. Both sides use the
    // same text "a", which makes the draws comparable.
    EXPECT_EQ(GiftChoice::Pick({1, 2, 3, 4, 5, 6}, {9}, 3, "a"),
              GiftChoice::Pick({1, 2, 3, 4, 5, 6}, {}, 3, "a"));
}
}  // namespace
