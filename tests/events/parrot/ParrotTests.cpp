/*
 * Follows a parrot run from its start to its payout: points climb a ladder of stages, reached
 * stages wait to be claimed, and an ended run is closed with its rewards on a visit to the map or
 * when the next run starts. The Parrot fixture starts a run in the model, adds points through
 * AddScore and moves the clock past the end. The tests then look at which panel appears, what was
 * paid and whether the model still holds the run.
 */
#include <gtest/gtest.h>

#include "engine/draw/Text.h"
#include "engine/motion/Skeleton.h"
#include "events/parrot/DTParrotActivityInfo.h"
#include "events/parrot/ParrotActivityMergeBarUnit.h"
#include "events/parrot/ParrotActivityModel.h"
#include "events/parrot/screens/ParrotActivityMainPanel.h"
#include "events/parrot/screens/ParrotBackground.h"
#include "services/language/LocalizedText.h"
#include "tables/DataTableComponent.h"
#include "tests/events/kit/MapEventTest.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/harness/Visitor.h"

namespace {
constexpr const char* MainPanel = "ParrotActivityMainPanel";
constexpr const char* FailPanel = "ParrotActivityFailPanel";
constexpr const char* List = "UnclaimedRewardPanel";
// The points each of the first two stages takes by itself, and the sum for all stages.
constexpr int FirstStage = 70, SecondStage = 145, WholeLadder = 5000;

// In the second run of the calendar, which has just been started.
struct Parrot : MapEventTest {
    Parrot() : MapEventTest("Parrot", DateTime::Of(2026, 4, 13, 12)) {
        Model().StartActivity();
        Settle();
    }
    static ParrotActivityModel& Model() { return ParrotActivityModel::Instance(); }
    static const ParrotActivityScheduleData& NextSchedule() {
        return *TableOf<DTParrotActivitySchedule>()->GetScheduleData(3);
    }

