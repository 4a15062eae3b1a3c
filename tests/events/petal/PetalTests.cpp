/*
 * Tests a timed event in which current orders carry petals, finished props turn those petals into
 * score, and a full score opens a box of props. The fixture starts a run and lets the board
 * settle; the tests then write the model's Data directly, move the clock, and check panels, board
 * squares and the props waiting beside the board. Where a test sets a full score it clears the
 * marked orders first, because petals that are out count toward the same five.
 */
#include <gtest/gtest.h>

#include "engine/draw/Text.h"
#include "events/kit/draws/PropPool.h"
#include "events/petal/PetalActivityModel.h"
#include "events/petal/PetalPlacement.h"
#include "events/petal/screens/PetalActivityMainPanel.h"
#include "events/petal/screens/PetalActivityMainboardEntrance.h"
#include "player/behaviour/PlayerBehaviorModel.h"
#include "rewards/popups/UnclaimedRewardPanel.h"
#include "tables/DataTableComponent.h"
#include "tests/events/kit/MapEventTest.h"
#include "ui/buttons/DelayButton.h"

namespace {
using Marks = std::vector<int>;
constexpr int Cheap = 101582;  // sells for less than 101586

// The other reward is fixed at 5, so only the coins tell the orders apart. Targets are written as
// id|count and separated by semicolons.
PetalPlacement::Order Order(int id, int coins, const std::string& targets) {
    PetalPlacement::Order order{
        id, {}, {{1, MergeItemData::EXP_ID, 5}, MergeItemData::CointItemData(coins)}};
    MergeItemData::ParseMergeItemDataList(targets, order.targets);
    return order;
}

// A run has just started, with order 10401 (two rolls) among the current ones.
struct Petal : MapEventTest {
    Petal() : MapEventTest("Petal", DateTime::Of(2026, 5, 17, 12)) {
        ComeTo(10401);
        Model().StartNewSchedule();
        Settle();
    }
    static PetalActivityModel& Model() { return PetalActivityModel::Instance(); }

