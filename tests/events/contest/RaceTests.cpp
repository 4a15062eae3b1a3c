/*
 * Plays rounds of a race on a clock that the tests move by hand, and checks the player's rank, the
 * state of the round and what is paid. The fixture opens the schedule; its helpers start a round
 * and give the rivals fixed arrival times, so the rank follows from the seconds waited. Some tests
 * edit the saved data or the table directly, then restart or refresh so that the manager judges
 * the round again.
 */
#include "events/race/RaceActivityV2Manager.h"
#include "tests/events/contest/ContestTest.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/harness/ScriptedServices.h"

namespace {
using enum RaceRoundState;

struct RaceRules : ContestTest {
    void SetUp() override {
        Begin(DateTime::Of(2026, 4, 28, 8));
        ASSERT_TRUE(Race().ActivityIsNowOpen());
    }
    static RaceActivityV2Manager& Race() { return RaceActivityV2Manager::Instance(); }
    static RaceActivityV2ModelData& Data() { return Race().Model().Data; }
    static int Total() { return Race().Model().RoundRow()->TotalScore(); }

    // The four rivals reach the goal after one, two, three and four hours.
    static void StartAgainstHourlyRivals() {
        ASSERT_TRUE(Race().StartRound());
        int hours = 0;
        for (Racer& racer : Data().playerDataList)
            if (!racer.isPlayer) racer.scoreGraph = {{++hours * Hour}, {Total()}};
    }
    void WinRound() {
        StartAgainstHourlyRivals();
        Race().AddPlayerPoint(Total());
    }
    // Counts from the end of the schedule, so a negative number stops short of it: -60 lands one
    // minute before the end, 1801 half an hour and a second after it.
    void WaitUntilAfterTheEnd(int seconds) {
        Wait(static_cast<int>(Race().RecentScheduleData()->EndMomentTimeStamp() - Contests::Now()) +
             seconds);
    }
};

struct RoundCase {
    const char* name;
    int pointsAtStart;
    int secondsAway;
    bool reachesTheGoalThen;
    RaceRoundState state;
    int rank;
};

// Third place is the last that wins. After two hours and a minute two rivals are in and the player
// arrives third; an hour later three are in and fourth place loses. After five hours the four
// rivals have filled the places, and the points scored at the start decide between an ordinary and
// a silent loss.
const RoundCase RoundCases[] = {
    {"FirstAtTheGoal", 0, 60, true, RaceWin, 1},
    {"ARivalArrivesOnlyAfterItsSecond", 0, 3600, true, RaceWin, 1},
    {"ThirdStillWins", 5, 2 * 3600 + 60, true, RaceWin, 3},
    {"FourthLoses", 5, 3 * 3600 + 60, true, RaceLose, 4},
    {"UndecidedWhileAPlaceIsFree", 5, 2 * 3600 + 60, false, InRace, 3},
    {"OvertakenWhileAway", 5, 5 * 3600, false, RaceLose, 5},
    {"OvertakenWithoutAPointIsSilent", 0, 5 * 3600, false, RaceSilentLose, 5},
};

struct RaceRounds : RaceRules, testing::WithParamInterface<RoundCase> {};

TEST_P(RaceRounds, AreDecidedByTheClockAlsoWhileTheGameIsClosed) {
    const RoundCase& round = GetParam();
    StartAgainstHourlyRivals();
    Race().AddPlayerPoint(round.pointsAtStart);
    const std::int64_t start = Data().startTimeStamp;
    Game().Restart();
    // Reckoned from the start of the round and not from here, so time spent in the restart does
    // not shift the player against the rivals.
    Wait(static_cast<int>(start + round.secondsAway - Contests::Now()));
    if (round.reachesTheGoalThen) Race().AddPlayerPoint(Total());
    Race().RefreshRound();
    EXPECT_EQ(Race().RoundState(), round.state);
    EXPECT_EQ(Race().PlayerRank(), round.rank);
    if (round.state == InRace) return;

    // A win moves on to round 2 and clears the failures. Both kinds of loss stay in round 1 and
    // count as one failure.
    EXPECT_EQ(Race().FinishThisRound(), round.state == RaceWin);
    EXPECT_EQ(Race().Round(), round.state == RaceWin ? 2 : 1);
    EXPECT_EQ(Data().continuousFailedRoundNum, round.state == RaceWin ? 0 : 1);
}

INSTANTIATE_TEST_SUITE_P(Cases, RaceRounds, testing::ValuesIn(RoundCases),
                         [](auto& info) { return info.param.name; });

TEST_F(RaceRules, TokensAfterTheWinDoNotCostTheRank) {
    WinRound();
    Wait(Day);
    Race().AddPlayerPoint(10);
    EXPECT_EQ(Race().PlayerRank(), 1);
}

TEST_F(RaceRules, AWinAndItsChestThatWereNeverShownArePaidOnceWhenTheRaceCloses) {
    Data().round = Data().observerdRound = 4;
    WinRound();
    WaitUntilAfterTheEnd(1801);
    EXPECT_FALSE(Race().CheckShouldPopUpFailedRound());
    EXPECT_EQ(Race().RoundState(), ActivityFinished);
    const auto once = paid;
    EXPECT_GT(paid["RaceActivityV2"], 0);
    EXPECT_GT(paid["RaceOverallReward"], 0);
    Race().EndActivity();
    EXPECT_EQ(paid, once);
}

TEST_F(RaceRules, ARoundThatOutlivesTheScheduleCanStillBeWon) {
    WaitUntilAfterTheEnd(-60);
    StartAgainstHourlyRivals();
    // The round began 60 seconds before the end and is now 540 seconds past it. The first rival
    // needs 3600, so first place is still free.
    Wait(600);
    EXPECT_FALSE(Race().ActivityIsNowOpen());
    EXPECT_FALSE(Race().CheckShouldPopUpFailedRound());
    EXPECT_TRUE(Race().ShowEntrance());
    Race().AddPlayerPoint(Total());
    EXPECT_TRUE(Race().FinishThisRound());
}

TEST_F(RaceRules, AFinishedScheduleIsNotJoinedAgain) {
    Race().EndActivity();
    EXPECT_FALSE(Race().ActivityIsNowOpen());
    Wait(28 * Day);
    EXPECT_TRUE(Race().ActivityIsNowOpen());
    EXPECT_EQ(Game().GetServices().CountOf("MotoChallenge_Open"), 2);
}

TEST_F(RaceRules, WithoutItsRowARoundEndsUnpaidAndNoneStarts) {
    StartAgainstHourlyRivals();
    TableOf<DTRaceActivityV2>()->raceActivityV2SingleRoundData.clear();
    Race().RefreshRound();
    EXPECT_EQ(Race().RoundState(), NotStarted);
    ExpectError("GetSingleRoundAccordingToPlayerData error");
    EXPECT_FALSE(Race().StartRound());
    EXPECT_EQ(Race().RoundState(), NotStarted);
}

TEST_F(RaceRules, ASavedRoundWithoutItsRacersIsDropped) {
    StartAgainstHourlyRivals();
    Data().playerDataList.resize(2);
    Data().round = 900;
    Game().Restart();
    EXPECT_EQ(Race().RoundState(), NotStarted);
    // The loop in the last test plays twelve rounds, so 13 means that they are done; the saved 900
    // is brought down to it.
    EXPECT_EQ(Race().Round(), 13);
}

TEST_F(RaceRules, FourShortVisitsADayWinEveryRound) {
    constexpr int tokensOfAVisit = 31;
    // The gap comes after the body, so a visit's tokens are added before the clock moves on.
    for (int visit = 0; Race().Round() <= 12; Wait(GapAfterVisit(visit++))) {
        if (Race().RoundState() == NotStarted) Race().StartRound();
        Race().AddPlayerPoint(tokensOfAVisit);
        if (Race().RoundState() != InRace) ASSERT_TRUE(Race().FinishThisRound()) << Race().Round();
    }
}
}  // namespace