    Visitor visitor{game};
};

TEST(ParrotTable, LadderEndsAtItsFirstGap) {
    // The rows are out of order on purpose: stages 2, 1 and 4. Sorted they give running totals of
    // 100 and 100 + 150, and the missing stage 3 cuts off the fourth. The main prop comes from the
    // first row as listed, not from stage 1, and a group without rows gets a fixed default.
    const DTParrotActivityInfo table{{{1, 2, 7, "", 150}, {1, 1, 8, "", 100}, {1, 4, 8, "", 200}}};
    EXPECT_EQ(table.GetStageTotalScores(1), (std::vector{100, 250}));
    EXPECT_EQ(table.GetMainPropID(1), 7);
    EXPECT_EQ(table.GetMainPropID(2), 401001);
}

TEST(ParrotUnit, RicherMergesFlyLargerFeed) {
    // The place does not rise evenly: 4 still gives 1, 5 jumps to 3, and from 6 on it stays at 4.
    for (const auto& [count, place] :
         {std::pair{1, 0}, {2, 0}, {3, 1}, {4, 1}, {5, 3}, {6, 4}, {9, 4}})
        EXPECT_EQ(ParrotActivityMergeBarUnit::ChainPlaceFor(count), place) << count;
}

TEST_F(Parrot, StagesReachedTogetherAreReportedOnceAndTheLastCompletes) {
    Model().AddScore(FirstStage + SecondStage + 5);
    // Reaches no further stage, so it must not send a second report.
    Model().AddScore(1);
    EXPECT_EQ(Reports("Parrot_Stage"), 1);
    EXPECT_EQ(Model().ClaimRewards().size(), 2u);
    EXPECT_EQ(Model().GetStage(), 3);
    // Claiming takes the points of both stages off the score; 5 + 1 remain.
    EXPECT_EQ(Model().GetScore(), 6);
    // 221 points are in so far, so this stops at 4999, one short of the whole ladder.
    Model().AddScore(WholeLadder - FirstStage - SecondStage - 7);
    EXPECT_FALSE(Model().PredictResult());
    Model().AddScore(1);
    EXPECT_TRUE(Model().PredictResult());
    EXPECT_EQ(Reports("Parrot_Completed"), 1);
}

TEST_F(Parrot, OrdersPayTheirFirstScoreAndAreCounted) {
    ComeTo(10401);
    Provide(10401);
    Serve(10401);
    EXPECT_EQ(Model().GetScore(), GameManager::MergeTask->GetRow(10401)->Score);
    EXPECT_EQ(Model().Data.currentScheduleCompleteOrderNum, 1);
}

TEST_F(Parrot, StartingTheNextRunPaysWhatTheLastOneReached) {
    Model().AddScore(FirstStage + SecondStage);
    // The old run is over and unclaimed, so StartActivity has to pay its two stages before it sets
    // the score back to 0.
    SleepUntil(NextSchedule().StartMomentTimeStamp() + 1);
    Model().StartActivity();
    EXPECT_EQ(paid["ParrotActivityUnclaimed"].size(), 2u);
    EXPECT_EQ(Model().GetScore(), 0);
    EXPECT_TRUE(Model().ParrotActivityAvailable());
}

TEST_F(Parrot, EndedRunStaysOpenUntilItsTablesHaveArrived) {
    Model().AddScore(FirstStage);
    // The end is read from the schedule before the table is shut down in the next step.
    SleepUntil(Model().GetSchedule()->EndMomentTimeStamp() + 60);
    GameManager::DataTable->GetDataTable<DTParrotActivitySchedule>()->Shutdown();
    visitor.GoToMap();
    visitor.Settle();
    // Without its tables the run cannot be settled, so it must be kept together with the unclaimed
    // reward.
    EXPECT_TRUE(Model().IsHeld());
}

TEST_F(Parrot, EntranceWaitsForTheStartAndThenStartsTheRun) {
    Model().EndActivity();
    game.Frame();
    // Thirty seconds before the start the entrance leads to the waiting panel. The 32 seconds
    // below carry it just past the start, and the same entrance then starts the run.
    visitor.ComeBackAt(DateTime::FromUnixSeconds(NextSchedule().StartMomentTimeStamp() - 30));
    ASSERT_TRUE(visitor.Open("ParrotActivityEntrance", "ParrrotActivityWaitingPanel"));
    game.Pass(32);
    ASSERT_TRUE(visitor.Open("ParrotActivityEntrance", "ParrotActivityReadyPanel"));
    EXPECT_TRUE(Model().ParrotActivityAvailable());
    Settle();
    game.Back();
    EXPECT_TRUE(game.Until([] { return IsShown(MainPanel); }));
}

TEST_F(Parrot, LastStageBringsAllChicksHomeAndClosesTheRun) {
    Model().AddScore(WholeLadder);
    auto& panel = Screens::Open<ParrotActivityMainPanel>(game);
    ASSERT_TRUE(game.Until([&] { return panel.winningBoardTransform->IsActive(); }, 15));
    game.Pass(2);
    EXPECT_EQ(panel.parrotBackground->dialogueLocalize->GetTerm(), "ParrotActivity.dialogue5");
    for (const auto& chick : panel.parrotBackground->parrots) EXPECT_TRUE(chick->IsActive());
    EXPECT_FALSE(Screens::IsMasked());
    // With the last stage claimed the run is closed, so its unit leaves the merge bar too.
    EXPECT_FALSE(Unit("ParrotActivityMergeBarUnit"));
}

TEST_F(Parrot, PanelOpenedAfterTheEndPaysAndGoesOnToTheFailPanel) {
    Model().AddScore(FirstStage);
    auto& panel = Screens::Open<ParrotActivityMainPanel>(game);
    // Ends the run underneath the open panel, which has to notice it by itself, pay the one
    // reached stage and make way.
    Model().Data.scheduleID = 1;  // whose time is over
    ASSERT_TRUE(game.Until([] { return IsShown(FailPanel); }, 15));
    EXPECT_FALSE(panel.IsActive());
    EXPECT_EQ(paid["ParrotActivity"].size(), 1u);
    EXPECT_FALSE(Model().IsHeld());
}

struct Settling {
    const char* name;
    // The cases lie around two borders, half an hour (1800) and two days (172800) after the end.
    // Before the first the usual panel tells the result, after it the list of unclaimed rewards
    // does, and beyond the second the rewards arrive without either.
    int secondsAfterEnd, score;
    std::string firstForm;
    int energy;  // among its rewards
};
struct ParrotSettling : Parrot, testing::WithParamInterface<Settling> {};

TEST_P(ParrotSettling, MapVisitClosesTheRunAndPaysItOnce) {
    const Settling& each = GetParam();
    Model().AddScore(each.score);
    // Taken after the points were added, so the difference at the end is what closing the run has
    // paid.
    const int energy = Player().GetEnergy();
    game.Frame();
    visitor.ComeBackAt(DateTime::FromUnixSeconds(Model().GetSchedule()->EndMomentTimeStamp() +
                                                 each.secondsAfterEnd));
    game.Pass(1);
    // All three forms are checked, so a second one shown beside the expected form fails the test
    // as well.
    for (const char* form : {MainPanel, FailPanel, List})
        EXPECT_EQ(IsShown(form), form == each.firstForm) << form;
    visitor.Settle();
    EXPECT_FALSE(Model().IsHeld());
    EXPECT_EQ(Player().GetEnergy() - energy, each.energy);
}

INSTANTIATE_TEST_SUITE_P(Parrot, ParrotSettling,
                         testing::Values(Settling{"WonJustNow", 1780, WholeLadder, MainPanel, 115},
                                         Settling{"WonAWhileAgo", 1801, WholeLadder, List, 115},
                                         Settling{"WonLongAgo", 172801, WholeLadder, "", 115},
                                         Settling{"LostJustNow", 1780, FirstStage, FailPanel, 10},
                                         Settling{"LostAWhileAgo", 1801, FirstStage, List, 10},
                                         Settling{"LostWithNothing", 1801, FirstStage - 1, "", 0},
                                         Settling{"LostLongAgo", 172801, FirstStage, "", 10}),
                         [](const auto& info) { return info.param.name; });
}  // namespace
