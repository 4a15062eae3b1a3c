// The first minutes of a new player, on the project's own board: the tutorial counts on them.
#include "player/level/DTMergePlayerLevel.h"
#include "tables/generators/DTMergeHardCodeGenerateData.h"
#include "tests/merge/props/PropTest.h"
#include "tools/content/orders/OrderStep.h"
#include "tools/content/references/TableSheets.h"

namespace {
// Loads the size and the three tables from the project's own sheets before Begin, so that the
// tests play their moves on the real first board. The paths are relative, so the tests have to run
// from the project's root.
struct FirstBoard : PropTest {
    content::Report report;
    content::Compiler compiler{"content", "build/assets", true, report};

    FirstBoard() {
        rows = 9;
        columns = 7;
        props = *Table<DTMergePropData>();
        firstBoard = *Table<DTMergeLevelInit>();
        attachments = *Table<DTMergeAttachmentData>();
        Begin();
    }
    template <class T>
    content::TableSheets<T> Table() const {
        return content::TableSheets<T>(compiler);
    }
    // Where a prop lands that comes out of the reward area.
    std::pair<int, int> Drop(int propId) {
        // Asks the board for the square and puts the prop there at once, so a second Drop sees the
        // first as taken. There has to be a square left, as the result is used without a check.
        const Square& square = *Board().FindABetterPropGenerateSquare(nullptr, propId);
        PutReady(propId, square.row, square.col);
        return {square.row, square.col};
    }
    void Merge(std::pair<int, int> from, std::pair<int, int> onto) {
        Drag(PointOf(from.first, from.second), PointOf(onto.first, onto.second));
    }
    // An empty square gives 0.
    static int IdAt(int row, int column) {
        return PropAt(row, column) ? PropAt(row, column)->propId : 0;
    }
};
}  // namespace

// A drag starts where the last one ended: the two dropped props meet on 4, 3, their result goes
// onto 5, 3, and that one onto 5, 4, where 101554 has to stand.
TEST_F(FirstBoard, FourMergesMakeTheFirstBreadBasket) {
    EXPECT_EQ(Drop(101551), std::pair(4, 3));
    EXPECT_EQ(Drop(101551), std::pair(3, 3));
    Merge({3, 3}, {4, 3});
    Merge({4, 3}, {5, 3});
    Merge({5, 3}, {5, 4});
    EXPECT_EQ(IdAt(5, 4), 101554);
    EXPECT_FALSE(PropAt(5, 4)->IsImmovable());

    // What stood around it is free to be seen, and there is room for what the basket gives.
    for (auto [row, column] : {std::pair(6, 3), {6, 4}, {5, 5}})
        EXPECT_EQ(PropAt(row, column)->attachmentId, 2001) << row << ", " << column;
    int free = 0;
    for (const Square* square : Board().GetSquares().All()) free += square->IsFree();
    EXPECT_GE(free, 8);

    const auto first = Table<DTMergeHardCodeGenerateData>();
    // This table is keyed by series and not by prop, so the basket's series is looked up first.
    const auto* basket = first->GetDataRow(props.GetDataRow(101554)->Series);
    EXPECT_EQ(basket->GetPropID(0), 101580);
    EXPECT_EQ(basket->GetPropID(1), 101580);
}

// One dropped glove is enough if the squares 3, 5 and 3, 6 and 4, 6 hold the props that continue
// its chain: 100001 goes in and 100004 comes out.
TEST_F(FirstBoard, TheGardenBucketNeedsOneMoreGlove) {
    const auto glove = Drop(100001);
    Merge(glove, {3, 5});
    Merge({3, 5}, {3, 6});
    Merge({3, 6}, {4, 6});
    EXPECT_EQ(IdAt(4, 6), 100004);
}

TEST_F(FirstBoard, TheFirstThreeOrdersBringTheLevelThatFreesASecondBasket) {
    const auto line = content::ReadOrderLine(
        "MainLine.csv", content::ReadWhole(std::string("content/") + content::MainLineFile), 50,
        report);
    int exp = 0;
    // Adds up the experience of the first three tasks, which all have to be in the first chunk.
    for (int i = 0; i < 3; ++i) exp += line.chunks[0].mergeTaskData[i].ExpNum;
    const auto level = Table<DTMergePlayerLevel>()->GetPlayerLevelAndThisLevelExp(exp).level;
    EXPECT_EQ(level, 2);

    // The basket that waits at 4, 1 is held back by level, and its limit has to be the very level
    // that these orders reach. A change to the orders, the level table or the board can break
    // this.
    const PropLogic& second = *PropAt(4, 1);
    EXPECT_EQ(second.propId, 101554);
    EXPECT_TRUE(second.IsLevelRestricted());
    EXPECT_EQ(second.levelRestrict, level);
}
