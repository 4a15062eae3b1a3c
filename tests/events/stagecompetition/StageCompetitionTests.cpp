/*
 * Checks a competition in which the player must finish a round's order waves ahead of four rivals
 * and within a time limit. The first two tests try the time tables alone; the round tests go
 * through a manager singleton whose data holds the round, the rivals and the last rank. They move
 * the clock with Wait and the wave with SetWave, which only sets it, or with FinishWaves, which
 * also reports to the manager. Settling then ends the round and leaves the rank in that data.
 */
#include <gmock/gmock.h>

#include "engine/base/Chance.h"
#include "events/stagecompetition/StageCompActivityManager.h"
#include "events/stagecompetition/screens/StageCompActivityMainMenu.h"
#include "merge/board/model/MergeModel.h"
#include "merge/orders/MergeTaskComponent.h"
#include "merge/orders/MergeTaskDataManager.h"
#include "merge/orders/OrderWaveTables.h"
#include "merge/orders/OrderWaves.h"
#include "tests/events/kit/contest/ContestTest.h"
#include "tests/harness/Screens.h"

namespace {
constexpr int TimeOut = StageCompSingleRoundData::TimeOutRank;

// Factors go to the rivals in order: 0.8 and 1.2 of 3600 seconds give 2880 and 4320. The third and
// fourth have no entry and keep 3600.
TEST(StageCompRows, RivalsWithoutAFactorTakeTheStandardTime) {
    StageCompSingleRoundData round;
    round.standardCompleteTimeInSeconds = 3600;
    round.timeModifier = "0.8|1.2";
    EXPECT_THAT(round.RivalFinishTimes(4), testing::ElementsAre(2880, 4320, 3600, 3600));
}

TEST(StageCompRows, AWaveCountsFromTheSecondAfterItsOffset) {
    // The ratios add up to 4, so the waves end at 1/4, 2/4 and 4/4 of 100 seconds. At exactly 100
    // only two waves count; the third follows at 101.
    const auto graph = StageCompScoreGraph::Of({1, 3, "1|1|2"}, 100);
    EXPECT_THAT(graph.timeStampOffsetToGetPointList, testing::ElementsAre(25, 50, 100));
    EXPECT_EQ(graph.ToString(), "25|50|100|");
    EXPECT_EQ(graph.GetRealPoint(100).points, 2);
    EXPECT_EQ(graph.GetRealPoint(101).points, 3);
}

struct StageCompRules : ContestTest {
    static constexpr int Pause = 12 * Hour, Duration = 96 * Hour;

    void SetUp() override { Begin(DateTime::Of(2026, 5, 4, 8), 14); }
    static StageCompActivityManager& Competition() { return StageCompActivityManager::Instance(); }
    static StageCompActivityModelData& Data() { return Competition().Model().Data; }

