#include "tests/merge/PlayTest.h"

namespace {
constexpr int Flour = 101581, Dough = 101582;

struct MainBoardScreen : PlayTest {};

TEST_F(MainBoardScreen, AMergeOutlivesLeavingAndARestart) {
    ClearBoard();
    Put(Flour, 4, 2);
    Put(Flour, 0, 6);
    DragSquare(4, 2, 0, 6);
    EXPECT_EQ(Text(), Format("{0} at 0,6", Dough));

    game.TapOn("quitButton");
    Settle();
    EXPECT_TRUE(GameManager::UI->IsInMapTopPanel());
    EXPECT_TRUE(Board().GetAllProps().empty());
    OpenBoard();
    EXPECT_EQ(Text(), Format("{0} at 0,6", Dough));

    DragSquare(0, 6, 8, 0);
    Restart();
    EXPECT_EQ(Text(), Format("{0} at 8,0", Dough));
}
}  // namespace
