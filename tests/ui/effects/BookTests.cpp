/*
 * Turns the pages of a book by call, by itself and by dragging, and checks where it lands.
 * AutoFlip drives the Book on the same object, and Count tallies the callbacks, so a dropped or
 * doubled turn shows. The current page moves in steps of two and changes only when a turn has
 * landed. The last test checks the geometry of the fold alone, without a scene.
 */
#include "engine/draw/Image.h"
#include "tests/ui/widgets/WidgetsTest.h"
#include "ui/effects/book/Book.h"

namespace {
struct BookTest : WidgetsTest {
    Book& book = Make<Book>();
    AutoFlip& flip = book.GetObject().Add<AutoFlip>();
    std::vector<PicturePtr> pages;
    int turned = 0;

    BookTest() {
        book.GetTransform().SetSize({800, 500});
        // Six separate pictures, compared by pointer, so it is clear which page lies where.
        for (int i = 0; i < 6; ++i) pages.push_back(std::make_shared<Picture>());
        book.SetPages(pages);
        flip.ControledBook = &book;
        flip.PageFlipTime = 0.5f;
        flip.AutoStartFlip = false;
        Frame();
    }
    Action<> Count() {
        return On(&hearer, [this] { ++turned; });
    }
};

TEST_F(BookTest, ATurnedPageLandsOnTheNextTwo) {
    book.SetRecentPage(2);
    flip.FlipRightPageWithCB(Count());
    // Comes during the first turn and is dropped with its callback, which is why only one turn is
    // counted below.
    flip.FlipLeftPageWithCB(Count());  // one at a time
    Pass(0.3);
    EXPECT_EQ(book.GetCurrentPage(), 2);
    Pass(0.5);
    EXPECT_EQ(turned, 1);
    EXPECT_EQ(book.GetCurrentPage(), 4);
    // At page 4 the left side shows page 3 and the right side page 4, counted from 0.
    EXPECT_EQ(book.LeftNext->GetPicture(), pages[3]);
    EXPECT_EQ(book.RightNext->GetPicture(), pages[4]);
    EXPECT_FALSE(book.Left->GetObject().IsActive());

    flip.FlipLeftPageWithCB(Count());
    Pass(0.8);
    EXPECT_EQ(turned, 2);
    EXPECT_EQ(book.GetCurrentPage(), 2);
}

TEST_F(BookTest, ASteppedTurnTakesOnePageAtATime) {
    flip.FlipRightPage();
    // The second call is not queued: 1.3 seconds would be enough for two turns, yet the book is
    // only at 2.
    flip.FlipRightPage();
    Pass(0.3);
    EXPECT_EQ(book.GetCurrentPage(), 0);
    Pass(1);
    EXPECT_EQ(book.GetCurrentPage(), 2);
    flip.FlipLeftPage();
    Pass(1);
    EXPECT_EQ(book.GetCurrentPage(), 0);
}

TEST_F(BookTest, LeafsToItsEndAlsoWhenATurnOutlastsThePause) {
    auto& backward =
        *Layout::Build("<AutoFlip Mode='LeftToRight' DelayBeforeStarting='5'/>", "test", nullptr)
             ->Find<AutoFlip>();
    backward.ControledBook = &book;
    book.OnFlip.Add(Count());
    // The pause of 0.1 is shorter than the turn of 0.5, so the next turn must wait for the one
    // under way and not be lost.
    flip.TimeBetweenPages = 0.1f;
    flip.StartFlipping();
    Pass(4.5);
    EXPECT_EQ(book.GetCurrentPage(), 6);
    // The second flipper starts by itself after its delay and leafs back. Three turns each way
    // make six.
    Pass(6);
    EXPECT_EQ(book.GetCurrentPage(), 0);
    EXPECT_EQ(turned, 6);
}

TEST_F(BookTest, HiddenInTheMiddleOfATurnItCanBeTurnedAgain) {
    flip.FlipRightPageWithCB(Count());
    Pass(0.2);
    book.GetObject().SetActive(false);
    Pass(1);
    // Hiding ends the turn without landing it. The callback still runs, but the page stays 0, so
    // the next turn leads to 2.
    EXPECT_EQ(turned, 1) << "whoever waits for the turn goes on";
    book.GetObject().SetActive(true);
    EXPECT_FALSE(book.Right->GetObject().IsActive());
    flip.FlipRightPageWithCB();
    Pass(1);
    EXPECT_EQ(book.GetCurrentPage(), 2);
}

TEST_F(BookTest, NothingIsTurnedWhereTheBookEnds) {
    flip.FlipLeftPageWithCB(Count());
    book.SetRecentPage(6);
    flip.FlipRightPageWithCB(Count());
    Pass(1);
    EXPECT_EQ(turned, 0);
    EXPECT_EQ(book.GetCurrentPage(), 6);
}

TEST_F(BookTest, APageFallsToTheNearerSide) {
    // The book keeps its page between the cases: let go at 100 it falls back to 0, on the binding
    // it already goes over to 2, and at -100 to 4.
    const std::pair<float, int> cases[] = {{100, 0}, {0, 2}, {-100, 4}};
    for (auto [x, page] : cases) {
        book.DragPageToPoint(FlipMode::RightToLeft, {x, -100});
        book.ReleasePage({});
        Pass(0.3);
        EXPECT_EQ(book.GetCurrentPage(), page) << x;
    }
}

TEST(PageCurlTest, PaperNeitherStretchesNorFoldsBeyondTheBinding) {
    const PageCurl curl({800, 500});
    const Vector2 top{0, 250}, bottom{0, -250};
    for (const Vector2 wanted : {Vector2(0, 900), {-900, 0}, {900, -900}, {-300, 400}}) {
        const Vector2 corner = curl.Constrain(wanted);
        // Each page is 400 wide, so its corner can be no further than that from the lower end of
        // the binding, nor further than the diagonal, about 640, from the upper end.
        EXPECT_LE((corner - bottom).Length(), 400.1f);
        EXPECT_LE((corner - top).Length(), std::hypot(400.0f, 500.0f) + 0.1f);
        EXPECT_GE(curl.FindFold(corner, curl.EndBottomRight()).foot.x, 0);
        EXPECT_LE(curl.FindFold(corner, curl.EndBottomLeft()).foot.x, 0);
    }
}
}  // namespace
