/*
 * Checks the picture puzzle from its bare cutting rules up to whole runs played by touch. The
 * cutting tests work on plain lists of shapes and piece states, with no game behind them. The
 * others start a short run of two puzzles, add pieces to the model, open the panel from the merge
 * bar, drag from the tray to the slots and claim chest and picture, which brings up the next
 * puzzle. A run begins with one piece in hand, which the sums count in. The stage table is
 * replaced in memory, so a restart brings the shipped one back.
 */
#include <gtest/gtest.h>

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "events/jigsaw/JigsawActivityModel.h"
#include "events/jigsaw/JigsawCut.h"
#include "events/jigsaw/JigsawEntrances.h"
#include "events/jigsaw/puzzle/JigsawActivityGuidingHand.h"
#include "events/jigsaw/puzzle/JigsawActivityPanel.h"
#include "events/jigsaw/puzzle/JigsawRewardDisplayArea.h"
#include "merge/orders/cards/parts/OrderRewardRows.h"
#include "tables/DataTableComponent.h"
#include "tests/events/jigsaw/JigsawFinger.h"
#include "tests/events/kit/MapEventTest.h"
#include "tests/harness/Visitor.h"

namespace {
using namespace JigsawCut;
using Hand = JigsawActivityGuidingHand::Status;

// Pieces are numbered row by row, so the right neighbour of i is i + 1 and the one below is i +
// size. A straight edge is 0, and two edges that meet add up to 3, a 1 against a 2. The
// comparisons with Straight work both ways: no edge inside may be straight either.
TEST(JigsawCutting, NeighboursFitAndTheBorderIsStraight) {
    for (int size = SmallestSize; size <= LargestSize; ++size) {
        const std::vector<int> shapes = CutShapes(size);
        for (int i = 0; i < size * size; ++i) {
            const int row = i / size, column = i % size;
            EXPECT_EQ(EdgeOf(shapes[i], Side::Top) == Straight, row == 0);
            EXPECT_EQ(EdgeOf(shapes[i], Side::Left) == Straight, column == 0);
            EXPECT_EQ(EdgeOf(shapes[i], Side::Right),
                      column == size - 1 ? 0 : 3 - EdgeOf(shapes[i + 1], Side::Left));
            EXPECT_EQ(EdgeOf(shapes[i], Side::Bottom),
                      row == size - 1 ? 0 : 3 - EdgeOf(shapes[i + size], Side::Top));
        }
    }
}

TEST(JigsawCutting, CornersComeFirstThenTheBorderThenTheInside) {
    constexpr int Size = 5;
    // Counts the sides of the frame a piece touches: 2 for a corner, 1 for the border, 0 inside.
    // In a puzzle of 5 rows, piece 20 is in row 4 and column 0, which gives 2.
    const auto borders = [](int index) {
        return (index / Size % (Size - 1) == 0) + (index % Size % (Size - 1) == 0);
    };
    std::vector<int> statuses = FirstStatuses(Size), revealed;
    while (!IsComplete(statuses)) {
        const auto offered = std::ranges::find(statuses, Available);
        ASSERT_NE(offered, statuses.end());
        // Place returns the piece that is newly offered, or nothing once none is left to offer. As
        // long as one follows, the tray stays full.
        if (const auto next = Place(statuses, Size, static_cast<int>(offered - statuses.begin()))) {
            revealed.push_back(borders(*next));
            EXPECT_EQ(std::ranges::count(statuses, Available), OfferedAtOnce);
        }
    }
    // Of the 25 pieces three are on offer from the start, so 22 are revealed later. The first of
    // these is the fourth corner, and the counts may not rise after that.
    ASSERT_EQ(revealed.size(), 22u);
    EXPECT_EQ(revealed.front(), 2);
    EXPECT_TRUE(std::ranges::is_sorted(revealed, std::greater()));
}

// One piece is on offer and two more are needed. The highest number goes first, and among the
// three pieces with 101 the later places 3 and 5 win over place 1. The 100 and the 0 are left
// alone.
TEST(JigsawCutting, LostOfferIsRefilledWithTheBestAndLatestPieces) {
    std::vector<int> statuses{Placed, 101, Available, 101, 0, 101, Placed, 100, Placed};
    RefillOffer(statuses);
    EXPECT_EQ(statuses, (std::vector<int>{Placed, 101, Available, Available, 0, Available, Placed,
                                          100, Placed}));
}

// A run of two puzzles, of 9 and 16 pieces, has just started.
struct Jigsaw : MapEventTest {
    // The stages are put in before the run starts, because starting cuts the first puzzle by them.
    // The third number is the count of rows, so 3 and 4 give 9 and 16 pieces.
    Jigsaw() : MapEventTest("Jigsaw", DateTime::Of(2026, 5, 11, 12)) {
        TableOf<DTJigsawActivity>()->jigsawActivityStageInfos = {{1, 1, 3, "1|1002|1"},
                                                                 {1, 2, 4, "1|1002|2"}};
        Model().StartActivity();
        Settle();
    }
    static JigsawActivityModel& Model() { return JigsawActivityModel::Instance(); }
    static int PlacedCount() {
        return static_cast<int>(std::ranges::count(Model().GetStatuses(), Placed));
    }

