/*
 * Checks the rules behind the order bar on their own, with no game running and no bar on a screen.
 * The claim and barrier tests drive small state machines by hand and look at which steps are
 * refused and which endings are told. The others feed plain numbers to the functions for sorting,
 * scrolling and placing rewards, and compare the results. No state passes from one test to the
 * next.
 */
#include "merge/ui/orderbar/MergeTopBarClaim.h"
#include "merge/ui/orderbar/MergeTopBarTaskOrderPolicy.h"
#include "merge/ui/orderbar/rewards/MergeTopBarRewardPresentationPolicy.h"
#include "merge/ui/orderbar/scrolling/MergeTopBarScrollController.h"

namespace {
using enum MergeTopBarClaimStage;

TEST(OrderClaim, GoesStageByStageAndEndsWhatIsBoundToIt) {
    MergeTopBarClaimCoordinator claims;
    const TaskClaim claim = claims.Begin(7);
    int late = 0;
    // Bound to the claim, so once the claim has completed, calling it below must do nothing and
    // late stays 0.
    const Action<> step = On(*claim, [&] { ++late; });
    EXPECT_FALSE(claims.TryAdvance(claim, LeavingOldContent));
    EXPECT_TRUE(claims.TryAdvance(claim, ShowingRewards));
    EXPECT_FALSE(claims.Complete(claim));
    EXPECT_TRUE(claims.TryAdvance(claim, LeavingOldContent));
    EXPECT_TRUE(claims.Complete(claim));
    step();
    EXPECT_EQ(late, 0);
    EXPECT_FALSE(claims.CancelActive());
}

// Both claims are for order 7, so it is the claim itself and not the order's number that tells a
// stale one from the current one.
TEST(OrderClaim, ACancelledOneStaysStaleBesideTheNext) {
    MergeTopBarClaimCoordinator claims;
    const TaskClaim first = claims.Begin(7);
    EXPECT_TRUE(claims.CancelActive());
    const TaskClaim second = claims.Begin(7);
    EXPECT_FALSE(claims.IsCurrent(first));
    EXPECT_FALSE(claims.TryAdvance(first, ShowingRewards));
    EXPECT_TRUE(claims.IsCurrent(second));
}

// Begin(9) first cancels claim 7, and the listener answers that by beginning 8. The place is then
// taken, so Begin(9) throws, and 8 goes on to complete as usual.
TEST(OrderClaim, WhoeverIsToldOfAnEndCannotSlipInAnotherClaim) {
    std::vector<MergeTopBarClaimStage> ends;
    // Set after the coordinator is built, so the listener must not be called before then.
    MergeTopBarClaimCoordinator* bar = nullptr;
    MergeTopBarClaimCoordinator claims(Always([&](MergeTopBarClaimStage end) {
        ends.push_back(end);
        if (ends.size() == 1) bar->Begin(8);
    }));
    bar = &claims;
    claims.Begin(7);
    EXPECT_THROW(claims.Begin(9), std::logic_error);
    const TaskClaim slippedIn = claims.GetActiveTransaction();
    claims.TryAdvance(slippedIn, ShowingRewards);
    claims.TryAdvance(slippedIn, LeavingOldContent);
    claims.Complete(slippedIn);
    EXPECT_EQ(ends, (std::vector{Cancelled, Completed}));
}

// told is declared before barrier and so outlives it, which lets the callbacks write to it as long
// as the barrier exists.
struct Barrier : testing::Test, Living {
    std::string told;
    CompletionBarrier barrier{On(this, [this] { told += "completed"; }),
                              On(this, [this] { told += "cancelled"; })};
};

TEST_F(Barrier, WaitsForItsSealAndForEachParticipant) {
    const Action<> first = barrier.AddParticipant(), second = barrier.AddParticipant();
    // One participant answering twice counts once. Otherwise these two calls would stand for both,
    // and Seal would complete the barrier without the second.
    first(), first();
    barrier.Seal();
    EXPECT_THROW(barrier.AddParticipant(), std::logic_error);
    EXPECT_EQ(told, "");
    second();
    barrier.ForceComplete();
    barrier.Cancel();
    EXPECT_EQ(told, "completed");
}

TEST_F(Barrier, OnceCancelledItNeverCompletes) {
    const Action<> late = barrier.AddParticipant();
    barrier.Seal();
    barrier.Cancel();
    late();
    EXPECT_EQ(told, "cancelled");
}

// A higher sortValue comes first, but just within a group: 3 and 4 with 5 points pass 2 with 90,
// because they can be finished. Equals such as 3 and 4 keep the order they came in.
TEST(OrderOfCards, TimedOrdersThenPacksThenServableOnesComeFirst) {
    std::vector<int> ids;
    for (const auto& entry : MergeTopBarTaskOrderPolicy::Sort({
             {.taskId = 1, .sortValue = 10},
             {.taskId = 2, .sortValue = 90},
             {.taskId = 3, .canFinish = true, .sortValue = 5},
             {.taskId = 4, .canFinish = true, .sortValue = 5},
             {.taskId = 5, .isStackedPack = true},
             {.taskId = 6, .isTimeLimited = true, .canFinish = true, .sortValue = -1},
         }))
        ids.push_back(entry.taskId);
    EXPECT_EQ(ids, (std::vector{6, 5, 3, 4, 2, 1}));
}

TEST(ScrollMath, AlignsAndStaysWithinTheRow) {
    using namespace MergeTopBarScrollMath;
    using enum MergeTopBarScrollAlignment;
    // The item spans 300 to 400 in a view of 600. Left gives 50 - 300, Center 300 - 350, Right 600
    // - 400. Nothing is clamped here, so 200 may come out.
    EXPECT_EQ(CalculateTargetX({300, 100}, 600, Left, 50), -250);
    EXPECT_EQ(CalculateTargetX({300, 100}, 600, Center, 0), -50);
    EXPECT_EQ(CalculateTargetX({300, 100}, 600, Right, 0), 200);
    EXPECT_EQ(ClampContentX(200, 1000, 600), 0);
    EXPECT_EQ(ClampContentX(-700, 1000, 600), -400);
    EXPECT_EQ(ClampContentX(-700, 500, 600), 0);
    EXPECT_THROW(ClampContentX(0, 500, -1), std::out_of_range);

    // With the row at -400 the first card begins at 20. At -140 the last one spans 480 to 980 of
    // the 1000 in view.
    EXPECT_EQ(RevealX({420, 500}, 20, 2000, 60, 1000), -400) << "enough follows it";
    EXPECT_EQ(RevealX({420, 500}, 20, 980, 60, 1000), 0) << "all fits";
    EXPECT_EQ(RevealX({620, 500}, 20, 1180, 60, 1000), -140) << "just in view";
}

TEST(RewardsOfAnOrder, StandInOneRowWhereThereIsRoomForOneMore) {
    const auto places = [](int count, float width) {
        std::vector<Vector2> all;
        for (int i = 0; i < count; ++i)
            all.push_back(MergeTopBarRewardPresentationPolicy::ResolvePosition(i, count, width));
        return all;
    };
    using Places = std::vector<Vector2>;
    EXPECT_EQ(places(1, 10), (Places{{0, 0}}));
    EXPECT_EQ(places(5, 480), (Places{{-200, 0}, {-100, 0}, {0, 0}, {100, 0}, {200, 0}}));
    // At 350 the five no longer fit in one row and split into three above and two below, both rows
    // centred on 0.
    EXPECT_EQ(places(5, 350), (Places{{-120, 50}, {0, 50}, {120, 50}, {-80, -50}, {80, -50}}));
}
}  // namespace
