/*
 * Checks three small rules of map events on plain values: climbing a ladder of stages, choosing
 * the next skin and the path of a flying token. Climb spends the score stage by stage and collects
 * rewards, while ClimbToLastStage gives a state that stays on the last stage instead of moving
 * past it. Both run on the same cases.
 */
#include <gtest/gtest.h>

#include "events/kit/ladder/MapEventSkin.h"
#include "events/kit/ladder/StageLadder.h"
#include "events/kit/orderbar/MergeTokenFlight.h"

namespace {
// Out of order, and mixed with the rows of another ladder.
const std::vector<LadderStageRow> Rows = {{1, 3, "1|1002|3", 30},
                                          {2, 1, "1|1004|9", 5},
                                          {1, 1, "1|1002|1", 10},
                                          {1, 2, "1|1002|2;1|1003|2", 20}};

TEST(StageLadder, SurplusCarriesIntoTheNextStages) {
    // Ladder 1 needs 10, 20 and 30 points. From stage 0 a score of 35 pays 10 and 20, which leaves
    // 5 in stage 2 and brings 1 + 2 rewards. Stages -1 and 3 lie outside the ladder and change
    // nothing.
    const struct {
        int stage, score;
        int reachedStage, restScore, rewards;
        int shownStage, shownScore;
        bool isComplete;
    } cases[] = {
        {0, 9, 0, 9, 0, 0, 9, false},       {0, 10, 1, 0, 1, 1, 0, false},
        {0, 35, 2, 5, 3, 2, 5, false},      {1, 49, 2, 29, 2, 2, 29, false},
        {2, 30, 3, 0, 1, 2, 30, true},      {0, 70, 3, 10, 4, 2, 40, true},
        {-1, 99, -1, 99, 0, -1, 99, false}, {3, 99, 3, 99, 0, 3, 99, false},
    };
    const StageLadder ladder(Rows, 1);
    for (const auto& each : cases) {
        SCOPED_TRACE(testing::Message() << "stage " << each.stage << ", score " << each.score);
        const LadderStatus reached = ladder.Climb(each.stage, each.score);
        EXPECT_EQ(reached.stage, each.reachedStage);
        EXPECT_EQ(reached.score, each.restScore);
        EXPECT_EQ(std::ssize(reached.rewards), each.rewards);
        const LadderStatus shown = ladder.ClimbToLastStage(each.stage, each.score);
        EXPECT_EQ(shown.stage, each.shownStage);
        EXPECT_EQ(shown.score, each.shownScore);
        EXPECT_EQ(shown.isComplete, each.isComplete);
    }
}

TEST(MapEventSkin, SkinsTakeTurnsAndAGapLeadsBackToTheFirst) {
    const std::vector<MapEventSkin> skins = {{1, "", 0}, {2, "_B", 0}, {4, "_D", 0}};
    // After 2 the ID 3 is absent, so the turn goes back to 1. INT_MAX has no successor and must
    // lead there too.
    for (const auto& [last, next] : {std::pair{0, 1}, {1, 2}, {2, 1}, {4, 1}, {INT_MAX, 1}})
        EXPECT_EQ(NextSkinID(skins, last), next) << "after " << last;
}

TEST(MergeTokenFlight, BowsSidewaysByAQuarterOfItsStrengthAndLandsOnTheTarget) {
    const Vector2 start{0, 0}, end{0, 1};
    // Progress is the square of the time, so sqrt(0.5) is halfway, where the bow is widest: 0.1 /
    // 4.
    const Vector2 widest = MergeTokenFlight::PointOnBow(start, end, 0.1f, std::sqrt(0.5f));
    EXPECT_NEAR(widest.x, 0.025f, 1e-5);
    EXPECT_NEAR(widest.y, 0.5f, 1e-5);
    EXPECT_NEAR((MergeTokenFlight::PointOnBow(start, end, 0.1f, 1) - end).Length(), 0, 1e-5);
    // Without a distance there is no direction to bow in, and the result must still be the target.
    EXPECT_EQ(MergeTokenFlight::PointOnBow(end, end, 0.1f, 0.5f), end);
}
}  // namespace
