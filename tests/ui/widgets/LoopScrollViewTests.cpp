/*
 * Fills a grid of 90 cells in three columns, inside a view of 300 by 400, and measures where cells
 * stand after jumps and timed scrolls. Callbacks count the cells shown and keep the last one
 * clicked, so the tests can also tell whether a selection drew anything anew.
 */
#include "engine/frame/Screen.h"
#include "engine/ui/Button.h"
#include "engine/ui/RecyclingList.h"
#include "tests/ui/widgets/WidgetsTest.h"
#include "ui/widgets/lists/LoopScrollView.h"

namespace {
struct LoopScrollViewTest : WidgetsTest {
    GridScrollView& grid = Make<GridScrollView>(
        "<ScrollView name='view' size='300 400'><Node name='content' size='300 0'>"
        "<Button name='sample' size='90 90'/></Node>"
        "<Node name='list' also='RecyclingList' columns='3' sample='sample'/></ScrollView>");
    int shown = 0, clicked = -1;

    LoopScrollViewTest() {
        grid.ShowCell = On(&hearer, [this] { ++shown; });
        grid.OnCellClicked(On(&hearer, [this](int index) { clicked = index; }));
        grid.UpdateData(std::vector<int>(90));
        Frame();
    }
    // From the top of the view to the top of a cell.
    float TopOf(int index) const {
        const SceneObject* cell = grid.list->GetCell(index);
        if (!cell) return -1;
        Vector2 corners[4];
        cell->GetTransform().GetWorldCorners(corners);
        // The 200 is half the view's height, so this holds only while the view stands in the
        // middle of the screen.
        return 200 - corners[1].y * Screen::UnitsPerWorldUnit;
    }
};

struct Aim {
    int index;
    Alignment alignment;
    float top;
};
TEST_F(LoopScrollViewTest, ACellComesToStandWhereItIsWanted) {
    grid.SetRoom(50, 20, {15, 10});
    EXPECT_NEAR(TopOf(0), 50, 0.1);
    // Rows are 100 apart, 90 of cell and 10 of gap. Cell 46 has (400 - 90) / 2 = 155 above it.
    // Cell 0 keeps the room of 50 above it, and cell 89 stops at 400 - 20 - 90 = 290.
    for (const Aim& aim : {Aim{45, Alignment::Upper, 0}, Aim{46, Alignment::Middle, 155},
                           Aim{47, Alignment::Lower, 310}, Aim{0, Alignment::Lower, 50},
                           Aim{89, Alignment::Upper, 290}}) {
        grid.JumpTo(aim.index, aim.alignment);
        Frame();
        EXPECT_NEAR(TopOf(aim.index), aim.top, 0.1) << aim.index;
    }
    grid.ScrollTo(45, 0.3f, {}, Alignment::Upper);
    Pass(0.4);
    EXPECT_NEAR(TopOf(45), 0, 0.1);
}

TEST_F(LoopScrollViewTest, OnlyAnotherChoiceShowsTheCellsAnew) {
    grid.UpdateSelection(4);
    const int before = shown;
    grid.UpdateSelection(4);
    EXPECT_EQ(shown, before);
    grid.list->GetCell(4)->Find<Button>()->Press();
    EXPECT_EQ(clicked, 4);
}
}  // namespace