    static void SetWave(int wave) {
        MergeModel::Instance().SetOrderSingleWaveRewardIndexAndProgress(wave, 0);
    }
    // Reports to the manager once, however many waves are passed. A count of 0 leaves the wave as
    // it is and only renews the time from which the pause before a round runs.
    static void FinishWaves(int count) {
        SetWave(Contests::Wave() + count);
        Competition().OnWavePaid();
    }
    // The rivals finish after 20, 40, 60 and 80 hours.
    static void StartAgainstKnownRivals() {
        Competition().StartActivity();
        int hours = 0;
        // The first two waves end after one and two seconds, so the third alone decides a rival's
        // rank. The player's entry uses up no step of 20 hours.
        for (auto& hiker : Data().playerDataList)
            if (!hiker.isPlayer) hiker.scoreGraph = {{1, 2, (hours += 20) * Hour}};
    }
};

TEST_F(StageCompRules, BeginsAfterAPauseFromTheFourteenthWaveOnAndOnceAWeek) {
    Data().lastFinishSingleWaveTimeStamp = 0;
    EXPECT_FALSE(Competition().CheckNeedToStartStageComp());
    FinishWaves(0);
    Wait(Pause);
    EXPECT_FALSE(Competition().CheckNeedToStartStageComp());
    Wait(1);
    SetWave(13);
    EXPECT_FALSE(Competition().CheckNeedToStartStageComp());
    SetWave(14);
    EXPECT_TRUE(Competition().CheckNeedToStartStageComp());

    Competition().StartActivity();
    EXPECT_FALSE(Competition().CheckNeedToStartStageComp());
    // A failed round uses up the week too, and seven days to the second are still too short.
    Competition().FailThisRound();
    Wait(7 * Day);
    EXPECT_FALSE(Competition().CheckNeedToStartStageComp());
    Wait(1);
    EXPECT_TRUE(Competition().CheckNeedToStartStageComp());
}

TEST_F(StageCompRules, BeginsAgainAfterTheClockWasMonthsAhead) {
    Wait(90 * Day);
    Competition().StartActivity();
    Competition().FailThisRound();
    // The round's start now lies 90 days in the future and must not hold others back until then.
    // FinishWaves notes the last wave anew by the corrected clock.
    Wait(-90 * Day);
    FinishWaves(0);
    Wait(Pause + 1);
    EXPECT_TRUE(Competition().CheckNeedToStartStageComp());
}

TEST_F(StageCompRules, DoesNotBeginWithoutACurveForItsWaves) {
    // A time of 1 is long past, so the pause is over without a wait. The check that follows shows
    // that only the missing curves stop the round later.
    Data().lastFinishSingleWaveTimeStamp = 1;
    ASSERT_TRUE(Competition().CheckNeedToStartStageComp());
    TableOf<DTStageCompActivity>()->stageCompCurveData.clear();
    EXPECT_FALSE(Competition().CheckNeedToStartStageComp());
    Competition().StartActivity();
    EXPECT_FALSE(Competition().IsRoundRunning());
}

TEST_F(StageCompRules, BeginsOnlyWhileThereAreWavesEnoughToWinIt) {
    constexpr int LastWave = 100;
    FinishWaves(0);
    Wait(Pause + 1);
    // The current wave is the first of the round, hence the minus one: a round of 3 waves may
    // begin at 98, taking 98, 99 and 100, but not at 99.
    for (int wave = LastWave - 6; wave <= LastWave; ++wave) {
        SetWave(wave);
        const auto* round = TableOf<DTStageCompActivity>()->GetPlayerRecentSingleRoundData();
        EXPECT_EQ(Competition().CheckNeedToStartStageComp(), wave + round->waveNum - 1 <= LastWave)
            << "wave " << wave;
    }
}

TEST_F(StageCompRules, TimeIsOverFromItsLastSecondOn) {
    Competition().StartActivity();
    Wait(Duration - 1);
    EXPECT_FALSE(Competition().TimeIsOver());
    Wait(1);
    EXPECT_TRUE(Competition().TimeIsOver());
}

// The result is only looked at long after the round's end.
struct HikeCase {
    const char* name;
    int waves, hours;
    int rank;
};

// At 41 hours two rivals are ahead, which makes rank 3; at 95 all four are, which makes 5. Hour 96
// itself is too late, and two of the three waves earn no place however early they are done.
const HikeCase HikeCases[] = {
    {"BeforeAllRivals", 3, 19, 1},  {"ATieGoesToThePlayer", 3, 20, 1},
    {"BetweenTheRivals", 3, 41, 3}, {"LastButInTime", 3, 95, 5},
    {"TooLate", 3, 96, TimeOut},    {"AWaveShort", 2, 1, TimeOut},
};

struct StageCompRounds : StageCompRules, testing::WithParamInterface<HikeCase> {};

TEST_P(StageCompRounds, PayTheRankThatWasReachedInTime) {
    StartAgainstKnownRivals();
    Wait(GetParam().hours * Hour);
    FinishWaves(GetParam().waves);
    // After a restart and nine days the rank can only come from the saved finish. The late
    // UpdatePlayerRealPoint must not count the player as finishing now.
    Game().Restart();
    Wait(9 * Day);
    Competition().UpdatePlayerRealPoint();

    // Looked up before settling ends the round. An empty list has to stop the test, since front()
    // on it is undefined.
    const auto due = Competition().RewardsOf(GetParam().rank);
    ASSERT_FALSE(due.empty());
    EXPECT_EQ(Competition().SettleAfterTimeIsOver().front().itemNum, due.front().itemNum);
    EXPECT_EQ(Data().playerRankWhenFinished, GetParam().rank);
    EXPECT_GT(paid[StageCompActivityManager::Source], 0);
    EXPECT_FALSE(Competition().IsRoundRunning());
}

INSTANTIATE_TEST_SUITE_P(Cases, StageCompRounds, testing::ValuesIn(HikeCases),
                         [](auto& info) { return info.param.name; });

struct StageCompOrders : StageCompRules {
    void SetUp() override { Begin(DateTime::Of(2026, 5, 4, 8), 14, {"StageCompetition"}); }
};

TEST_F(StageCompOrders, AWaveServedInTimeCountsThoughTheGameIsClosedBeforeItsDishIsPaid) {
    StartAgainstKnownRivals();
    // Two waves are skipped and the third is served right after the start. Its reward is collected
    // nine days later, yet the player must still rank ahead of the rival at 20 hours.
    SetWave(Contests::Wave() + 2);
    for (const int order : GameManager::MergeTask->GetCurrentSingleWaveTasks())
        GameManager::MergeTask->FinishMergeTask(order);
    Game().Restart();
    Wait(9 * Day);
    OrderWaves::Instance().CheckOrderSingleWaveReward(false);

    Competition().SettleAfterTimeIsOver();
    EXPECT_EQ(Data().playerRankWhenFinished, 1);
}

TEST_F(StageCompOrders, WhoKeepsWatchingSeesTheRivalsWalkOn) {
    StartAgainstKnownRivals();
    auto& menu = Screens::Open<StageCompActivityMainMenu>(Game());
    Game().Pass(6);
    const auto pointsSeen = [&] {
        int points = 0;
        for (const auto& track : menu.tracks) points += PointsIn(*track->pointBubble);
        return points;
    };
    EXPECT_EQ(pointsSeen(), 0);
    Game().Sleep(20 * Hour);
    Game().Pass(12);
    // The fastest rival has passed its third wave, the other three stand at 2 points and the
    // player at none. The menu was open all along, so it has to update itself.
    EXPECT_EQ(pointsSeen(), 3 * 2 + 3);
}

TEST_F(StageCompRules, EachRoundHasAPrizeForEachRankAndCurvesOfItsLength) {
    for (const auto& round : TableOf<DTStageCompActivity>()->stageCompSingleRoundData) {
        EXPECT_FALSE(round.RewardsOf(TimeOut).empty()) << round.ID;
        const auto curves =
            TableOf<DTStageCompActivity>()->GetAllAvailableCurveDataList(round.waveNum);
        EXPECT_FALSE(curves.empty()) << round.ID;
        // Each ratio times one wave, so a curve needs as many as the round has waves.
        for (const StageCompCurveData* curve : curves)
            EXPECT_EQ(std::ssize(curve->TimeRatioList()), round.waveNum) << curve->curveID;
    }
}

struct StageCompStretches : StageCompRules, testing::WithParamInterface<int> {
    // The orders of a wave by what they pay in contests, of which a visit earns some 31.
    static int ScoreOf(int wave) {
        DTMergeTaskData& orders = MergeTaskDataManager::Instance().Data();
        const int first = OrderWaves::FirstListIndexOf(wave);
        int score = 0;
        for (int i = first; i < first + OrderWaves::FindWave(wave)->orderNum; ++i)
            score += orders.GetDataRow(orders.GetTaskIdByListIndex(i))->Score;
        return score;
    }
    // Begins within a wave, at any of the day's four visits.
    int PlayRound(int wave) {
        SetWave(wave);
        Competition().StartActivity();
        int score = Chance::Range(0, ScoreOf(wave));
        for (int visit = Chance::Range(0, 4);; Wait(GapAfterVisit(visit++))) {
            // Earnings carry over between visits. The body takes off the current wave's price
            // before FinishWaves moves on, so each wave costs its own price and one visit can
            // finish several.
            for (score += Chance::Range(16, 47); score >= ScoreOf(Contests::Wave()); FinishWaves(1))
                score -= ScoreOf(Contests::Wave());
            if (Competition().TimeIsOver() || Competition().Model().RecentRoundIsFinished()) break;
        }
        Competition().SettleAfterTimeIsOver();
        return Data().playerRankWhenFinished;
    }
};

TEST_P(StageCompStretches, FourShortVisitsADayComeInMostlyAmongTheFirstThree) {
    constexpr int rounds = 100;
    std::map<int, int> places;
    for (int round = 0; round < rounds; ++round) ++places[PlayRound(GetParam())];
    // The play is random, so the bounds are wide: of 100 rounds at least 50 end in the first three
    // places, at most 80 in the first and at most 5 out of time.
    EXPECT_GE(places[1] + places[2] + places[3], rounds / 2);
    EXPECT_LE(places[1], rounds * 4 / 5);
    EXPECT_GE(places[4] + places[5], 1);
    EXPECT_LE(places[TimeOut], rounds / 20);
}

INSTANTIATE_TEST_SUITE_P(Waves, StageCompStretches, testing::Values(17, 25, 35, 47, 70));

TEST_F(StageCompRules, ARoundWhoseRowIsGoneEndsUnpaid) {
    Competition().StartActivity();
    // Without a row no reward can be found, but settling must still end the round, as a running
    // one keeps the next from beginning.
    Data().roundID = 999;
    Wait(Duration);
    EXPECT_THAT(Competition().SettleAfterTimeIsOver(), testing::IsEmpty());
    EXPECT_FALSE(Competition().IsRoundRunning());
}
}  // namespace
