/*
 * Tests a race of up to twelve rounds in which the player collects points against four rivals
 * whose progress follows the clock. The rule tests replace the rivals' progress with fixed arrival
 * times, move the clock, call RefreshRound to have the round decided and FinishThisRound to settle
 * it. The map tests repeat the critical moments through the real menus. Points, round number and
 * rivals live in the manager's saved data, which the tests also write directly to reach a late
 * round quickly.
 */
#include "engine/base/Chance.h"
#include "events/race/RaceActivityV2Manager.h"
#include "events/race/screens/RaceActivityV2PopUp.h"
#include "events/race/screens/RaceActivityV2SingleTrack.h"
#include "events/race/screens/RaceChestScreens.h"
#include "tests/events/kit/contest/ContestTest.h"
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
        // Times count from the start of the round. Each rival has a single entry that brings the
        // whole goal at once, so places are lost at exactly 1, 2, 3 and 4 hours. The goal is read
        // from the current round's row, so the round must have been started first.
        for (Racer& racer : Data().playerDataList)
            if (!racer.isPlayer) racer.scoreGraph = {{++hours * Hour}, {Total()}};
    }
    void WinRound() {
        StartAgainstHourlyRivals();
        Race().AddPlayerPoint(Total());
    }
    // A negative number gives a moment before the end.
    void WaitUntilAfterTheEnd(int seconds) {
        WaitUntil(Race().RecentScheduleData()->EndMomentTimeStamp() + seconds);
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

// The rank is one more than the number of rivals that arrived earlier. At 2 h 1 min two rivals are
// in, so reaching the goal then gives rank 3 and a win; at 3 h 1 min it gives rank 4 and a loss.
// At exactly 3600 seconds the first rival does not count yet. A player who stays short of the goal
// loses once the three places are gone, silently if there were no points at all.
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
    // The start is noted before the restart so that the time away is measured from the round
    // itself, whatever the restart takes.
    const std::int64_t start = Data().startTimeStamp;
    Game().Restart();
    WaitUntil(start + round.secondsAway);
    if (round.reachesTheGoalThen) Race().AddPlayerPoint(Total());
    Race().RefreshRound();
    EXPECT_EQ(Race().RoundState(), round.state);
    EXPECT_EQ(Race().PlayerRank(), round.rank);
    // An undecided round cannot be settled, so the checks below apply to wins and losses only.
    if (round.state == InRace) return;

    // A win moves on to round 2 and clears the count of failures in a row. A loss keeps round 1
    // and raises the count to 1.
    EXPECT_EQ(Race().FinishThisRound(), round.state == RaceWin);
    EXPECT_EQ(Race().Round(), round.state == RaceWin ? 2 : 1);
    EXPECT_EQ(Data().continuousFailedRoundNum, round.state == RaceWin ? 0 : 1);
}

INSTANTIATE_TEST_SUITE_P(Cases, RaceRounds, testing::ValuesIn(RoundCases),
                         [](auto& info) { return info.param.name; });

// With and without points: the second loss is a silent one.
TEST_F(RaceRules, ARoundLostByAClockThatWasAheadGoesOnOnceItIsRight) {
    for (const int points : {5, 0}) {
        StartAgainstHourlyRivals();
        Race().AddPlayerPoint(points);
        Wait(5 * Hour);
        Race().RefreshRound();
        ASSERT_EQ(Race().RoundState(), points > 0 ? RaceLose : RaceSilentLose);
        // The loss was seen but never settled with FinishThisRound, so it can be taken back: with
        // the clock right again no rival has arrived, and no failure was counted.
        Wait(-5 * Hour);
        Race().RefreshRound();
        EXPECT_EQ(Race().RoundState(), InRace);
        EXPECT_EQ(Data().continuousFailedRoundNum, 0);
        // Winning and settling the round also lets the second pass of the loop start a fresh one.
        Race().AddPlayerPoint(Total());
        EXPECT_TRUE(Race().FinishThisRound());
    }
}

TEST_F(RaceRules, TokensAfterTheWinDoNotCostTheRank) {
    WinRound();
    // After a day all four rivals are in too, so a rank worked out anew from the clock would be 5.
    Wait(Day);
    Race().AddPlayerPoint(10);
    EXPECT_EQ(Race().PlayerRank(), 1);
}