    // Opens the panel from its unit on the merge bar. The board returned belongs to that panel, so
    // it is of no use once the panel is closed.
    JigsawBoard& OpenPuzzle() {
        EXPECT_TRUE(visitor.Open("JigsawActivityMergeBarUnit", "JigsawActivityPanel"));
        Settle();
        return *Visitor::FindShown<JigsawActivityPanel>()->board;
    }
    // Places of the strip whose chest has jumped out.
    static auto EmptyPlaces() {
        const auto* panel = Visitor::FindShown<JigsawActivityPanel>();
        return std::ranges::count_if(panel->jigsawRewardDisplayArea->chests, [](const auto& place) {
            return !place->chestImg->GetObject().IsActive();
        });
    }
    // Plays the end of a puzzle: the chest leaves its place in the strip, is claimed and returns,
    // then a tap sends the picture away. The waits let each part finish, since the next button is
    // of use only after it.
    void ClaimChestAndPicture() {
        game.Pass(5);
        EXPECT_EQ(EmptyPlaces(), 1);
        ASSERT_TRUE(visitor.Tap("claimButton"));
        game.Pass(5);
        EXPECT_EQ(EmptyPlaces(), 0) << "it is back, and ticked";
        ASSERT_TRUE(visitor.Tap("fullscreenClicker"));
        game.Pass(2);
    }

