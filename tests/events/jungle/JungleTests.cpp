/*
 * Checks the trips of the jungle event: when one may start, which ladder of targets it uses, how
 * score comes in and how stages are paid. Most tests start a trip with a given score and then open
 * the menu or reveal the board, which are the two ways to a payment. The menu plays the reached
 * stages one after another; revealing the board opens the fitting menu, or pays silently when the
 * time for that is over. The dates and scores are chosen to lie right at the limits.
 */
#include <gtest/gtest.h>

#include "engine/draw/Text.h"
#include "engine/scene/Scene.h"
#include "events/jungle/JungleActivityBoatUnit.h"
#include "events/jungle/JungleActivityMainMenu.h"
#include "events/jungle/JungleEntrances.h"
#include "merge/orders/units/TokenFlights.h"
#include "tables/DataTableComponent.h"
#include "tables/tiers/DTPlayerActivityTier.h"
#include "tests/events/kit/MapEventTest.h"
#include "ui/widgets/items/UISingleItem.h"

namespace {
constexpr const char* MainMenu = "JungleActivityMainMenu";
constexpr const char* FinishMenu = "JungleActivityFinishMenu";
constexpr int PersonalID = GameConfig::DynamicActivityScheduleID;

// In the fifth trip of the calendar, on a ladder with the targets 10, 20 and 30.
struct Jungle : MapEventTest {
    static constexpr int TripID = 5;

    Jungle() : MapEventTest("Jungle", DateTime::Of(2026, 5, 1, 12)) {
        Table().jungleActivityInfos = {
            {1, 1, "1|1002|1", 10}, {1, 2, "1|1002|2", 20}, {1, 3, "1|1002|4", 30}};
    }

    static JungleActivityModel& Model() { return JungleActivityModel::Instance(); }
    static DTJungleActivity& Table() { return *TableOf<DTJungleActivity>(); }
    // Takes the row by its place, which works as long as the table lists the trips from 1 on
    // without a gap.
    static const JungleActivitySchedule& Trip() {
        return Table().jungleActivitySchedules[TripID - 1];
    }
    // Null when the unit is not on the bar, which tests use to see that the trip is over.
    static JungleActivityMergeBarUnit* BarUnit() {
        return dynamic_cast<JungleActivityMergeBarUnit*>(Unit("JungleActivityMergeBarUnit"));
    }