// The road that pays the big chests was not opened again after this win.
struct ChestCase {
    const char* name;
    int round;
    bool wasResultShown;
};

const ChestCase ChestCases[] = {
    {"FourthAndItsResult", 4, false},   {"Fourth", 4, true},   {"Eighth", 8, true},
    {"TwelfthAndItsResult", 12, false}, {"Twelfth", 12, true},
};

struct RaceChests : RaceRules, testing::WithParamInterface<ChestCase> {};

TEST_P(RaceChests, ThatWereNeverShownArePaidOnceWhenTheRaceCloses) {
    Data().round = Data().observerdRound = GetParam().round;
    WinRound();
    // Settling the win here leaves only the road's chests owed. Otherwise the result itself is
    // also pending when the race closes.
    if (GetParam().wasResultShown) ASSERT_TRUE(Race().FinishThisRound());
    Game().Restart();
    int due = 0;
    for (const MergeItemData& item : Race().Model().OverallRow()->RewardListAfter(GetParam().round))
        due += item.itemNum;

    WaitUntilAfterTheEnd(1801);
    const bool hasResultToShow = !GetParam().wasResultShown;
    // An unseen win must still be shown, and the race waits for that. Without one the same check
    // finds the race finished.
    EXPECT_EQ(Race().CheckShouldPopUpFailedRound(), hasResultToShow);
    EXPECT_EQ(Race().RoundState(), hasResultToShow ? RaceWin : ActivityFinished);
    Race().EndActivity();
    EXPECT_GT(paid["RaceActivityV2"], 0);
    // This guards the next comparison, which would also hold if no chest were due and none paid.
    EXPECT_GT(due, 0);
    EXPECT_EQ(paid["RaceOverallReward"], due);
}

INSTANTIATE_TEST_SUITE_P(Rounds, RaceChests, testing::ValuesIn(ChestCases),
                         [](auto& info) { return info.param.name; });

TEST_F(RaceRules, ARoundThatOutlivesTheScheduleCanStillBeWon) {
    WaitUntilAfterTheEnd(-60);
    StartAgainstHourlyRivals();
    // The round began 60 seconds before the end, so the clock now stands 59 minutes past it. With
    // at most one rival in, places are still free; that keeps the entrance visible and the round
    // winnable although no new race can be joined.
    Wait(Hour);
    EXPECT_FALSE(Race().ActivityIsNowOpen());
    EXPECT_FALSE(Race().CheckShouldPopUpFailedRound());
    EXPECT_TRUE(Race().ShowEntrance());
    Race().AddPlayerPoint(Total());
    EXPECT_TRUE(Race().FinishThisRound());
}

TEST_F(RaceRules, ARoundLostUnseenClosesTheRaceAtTheFirstVisitAfterItsEnd) {
    StartAgainstHourlyRivals();
    // All rivals have arrived and the player has no points, so there is no result to show and the
    // race closes without a popup.
    WaitUntilAfterTheEnd(1801);
    EXPECT_FALSE(Race().CheckShouldPopUpFailedRound());
    EXPECT_EQ(Race().RoundState(), ActivityFinished);
}

TEST_F(RaceRules, ARaceThatWasJoinedByAClockMonthsAheadIsRiddenNow) {
    Race().EndActivity();
    // The first race is closed, and 84 days later, after three periods of four weeks, another one
    // is joined. Going back 70 days leaves the clock 14 days after the test began, and the joined
    // race has to stay open there rather than wait for its own date.
    Wait(84 * Day);
    ASSERT_TRUE(Race().ActivityIsNowOpen());
    Wait(-70 * Day);
    EXPECT_TRUE(Race().ActivityIsNowOpen());
    EXPECT_TRUE(Race().ShowEntrance());
}

TEST_F(RaceRules, AFinishedScheduleIsNotJoinedAgain) {
    Race().EndActivity();
    EXPECT_FALSE(Race().ActivityIsNowOpen());
    Wait(28 * Day);
    EXPECT_TRUE(Race().ActivityIsNowOpen());
    // One opening comes from SetUp and one from the race four weeks later. The refused attempt in
    // between must not be reported.
    EXPECT_EQ(Game().GetServices().CountOf("MotoChallenge_Open"), 2);
}

