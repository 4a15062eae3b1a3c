/*
 * Runs a cooking event on a simulated map and board: shifts that start and end by the clock, a
 * score that climbs through three stages, and a box on the order card that turns into a prop when
 * the order is served. The fixture sets its own thresholds, so the tests can reckon stages
 * exactly. Model tests call the singleton directly; board tests first bring a stage about through
 * StartOnStage, then serve the order and watch the prop through its movement states.
 */
#include <gtest/gtest.h>

#include "engine/motion/Skeleton.h"
#include "events/cooking/CookingManiaActivityModel.h"
#include "events/cooking/CookingManiaMainPanel.h"
#include "events/cooking/CookingManiaMergeTaskRewardRoot.h"
#include "events/cooking/CookingManiaProgressBar.h"
#include "events/cooking/CookingManiaRewardSelector.h"
#include "merge/props/Prop.h"
#include "merge/props/PropLogic.h"
#include "player/behaviour/PlayerBehaviorModel.h"
#include "tables/DataTableComponent.h"
#include "tables/props/DTMergePropData.h"
#include "tests/events/kit/MapEventTest.h"

namespace {
namespace Selector = CookingManiaRewardSelector;
enum {
    Grain = 101580,
    Pretzel = 101582,
    Loaf = 101583,
    Joker = 100777
};  // Roll lies between the first two

// On the first of the two days, with thresholds of 100, 250 and 400, and order 10401 at hand.
struct Cooking : MapEventTest {
    Cooking() : MapEventTest("Cooking", DateTime::Of(2026, 5, 6, 6), 30) {
        TableOf<DTCookingManiaActivity>()->cookingManiaActivityConfigs = {
            {1, 1, 100, 0.5f}, {1, 2, 250, 1}, {1, 3, 400, 2}};
        ComeTo(10401);
    }
    static CookingManiaActivityModel& Model() { return CookingManiaActivityModel::Instance(); }

