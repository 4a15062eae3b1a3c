// Where there is room on a board.
#include "merge/board/ChessBoard.h"
#include "tests/merge/BoardTest.h"

namespace {
struct Squares : BoardTest {
    Squares() { Open(); }
    // Null becomes "none", so that a search without a result shows as a text that differs and not
    // as a crash.
    static std::string Place(const Square* square) {
        return square ? Format("{0},{1}", square->row, square->col) : "none";
    }
    // The order of the list is kept, so the cases below check the order of a search as well as its
    // result.
    static std::string Places(const std::vector<Square*>& squares) {
        std::string text;
        for (auto* square : squares) text += (text.empty() ? "" : " ") + Place(square);
        return text;
    }
};

TEST_F(Squares, NeighboursComeClockwiseFromAbove) {
    EXPECT_EQ(Places(Board().GetSquaresWithinRadius(At(1, 1), false)),
              "0,1 0,2 1,2 2,2 2,1 2,0 1,0 0,0");
    EXPECT_EQ(Places(Board().GetSquaresWithinCross(At(1, 1))), "0,1 1,2 2,1 1,0");
    EXPECT_EQ(Places(Board().GetSquaresWithinCross(At(0, 0))), "0,1 1,0");
    At(0, 1).SetReserved(true);
    EXPECT_EQ(Places(Board().GetSquaresWithinRadius(At(0, 0), true)), "1,1 1,0");
    // The board has three rows and three columns, so each of these lies one step outside an edge.
    for (auto [row, column] : {std::pair(-1, 0), {3, 0}, {0, 3}, {0, -1}})
        EXPECT_EQ(Board().GetSquare(row, column), nullptr);
}

TEST_F(Squares, TheNearestEmptyOneIsReachedOverFilledOnes) {
    EXPECT_EQ(Board().GetNearestEmptySquare(&At(1, 1)), nullptr);  // it is empty itself
    Put(101, 1, 1);
    EXPECT_EQ(Place(Board().GetNearestEmptySquare(&At(1, 1))), "0,1");
    At(0, 1).SetReserved(true);
    EXPECT_EQ(Place(Board().GetNearestEmptySquare(&At(1, 1))), "0,2");
    // With false as the second argument a reserved square counts as empty again.
    EXPECT_EQ(Place(Board().GetNearestEmptySquare(&At(1, 1), false)), "0,1");

    // Behind a reserved square nothing is found.
    At(0, 1).SetReserved(false);
    for (auto [row, column] : {std::pair(0, 0), {0, 1}, {1, 0}}) Put(101, row, column);
    // The prop goes before the square is reserved, because releasing a prop also ends the
    // reservation. The other way round (1,1) would be free, and the search from the corner would
    // stop there instead of going on over the filled (0,1) to (0,2).
    Board().ReleaseProp(PropAt(1, 1).Get(), false);
    At(1, 1).SetReserved(true);
    EXPECT_EQ(Place(Board().GetNearestEmptySquare(&At(0, 0))), "0,2");
}

TEST_F(Squares, AFullBoardHasNoRoom) {
    for (Square* square : Board().GetSquares().All()) Put(101, square->row, square->col);
    EXPECT_EQ(Board().GetEmptySquareNum(), 0);
    EXPECT_EQ(Board().GetRandomEmptySquare(), nullptr);
    EXPECT_EQ(Board().GetNearestEmptySquare(&At(1, 1)), nullptr);
    EXPECT_EQ(Board().FindABetterPropGenerateSquare(&At(1, 1), 101), nullptr);
}

TEST_F(Squares, TheFirstFreeOneIsFoundRowByRow) {
    for (int column = 0; column < 3; ++column) Put(101, 0, column);
    // Despite the name nothing is left to chance here: row 0 is full, so the first square of row 1
    // is the answer.
    EXPECT_EQ(Place(Board().GetRandomEmptySquare()), "1,0");
    At(1, 0).SetReserved(true);
    EXPECT_EQ(Place(Board().GetRandomEmptySquare()), "1,1");
    EXPECT_EQ(Place(Board().GetRandomEmptySquare(false)), "1,0");
}

TEST_F(Squares, PropsAreFoundByTheirDistance) {
    const PropList two = {Put(101, 0, 0), Put(101, 0, 2)};
    // Beside a prop is as good as near it; the middle of the row is beside both.
    EXPECT_EQ(Place(Board().FindNearestToAllSamePropID(two)), "0,1");
    EXPECT_EQ(Place(Board().FindNearestSquareContainingSamePropID(&At(2, 2), 101)), "0,2");
    // The prop on the square asked about does not count as its own neighbour, and an immovable one
    // is not found at all, which leaves nothing below.
    EXPECT_EQ(Board().GetNearestProp(&At(0, 0)), PropAt(0, 2).Get());
    PropAt(0, 2)->SetImmovable(true);
    EXPECT_EQ(Board().GetNearestProp(&At(0, 0)), nullptr);
}

TEST_F(Squares, AnEmptiedSquareIsNoLongerReserved) {
    At(0, 0).SetReserved(true);
    Put(101, 0, 0);
    // Putting a prop down leaves the reservation as it was; only the release further down ends it.
    EXPECT_TRUE(At(0, 0).IsReserved());
    Board().ReleaseProp(PropAt(0, 0).Get(), false);
    EXPECT_TRUE(At(0, 0).IsFree());
}

TEST_F(Squares, ABoardIsLaidOutFromTwoSamples) {
    auto& root = SceneObject::Create("root");
    auto& tool = root.Add<ChestBoardGenerator>();
    tool.oddSquare = &SceneObject::Create("odd").Add<Square>();
    tool.evenSquare = &SceneObject::Create("even").Add<Square>();
    tool.root = &root.GetTransform();
    tool.chessBoard = &root.Add<MergeChessBoard>();
    tool.startGenerate = true;
    Frame();
    Frame();
    ASSERT_EQ(tool.chessBoard->squares.size(), 63u);
    // With 63 squares in rows of seven, index 9 is 1 * 7 + 2, hence row 1 and column 2.
    const Square& square = *tool.chessBoard->squares[9];
    EXPECT_EQ(Place(&square), "1,2");
    EXPECT_EQ(square.GetName(), "Square_9");
    // Squares lie 144 apart: two columns add 288 to x, and one row takes 144 from y, since rows go
    // downwards.
    EXPECT_EQ(square.GetTransform().GetLocalPosition(), Vector2(-432 + 30 + 288, 576 - 20 - 144));
}
}  // namespace