TEST_F(RaceRules, WithoutItsRowARoundEndsUnpaidAndNoneStarts) {
    StartAgainstHourlyRivals();
    // The rows may go only after the rivals are set up, because Total reads the goal from them.
    TableOf<DTRaceActivityV2>()->raceActivityV2SingleRoundData.clear();
    Race().RefreshRound();
    EXPECT_EQ(Race().RoundState(), NotStarted);
    ExpectError("GetSingleRoundAccordingToPlayerData error");
    EXPECT_FALSE(Race().StartRound());
    EXPECT_EQ(Race().RoundState(), NotStarted);
}

// A round is won by its first three, so it needs as many prizes.
TEST_F(RaceRules, EachOfTheTwelveRoundsHasThreePrizes) {
    std::set<int> rounds;
    for (const auto& row : TableOf<DTRaceActivityV2>()->raceActivityV2SingleRoundData) {
        rounds.insert(row.round);
        // Too few prizes would leave a winning place unpaid, and more would reward a rank that
        // loses.
        EXPECT_EQ(row.RewardedRanks(), RaceActivityV2Model::WinningRanks) << row.ID;
    }
    EXPECT_EQ(rounds.size(), 12u);
}

TEST_F(RaceRules, ASavedRoundWithoutItsRacersIsDropped) {
    StartAgainstHourlyRivals();
    Data().playerDataList.resize(2);
    // A round number far beyond the table comes back as 13, one past the last round, and the round
    // that has only two racers left is not resumed.
    Data().round = 900;
    Game().Restart();
    EXPECT_EQ(Race().RoundState(), NotStarted);
    EXPECT_EQ(Race().Round(), 13);
}

// A race every four weeks, for a year.
TEST_F(RaceRules, FourShortVisitsADayWinMostRoundsAndLoseSome) {
    constexpr int races = 13, lettersOfAnOrder = 8;
    const std::int64_t begin = Contests::Now();
    int won = 0, lost = 0;
    for (int race = 0; race < races; ++race) {
        // Each start is computed from the first one, so the length of the visits does not shift
        // later races.
        WaitUntil(begin + std::int64_t{race} * 28 * Day);
        for (int visit = 0; Race().ActivityIsNowOpen() && Race().Round() <= 12; ++visit) {
            for (int orders = Chance::Range(2, 7); orders > 0; --orders) {
                if (Race().RoundState() == NotStarted) Race().StartRound();
                // Refreshing before the points are added lets rivals who arrived during the gap
                // decide the round first. Otherwise an order could still win a round that is
                // already lost.
                Race().RefreshRound();
                if (Race().RoundState() == InRace) Race().AddPlayerPoint(lettersOfAnOrder);
                if (Race().RoundState() != InRace) ++(Race().FinishThisRound() ? won : lost);
            }
            Wait(GapAfterVisit(visit));
        }
        Race().EndActivity();
    }
    // Over the 13 races this allows 78 to 130 wins and 26 to 65 losses. The wide range absorbs the
    // random number of orders in a visit.
    EXPECT_GE(won, 6 * races);
    EXPECT_LE(won, 10 * races);
    EXPECT_GE(lost, 2 * races);
    EXPECT_LE(lost, 5 * races);
}

// On the map and by touch, with the race awake.
struct RaceOnTheMap : RaceRules {
    // The race has to be open before the map wakes, and the visitor is created last because it
    // needs the running game.
    void SetUp() override {
        RaceRules::SetUp();
        Game().WakeAtNextStart({.names = {"Race"}});
        visitor.emplace(Game());
    }
    void ComeToTheRoad() {
        visitor->ComeBackAt(visitor->Now().AddSeconds(60));
        ASSERT_TRUE(visitor->SettleUntil("RaceActivityV2OverallMenu"));
    }
    std::optional<Visitor> visitor;
};