    // The last pass is kept short so that callers can still catch the box while it is handing out
    // its props.
    void OpenBox() {
        Model().Data.markedTasks.clear();
        Model().Data.score = PetalActivityModel::MaxScore;
        auto& panel = Screens::Open<PetalActivityMainPanel>(game);
        game.Pass(1);
        game.TapOn(panel.claimButton->GetObject());
        game.Pass(0.2);
    }
};

TEST_F(Petal, CheapestOrdersGetThePetalsAndTheLastGoesToTheCheaperTarget) {
    const auto single = Order(1, 30, "101582|1"), dearFirst = Order(2, 10, "101586|1;101582|2"),
               tie = Order(3, 20, "101586|1;101586|1");
    // A mark is an order's id, positive for its first target and negative for its second. Coins of
    // 10, 20 and 30 put the orders in the sequence 2, 3, 1, and an order gets both its marks
    // before the next one is served. A single petal goes to -2, because 101582 is the cheaper
    // target of order 2; with three petals the last goes to 3, because equal targets favour the
    // first.
    const struct {
        int count, cheapHeld;
        Marks marks;
    } cases[] = {{5, 0, {2, -2, 3, -3, 1}}, {3, 0, {2, -2, 3}}, {1, 0, {-2}},
                 {5, 1, {2, -2, 3, -3}},    {5, 2, {2, 3, -3}}, {0, 0, {}}};
    for (const auto& [count, cheapHeld, marks] : cases) {
        PetalPlacement::Holdings holdings;
        // One 101582 in hand satisfies order 1, which drops out, but order 2 needs two of them.
        // With two in hand -2 goes as well, and five petals find only three places.
        holdings[Cheap] = cheapHeld;
        EXPECT_EQ(PetalPlacement::Choose({single, dearFirst, tie}, holdings, count), marks)
            << count << " " << cheapHeld;
    }
}

TEST_F(Petal, PetalsThatAreOutCountTowardTheFive) {
    Model().Data.score = 4;
    Model().Data.markedTasks = {99999, 10401};  // the first order is not current
    Model().SetCanDeliver(true);
    // The id without a current order is dropped. The score of 4 and the one petal still out make
    // five, so no mark may be added.
    Model().TryDeliverScoreToTasks();
    EXPECT_EQ(Model().GetMarkedTasks(), Marks{10401});
}

TEST_F(Petal, MakingAMarkedPropFliesItsPetalToTheEntrance) {
    ASSERT_TRUE(Model().IsMarked(10401, 0));
    Put(Roll, 0, 0);
    Settle();
    // The order wants two rolls, so one roll must not release the petal yet.
    EXPECT_TRUE(Model().IsMarked(10401, 0));
    Put(Roll, 0, 1);
    game.Pass(2);
    EXPECT_FALSE(Model().IsMarked(10401, 0));
    EXPECT_FALSE(Card(10401).taskTargets[0]->taskTargetExtraRoot->IsActive());
    EXPECT_EQ(
        Form().GetObject().FindBeneath<PetalActivityMainboardEntrance>()->progressText->GetText(),
        "1/5");
}

TEST_F(Petal, PoolDropsBadEntriesAndPrefersUsefulProps) {
    // Only the first and the last entry survive. Those between them have no content, a zero
    // weight, an id that is no number, no id, no weight, a third part or a negative id. Blanks
    // around an id are ignored, and the dropped 102|0 does not stop the later 102|7.
    const WeightedIds entries = PropPool::Read(" 101 |30; ;102|0;x|5;|7;103|;5|1|2;-1|4;102|7");
    EXPECT_EQ(entries.ids, (std::vector{101, 102}));
    EXPECT_EQ(entries.weights, (std::vector{30, 7}));
    // Usefulness comes before weight: 101580 wins all three draws at 1 against 1000. The less
    // useful prop is drawn only when the pool holds nothing better.
    EXPECT_EQ(PropPool::Draw("101580|1;100777|1000", 3), std::vector(3, 101580));
    EXPECT_EQ(PropPool::Draw("100777|1", 2), std::vector(2, 100777));
    EXPECT_TRUE(PropPool::Draw(" ", 2).empty());

    constexpr int Herbs = 100061;
    // Once this prop counts as generated, its weight of 1 beats the 1000 of a prop from a chain
    // the player has not met.
    GameManager::PlayerData->SetPropHasGenerated(Herbs);
    EXPECT_EQ(PropPool::Draw("103412|1000;100061|1", 2), std::vector(2, Herbs))
        << "a chain that the player has not met";
}

TEST_F(Petal, BoxPutsItsPropsOnTheBoardAndStartsTheNextRound) {
    const int empty = Board().GetEmptySquareNum();
    OpenBox();
    ASSERT_TRUE(game.Until([] { return IsShown("PetalActivityAnimPanel"); }));
    // The number of squares filled must equal the configured number of props, so none may be lost
    // or sent beside the board.
    EXPECT_EQ(empty - Board().GetEmptySquareNum(), Model().GetCurrentCongfig()->randomCount);
    EXPECT_TRUE(Model().Data.unsentRewards.empty());
    EXPECT_EQ(Model().GetFinishedRoundNum(), 1);
    EXPECT_TRUE(game.Until([] { return !Screens::IsMasked(); }));
}

TEST_F(Petal, PropsStillInTheBoxAtAKillWaitBesideTheBoard) {
    const std::size_t waiting = Player().GetAllAdditionalPropIds().size();
    OpenBox();
    // The kill has to come in the middle of the payout, when exactly two props are recorded as
    // unsent. Those two must turn up beside the board after the restart.
    ASSERT_TRUE(game.Until([] { return Model().Data.unsentRewards.size() == 2; }));
    game.KillAndRestart();
    game.Pass(2);
    EXPECT_EQ(Player().GetAllAdditionalPropIds().size(), waiting + 2);
}

TEST_F(Petal, BoxOpenedAfterTheEndPaysAndAnnouncesNoNewRound) {
    const int empty = Board().GetEmptySquareNum();
    SleepUntil(Model().GetEndTime() + 1);
    OpenBox();
    // The props are still paid to the board, but the panel that introduces a next round must stay
    // away for the whole five seconds.
    EXPECT_FALSE(game.Until([] { return IsShown("PetalActivityAnimPanel"); }, 5));
    EXPECT_EQ(empty - Board().GetEmptySquareNum(), Model().GetCurrentCongfig()->randomCount);
    EXPECT_FALSE(Screens::IsMasked());
}

TEST_F(Petal, FarewellListsTheBoxThatNobodyOpened) {
    Model().Data.markedTasks.clear();
    Model().Data.score = PetalActivityModel::MaxScore;
    SleepUntil(Model().GetEndTime() + 1);
    RevealBoard();
    ASSERT_TRUE(IsShown("PetalActivityEndPanel"));
    // The farewell comes first, and closing it brings up the list of unclaimed rewards. The second
    // visit to the board then has to find nothing left that masks the screen.
    game.Back();
    Settle();
    EXPECT_TRUE(IsShown(UnclaimedRewardRow::Panel));
    game.Back();
    Settle();
    RevealBoard();
    EXPECT_FALSE(Screens::IsMasked());
}

struct LastPetalMinute : Petal, testing::WithParamInterface<bool> {};

TEST_P(LastPetalMinute, PaysAndShowsAFullBoxOnTheOpenBoardOnceNobodyLooksAtIt) {
    const bool isLookedAt = GetParam();
    Model().Data.markedTasks.clear();
    Model().Data.score = PetalActivityModel::MaxScore;
    SleepUntil(Model().GetEndTime() - 20);
    Settle();  // on the map, after so long
    MainBoard::Open(game);
    const std::size_t waiting = Player().GetAllAdditionalPropIds().size();
    if (isLookedAt) Screens::Open<PetalActivityMainPanel>(game);
    // The run ends 20 seconds into this pass. An open main panel holds back the farewell until it
    // is closed, but the box is paid in both cases.
    game.Pass(25);
    EXPECT_EQ(IsShown("PetalActivityEndPanel"), !isLookedAt);
    if (isLookedAt) {
        game.Back();
        game.Pass(5);
    }
    EXPECT_TRUE(IsShown("PetalActivityEndPanel"));
    EXPECT_EQ(Player().GetAllAdditionalPropIds().size(),
              waiting + Model().GetCurrentCongfig()->randomCount);
}

INSTANTIATE_TEST_SUITE_P(Petal, LastPetalMinute, testing::Bool());

TEST_F(Petal, BoxWithoutAConfigurationClosesThePanelAndBlocksNothing) {
    // No configuration has this id, so the box cannot know what to pay.
    Model().Data.configID = -1;
    OpenBox();
    Settle();
    EXPECT_FALSE(IsShown("PetalActivityMainPanel"));
    EXPECT_FALSE(Screens::IsMasked());
}

TEST_F(Petal, RunThatAClockADayAheadHasEndedHandsOutNoPetalsForAChestThatStaysShut) {
    constexpr double Ahead = 24 * 3600;
    game.Sleep(Ahead);
    // The run is ended while the clock is a day ahead, and must not become active again when the
    // clock returns.
    Model().EndSchedule();
    game.Sleep(-Ahead);
    EXPECT_FALSE(Model().ActivityActive());
}

TEST_F(Petal, RunThatAClockMonthsAheadHasBegunEndsOnceTheRightDateIsTrusted) {
    Model().Data.currActivityEndTimestamp = Now() + 2000 * Hour;
    RevealBoard();
    EXPECT_TRUE(Model().IsHeld());
    // Until now the far end date was believed and the run was held. With this count at 3 the
    // current date is trusted instead, and the next visit to the board drops the run.
    PlayerBehaviorModel::Instance().Data.daysSinceClockWentBack = 3;
    RevealBoard();
    EXPECT_FALSE(Model().IsHeld());
    EXPECT_FALSE(Model().ActivityActive());
}

struct Settling {
    const char* name;
    int secondsAfterEnd, rounds, petals;
    bool isThanked, isHeld, getsABox;
};
// The farewell needs a finished round or a full box, and a visit soon after the end. After six
// hours it is skipped, but a full box is still paid: BoxFullAfterGrace expects no panel and yet
// the props.
struct PetalSettling : Petal, testing::WithParamInterface<Settling> {};

TEST_P(PetalSettling, BoardVisitClosesARunThatIsOver) {
    const Settling& each = GetParam();
    // The offsets in the table are relative to this end, which lies 20 hours ahead.
    EXPECT_NEAR(Model().GetEndTime() - Now(), 20 * Hour, 5);
    Model().Data.finishedRoundNum = each.rounds;
    Model().Data.markedTasks.clear();
    Model().Data.score = each.petals;
    const std::size_t waiting = Player().GetAllAdditionalPropIds().size();
    SleepUntil(Model().GetEndTime() + each.secondsAfterEnd);
    RevealBoard();
    EXPECT_EQ(IsShown("PetalActivityEndPanel"), each.isThanked);
    EXPECT_EQ(Model().IsHeld(), each.isHeld);
    const std::size_t inABox = Model().GetCurrentCongfig()->randomCount;
    EXPECT_EQ(Player().GetAllAdditionalPropIds().size(), waiting + (each.getsABox ? inABox : 0));
}

INSTANTIATE_TEST_SUITE_P(
    Petal, PetalSettling,
    testing::Values(Settling{"Running", -60, 1, 5, false, true, false},
                    Settling{"JustEnded", 1, 1, 4, true, false, false},
                    Settling{"NoBoxOpened", 1, 0, 4, false, false, false},
                    Settling{"FirstBoxFull", 1, 0, 5, true, false, true},
                    Settling{"AfterGrace", 6 * 3600, 1, 0, false, false, false},
                    Settling{"BoxFullAfterGrace", 6 * 3600, 0, 5, false, false, true}),
    [](const auto& info) { return info.param.name; });
}  // namespace
