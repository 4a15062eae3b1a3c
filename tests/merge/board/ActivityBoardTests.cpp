// Boards of events: their text lies in the event's own model.
#include "merge/board/ActivityBoards.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/merge/BoardTest.h"

namespace {
constexpr auto Farm = MergeComponentType::FarmBoard_8;
// The lambdas of the fixture capture nothing and reach these directly, so the constructor clears
// them before the farm opens; text left by an earlier test would be loaded in place of the first
// cells.
std::string saved;
std::string appeared;

struct ActivityBoard : BoardTest {
    ActivityBoard() {
        saved = appeared = "";
        ActivityBoardKind farm;
        farm.type = Farm;
        farm.read = [] { return saved; };
        farm.write = [](const std::string& text) { saved = text; };
        // A cell is row, column, prop and attachment: {1, 2, 102, 7} becomes "102 at 1,2", while
        // {9, 9, 101, 0} lies off the grid and is dropped.
        farm.firstCells = [](const SquareGrid&) {
            return std::vector<ActivityBoardKind::Cell>{
                {0, 0, 101, 0}, {1, 2, 102, 7}, {9, 9, 101, 0}};
        };
        farm.propAppeared = [](int propId) { appeared += std::to_string(propId) + " "; };
        EventBoards() = {farm};
        OpenFarm();
    }
    void OpenFarm() {
        Open(Farm);
        Board().LoadActivityLevel(MergeComponentType::FarmBoard_8);
    }
};

TEST_F(ActivityBoard, BeginsWithTheEventsOwnPropsAndIsSaved) {
    ExpectError("Attachment Id");
    EXPECT_EQ(Text(), "101 at 0,0; 102 at 1,2");
    EXPECT_EQ(saved, "0#0#101#0#ID|101_BTH|20577$1#2#102#7#ID|102_BTH|20577");
    EXPECT_EQ(appeared, "101 ");
}

TEST_F(ActivityBoard, StaysEmptyOnceItWasEmptied) {
    ExpectError("Attachment Id");
    for (auto& prop : Board().GetAllProps()) Board().ReleaseProp(prop.Get(), false);
    Board().SavePropDistributedMap();
    Frame();
    // An empty text stands for a farm not begun yet, which gets its first cells; the marker keeps
    // an emptied farm apart from that.
    EXPECT_EQ(saved, "__EMPTY_BOARD__");
    Board().ReleaseActivityBoard(Farm);
    OpenFarm();
    EXPECT_EQ(Text(), "");
}

TEST_F(ActivityBoard, IsSavedWhenAnotherOneIsLive) {
    ExpectError("Attachment Id");
    Put(103, 2, 2);
    // The main board opens with no Frame() since the farm's Put(), yet the farm's change must
    // still reach its own text.
    Open();
    Put(104, 0, 0);
    Frame();
    EXPECT_TRUE(saved.ends_with("$2#2#103#0#ID|103_BTH|20577")) << saved;
    EXPECT_EQ(MergeModel::Instance().GetSavedPropDistributedMap(), "0#0#104#0#0#ID|104_BTH|20577");
    Board().ReleaseActivityBoard(Farm);
    EXPECT_EQ(Text(), "104 at 0,0");
}
}  // namespace
