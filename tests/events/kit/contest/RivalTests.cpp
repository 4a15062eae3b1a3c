/*
 * Checks how computed rivals score over time and how lanes are ranked, on plain values without a
 * running game. ScoreGraph turns weights into steps of time and points, RivalKindData sets how
 * long a run takes, and Racers lines up and ranks the lanes. Expected ranks are listed by lane,
 * not by place.
 */
#include <gmock/gmock.h>

#include "events/kit/contest/ContestTables.h"
#include "events/kit/contest/Racer.h"

using testing::ElementsAre;

namespace {
struct RankCase {
    const char* name;
    TieOrder ties;
    std::vector<Standing> lanes;
    std::vector<int> ranks;
};

// A Standing is points, then time. Five equal lanes rank from the middle in the order 3, 2, 4, 1,
// 5, which gives lane 1 the rank 4.
const RankCase RankCases[] = {
    {"MorePointsFirst", TieOrder::ByLane, {{5, 1}, {9, 90}, {7, 50}}, {3, 1, 2}},
    {"EqualPointsGoByTheEarlierTime", TieOrder::ByLane, {{9, 30}, {9, 10}, {9, 20}}, {3, 1, 2}},
    {"FullTieGoesToTheLowerLane", TieOrder::ByLane, {{}, {}, {}, {}, {}}, {1, 2, 3, 4, 5}},
    {"FullTieGoesFromTheMiddle", TieOrder::FromMiddle, {{}, {}, {}, {}, {}}, {4, 2, 1, 3, 5}},
    {"TimeComesBeforeTheMiddleLane",
     TieOrder::FromMiddle,
     {{4, 1}, {}, {4, 2}, {}, {}},
     {1, 3, 2, 4, 5}},
};

struct ContestRanks : testing::TestWithParam<RankCase> {};

TEST_P(ContestRanks, OrderTheLanes) {
    EXPECT_EQ(Racers::RanksOf(GetParam().lanes, GetParam().ties), GetParam().ranks);
}

INSTANTIATE_TEST_SUITE_P(Cases, ContestRanks, testing::ValuesIn(RankCases),
                         [](auto& info) { return info.param.name; });

TEST(ContestRivals, AStepCountsFromTheSecondAfterItsOffset) {
    // Weights 1, 1, 2 split 600 seconds at 150, 300, 600 and 200 points at 50, 100, 200.
    const ScoreGraph graph = ScoreGraph::Of({1, "1|1|2", "1|1|2"}, 600, 200);
    EXPECT_EQ(graph.ToString(), "150|300|600|_50|100|200|");
    const std::pair<int, int> pointsAt[] = {{-5, 0}, {150, 0}, {151, 50}, {600, 100}, {601, 200}};
    for (const auto& [second, points] : pointsAt)
        EXPECT_EQ(graph.GetRealPoint(second).points, points) << second;
    EXPECT_EQ(graph.GetRealPoint(9999).since, 600);
}

TEST(ContestRivals, ACurveWithoutWeightNeverScores) {
    EXPECT_EQ(ScoreGraph::Of({1, "0|0", "1|1"}, 600, 200).GetRealPoint(9999).points, 0);
}

TEST(ContestRivals, ASavedRunThatLacksPointsScoresNothingThere) {
    // Three times but one score: after 10 it is 5, and after 30 the absent score counts as 0.
    const ScoreGraph damaged{{10, 20, 30}, {5}};
    EXPECT_EQ(damaged.GetRealPoint(11).points, 5);
    EXPECT_EQ(damaged.GetRealPoint(99).points, 0);
}

TEST(ContestRivals, LossesInARowSlowTheRivalsDown) {
    // Both bounds are 600, so chance plays no part. Slowing adds up instead of multiplying: 3 and
    // 4 losses give 900, 5 give 1200.
    const RivalKindData kind{1, 1, 600, 600, 1.5f, 2};
    std::vector<int> seconds;
    for (const int losses : {2, 3, 4, 5}) seconds.push_back(kind.GetRandomFinishTime(losses));
    EXPECT_THAT(seconds, ElementsAre(600, 900, 900, 1200));
}

TEST(ContestRivals, ThePlayerTakesTheMiddleLane) {
    // The lane's index is (rivals + 1) / 2 rounded down, so 3 and 4 rivals both give 2.
    for (const auto& [rivals, lane] : {std::pair{0, 0}, {1, 1}, {3, 2}, {4, 2}}) {
        const auto racers = Racers::LineUp<Racer>(rivals, [](int) { return ScoreGraph(); });
        ASSERT_EQ(std::ssize(racers), rivals + 1);
        EXPECT_EQ(Racers::Player(racers), &racers[lane]);
    }
}
}  // namespace
