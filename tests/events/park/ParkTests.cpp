/*
 * Checks how an amusement park runs: how places vanish during a stage, how target and time decide
 * it, and what becomes of it when the clock jumps or table rows disappear. ParkRules sets the
 * clock and moves it with Wait, forwards or backwards, while Data() shows what the manager has
 * stored. A stage goes from Join through AddTokens or CheckStageState to a decision, then
 * SolveStageResult settles it and StartStage begins the next. DueClosing tells whether a park
 * still has to be settled or can end. The last suite plays a year of parks to check the balance of
 * each difficulty.
 */
#include <gmock/gmock.h>

#include "engine/base/Chance.h"
#include "engine/scene/Scene.h"
#include "events/park/AmusementParkManager.h"
#include "events/park/screens/AmusementParkEntrances.h"
#include "tables/tiers/DTPlayerActivityTier.h"
#include "tests/events/kit/contest/ContestTest.h"
#include "tests/harness/ExpectedErrors.h"

namespace {
using enum AmusementParkState;
using Closing = AmusementParkManager::Closing;

TEST(ParkCurve, TakesPlacesIntervalByIntervalAndKeepsOneUntilTheTimeIsUp) {
    // Two intervals of equal length take places in the ratio 1 to 3. After 50 of 100 seconds a
    // quarter of the 50 places is gone, which leaves 37.5, rounded down to 37. After 75 seconds
    // 12.5 + 18.75 are gone and 18 remain. At 99 seconds 0.75 would round down to 0, but one place
    // is kept until the time is up. A negative time counts as the start.
    const AmusementParkCurveData curve{1, "1|1", "1|3"};
    const std::pair<int, int> cases[] = {{-5, 50}, {0, 50}, {25, 43}, {50, 37},
                                         {75, 18}, {99, 1}, {100, 0}};
    for (const auto& [second, places] : cases)
        EXPECT_EQ(curve.CalculateRestPlayer(second, 100, 50), places) << second;
    EXPECT_EQ((AmusementParkCurveData{1, "", ""}.CalculateRestPlayer(50, 100, 50)), 50);
}

TEST(ParkCurve, IsTheFirstWhenAStageNamesNone) {
    AmusementParkOverallData stage;
    EXPECT_EQ(stage.GetRandomCurveID(), 1);
    stage.randomCurveID = "3";
    EXPECT_EQ(stage.GetRandomCurveID(), 3);
}

// The park is open for the week from 11 May, 16 o'clock.
struct ParkRules : ContestTest {
    void SetUp() override {
        // Eight hours before the opening, so each test begins in the preview: the entrance shows,
        // but no difficulty can be chosen yet.
        Begin(DateTime::Of(2026, 5, 11, 8));
        ASSERT_TRUE(Park().ShowEntrance());
    }
    static AmusementParkManager& Park() { return AmusementParkManager::Instance(); }
    static const AmusementParkModelData& Data() { return Park().Data(); }
    // Reads the row of the current stage on each call, so after a won stage has been settled it
    // gives the limit of the next one.
    static int Limit() { return Park().StageRow(Data().stageID)->timeInSeconds; }
    void Join(int difficulty = 1) {
        // Leads from the preview into the open week. A failed ASSERT below leaves this helper
        // only, and the calling test runs on.
        Wait(Day);
        Park().ConfirmDifficultySelection(difficulty);
        ASSERT_EQ(Park().State(), InStage);
    }
    void WaitUntilTheEnd(int offset) {
        WaitUntil(Park().RecentScheduleData()->EndMomentTimeStamp() + offset);
    }
};

struct StageCase {
    const char* name;
    // Both are offsets, from the time limit of the stage and from its token target, so the cases
    // hold for whatever the table says.
    int secondsAfterLimit, tokensOverTarget;
    AmusementParkState result;
    int nextStage;
};

const StageCase StageCases[] = {
    {"OneTokenShortGoesOn", -60, -1, InStage, 1}, {"TheTargetWins", -60, 0, StageWin, 2},
    {"TheLastSecondCounts", 0, 9, StageWin, 2},   {"TooLateLosesWithAnyTokens", 1, 9, StageLose, 1},
    {"TooFewLose", 1, -1, StageLose, 1},
};

struct ParkStages : ParkRules, testing::WithParamInterface<StageCase> {};

TEST_P(ParkStages, AreDecidedByTargetAndTime) {
    Join();
    Wait(Limit() + GetParam().secondsAfterLimit);
    // Tokens come after the wait, so a stage that is one second over its limit must be lost even
    // if they exceed the target.
    Park().AddTokens(Data().tokenNumNeededCache + GetParam().tokensOverTarget);
    EXPECT_EQ(Park().State(), GetParam().result);
    // A win is the one result that yields rewards. Settling it also moves on to stage 2, while a
    // loss stays at stage 1.
    EXPECT_EQ(Park().SolveStageResult().empty(), GetParam().result != StageWin);
    EXPECT_EQ(Data().stageID, GetParam().nextStage);
    EXPECT_EQ(Data().tokenNum == 0, GetParam().result != InStage);
    // Settling a second time must not pay again.
    EXPECT_THAT(Park().SolveStageResult(), testing::IsEmpty());
}

INSTANTIATE_TEST_SUITE_P(Cases, ParkStages, testing::ValuesIn(StageCases),
                         [](auto& info) { return info.param.name; });

TEST_F(ParkRules, AStageLostByAClockThatWasAheadGoesOnWithItsTokens) {
    Join();
    Park().AddTokens(1);
    Wait(Limit() + 1);
    Park().CheckStageState();
    ASSERT_EQ(Park().State(), StageLose);
    // Leaves the clock one second after the start of the stage. The loss has not been settled yet,
    // so the next check can take it back.
    Wait(-Limit());
    Park().CheckStageState();
    EXPECT_EQ(Park().State(), InStage);
    EXPECT_EQ(Data().tokenNum, 1);
}

TEST_F(ParkRules, IsAnnouncedOnceAndThenAsksEveryThreeHours) {
    EXPECT_TRUE(Park().ShouldShowPreview());
    EXPECT_FALSE(Park().ShouldAskForDifficulty());
    Park().Model().NotePreviewShown();
    EXPECT_FALSE(Park().ShouldShowPreview());
    Wait(Day);
    EXPECT_TRUE(Park().ShouldAskForDifficulty());
    Park().Model().NoteDifficultyMenuShown();
    Wait(3 * Hour);
    EXPECT_FALSE(Park().ShouldAskForDifficulty());
    // Exactly three hours are not enough; the question returns one second later.
    Wait(1);
    EXPECT_TRUE(Park().ShouldAskForDifficulty());
}

TEST_F(ParkRules, OneThatWasTakenUpByAClockMonthsAheadIsPlayedNow) {
    Wait(Day);
    Park().EndActivity();
    Wait(84 * Day);
    ASSERT_TRUE(Park().ShouldAskForDifficulty());
    Park().Model().NoteDifficultyMenuShown();
    // The clock now stands 14 days after the first visit, and the menu was noted as shown 70 days
    // ahead of it. A note from the future must not hold the question back.
    Wait(-70 * Day);
    EXPECT_TRUE(Park().ShouldAskForDifficulty());
    Park().ConfirmDifficultySelection(1);
    Park().AddTokens(Data().tokenNumNeededCache);
    EXPECT_FALSE(Park().SolveStageResult().empty());
}

TEST_F(ParkRules, AStageThatAClockADayAheadHasBegunGoesOnDuringThePreview) {
    Join();
    Wait(-Day);
    EXPECT_TRUE(Park().CanGetToken());
    EXPECT_TRUE(Park().HasStarted()) << "or the order bar lacks the unit that tokens fly to";
}

TEST_F(ParkRules, EachBannerComesOnceAndAGraverOneSkipsTheMilder) {
    Join();
    std::vector<ParkBanner> banners;
    // At 10 the graver banner is due at once, so 40 no longer brings the milder one. 5 repeats a
    // banner already told, and the second 0 repeats the failure.
    for (const int rest : {51, 10, 40, 5, 0, 0}) banners.push_back(Park().Model().TakeBanner(rest));
    using enum ParkBanner;
    EXPECT_THAT(banners, testing::ElementsAre(None, FewPlacesAreLeft, None, None, Failed, None));
}

TEST_F(ParkRules, BannersWaitForTheMapAndForAnotherBannerBeforeTheyCountAsTold) {
    Visitor visitor(Game());
    visitor.GoToBoard();
    Join();
    Wait(Limit() - 60);
    Park().Update(3);
    // On the board the banner cannot be shown, so it must not be marked as told, or the player
    // would miss it for good.
    EXPECT_FALSE(Data().everInformedRestPlayerUnder10Per);
    visitor.GoToMap();
    // Another banner is in the way now. The mark has to wait for it as well, until the four
    // seconds below have let it pass.
    MapTopPopupBannerManager::Instance->AddTask({"AmusementParkInformBanner", {1}});
    Park().Update(3);
    EXPECT_FALSE(Data().everInformedRestPlayerUnder10Per);
    Game().Pass(4);
    Park().Update(3);
    EXPECT_TRUE(Data().everInformedRestPlayerUnder10Per);
    EXPECT_TRUE(Game().Until([] { return Scene::Root().FindBeneath<AmusementParkPopupBanner>(); }));
}

TEST_F(ParkRules, AWonStageOutlivesTheScheduleAndARestart) {
    Join();
    Park().AddTokens(Data().tokenNumNeededCache);
    Game().Restart();
    WaitUntilTheEnd(Day);
    EXPECT_TRUE(Park().ShowEntrance());
    // The order is fixed: an unsettled win asks for Settle, SolveStageResult pays it, StartStage
    // refuses because the schedule is over, and then the park is due to End.
    EXPECT_EQ(Park().DueClosing(), Closing::Settle);
    EXPECT_FALSE(Park().SolveStageResult().empty());
    EXPECT_FALSE(Park().StartStage());
    EXPECT_EQ(Park().DueClosing(), Closing::End);
}

TEST_F(ParkRules, AWonStageKeepsThePlaceOfTheMomentItWasWon) {
    Join();
    Wait(60);
    Park().AddTokens(Data().tokenNumNeededCache);
    const int place = Park().PlayerPlace();
    // Places go on vanishing with time, so a place worked out anew from the clock would get worse
    // here.
    Wait(9 * Hour);
    EXPECT_EQ(Park().PlayerPlace(), place);
    EXPECT_LT(place, Data().possiblePlayerPassNumCache);
}

TEST_F(ParkRules, ARunningStageOutlivesTheScheduleUntilItsTimeIsUp) {
    WaitUntilTheEnd(-Hour);
    // Join() would wait a day and overshoot the end, so the stage is started directly, one hour
    // before it. The first stage has to last longer than the two hours that follow.
    Park().ConfirmDifficultySelection(1);
    Wait(2 * Hour);
    EXPECT_TRUE(Park().CanGetToken());
    EXPECT_EQ(Park().DueClosing(), Closing::NotDue);
    Wait(Limit());
    EXPECT_EQ(Park().DueClosing(), Closing::Settle);
    EXPECT_FALSE(Park().CanGetToken());
}

TEST_F(ParkRules, AnEndedScheduleIsNotTakenUpAgainAndItsButtonsDoNothing) {
    Join();
    Park().EndActivity();
    EXPECT_FALSE(Park().ShowEntrance());
    Park().OpenFromEntrance();
    Wait(28 * Day);
    EXPECT_TRUE(Park().ShowEntrance());
    EXPECT_EQ(Park().State(), DifficultyNotSelected);
}

TEST_F(ParkRules, BidsNoFarewellToWhoCouldNotJoin) {
    Visitor visitor(Game());
    visitor.BecomePlayer(6, 3);
    ASSERT_TRUE(Park().ShowEntrance());
    Game().WakeAtNextStart({.names = {"Park"}});
    // One hour after the week of the park is over.
    visitor.ComeBackAt(DateTime::Of(2026, 5, 18, 17));
    EXPECT_FALSE(visitor.SettleUntil("AmusementParkEndMenu"));
    EXPECT_EQ(Data().scheduleID, -1);
}

TEST_F(ParkRules, AWonStageIsPaidWhenItsScheduleIsGone) {
    Join();
    Park().AddTokens(Data().tokenNumNeededCache);
    // An id that the schedule table does not have. The win must be paid before the stale schedule
    // is dropped, which leaves the id at -1.
    Park().Model().Data.scheduleID = 99'999;
    Park().TryFixStaleScheduleAfterUnifiedScheduleTable();
    EXPECT_GT(paid[AmusementParkManager::StageSource], 0);
    EXPECT_EQ(Data().scheduleID, -1);
}

TEST_F(ParkRules, AStageWhoseRowIsGoneIsGivenUpAndTheParkEnds) {
    Join();
    // From here on Limit() has no row to read. The manager must get by without one: it gives the
    // stage up as lost and reports no free places.
    TableOf<DTAmusementPark>()->amusementParkOverallData.clear();
    Park().CheckStageState();
    EXPECT_EQ(Park().State(), StageLose);
    EXPECT_EQ(Park().CalculateRecentRestSlot(), 0);
    Park().SolveStageResult();
    EXPECT_EQ(Park().DueClosing(), Closing::End);
}

TEST_F(ParkRules, NoStageStartsWithoutItsRow) {
    TableOf<DTAmusementPark>()->amusementParkOverallData.clear();
    Wait(Day);
    // The error has to be announced before the call that logs it.
    ExpectError("has no stage 1");
    Park().ConfirmDifficultySelection(1);
    EXPECT_EQ(Park().State(), NotStarted);
}

TEST_F(ParkRules, ATierWithoutAConfigurationTakesTheFirst) {
    for (PlayerActivityTier& tier : TableOf<DTPlayerActivityTier>()->playerActivityTierData)
        tier.amusementParkConfigDictionary.clear();
    ExpectError("names no configuration of the amusement park");
    Park().Model().StartActivity(1);
    EXPECT_EQ(Data().tierID, 1);
}

TEST_F(ParkRules, ItsButtonLeavesTheMapWithTheGrandPrize) {
    Game().WakeAtNextStart({.names = {"Park"}});
    Visitor visitor(Game());
    visitor.ComeBackAt(DateTime::Of(2026, 5, 12, 12));
    ASSERT_TRUE(visitor.SettleUntil("AmusementParkChooseDifficultyMenu"));
    visitor.Tap("difficultyButtons");
    visitor.Tap("confirmButton");
    visitor.Settle();
    // Jumps to the last stage, so that a single win earns the grand prize.
    Park().Model().Data.stageID = Park().StageCount();
    Park().AddTokens(1000);
    ASSERT_TRUE(visitor.Tap("AmusementParkEntrance"));
    visitor.Settle();
    EXPECT_GT(paid[AmusementParkManager::FinalSource], 0);
    EXPECT_FALSE(visitor.Tap("AmusementParkEntrance"));
}

struct ParkWays : ParkRules, testing::WithParamInterface<int> {};

// A park every four weeks, for a year. Its first visit is the third one of its first day.
TEST_P(ParkWays, WinMostStagesAndLoseSomeAtFourVisitsADay) {
    constexpr int parks = 13;
    // Eight hours after the fixture's start is 16 o'clock, the moment the park opens.
    const std::int64_t begin = Contests::Now() + 8 * Hour;
    int won = 0, lost = 0, finished = 0;
    for (int park = 0; park < parks; ++park) {
        WaitUntil(begin + std::int64_t{park} * 28 * Day);
        ASSERT_TRUE(Park().ShowEntrance());
        Park().ConfirmDifficultySelection(GetParam());
        ASSERT_EQ(Park().StageCount(), 6 + 2 * GetParam());
        // Visits count from 2, as the opening falls on the third visit of the day. The gap to the
        // next one follows from that number.
        for (int visit = 2; Park().CanGetToken(); Wait(GapAfterVisit(visit++))) {
            Park().CheckStageState();
            // A visit brings its tokens in portions of 5, a started portion counting in full: 136
            // makes 28 portions or 140 tokens. What is left after a decided stage goes into the
            // next, so one visit can decide several.
            for (int tokens = Chance::Range(0, 136); tokens > 0; tokens -= 5) {
                if (Park().State() == InStage) Park().AddTokens(5);
                if (!Park().IsDecided()) continue;
                // The result is counted before SolveStageResult settles the stage.
                ++(Park().State() == StageWin ? won : lost);
                Park().SolveStageResult();
                Park().StartStage();
            }
        }
        finished += Park().State() == ActivityFinished;
        Park().EndActivity();
    }
    EXPECT_GE(won, lost);
    // The tokens are random, so the bounds are loose: over 13 parks at least 26 losses and no
    // fewer wins than losses. The easiest difficulty is finished in at least 11 parks, the hardest
    // in none.
    EXPECT_GE(lost, 2 * parks);
    if (GetParam() == 1) EXPECT_GE(finished, parks - 2);
    if (GetParam() == 3) EXPECT_EQ(finished, 0);
}

INSTANTIATE_TEST_SUITE_P(Difficulties, ParkWays, testing::Values(1, 2, 3));
}  // namespace
