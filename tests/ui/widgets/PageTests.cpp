/*
 * Turns pages by drags, flicks, jumps and timed scrolls, and checks which page is reached and
 * which changes are reported. The fixture lays out a pager with content several views wide and
 * writes its start and end events into one string, so a single comparison covers their number,
 * order and page numbers. Input is fed frame by frame, and the tests then let time pass so that
 * motions can end. The last test hangs a slider with dots and page views on the same pager.
 */
#include "engine/base/Format.h"
#include "engine/draw/Image.h"
#include "engine/frame/Input.h"
#include "engine/ui/ScrollView.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/ui/widgets/WidgetsTest.h"
#include "ui/widgets/lists/PageScroller.h"
#include "ui/widgets/lists/PageSlider.h"

namespace {
struct PageTest : WidgetsTest {
    PageScroller* pager = nullptr;
    std::string heard;  // ">" a change begins, "=" it has ended

    PageTest() { Build(3); }
    // May be called again within a test: pager then points to the new one, while heard keeps what
    // was written before.
    void Build(float views) {
        SceneObject& root = *Layout::Build(
            "<PageScroller size='1000 600'><ScrollView size='1000 600' horizontal='true' "
            "vertical='false'><Image name='content' anchor='left' pivot='left' size='1000 600'/>"
            "</ScrollView></PageScroller>",
            "test", nullptr);
        pager = root.Find<PageScroller>();
        pager->GetContent().GetTransform().SetWidth(1000 * views);
        pager->OnPageChangeStarted.Add(
            On(&hearer, [this](int from, int to) { heard += Format("{0}>{1} ", from, to); }));
        pager->OnPageChangeEnded.Add(
            On(&hearer, [this](int from, int to) { heard += Format("{0}={1} ", from, to); }));
        Frame();
    }
    float Position() const {
        return pager->GetObject().FindBeneath<ScrollView>()->GetNormalized().x;
    }
    // Spreads the way evenly over the frames; with one frame the whole way is a single move. The
    // half second at the end lets the pager settle before anything is compared.
    void Drag(float by, int frames = 10) {
        Input::FeedPress(0, {540, 960});
        Frame();
        for (int i = 1; i <= frames; ++i) {
            Input::FeedMove(0,
                            {540 + by * static_cast<float>(i) / static_cast<float>(frames), 960});
            Frame();
        }
        Input::FeedRelease(0, {540 + by, 960});
        Pass(0.5);
    }
};

TEST_F(PageTest, ADragTurnsAPageWhenItIsLongEnough) {
    Drag(-60);
    // A drag that is too short reports an end without a start, from the page to itself.
    EXPECT_EQ(heard, "0=0 ");
    EXPECT_EQ(Position(), 0);
    heard.clear();
    Drag(-400);
    Drag(-400);
    EXPECT_EQ(heard, "0>1 0=1 1>2 1=2 ");
    EXPECT_EQ(Position(), 1);
    heard.clear();
    Drag(-500);  // pulled beyond the last page
    EXPECT_EQ(pager->GetCurrentPage(), 2);
    EXPECT_EQ(heard, "2=2 ");
    Drag(400);
    EXPECT_EQ(pager->GetCurrentPage(), 1);
}

TEST_F(PageTest, AFlickWithinOneFrameTurnsAPage) {
    Drag(-400, 1);
    EXPECT_EQ(pager->GetCurrentPage(), 1);
    Drag(400, 1);
    EXPECT_EQ(pager->GetCurrentPage(), 0);
}

TEST_F(PageTest, APageThatIsInPlaceAlreadyHasArrived) {
    pager->GetObject().FindBeneath<ScrollView>()->SetNormalized({1, 1});
    pager->ScrollToPage(2);
    Pass(0.5);
    EXPECT_EQ(heard, "0>2 0=2 ");
}

TEST_F(PageTest, AJumpEndsAMotionUnderWay) {
    pager->ScrollToPage(1);
    Pass(0.1);
    pager->SetPage(2);
    Pass(0.5);
    // The jump reports no start of its own. Its end still names page 0 as the origin, because page
    // 1 was never reached.
    EXPECT_EQ(heard, "0>1 0=2 ");
    EXPECT_EQ(Position(), 1);
}

TEST_F(PageTest, ATapCountsOnlyAtRest) {
    int taps = 0;
    pager->RegisterOnClick(On(&hearer, [&] { ++taps; }));
    const auto tap = [&] {
        Input::FeedPress(0, {540, 960});
        Frame();
        Input::FeedRelease(0, {540, 960});
        Frame();
        Frame();
    };
    tap();
    EXPECT_EQ(taps, 1);
    pager->ScrollToPage(1);
    // The pager is still on its way to page 1 here, so this tap must not be counted.
    tap();
    EXPECT_EQ(taps, 1);
}

TEST_F(PageTest, ALonePageStaysWhereItIs) {
    Build(1);
    EXPECT_EQ(pager->GetPageCount(), 0);
    pager->SetPage(0);
    Drag(-400);
    EXPECT_EQ(Position(), 0);
    Build(2.5);
    // The count leaves out the first view and drops a part of one: 1 view gives 0, and 2.5 views
    // give 1.
    EXPECT_EQ(pager->GetPageCount(), 1);
}

TEST_F(PageTest, DotsAndPagesFollowThePager) {
    // Has to be announced before the step that raises the error.
    ExpectError("No Image Component found");
    auto& slider = pager->GetObject().Add<PageSlider>();
    auto& dots = Make<PageDotsIndicator>();
    dots.sample->GetObject().FindOrAdd<Image>();
    slider.dotsIndicator = &dots;
    std::string pages;
    for (int i = 0; i < 3; ++i) {
        auto& view = SceneObject::Create("page").Add<PageView>();
        // The index is captured by value because the handler outlives the turn of the loop.
        view.OnActiveStateChanged.Add(On(&hearer, [&pages, i](bool active) {
            pages += Format("{0}{1} ", active ? "+" : "-", i);
        }));
        slider.AddPage(&view.GetObject());
    }
    Frame();
    pager->SetPage(2);
    // Page 1 was jumped over and hears nothing; only the page left and the page reached are told.
    EXPECT_EQ(pages, "+0 -0 +2 ");
    EXPECT_FALSE(dots.dots[0]->IsActiveDot);
    EXPECT_TRUE(dots.dots[2]->IsActiveDot);
    pager->SetPage(7);  // no such page
    slider.Clear();
    EXPECT_TRUE(dots.dots.empty());
}
}  // namespace