TEST_F(RaceOnTheMap, ARoadLeftOpenPastTheEndStartsNoRoundAndClosesAtOnce) {
    ComeToTheRoad();
    Game().Pass(2);
    // The menu was opened in time and is still showing when the race ends beneath it. Its start
    // button must no longer work, and only the button for the end may lead on.
    WaitUntilAfterTheEnd(1);
    Game().Pass(2);
    EXPECT_FALSE(visitor->Tap("startButton"));
    ASSERT_TRUE(visitor->Tap("overButton"));
    Game().Pass(1);
    EXPECT_FALSE(GameManager::UI->IsShown("RaceActivityV2OverallMenu"));
    ASSERT_TRUE(visitor->SettleUntil("RaceActivityV2EndMenu"));
    visitor->Settle();
    EXPECT_EQ(Race().RoundState(), ActivityFinished);
    EXPECT_EQ(GameRun::OpenStep(), "");
}

TEST_F(RaceOnTheMap, WhoKeepsWatchingSeesTheRivalsRideAndWin) {
    ComeToTheRoad();
    visitor->Settle();
    StartAgainstHourlyRivals();
    Race().AddPlayerPoint(5);
    ASSERT_TRUE(visitor->Open("RaceActivityV2Entrance", "RaceActivityV2PopUp"));
    Game().Pass(4);
    // Adds up the points in the bubbles of all tracks, so a rival's arrival shows as a jump by the
    // full goal.
    const auto pointsSeen = [] {
        int points = 0;
        for (const auto& track : Visitor::FindShown<RaceActivityV2PopUp>()->tracks)
            points += PointsIn(*track->bubble);
        return points;
    };
    EXPECT_EQ(pointsSeen(), 5);
    // A little more than an hour has now passed since the start, so exactly one rival is in and
    // the sum is the player's 5 plus one goal.
    Game().Sleep(Hour);
    Game().Pass(15);
    EXPECT_EQ(pointsSeen(), 5 + Total());
    // After three hours the last place is gone. The open popup has to notice that by itself and
    // lead back to the road with no round running.
    Game().Sleep(2 * Hour);
    Game().Pass(15);
    ASSERT_TRUE(visitor->SettleUntil("RaceActivityV2OverallMenu"));
    EXPECT_EQ(Race().RoundState(), NotStarted);
}

TEST_F(RaceOnTheMap, ItsButtonLeavesWithTheLastChest) {
    // Twelve is the last round, so its chest is followed by the farewell instead of another round,
    // and the entrance can no longer be tapped.
    Data().round = Data().observerdRound = 12;
    ComeToTheRoad();
    visitor->Settle();
    Race().AddPlayerPoint(Total());
    ASSERT_TRUE(visitor->Tap("RaceActivityV2Entrance"));
    ASSERT_TRUE(visitor->SettleUntil("RaceActivityV2EndMenu"));
    visitor->Settle();
    EXPECT_EQ(Race().RoundState(), ActivityFinished);
    EXPECT_GT(paid["RaceOverallReward"], 0);
    EXPECT_FALSE(visitor->Tap("RaceActivityV2Entrance"));
}

TEST_F(RaceOnTheMap, AFourthRoundWonAfterTheEndShowsTheRoadsChestBeforeTheFarewell) {
    Data().round = Data().observerdRound = 4;
    ComeToTheRoad();
    visitor->Settle();
    WaitUntilAfterTheEnd(-60);
    StartAgainstHourlyRivals();
    // The clock now stands 60 seconds past the end, long before the first rival arrives.
    Wait(120);
    Race().AddPlayerPoint(Total());

    int itemsInChest = 0;
    // The chest's panel comes and goes while the visitor taps through, so each frame is sampled
    // and the largest count kept. A check after the visit would come too late.
    Game().afterFrame = [&] {
        const RewardManager& rewards = RewardManager::Instance();
        const auto* panel =
            dynamic_cast<RaceActivityV2OverallChestRewardPanel*>(rewards.CurrentRewardPanel());
        if (panel) itemsInChest = std::max(itemsInChest, rewards.GettingRewardCount());
    };
    ASSERT_TRUE(visitor->Open("RaceActivityV2Entrance", "RaceActivityV2EndMenu"));
    // The callback refers to local variables and must not outlive them.
    Game().afterFrame = nullptr;
    EXPECT_EQ(itemsInChest, 2);
    visitor->Settle();
    EXPECT_EQ(Race().RoundState(), ActivityFinished);
    EXPECT_EQ(GameRun::OpenStep(), "");
}
}  // namespace
