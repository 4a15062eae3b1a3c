/*
 * Checks that the board's screen fits displays of different shapes. The first tests feed plain
 * measures to the profile, which turns the ratio of width to height into scales and heights, and
 * moments to the choice of theme. The later ones resize the screen of a running game, give the
 * layout a short time to follow, and compare the places of the parts in layout units. The scales 1
 * for tall displays and 0.92 for wide ones, found in the first table, are what the later tests
 * recognise a finished layout by.
 */
#include "engine/assets/Layout.h"
#include "engine/draw/Image.h"
#include "engine/frame/Screen.h"
#include "merge/inventory/attachments/PropAttachment.h"
#include "merge/inventory/attachments/PropAttachmentLogic.h"
#include "merge/ui/board/MergeBoardBackgroundLoader.h"
#include "merge/ui/board/MergeBoardComposedBackground.h"
#include "merge/ui/board/MergeBoardLayoutController.h"
#include "tests/merge/PlayTest.h"
#include "ui/buttons/DelayButton.h"

namespace {
using Profile = MergeBoardLayoutProfile;

TEST(BoardLayoutProfile, FollowsTheShapeOfTheDisplay) {
    struct Case {
        float ratio;
        std::vector<float> values;
    };
    // Scales of board, orders, top, bottom bar and buttons; y of orders, counter and board.
    const Case cases[] = {
        {0.45f, {1, 1, 1, 1, 1, 658, 526, -25}},
        {0.5f, {1, 1, 1, 1, 1, 658, 526, -25}},
        {1080.0f / 2070, {1, 0.78f, 1, 1, 1, 679.68f, 547.68f, 28.84f}},
        {0.55f, {0.9636f, 0.7413f, 0.9307f, 0.8613f, 0.9445f, 650.3f, 532.17f, 21.7f}},
        {0.5625f, {0.92f, 0.8f, 0.9f, 0.8f, 0.92f, 614, 502, 0}},
        {0.75f, {0.92f, 0.8f, 0.9f, 0.8f, 0.92f, 614, 502, 0}},
    };
    for (auto& [ratio, expected] : cases) {
        const auto p = Profile::Calculate(Profile::Measures{.screenSize = {1080, 1080 / ratio}});
        const float found[] = {p.BoardScale,      p.OrderScale,        p.TopScale,
                               p.BottomInfoScale, p.BottomButtonScale, p.OrderCenterY,
                               p.CounterCenterY,  p.BoardYOffset};
        // The first five values are scales and need a finer tolerance than the three heights,
        // which are in layout units.
        for (std::size_t i = 0; i < expected.size(); ++i)
            EXPECT_NEAR(found[i], expected[i], i < 5 ? 0.0002 : 0.02) << ratio << ", value " << i;
    }
}

TEST(BoardLayoutProfile, TrustsOnlySoundMeasures) {
    const float none = std::numeric_limits<float>::quiet_NaN();
    // Measures that are no number or zero are replaced by the design's, so the result equals the
    // row for 1080 by 2070 above.
    const auto blind = Profile::Calculate(
        {.safeArea = {0, none, 1080, 1920}, .screenSize = {none, 0}, .counterOriginalY = none});
    EXPECT_FLOAT_EQ(blind.AspectRatio, Profile::DesignRatio);
    EXPECT_NEAR(blind.CanvasSize.y, 2070, 0.01);
    EXPECT_NEAR(blind.CounterCenterY, 547.68, 0.02);

    // The ratio comes from the safe area, 540 / 1080, not from the whole screen. The 60 pixels
    // above it become 120 units, since 540 pixels stand for a width of 1080.
    const auto notched = Profile::Calculate({.safeArea = {0, 0, 540, 1080},
                                             .screenSize = {540, 1140},
                                             .backgroundSize = {1080, 2160},
                                             .backgroundUsesSafeAreaHeight = true});
    EXPECT_FLOAT_EQ(notched.AspectRatio, 0.5f);
    EXPECT_FLOAT_EQ(notched.BackgroundTopInset, 120);
}

TEST(BoardTheme, GoesByFeastAndHour) {
    // Day lasts from 6:00 up to, but not including, 18:00. A feast goes before the hour, from the
    // first minute of its first day to the last minute of its last, and afterwards the hour
    // decides again.
    const std::pair<DateTime, const char*> cases[] = {
        {DateTime::Of(2026, 5, 4, 5, 59), "Night"},
        {DateTime::Of(2026, 5, 4, 6), "Day"},
        {DateTime::Of(2026, 5, 4, 17, 59), "Day"},
        {DateTime::Of(2026, 5, 4, 18), "Night"},
        {DateTime::Of(2026, 11, 25, 23, 59), "Night"},
        {DateTime::Of(2026, 11, 26), "Thanksgiving2026"},
        {DateTime::Of(2026, 12, 10, 23, 59), "Thanksgiving2026"},
        {DateTime::Of(2026, 12, 11), "Christmas2026"},
        {DateTime::Of(2027, 1, 1), "Night"},
    };
    for (auto [moment, theme] : cases)
        EXPECT_EQ(MergeBoardBackgroundLoader::GetTheme(moment), theme);
}

struct BoardLayout : PlayTest {
    static MergeBoardLayoutBindings& Parts() { return *Form().boardLayout; }
    // In layout units from the middle of the screen.
    static Rect PlaceOf(const Component& part) {
        // Corner 0 is the lower left and corner 2 the upper right, which is enough for a part that
        // is not rotated.
        Vector2 corners[4];
        part.GetTransform().GetWorldCorners(corners);
        const Vector2 low = corners[0] * Screen::UnitsPerWorldUnit;
        const Vector2 size = corners[2] * Screen::UnitsPerWorldUnit - low;
        return {low.x, low.y, size.x, size.y};
    }
    static float BoardScale() { return Parts().boardTargets.front()->GetScale().x; }
};

TEST_F(BoardLayout, NothingOverlapsAndTheBackgroundFillsEveryDisplay) {
    struct Display {
        Vector2Int pixels;
        float notch;
    };
    const Display displays[] = {{{1080, 2400}, 0}, {{1080, 1960}, 0}, {{1080, 2000}, 0},
                                {{1080, 2070}, 0}, {{1080, 2160}, 0}, {{1170, 2532}, 140},
                                {{1536, 2048}, 0}, {{720, 1280}, 0}};
    ClearBoard();
    for (auto [pixels, notch] : displays) {
        SCOPED_TRACE(Format("{0}x{1}", pixels.x, pixels.y));
        Screen::Resize(pixels);
        // The safe area starts at the bottom, so the notch is taken off the top.
        Screen::SetSafeArea(
            {0, 0, static_cast<float>(pixels.x), static_cast<float>(pixels.y) - notch});
        game.Pass(0.1);
        const Vector2 edge = Screen::Size() / 2;
        // The checks go up the screen: quit button, board, orders, level bar, notch. Orders may
        // reach into the board by 10 units at most.
        const Rect board = PlaceOf(*Form().chessBoardBgImg), quit = PlaceOf(*Form().quitButton);
        const Rect orders = PlaceOf(*Parts().order), level = PlaceOf(*Parts().levelBar);
        EXPECT_GE(quit.y, -edge.y);
        EXPECT_LE(quit.Top(), board.y);
        EXPECT_LE(board.Top(), orders.y + 10);
        EXPECT_LE(orders.Top(), level.y);
        EXPECT_LE(level.Top(), edge.y - notch / Screen::PixelsPerUnit());

        const Rect cover = PlaceOf(*Parts().background->topCover);
        const Rect ground = PlaceOf(*Parts().background->boardBackground);
        // Unlike the level bar, the cover has to reach the true edge of the screen, behind the
        // notch. It must also meet the ground without a gap.
        EXPECT_GE(cover.Top(), edge.y - 0.1);
        EXPECT_NEAR(cover.y, ground.Top(), 0.1);
        EXPECT_LE(ground.y, -edge.y);
        EXPECT_NEAR(ground.Right(), edge.x, 0.1);
        EXPECT_NEAR(cover.x, -edge.x, 0.1);

        Put(101581, 0, 0);
        // A drag across the board shows that touches find the squares where the new scale has put
        // them.
        DragSquare(0, 0, 8, 6);
        EXPECT_EQ(Text(), "101581 at 8,6");
        ClearBoard();
    }
}

TEST_F(BoardLayout, WaitsWhileTheWindowIsResizedOrAPartIsAway) {
    // A new height in each frame leaves the layout no rest, so the board keeps its old scale. Once
    // the size holds still, 1080 / 2209 is below 0.5 and the scale becomes 1.
    for (int height = 2200; height < 2210; ++height) {
        Screen::Resize({1080, height});
        game.Frame();
    }
    EXPECT_FLOAT_EQ(BoardScale(), 0.92f);
    game.Pass(0.1);
    EXPECT_FLOAT_EQ(BoardScale(), 1);

    SceneObject& lifted = Parts().quitScaleRoot->GetObject();
    SceneObject* home = lifted.GetParent();
    // With one bound part outside its usual parent the layout is not applied at all, not even to
    // the board, which keeps the scale of the previous size.
    lifted.SetParent(&Form().GetObject());
    Screen::Resize({1080, 1920});
    game.Pass(0.1);
    EXPECT_FLOAT_EQ(BoardScale(), 1);
    EXPECT_FALSE(Form().IsBottomLayoutReady());
    // The part's return is enough to catch up on the missed layout; the screen is not resized
    // again.
    lifted.SetParent(home);
    game.Pass(0.1);
    EXPECT_FLOAT_EQ(BoardScale(), 0.92f);
    EXPECT_TRUE(Form().IsBottomLayoutReady());
}

TEST_F(BoardLayout, ASeparateCounterWidensWithTheDisplay) {
    SceneObject& object = *Layout::Build(R"(<MergeBoardComposedBackground anchor="full">
        <Node name="backgroundRoot">
          <Image name="topCover" picture="board_bg1_Day"/><Image name="boardBackground"/>
          <Image name="counter" size="1080 60" y="550"/>
        </Node></MergeBoardComposedBackground>)",
                                         "test", &Form().GetObject());
    auto& background = *object.Find<MergeBoardComposedBackground>();
    Screen::Resize({1200, 1920});
    game.Frame();
    // Applied by hand, because this background was built by the test and is not the one that the
    // form uses.
    ASSERT_TRUE(background.Apply(Profile::Calculate(Screen::Size())));
    EXPECT_NEAR(PlaceOf(*background.counter).width, 1200, 0.1);
    // The middle of the counter lies at 502 on wide displays, as in the table above, and half of
    // its height of 60 comes on top.
    EXPECT_NEAR(background.GetCounterTopWorldPosition().y * Screen::UnitsPerWorldUnit, 532, 0.1);
    EXPECT_NEAR(PlaceOf(*background.boardBackground).width, 1200, 0.1);
    EXPECT_NEAR(PlaceOf(*background.boardBackground).height, 2320, 0.1);
}

TEST_F(BoardLayout, ABoxCoversItsSquareOnEveryDisplay) {
    // The two heights give the board scales 0.92 and 1. The box must take part in the scaling, or
    // it would fit its square on only one of them.
    for (const int height : {1920, 2400}) {
        Screen::Resize({1080, height});
        game.Pass(0.1);
        const auto prop = Put(101581, 4, 3, MainBoard::Box);
        const auto* box = prop->GetAttachmentLogic()->GetView()->Find<PropAttachment>();
        EXPECT_NEAR(PlaceOf(*box->image).width, PlaceOf(At(4, 3)).width, 1) << height;
    }
}
}  // namespace
