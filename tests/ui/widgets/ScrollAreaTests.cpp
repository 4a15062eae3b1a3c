#include "engine/base/Format.h"
#include "engine/ui/ScrollView.h"
#include "tests/ui/widgets/WidgetsTest.h"
#include "ui/widgets/lists/ScrollArea.h"

namespace {
// Makes its object at once, or when the test says so.
class Row : public ScrollColumn {
public:
    using ScrollColumn::ScrollColumn;
    // Shared by all rows and kept from one test to the next, which is why the fixture resets both.
    static inline bool waits = false;
    static inline int released = 0;
    std::string ColumnName() const override { return "Row"; }
    // Answers false if the object exists already. A second request while one is pending is dropped
    // without an answer.
    void Spawn(Action<bool> done) override {
        if (instance) return done(false);
        if (waiting) return;
        waiting = std::move(done);
        if (!waits) Arrive();
    }
    // Ends a pending Spawn, so it is only of use between that call and its answer.
    void Arrive() {
        instance = &SceneObject::Create("row", &scrollArea->content->GetObject());
        instance->GetTransform().SetAnchors({0.5f, 1});
        // The stored callback is emptied before it runs, so the row already counts as complete
        // inside it.
        std::exchange(waiting, {})(true);
    }
    void Unspawn() override {
        // Forgetting the callback first means that a row given up while waiting never answers.
        waiting = {};
        if (instance) instance->Destroy();
    }
    // Counted apart from Unspawn, so a test can tell a row released for good from one that only
    // gave its object back.
    void Release() override {
        ++released;
        Unspawn();
    }
    float Refresh(bool) override { return 0; }
    bool CheckSpawnComplete() const override { return !waiting; }

private:
    Action<bool> waiting;
};

struct ScrollAreaTest : WidgetsTest {
    ScrollArea& area = Make<ScrollArea>(
        "<ScrollView name='scrollRect' size='1000 1600'>"
        "<Node name='content' anchor='top' pivot='top' size='1000 0'/></ScrollView>");
    ScrollAreaTest() {
        Row::waits = false;
        Row::released = 0;
        area.GetTransform().SetSize({1000, 1600});
        area.columnCountDelta = 2;
        area.recycleWidth = 700;
    }
    void Add(int count, float height = 700) {
        // The count before adding serves as the id, so rows are named "0", "1" and so on as long
        // as none is removed.
        for (int i = 0; i < count; ++i)
            area.AddColumnLast(std::make_unique<Row>(area, height, std::to_string(area.Count())));
    }
    // The rows that have objects: "0-4".
    std::string Window() const {
        int first = -1, last = -1, count = 0;
        for (int i = 0; i < area.Count(); ++i) {
            if (!area.GetColumn(i)->Instance()) continue;
            if (first < 0) first = i;
            last = i;
            ++count;
        }
        return Format("{0}-{1}{2}", first, last, count == last - first + 1 ? "" : " with gaps");
    }
    void ScrollTo(float position) { area.scrollRect->SetNormalized({0, position}); }
    void Update() { area.OnUpdate(0, 0); }
};

struct Opening {
    int rows, current;
    float height;
    const char* window;
};
class ScrollAreaOpening : public ScrollAreaTest, public testing::WithParamInterface<Opening> {};
TEST_P(ScrollAreaOpening, OnlyRowsAroundTheMiddleHaveObjects) {
    Add(GetParam().rows);
    // A height of 0 or less turns recycling off, and all 20 rows get objects.
    area.recycleWidth = GetParam().height;
    area.currentIndex = GetParam().current;
    area.OnInit(Scene::Root().GetTransform());
    // With two spare rows around row 10 the window is 8 to 12. At the ends it is cut off by the
    // list: 0 to 4 at the top and 16 to 19 at the bottom.
    EXPECT_EQ(Window(), GetParam().window);
}
INSTANTIATE_TEST_SUITE_P(, ScrollAreaOpening,
                         testing::Values(Opening{20, 0, 700, "0-4"}, Opening{20, 10, 700, "8-12"},
                                         Opening{20, 19, 700, "16-19"}, Opening{2, 0, 700, "0-1"},
                                         Opening{1, 0, 700, "0-0"}, Opening{20, 0, 0, "0-19"},
                                         Opening{20, 3, -1, "0-19"}));

TEST_F(ScrollAreaTest, TheWindowFollowsInWholeRows) {
    Add(20);
    area.OnInit(Scene::Root().GetTransform());
    // One row as a share of the way the list can scroll, which is the content's height less the
    // viewport's.
    const float row = 700 / (20 * 700 - area.viewport->GetHeight());
    ScrollTo(1 - row * 0.9f);
    Update();
    EXPECT_EQ(Window(), "0-4");
    ScrollTo(1 - row * 2.6f);  // three steps: the next one is due at 4 rows
    Update();
    const std::string window = Window();
    EXPECT_NE(window, "0-4");
    ScrollTo(1 - row * 3.9f);
    Update();
    EXPECT_EQ(Window(), window);
    ScrollTo(0);
    Update();
    EXPECT_TRUE(Window().ends_with("-19")) << Window();
}

// The rows begin at 5000, below the padding, and their tops are 5000, 5400, 6300, 6400, 6500,
// 8500, 8800 and 9100. Scrolled to 5000, the view of 1600 ends at 6600 and so touches rows 0 to 4;
// with the spare row that is 0 to 5. At 6600 only row 4 is seen, which gives 3 to 5, and at 10500
// only row 7, which gives 6 to 7.
struct Look {
    float top;  // how far the list is scrolled
    const char* window;
};
class ScrollAreaHeights : public ScrollAreaTest, public testing::WithParamInterface<Look> {};
TEST_P(ScrollAreaHeights, RowsOfDifferentHeightsFollowTheVisiblePart) {
    area.ContentPaddingTop = 5000;
    for (float height : {400.0f, 900.0f, 100.0f, 100.0f, 2000.0f, 300.0f, 300.0f, 3000.0f})
        Add(1, height);
    area.columnCountDelta = 0;
    area.InitForVariableHeightColumns();
    ScrollTo(1 - GetParam().top / (area.content->GetHeight() - 1600));
    area.RefreshVisibleColumnsByScrollOffset(0);
    EXPECT_EQ(Window(), GetParam().window);
}
// One spare row on either side; where only padding is seen, those next to it.
INSTANTIATE_TEST_SUITE_P(, ScrollAreaHeights,
                         testing::Values(Look{0, "0-2"}, Look{3500, "0-1"}, Look{5000, "0-5"},
                                         Look{6600, "3-5"}, Look{10500, "6-7"}));

TEST_F(ScrollAreaTest, RowsComeAndGoWhileObjectsAreOnTheirWay) {
    Row::waits = true;
    Add(3);
    area.OnInit(Scene::Root().GetTransform());
    EXPECT_FALSE(area.CheckSpawnComplete());
    auto& second = static_cast<Row&>(*area.GetColumn(1));
    EXPECT_TRUE(area.RemoveColumnByID("0", true));
    // The object arrives after the row above has gone, so its place must come from the present
    // order: half of 700 below the top.
    second.Arrive();  // it is the first row by now
    EXPECT_EQ(second.Instance()->GetTransform().GetLocalPosition().y, -350);

    // Two rows are left, so index 2 does not exist and the call is refused.
    EXPECT_FALSE(area.AddColumnAfter(2, std::make_unique<Row>(area, 700.0f)));
    EXPECT_FALSE(area.RemoveColumnByID("0"));
    EXPECT_EQ(area.Count(), 2);
    EXPECT_EQ(Row::released, 1);
    area.OnReset();
    EXPECT_EQ(area.Count(), 0);
    EXPECT_EQ(Row::released, 1) << "objects go back to their pool";
}

TEST_F(ScrollAreaTest, AListThatFitsNeverMoves) {
    Add(2);
    area.OnInit(Scene::Root().GetTransform());
    // Two rows take 1400 of the 1600 in view, so there is no way to scroll and the list must stay
    // at 1 instead of dividing by it.
    EXPECT_EQ(area.CenterTheTargetColumn(1, 0), 1);
    area.AutoMoveScrollRect(1, 700, 0);
    Update();
    EXPECT_EQ(area.scrollRect->GetNormalized().y, 1);
}

TEST_F(ScrollAreaTest, ThePlayerCannotScrollWhileTheListMoves) {
    Add(20);
    area.OnInit(Scene::Root().GetTransform());
    const float target = area.CenterTheTargetColumn(10, 0.5f);
    EXPECT_FALSE(area.scrollRect->WantsDrag());
    Pass(0.6);
    // Dragging comes back once the motion of half a second is over.
    EXPECT_TRUE(area.scrollRect->WantsDrag());
    EXPECT_NEAR(area.scrollRect->GetNormalized().y, target, 1e-4);
}

TEST_F(ScrollAreaTest, TwoRowsChangePlaces) {
    Add(4);
    area.OnInit(Scene::Root().GetTransform());
    area.RefreshScrollColumnIndex();
    const ScrollColumn* moved = area.GetColumn(3);
    area.ExchangeTwoColumn(3, 1, 0.3f);
    Pass(0.4);
    // Row 1 has its middle at 700 + 350 = 1050 below the top. Object, stored index and order in
    // the list must all agree after the exchange.
    EXPECT_EQ(moved->Instance()->GetTransform().GetLocalPosition().y, -1050);
    EXPECT_EQ(moved->index, 1);
    EXPECT_EQ(area.GetColumn(1), moved);
}
}  // namespace