    // The trip has to be started first, since the score is added to the one that is held.
    void Start(int score = 0) {
        Model().StartNewSchedule();
        Model().AddScore(score);
        Settle();
    }
    // The mask stays up while the menu pays and plays its stages, so its going away tells that the
    // menu is done.
    JungleActivityMainMenu& WatchMenu() {
        auto& menu = Screens::Open<JungleActivityMainMenu>(game);
        EXPECT_TRUE(game.Until([] { return !Screens::IsMasked(); }, 30));
        return menu;
    }
};

// Both limits are outside: at the very second of the start the trip is not ready yet, and at the
// very second of the end it is over.
TEST_F(Jungle, ScheduleRunsBetweenButNotOnItsFirstAndLastSecond) {
    const std::int64_t start = Trip().StartDayTimeStamp(), end = Trip().EndDayTimeStamp();
    for (const auto& [now, runs] :
         {std::pair{start, false}, {start + 1, true}, {end - 1, true}, {end, false}}) {
        SleepUntil(now);
        EXPECT_EQ(Model().NewScheduleReady(), runs) << now - start << " s after the start";
    }
}

// Stage -1 marks an ended trip and stage 99 lies beyond the ladder, so both let trip 5 follow trip
// 4, while stage 0 is still being played. Trip 5 itself never comes twice, and the personal
// window's ID does not count as a larger one.
TEST_F(Jungle, NextTripNeedsLevelSevenAnEndedTripAndALargerId) {
    const struct {
        int level, lastID, stage;
        bool isReady;
    } cases[] = {{6, 0, 0, false},          {7, 0, 0, true},        {7, TripID - 1, 0, false},
                 {7, TripID - 1, -1, true}, {7, TripID, -1, false}, {7, PersonalID, -1, true},
                 {7, TripID - 1, 99, true}};
    // Names the ladder the saved stage is measured against.
    Model().Data.infoGroupID = 1;
    for (const auto& [level, lastID, stage, isReady] : cases) {
        Player().SetAnimLevel(level);
        Model().Data.scheduleID = lastID;
        Model().Data.stage = stage;
        EXPECT_EQ(Model().NewScheduleReady(), isReady) << level << " " << lastID << " " << stage;
    }
}

// The plan lists the trip for group B, so it stays closed until the player joins the purchase
// scheme.
TEST_F(Jungle, ScheduleOfAnotherPlanRunsOnlyInThePurchaseScheme) {
    ActivityScheduleABTest0506Data plans;
    plans.name = "JungleActivity";
    plans.groupB = std::to_string(TripID);
    TableOf<DTActivityScheduleABTest0506>()->activityScheduleABTest0506Datas = {plans};
    EXPECT_FALSE(Model().NewScheduleReady());
    JoinPurchaseScheme(1);
    EXPECT_TRUE(Model().NewScheduleReady());
}

// Both 1.3 and 0.7 belong to the fourth ladder. Anything just above goes to the third, anything
// just below to the fifth.
TEST_F(Jungle, PurchaseSchemeChoosesTheLadderByActivityLevel) {
    TableOf<DTPlayerActivityTier>()->playerActivityTierData[0].jungleActivityInfoDictionary =
        "11;12;13;14;15";
    for (const auto& [activity, ladder] :
         {std::pair{1.31f, 13}, {1.3f, 14}, {0.7f, 14}, {0.69f, 15}}) {
        JoinPurchaseScheme(activity);
        Model().StartNewSchedule();
        EXPECT_EQ(Model().Data.infoGroupID, ladder) << activity;
    }
}

TEST_F(Jungle, EveryGroupOfPlayersHasALadder) {
    for (int group = 1; group <= 7; ++group) EXPECT_GT(Table().GetInfoID(group), 0) << group;
}

TEST_F(Jungle, SavedStageOutsideTheLadderEndsTheTripUnpaid) {
    Start();
    // A stage beyond the ladder and a score at the top of int, to which adding 5 more would
    // overflow. The trip is closed without a payment and without a mask left behind.
    Model().Data.stage = 999;
    Model().Data.score = std::numeric_limits<int>::max();
    Model().AddScore(5);
    RevealBoard();
    EXPECT_FALSE(Model().IsHeld());
    EXPECT_FALSE(Screens::IsMasked());
    EXPECT_TRUE(paid.empty());
}

// The personal window starts at noon and closes at 16:00 of the same day. After its end exactly
// two days are still too short a pause; one second more is enough.
TEST_F(Jungle, PersonalWindowLastsTheDayAndReturnsAfterTwoMore) {
    TableOf<DTPlayerActivityTier>()->playerActivityTierData[0].jungleActivityInfoDictionary =
        "1;1;1;1;1";
    JoinPurchaseScheme(0.5f);
    Start();
    EXPECT_EQ(Model().Data.scheduleID, PersonalID);
    EXPECT_TRUE(Model().ActivityStarted());
    const std::int64_t end = Model().GetEndTime();
    EXPECT_EQ(end, DateTime::Of(2026, 5, 1, 16).UnixSeconds());

    Model().EndSchedule();
    for (const auto& [pause, isReady] : {std::pair{2 * Day, false}, {2 * Day + 1, true}}) {
        SleepUntil(end + pause);
        JoinPurchaseScheme(0.5f);
        EXPECT_EQ(Model().NewScheduleReady(), isReady) << pause;
    }
}

// The mask is put up before the menu finds that there is no trip, so it must be taken down again
// by the refusal.
TEST_F(Jungle, MenuDoesNotOpenWithoutATrip) {
    GameManager::UI->ShowUIFormWithGlobalMask(MainMenu);
    Settle();
    EXPECT_FALSE(IsShown(MainMenu));
    EXPECT_FALSE(Screens::IsMasked());
}

TEST_F(Jungle, MergesAndOrdersPayTokensThatFlyIntoTheUnit) {
    ComeTo(10401);
    Start();
    MergeScoringProps();
    EXPECT_EQ(Model().Data.mergeScore, 2);
    ASSERT_TRUE(BarUnit());
    EXPECT_EQ(BarUnit()->progressText->GetText(), "2/10");

    // The merges brought 2 points, and the order adds the score from its own row.
    const int score = 2 + GameManager::MergeTask->GetRow(10401)->Score2;
    ASSERT_GT(score, 2);
    Provide(10401);
    Serve(10401);
    // The text follows the tokens and not the model, so they need time to land.
    game.Pass(3);
    EXPECT_EQ(BarUnit()->progressText->GetText(), std::to_string(score) + "/10");

    Model().EndSchedule();
    Settle();
    EXPECT_FALSE(BarUnit());
}

// The score is booked when the order is served and not when the tokens land, so closing the game
// in mid-flight loses nothing.
TEST_F(Jungle, QuittingWhileAnOrdersTokensFlyKeepsThemAndLogsNoError) {
    ComeTo(10401);
    Start();
    Provide(10401);
    Settle();
    TapServe(10401);
    ASSERT_TRUE(game.Until([] { return Scene::Root().FindBeneath<TokenFlights>(); }));
    const int score = Model().GetScore();
    game.Restart();
    EXPECT_GT(score, 0);
    EXPECT_EQ(Model().GetScore(), score);
}

// Of 25 points the first stage takes 10, which leaves 15 of the 20 for the second. Opening the
// menu again must not pay that coin twice.
TEST_F(Jungle, MenuPaysTheReachedStagesOnce) {
    Start(25);
    const int coins = Player().GetCoinNum();
    auto& menu = WatchMenu();
    EXPECT_EQ(menu.scoreText->GetText(), "15/20");
    EXPECT_EQ(Player().GetCoinNum(), coins + 1);
    game.Back();
    Settle();
    WatchMenu();
    EXPECT_EQ(Player().GetCoinNum(), coins + 1);
    EXPECT_EQ(Model().GetStage(), 1);
}

// Nine stages of 10 points pay as many coins as their number. With 30 points three are done, and
// their boats have to come back with later stages, so that the row shows 4 to 9 with no gap.
TEST_F(Jungle, BoatsThatSailOffReturnWithTheStagesBeyondTheRow) {
    Table().jungleActivityInfos.clear();
    for (int stage = 1; stage <= 9; ++stage)
        Table().jungleActivityInfos.push_back({1, stage, Format("1|1002|{0}", stage), 10});
    Start(30);
    auto& menu = WatchMenu();
    Settle();
    // The map sorts by height, so the lowest boat, the one in front, comes first.
    std::map<float, int> cargoByHeight;
    for (const auto& boat : menu.boatUnits)
        if (boat->IsActive())
            cargoByHeight[boat->GetTransform().GetPosition().y] =
                boat->rewardItem->GetItem().itemNum;
    std::vector<int> fromTheFront;
    for (const auto& [height, coins] : cargoByHeight) fromTheFront.push_back(coins);
    EXPECT_EQ(fromTheFront, (std::vector{4, 5, 6, 7, 8, 9}));
}

// The 70 points are more than the 60 of the whole ladder. The trip must already be closed when the
// last payment shows, with no frame between in which the game could be quit and the stage paid
// again.
TEST_F(Jungle, LastStageEndsTheTripInTheFrameThatPaysIt) {
    Start(70);
    Screens::Open(game, MainMenu);
    ASSERT_TRUE(game.Until([&] { return !paid["Jungle Activity Reward"].empty(); }, 20));
    EXPECT_FALSE(Model().IsHeld());
    EXPECT_TRUE(game.Until([] { return IsShown(FinishMenu); }));
    EXPECT_EQ(Reports("Jungle_Score"), 1);
}

// One visit to the board: the time from the trip's end, negative while it runs, the score, the
// menu that must open, if any, and the coins paid without one.
struct Settling {
    const char* name;
    int secondsAfterEnd, score;
    std::string form;
    int silentCoins;
};
struct JungleSettling : Jungle, testing::WithParamInterface<Settling> {};

TEST_P(JungleSettling, BoardVisitShowsOrPaysWhatIsDue) {
    const Settling& each = GetParam();
    Start(each.score);
    SleepUntil(Model().GetEndTime() + each.secondsAfterEnd);
    const int coins = Player().GetCoinNum();
    // Reveals the board directly, since that is when a due stage or an ended trip is looked for.
    Form().OnReveal();
    game.Pass(0.6);
    // Looks for both menus, so the wrong one showing up fails the case as well.
    for (const char* form : {MainMenu, FinishMenu})
        EXPECT_EQ(IsShown(form), form == each.form) << form;
    EXPECT_EQ(Player().GetCoinNum(), coins + each.silentCoins);
}

// For six hours after the end the menus still open. From 21600 seconds on the rest is paid
// silently: 30 points cover 10 and 20 and bring 1 + 2 = 3 coins, 70 points bring all 7.
INSTANTIATE_TEST_SUITE_P(Jungle, JungleSettling,
                         testing::Values(Settling{"RunningBelowTarget", -60, 9, "", 0},
                                         Settling{"RunningWithStage", -60, 10, MainMenu, 0},
                                         Settling{"JustEndedBelowTarget", 1, 9, FinishMenu, 0},
                                         Settling{"EndOfGraceWithStage", 6 * 3600 - 2, 10, MainMenu,
                                                  0},
                                         Settling{"AfterGraceWithTwoStages", 6 * 3600, 30, "", 3},
                                         Settling{"AfterGraceComplete", 6 * 3600, 70, "", 7}),
                         [](const auto& info) { return info.param.name; });
}  // namespace
