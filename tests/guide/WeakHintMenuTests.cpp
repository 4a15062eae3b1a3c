/*
 * Checks the short text that rises from a place on the screen: where it appears, how far it moves,
 * when it goes, and that it neither leaves the screen nor blocks the board. Show takes a place
 * measured from the middle with y upwards, while MiddleOfLowerEdge reads the plate back as a
 * screen point with y downwards. The expected numbers in the tests contain this flip. They rest on
 * a layout of 1080 by 1920 units.
 */
#include "engine/draw/GroupAlpha.h"
#include "engine/draw/Text.h"
#include "engine/frame/Screen.h"
#include "guide/hints/WeakHintMenu.h"
#include "services/language/LocalizedText.h"
#include "tests/merge/PlayTest.h"

namespace {
struct WeakHints : PlayTest {
    // Follows the pointer without a check, so a hint must have been shown before; ask IsShown when
    // that is in doubt.
    static WeakHintMenu& Hint() { return *GameManager::UI->GetUIForm<WeakHintMenu>(); }
    static bool IsShown() { return GameManager::UI->IsShown<WeakHintMenu>(); }
    // Below it lies what it is about.
    static Vector2 MiddleOfLowerEdge() {
        const Transform& plate = Hint().root->GetTransform();
        const Vector2 edge(plate.GetRect().Center().x, plate.GetRect().y);
        const Vector2 place = plate.ToWorld(edge) * Screen::UnitsPerWorldUnit;
        return {Screen::Size().x / 2 + place.x, Screen::Size().y / 2 - place.y};
    }
    // From the middle of the screen, in layout units.
    void Show(const std::string& term, Vector2 place, const UIExtension::Texts& args = {}) {
        // The hint takes its place in world units, hence the division. The short wait afterwards
        // is part of all times measured in the tests.
        UIExtension::ShowWeakHint(term, place / Screen::UnitsPerWorldUnit, args);
        game.Pass(0.1);
    }
};

TEST_F(WeakHints, RiseWhereThePlayerTappedAndGoByThemselves) {
    Show("Route.Level", {100, 200}, {"3"});
    EXPECT_EQ(Hint().weakHintText->Target().GetText(), "Level 3");
    // From 100,200 the point becomes 540 + 100 = 640 and 960 - 200 = 760. By the end of the next
    // wait the plate has risen by 80, to 680.
    EXPECT_NEAR(MiddleOfLowerEdge().x, 640, 1);
    EXPECT_NEAR(MiddleOfLowerEdge().y, 760, 1);
    game.Pass(1.1);
    ASSERT_TRUE(IsShown());
    EXPECT_NEAR(MiddleOfLowerEdge().y, 680, 3);

    Show("new_items", {0, 0});  // begins anew
    EXPECT_EQ(Hint().root->alpha, 1);
    // With the wait in Show this makes 1.2 seconds, when the hint is still there; at 1.5 it is
    // gone.
    game.Pass(1.1);
    EXPECT_TRUE(IsShown());
    game.Pass(0.3);
    EXPECT_FALSE(IsShown());
}

TEST_F(WeakHints, StayWhollyOnTheScreen) {
    for (float side : {-1.0f, 1.0f}) {
        Show("Merge.BoardFull", {side * 530, 0});
        // The plate is drawn larger than its own width, by the factor 1.1.
        const float half = Hint().root->GetTransform().GetWidth() * 1.1f / 2;
        EXPECT_GT(half, 250);
        // At the left the outer edge must lie at 0, at the right at 1080: the plate is pushed
        // inwards until it just touches the border.
        EXPECT_NEAR(MiddleOfLowerEdge().x + side * half, 540 + side * 540, 1);
    }
    Show("Merge.BoardFull", {0, 950});
    game.Pass(1.1);
    // A place 950 above the middle is only 10 below the top. The plate has to stay lower, with its
    // whole height beneath the upper border.
    EXPECT_GE(MiddleOfLowerEdge().y, Hint().root->GetTransform().GetHeight());

    UIExtension::ShowWeakHint("Merge.BoardFull");
    game.Pass(0.1);
    EXPECT_NEAR(MiddleOfLowerEdge().y, 1920 - 288, 1);
}

TEST_F(WeakHints, LetTheBoardBePlayedThroughThem) {
    ClearBoard();
    Put(101581, 4, 3);
    // The hint is placed right over the prop, so the drag below starts beneath it.
    UIExtension::ShowWeakHint("Merge.BoardFull", At(4, 3).GetTransform().GetPosition());
    game.Pass(0.2);
    DragSquare(4, 3, 6, 3);
    EXPECT_EQ(Text(), "101581 at 6,3");
}
}  // namespace