    Visitor visitor{game};
};

// Halves go to the even neighbour: 5 gives 2.5 and so 2, while 7 gives 3.5 and so 4. A score of 1
// gives 0.5, which rounds to 0, and then there is no reward at all instead of one with zero
// pieces.
TEST_F(Jigsaw, OrdersPayHalfTheirScoreRoundedToEvenAndNeverZeroPieces) {
    TableOf<DTJigsawActivity>()->jigsawActivityConfigs.front().taskItemRatio = 0.5f;
    for (const auto& [score, pieces] : {std::pair{5, 2}, {7, 4}, {2, 1}})
        EXPECT_EQ(Model().PiecesFor(score)->itemNum, pieces) << score;
    EXPECT_FALSE(Model().PiecesFor(1));
}

TEST_F(Jigsaw, OrdersPromisePiecesUntilTheLastPuzzleIsLaid) {
    // Lets a second pass so that the cards can catch up with the model, then looks for a card that
    // shows the event's reward.
    const auto arePromised = [this] {
        game.Pass(1);
        return std::ranges::any_of(
            Cards(), [](int order) { return Card(order).eventRewardPropRoot->IsActive(); });
    };
    TableOf<DTJigsawActivity>()->jigsawActivityConfigs.front().taskItemRatio = 9;
    ComeTo(10301);
    // Jumps to the last of the two puzzles and marks its 16 pieces as placed. Finishing that stage
    // ends the run, so no card may promise pieces any longer.
    Model().Data.stage = 2;
    ASSERT_TRUE(arePromised());
    Model().Data.jigsawStatusData.assign(16, Placed);
    ASSERT_TRUE(Model().CheckStageFinishedAndEnterNextStage());
    EXPECT_FALSE(arePromised());
}

// The 25 pieces added and the one in hand make 26. The puzzles take 9 + 16 = 25, which leaves the
// one checked below. The same board serves both puzzles, so the reference is kept throughout.
TEST_F(Jigsaw, WholeRunIsLaidByDraggingAndGivesTheBoardBack) {
    Model().AddItems(25);
    const JigsawBoard& board = OpenPuzzle();
    for (const int pieces : {9, 16}) {
        for (int i = 0; i < pieces; ++i) {
            ASSERT_TRUE(JigsawFinger::FirstInTray(board));
            JigsawFinger::PlaceOne(game, board);
        }
        ClaimChestAndPicture();
    }
    EXPECT_TRUE(IsShown("JigsawActivityEndPanel"));
    EXPECT_EQ(paid["JigsawActivity"],
              (std::vector{MergeItemData::CointItemData(1), MergeItemData::CointItemData(2)}));
    EXPECT_EQ(Model().GetItemNum(), 1);
    EXPECT_EQ(Reports("Puzzle_AllCompleted"), 1);

    visitor.Settle();
    // With the run over, its unit is gone and the storage button is back. The drag that follows
    // shows that the board takes touches again.
    EXPECT_FALSE(Unit("JigsawActivityMergeBarUnit"));
    EXPECT_TRUE(Form().storageButton->IsActive());
    Put(Roll, 4, 2);
    DragSquare(4, 2, 4, 3);
    EXPECT_EQ(Text(), "101581 at 4,3");
}

// With a single stage the first picture is also the last. Leaving it by the back key must lead on
// just as the tap on the picture does.
TEST_F(Jigsaw, BackKeyOnTheLastPictureLeadsToTheEndPanelToo) {
    TableOf<DTJigsawActivity>()->jigsawActivityStageInfos.resize(1);
    Model().AddItems(9);
    const JigsawBoard& board = OpenPuzzle();
    for (int i = 0; i < 9; ++i) JigsawFinger::PlaceOne(game, board);
    game.Pass(5);
    ASSERT_TRUE(visitor.Tap("claimButton"));
    game.Pass(5);
    game.Back();
    EXPECT_TRUE(game.Until([] { return IsShown("JigsawActivityEndPanel"); }, 2));
}

TEST_F(Jigsaw, OnceTheTimeIsUpTheUnitCountsTheLaidPuzzlesButNoPieces) {
    // Being in the second stage means one puzzle is laid, which is the 1 in the text at the end.
    Model().Data.stage = 2;
    Model().AddItems(12);
    // Worked out at each call: the first use stops two minutes before the end, the second covers
    // those two minutes.
    const auto untilEnd = [] { return static_cast<double>(Model().GetEndTime() - Now()); };
    game.Sleep(untilEnd() - 120);
    visitor.GoToBoard();
    visitor.Settle();
    const auto* unit =
        dynamic_cast<JigsawActivityMergeBarUnit*>(Unit("JigsawActivityMergeBarUnit"));
    ASSERT_TRUE(unit);
    EXPECT_TRUE(unit->redPoint->IsActive());
    game.Sleep(untilEnd());
    game.Pass(1);
    // The pieces are still there, but can no longer be laid, so the red point goes out.
    EXPECT_FALSE(unit->redPoint->IsActive());
    EXPECT_EQ(unit->progressText->GetText(), "1/7");
}

TEST_F(Jigsaw, QuittingAmidTheCelebrationKeepsThePrizeAndGoesOnToTheNextPuzzle) {
    const int coins = Player().GetCoinNum();
    // Together with the one in hand these are the nine pieces of the first puzzle.
    Model().AddItems(8);
    const JigsawBoard& board = OpenPuzzle();
    for (int i = 0; i < 9; ++i) JigsawFinger::PlaceOne(game, board);
    // One second is not enough for the celebration to end, so the prize has not been claimed by
    // hand when the game is closed.
    game.Pass(1);
    game.Restart();
    visitor.Settle();
    // The coin is paid and the second puzzle is cut with none of its pieces placed. The shipped
    // table applies after the restart, and its second puzzle has 16 pieces too.
    EXPECT_EQ(Player().GetCoinNum(), coins + 1);
    EXPECT_EQ(Model().GetStage(), 2);
    EXPECT_EQ(Model().GetStatuses().size(), 16u);
    EXPECT_EQ(PlacedCount(), 0);
}

TEST_F(Jigsaw, AllSevenPuzzlesOfTheCalendarAreLaidByDragging) {
    game.Restart();  // with the table as it is shipped
    visitor.GoToBoard();
    // Tops the pieces up to exactly what all puzzles take: 9 + 16 + 25 + 36 + 49 + 64 + 100 = 299.
    Model().AddItems(299 - Model().GetItemNum());
    const JigsawBoard& board = OpenPuzzle();
    for (const int size : {3, 4, 5, 6, 7, 8, 10}) {
        for (int piece = 0; piece < size * size; ++piece) {
            // Checked before every move, so a drop that did not take is reported at its own piece
            // and not at the end of the puzzle.
            ASSERT_EQ(PlacedCount(), piece) << "in the puzzle of " << size << " rows";
            ASSERT_TRUE(JigsawFinger::FirstInTray(board));
            JigsawFinger::PlaceOne(game, board);
        }
        ClaimChestAndPicture();
    }
    EXPECT_TRUE(IsShown("JigsawActivityEndPanel"));
    EXPECT_EQ(paid["JigsawActivity"].size(), 14u);
    EXPECT_EQ(Model().GetItemNum(), 0);
}

// The first drag uses up the one piece in hand. The second changes nothing and brings a hint
// instead.
TEST_F(Jigsaw, NoPieceIsPickedUpWithoutOneInHand) {
    const JigsawBoard& board = OpenPuzzle();
    JigsawFinger::PlaceOne(game, board);
    JigsawFinger::PlaceOne(game, board);
    EXPECT_EQ(PlacedCount(), 1);
    EXPECT_TRUE(IsShown("WeakHintMenu"));
}

TEST_F(Jigsaw, ThirdMissShowsTheMoveUntilAPieceIsPlaced) {
    const JigsawBoard& board = OpenPuzzle();
    const JigsawActivityGuidingHand& hand = *board.jigsawActivityGuidingHand;
    for (int miss = 1; miss <= 3; ++miss) {
        EXPECT_EQ(hand.GetStatus(), Hand::Idle);
        // Slot 4 is the middle of the nine, while the tray still offers corners, so the drop is
        // bound to miss. The hand must be idle before each try, hence after two misses as well.
        game.Drag(JigsawFinger::FirstInTray(board)->GetObject(), board.GetSlot(4).GetObject());
        game.Pass(0.6);
    }
    EXPECT_EQ(PlacedCount(), 0);
    // A miss costs nothing; the piece stays in hand.
    EXPECT_EQ(Model().GetItemNum(), 1);
    EXPECT_EQ(hand.GetStatus(), Hand::ShowsTheMove);
    JigsawFinger::PlaceOne(game, board);
    EXPECT_EQ(hand.GetStatus(), Hand::Idle);
}

// Four seconds without a touch bring the nudge, and taking hold of a piece ends it. The back key
// pressed while the piece is held must not close the panel under the finger.
TEST_F(Jigsaw, HesitationIsNudgedAndTheBackKeyWaitsForTheDrop) {
    const JigsawBoard& board = OpenPuzzle();
    game.Pass(4);
    EXPECT_EQ(board.jigsawActivityGuidingHand->GetStatus(), Hand::Nudges);
    game.Press(GameRun::PointOf(JigsawFinger::FirstInTray(board)->GetObject()));
    game.Back();
    game.Pass(0.6);
    EXPECT_EQ(board.jigsawActivityGuidingHand->GetStatus(), Hand::Idle);
    EXPECT_TRUE(IsShown("JigsawActivityPanel"));
}

// With its table emptied, the event cannot look up the stage. It must leave the saved puzzle as it
// is and not take it for a broken one.
TEST_F(Jigsaw, PuzzleOutlivesAVisitWithoutItsTable) {
    const std::vector<int> statuses = Model().GetStatuses();
    GameManager::DataTable->GetDataTable<DTJigsawActivity>()->Shutdown();
    visitor.GoToMap();
    visitor.GoToBoard();
    EXPECT_EQ(Model().GetStage(), 1);
    EXPECT_EQ(Model().GetStatuses(), statuses);
}

// Tries a list that is too short, states out of range on either side, and a puzzle that is
// complete though its stage is still the current one. Each is replaced by a fresh cut of nine with
// three on offer.
TEST_F(Jigsaw, SavedPuzzleThatDoesNotFitItsStageIsCutAnew) {
    for (const auto& statuses : {std::vector{Available}, std::vector(9, INT_MAX),
                                 std::vector(9, Placed), std::vector(9, -7)}) {
        Model().Data.jigsawStatusData = statuses;
        Model().FixJigsawPuzzleLost();
        EXPECT_EQ(Model().GetStatuses().size(), 9u);
        EXPECT_EQ(std::ranges::count(Model().GetStatuses(), Available), 3);
    }
    // No such stage exists, so the panel refuses to open. The mask put up for it has to come down
    // again, or the screen would take no more touches.
    Model().Data.stage = 99;
    GameManager::UI->ShowUIFormWithGlobalMask("JigsawActivityPanel");
    Settle();
    EXPECT_FALSE(IsShown("JigsawActivityPanel"));
    EXPECT_FALSE(Screens::IsMasked());
}

// Holds the minutes after the end at which the player returns, and whether the end panel comes
// then.
struct JigsawFarewell : Jigsaw, testing::WithParamInterface<std::pair<int, bool>> {};

TEST_P(JigsawFarewell, ComesOnlyWithinHalfAnHour) {
    const auto [minutesAfterEnd, comes] = GetParam();
    visitor.ComeBackAt(DateTime::FromUnixSeconds(Model().GetEndTime() + minutesAfterEnd * 60));
    EXPECT_EQ(visitor.SettleUntil("JigsawActivityEndPanel"), comes);
    // At 30 minutes the run is no longer kept as an ended one, so this is false there just as it
    // is before the end.
    EXPECT_EQ(Model().Ended(), comes);
}

// The limit itself is outside: 29 minutes still bring the farewell, 30 do not. At -5 the run is
// still going on.
INSTANTIATE_TEST_SUITE_P(Jigsaw, JigsawFarewell,
                         testing::Values(std::pair{-5, false}, std::pair{29, true},
                                         std::pair{30, false}));
}  // namespace