    // The sync comes first because the score belongs to a running shift. Adding exactly the
    // threshold is enough to reach the stage, and the restart makes the cards show it from saved
    // data.
    void StartOnStage(int stage) {
        Model().TrySyncAcivityStates();
        Model().RecordStartPopup();
        Model().AddOrderScore(Model().GetThreshold(stage));
        Restart();
    }
    static double Worth(int propId) {
        return TableOf<DTMergePropData>()->GetDataRow(propId)->RecycleValue;
    }
};

TEST_F(Cooking, OneShiftADayWithAnHourBetween) {
    const std::int64_t first = Now();
    const struct {
        int level, secondsLater;
        bool starts;
    } visits[] = {
        {29, 0, false},
        {30, 0, true},
        {30, 15 * Hour - 2, false},  // the day turned after ten hours; the pause still runs
        {30, 15 * Hour + 1, true},
        {30, 31 * Hour, false},   // the same day
        {30, 35 * Hour, false}};  // after the schedule
    for (const auto& [level, secondsLater, starts] : visits) {
        // The first two visits have the same target, but the clock has moved 1.1 seconds by the
        // second one. Taking the later moment keeps the sleep from aiming at the past.
        SleepUntil(std::max(first + secondsLater, Now()));
        game.Pass(1.1);
        Player().SetAnimLevel(level);
        const std::int64_t lastEnd = Model().GetEndTime();
        Model().TrySyncAcivityStates();
        // A new end time is the sign of a new shift, since a sync that starts nothing leaves the
        // old one standing.
        EXPECT_EQ(Model().GetEndTime() != lastEnd, starts) << secondsLater;
    }
}

TEST_F(Cooking, ShiftThatAClockMonthsAheadHasBegunEndsOnceTheRightDateIsTrusted) {
    const std::int64_t farAhead = Now() + 2000 * Hour;
    Model().Data.currentActivityEndTimestamp = Model().Data.nextAvailableStartTimestamp = farAhead;
    Model().TrySyncAcivityStates();
    EXPECT_EQ(Model().GetEndTime(), farAhead);
    // A clock set back is what makes the stored times doubtful. The next sync then replaces the
    // shift that ends 2000 hours ahead with one that ends sooner.
    PlayerBehaviorModel::Instance().Data.daysSinceClockWentBack = 3;
    Model().TrySyncAcivityStates();
    EXPECT_TRUE(Model().AcivityStarted());
    EXPECT_LT(Model().GetEndTime(), farAhead);
}

TEST_F(Cooking, NoShiftStartsWhileItsTableHasNotArrived) {
    GameManager::DataTable->GetDataTable<DTCookingManiaActivity>()->Shutdown();
    Model().TrySyncAcivityStates();
    EXPECT_FALSE(Model().AcivityStarted());
}

TEST_F(Cooking, ScoreOfAnOrderRoundsHalvesToEven) {
    // The counts fit a factor of 2.47: 10 gives 24.7 and so 25, while 50 gives 123.5 and 150 gives
    // 370.5, which go to the even neighbours 124 and 370. Negative scores count as nothing.
    for (const auto& [orderScore, count] :
         {std::pair{10, 25}, {50, 124}, {150, 370}, {0, 0}, {-3, 0}})
        EXPECT_EQ(CookingManiaActivityModel::ScoreItem(orderScore).itemNum, count) << orderScore;
}

TEST_F(Cooking, StageJumpsToTheHighestMetAndPaysOneLowerUntilItsPopup) {
    Model().TrySyncAcivityStates();
    Model().AddOrderScore(40);
    EXPECT_FLOAT_EQ(Model().GetProgressToNextStage(), 0.4f);
    // The score is now 325. That passes 250, so stage 2 is reached in one jump with one report,
    // and the way to 400 is half done: 75 of 150.
    Model().AddOrderScore(285);
    EXPECT_EQ(Model().GetCurrentStage(), 2);
    EXPECT_EQ(Model().GetRewardStage(), 1);
    EXPECT_FLOAT_EQ(Model().GetProgressToNextStage(), 0.5f);
    EXPECT_EQ(Reports("CookingMania_StageActive"), 1);
    // The sum would overflow an int, so the score has to stop at the largest value.
    Model().AddOrderScore(INT_MAX);
    EXPECT_EQ(Model().GetScore(), INT_MAX);
}

TEST_F(Cooking, AnOrderThatComesBeforeTheStagesPopupShowsNoBoxThatItDoesNotPay) {
    Model().TrySyncAcivityStates();
    Model().AddOrderScore(Model().GetThreshold(1));
    GameManager::Event->Fire(CommonEventType::ForceRefreshMergeTask);
    Settle();
    // Stage 1 is reached but its popup has not been shown, so the reward is still that of stage 0,
    // which has no box.
    EXPECT_FALSE(CookingManiaMergeTaskRewardRoot::Find(10401)->boxRoot->IsActive());
}

TEST_F(Cooking, SelectorGivesOnlyKnownPropsThatAreShortAndNearestToTheAim) {
    Player().ClearAllPropHasGeneratedIDList();
    EXPECT_EQ(Selector::Select(*GameManager::MergeTask->GetRow(10401), 1).propId, 0);
    for (int propId : {int{Grain}, int{Joker}}) Player().SetPropHasGenerated(propId);
    EXPECT_FALSE(Selector::IsEligible(Joker));
    EXPECT_EQ(Selector::Shortages({10401}), std::vector<int>{Grain});
    Provide(10401);
    EXPECT_TRUE(Selector::Shortages({10401}).empty());

    const std::vector<int> candidates{Grain, Pretzel, Loaf};
    EXPECT_EQ(Selector::Nearest(candidates, 0), Grain);
    std::set<int> tied;
    // The aim lies midway between two worths, so either prop may be picked. If both are equally
    // likely, 30 draws miss one of them about once in 500 million runs.
    for (int i = 0; i < 30; ++i)
        tied.insert(Selector::Nearest(candidates, (Worth(Pretzel) + Worth(Loaf)) / 2));
    EXPECT_EQ(tied, (std::set<int>{Pretzel, Loaf}));
}

TEST_F(Cooking, ServedOrderPutsAHiddenPropOnTheBoardThatItsBoxReveals) {
    StartOnStage(2);
    EXPECT_EQ(CookingManiaMergeTaskRewardRoot::Find(10401)->boxSkeleton->GetSkin(), "box2");
    Provide(10401);
    TapServe(10401);
    ASSERT_TRUE(game.Until([&] { return Reports("CookingMania_RewardGet") == 1; }));
    game.Pass(1);
    Ref<PropLogic> reward;
    // The reward is already on the board while its box flies, but hidden. That state tells it from
    // the other props in the row.
    for (int column = 0; column < 7; ++column)
        if (const auto prop = PropAt(0, column);
            prop && prop->GetMovementState() == PropMovementState::Hidden)
            reward = prop;
    ASSERT_TRUE(reward);
    game.Pass(2);
    EXPECT_EQ(reward->GetMovementState(), PropMovementState::Static);
    EXPECT_EQ(reward->GetProp()->GetTransform().GetScale(), Vector2(1, 1));
}

TEST_F(Cooking, PropIsThereAndSeenAfterQuittingWhileItsBoxFlies) {
    StartOnStage(2);
    Provide(10401);
    TapServe(10401);
    ASSERT_TRUE(game.Until([&] { return Reports("CookingMania_RewardGet") == 1; }));
    game.Pass(1);
    // Looked up anew at each call, because the restart builds the board again and a prop kept from
    // before would be the old one.
    const auto prop = [] { return PropAt(0, 0); };  // on the first free square
    ASSERT_TRUE(prop());
    ASSERT_EQ(prop()->GetMovementState(), PropMovementState::Hidden);
    const std::string board = Text();
    Restart();
    EXPECT_EQ(Text(), board);
    EXPECT_EQ(prop()->GetMovementState(), PropMovementState::Static);
    EXPECT_EQ(prop()->GetProp()->GetTransform().GetScale(), Vector2(1, 1));
}

TEST_F(Cooking, PropWaitsBesideAFullBoard) {
    StartOnStage(1);
    for (int row = 0; row < 9; ++row)
        for (int column = 0; column < 7; ++column) Put(Grain, row, column);
    const std::size_t waiting = Player().GetAllAdditionalPropIds().size();
    // Called directly instead of serving the order, so that no props leave the board and its 63
    // squares stay full.
    Model().OnOrderSubmitted(10401);
    game.Pass(5);
    EXPECT_EQ(Player().GetAllAdditionalPropIds().size(), waiting + 1);
}

TEST_F(Cooking, EndOfTheShiftTakesBoxesAndScoreOffTheCards) {
    StartOnStage(1);
    Model().Data.currentActivityEndTimestamp = Now() + 20;
    // The restart reads the stored model, so the shortened shift must be saved first or it would
    // be lost.
    Model().SaveToLocal();
    Restart();
    const auto& box = *CookingManiaMergeTaskRewardRoot::Find(10401)->boxRoot;
    EXPECT_TRUE(box.IsActive());
    game.Pass(21);
    EXPECT_FALSE(box.IsActive());
    EXPECT_FALSE(Card(10401).GetObject().FindNamed("eventRewardPropRoot")->IsActive());
}
}  // namespace
