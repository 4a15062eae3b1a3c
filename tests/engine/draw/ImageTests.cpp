/*
 * Draws small scenes and compares single points with the colours expected there, to check how
 * images are placed, tinted, stretched, tiled, filled, revealed and cut. Most tests build their
 * objects through the Canvas fixture, draw, and read points chosen well inside an area, so that
 * soft edges and rounding do not matter. Filled and Masked run one body over a table of cases. The
 * clip test works on the shapes alone and draws nothing.
 */
#include "Canvas.h"
#include "engine/draw/DrawOrder.h"
#include "engine/draw/GroupAlpha.h"
#include "engine/draw/PaintState.h"
#include "engine/draw/RectMask.h"

namespace {
const std::vector<std::vector<Colour>> Quarters{{Red, Green}, {Blue, White}};
}

TEST_F(Canvas, PicturesStandTurnMirrorAndTakeTheirTint) {
    // Each quarter of the picture covers 50 units, so its middle lies 25 from the image's centre
    // on both axes.
    auto& plain = AddImage({-300, 0}, {100, 100});
    plain.SetPicture(Paint(Quarters));
    auto& turned = AddImage({-100, 0}, {100, 100});
    turned.SetPicture(Paint(Quarters));
    turned.GetTransform().SetRotation(90);
    auto& mirrored = AddImage({100, 0}, {100, 100});
    mirrored.SetPicture(Paint(Quarters));
    mirrored.GetTransform().SetScale({-1, 1});
    auto& tinted = AddImage({300, 0}, {100, 100});
    tinted.SetPicture(Paint(Quarters));
    tinted.SetColour({0.5f, 1, 1, 1});
    Draw();
    EXPECT_TRUE(Near(At(-325, 25), Red));
    EXPECT_TRUE(Near(At(-275, -25), White));
    // Red starts at (-25, 25) from the centre, and a quarter turn takes it to (-25, -25).
    EXPECT_TRUE(Near(At(-125, -25), Red));  // a positive turn is counter-clockwise
    // The negative scale moves red from the left half to the right.
    EXPECT_TRUE(Near(At(125, 25), Red));
    EXPECT_TRUE(Near(At(275, 25), {0.5f, 0, 0, 1}));
    EXPECT_TRUE(Near(At(0, 200), Ground));
}

TEST_F(Canvas, SiblingsAreDrawnInTheirOrderAndDrawOrderStandsAboveIt) {
    AddImage({0, 0}, {100, 100}).SetColour(Red);
    auto& later = AddImage({0, 0}, {60, 60});
    later.SetColour(Green);
    Draw();
    EXPECT_TRUE(Near(At(0, 0), Green));
    // The first sibling is drawn first, so the larger red image now covers the green one.
    later.GetObject().SetFirstSibling();
    Draw();
    EXPECT_TRUE(Near(At(0, 0), Red));
    // The sibling order stays as it was, so only the DrawOrder can bring green back to the top.
    later.GetObject().Add<DrawOrder>().order = 1;
    Draw();
    EXPECT_TRUE(Near(At(0, 0), Green));
}

TEST_F(Canvas, GroupsPassAlphaDownAndInactiveTreesAreNotDrawn) {
    auto& group = SceneObject::Create("group");
    group.Add<GroupAlpha>().alpha = 0.5f;
    AddImage({0, 0}, {100, 100}, &group).SetColour(White);
    auto& hidden = SceneObject::Create("hidden");
    AddImage({200, 0}, {100, 100}, &hidden);
    hidden.SetActive(false);
    Draw();
    // The image itself is opaque white; the half comes from its parent alone.
    EXPECT_TRUE(Near(At(0, 0), Between(Ground, White, 0.5f)));
    EXPECT_TRUE(Near(At(200, 0), Ground));
}

TEST_F(Canvas, GreyPicturesKeepTheirLightness) {
    auto& image = AddImage({0, 0}, {100, 100});
    image.SetPicture(Paint(Quarters));
    image.grey = true;
    Draw();
    // Full red counts for 0.3 of the lightness, so it turns into a dark grey, while white stays
    // white.
    EXPECT_TRUE(Near(At(-25, 25), {0.3f, 0.3f, 0.3f, 1}));
    EXPECT_TRUE(Near(At(25, -25), White));
}

TEST_F(Canvas, BordersKeepTheirSizeWhenAPictureIsStretched) {
    auto picture = Paint({{Red, Red, Red}, {Red, Green, Red}, {Red, Red, Red}}, 10);
    // The borders stay 10 wide, so green reaches from -190 to 190 across and from -90 to 90 in
    // height. Stretched evenly, red would take the outer third, about 133 units, and the point at
    // -150 would be red.
    picture->borderLeft = picture->borderRight = picture->borderTop = picture->borderBottom = 10;
    AddImage({0, 0}, {400, 200}).SetPicture(picture);
    Draw();
    EXPECT_TRUE(Near(At(-195, 0), Red));
    EXPECT_TRUE(Near(At(-150, 0), Green));
    EXPECT_TRUE(Near(At(150, -60), Green));
    EXPECT_TRUE(Near(At(0, 95), Red));
}

TEST_F(Canvas, TilesRepeatAtTheirOwnSize) {
    auto& image = AddImage({0, 0}, {80, 40});
    // The picture is 40 by 20, so the image holds two tiles across and two down, each red for 20
    // units and then green for 20.
    image.SetPicture(Paint({{Red, Green}}, 20));
    image.mode = ImageMode::Tiled;
    Draw();
    for (const float y : {-10.0f, 10.0f}) {
        EXPECT_TRUE(Near(At(-30, y), Red));
        EXPECT_TRUE(Near(At(-10, y), Green));
        EXPECT_TRUE(Near(At(10, y), Red));
        EXPECT_TRUE(Near(At(30, y), Green));
    }
}

struct FillCase {
    // Becomes the end of the test's name, so gtest needs it to be unique and without spaces or
    // signs.
    const char* name;
    FillWay way;
    FillFrom from;
    float fill;
    // A point in the part that the fill shows, and one that must still have the ground's colour.
    Vector2 shown, hidden;
};
class Filled : public Canvas, public ::testing::WithParamInterface<FillCase> {};

TEST_P(Filled, FilledImageShowsOnlyItsPart) {
    auto& image = AddImage({0, 0}, {100, 100});
    image.mode = ImageMode::Filled;
    image.fillWay = GetParam().way;
    image.fillFrom = GetParam().from;
    image.SetFill(GetParam().fill);
    Draw();
    EXPECT_TRUE(Near(At(GetParam().shown.x, GetParam().shown.y), White));
    EXPECT_TRUE(Near(At(GetParam().hidden.x, GetParam().hidden.y), Ground));
}

// A fill of 0.3 from the left shows x from -50 to -20, so -30 is seen and -10 is not. Radial cases
// count from the top: 0.2 of a turn is 72 degrees, which takes in (20, 40) at about 27 degrees but
// not (40, -20) at about 117. With 0.7, or 252 degrees, (-20, -40) at about 207 is seen and (-20,
// 40) at about 333 is not.
INSTANTIATE_TEST_SUITE_P(
    Ways, Filled,
    ::testing::Values(
        FillCase{"FromTheLeft", FillWay::Horizontal, FillFrom::Start, 0.3f, {-30, 0}, {-10, 0}},
        FillCase{"FromTheRight", FillWay::Horizontal, FillFrom::End, 0.3f, {30, 0}, {10, 0}},
        FillCase{"FromBelow", FillWay::Vertical, FillFrom::Start, 0.3f, {0, -30}, {0, -10}},
        FillCase{"FromAbove", FillWay::Vertical, FillFrom::End, 0.3f, {0, 30}, {0, 10}},
        FillCase{"Clockwise", FillWay::Radial, FillFrom::Start, 0.2f, {20, 40}, {40, -20}},
        FillCase{"ClockwiseMost", FillWay::Radial, FillFrom::Start, 0.7f, {-20, -40}, {-20, 40}},
        FillCase{"CounterClockwise", FillWay::Radial, FillFrom::End, 0.2f, {-20, 40}, {20, 40}}),
    [](const auto& each) { return std::string(each.param.name); });

TEST_F(Canvas, ABrushPaintsAlongItsLine) {
    auto& image = AddImage({0, 0}, {200, 200});
    // The line's points are shares of the image, so this one runs from the left edge to the right
    // at half height.
    const Image::Brush brush{{{0, 0.5f}, {1, 0.5f}}, 0.1f, 0.05f, 0.9f};
    image.SetBrushReveal(0.5f, brush);
    Draw();
    // Half the line is painted: x -50 lies a quarter of the way along, x 50 three quarters, and
    // (-50, 50) is off the line.
    EXPECT_TRUE(Near(At(-50, 0), White));
    EXPECT_TRUE(Near(At(50, 0), Ground));
    EXPECT_TRUE(Near(At(-50, 50), Ground));
    // A full reveal shows the whole image, also where the brush does not reach.
    image.SetBrushReveal(1, brush);
    Draw();
    EXPECT_TRUE(Near(At(-50, 50), White));
}

TEST_F(Canvas, JigsawPiecesHaveKnobsAndHoles) {
    auto& piece = AddImage({0, 0}, {100, 100});
    piece.SetPicture(Paint({{Red, Red, Red}, {Green, Green, Green}, {Blue, Blue, Blue}}));
    // The cell is the middle third of the picture, so green fills it and red starts above its top
    // edge. The -1 makes the hole on the left, the 1 the knob on top, and the right side, looked
    // at below, stays straight.
    piece.SetJigsaw({1 / 3.0f, 1 / 3.0f, 1 / 3.0f, 1 / 3.0f}, -1, 1, 0, 0);
    Draw();
    EXPECT_TRUE(Near(At(0, 0), Green));
    EXPECT_TRUE(Near(At(0, 64), Red));      // the knob shows what lies above the cell
    EXPECT_TRUE(Near(At(-36, 0), Ground));  // the hole
    // As high as the point in the knob, but beside it.
    EXPECT_TRUE(Near(At(30, 64), Ground));
    EXPECT_TRUE(Near(At(64, 0), Ground));
}

TEST_F(Canvas, AnObjectThatIgnoresMasksIsDrawnWhole) {
    auto& mask = SceneObject::Create("mask");
    mask.GetTransform().SetSize({50, 50});
    mask.Add<RectMask>();
    auto& image = AddImage({0, 0}, {200, 200}, &mask);
    image.SetPicture(Paint({{Green}}));
    auto& order = image.GetObject().Add<DrawOrder>();
    for (const bool ignores : {false, true}) {
        order.ignoresMasks = ignores;
        Draw();
        // The point lies within the image, which reaches to 100, but outside the mask, which ends
        // at 25. Both passes use the same objects, so the flag has to take effect from one frame
        // to the next.
        EXPECT_TRUE(Near(At(80, 80), ignores ? Green : Ground));
    }
}

TEST(ClipTest, AMaskWhoseCornerLiesOnTheEdgeOfAnotherStillShowsWhatIsInBoth) {
    const Vector2 window[] = {{40, 400}, {40, 2040}, {1040, 2040}, {1040, 400}};
    const Clip outer = Clip::Within(nullptr, window);
    int lost = 0;
    // The page turns about a corner on the window's left edge. The turn stays below a right angle,
    // about 1.57, where the page would lie wholly to the left of the window, so the two share some
    // area at each step.
    for (float turn = 0; turn < 1.5f; turn += 0.01f) {
        const Vector2 corner{40, 1220}, along{std::cos(turn), std::sin(turn)};
        const Vector2 up{-along.y, along.x};
        const Vector2 page[] = {corner, corner + up * 1640, corner + up * 1640 + along * 1000,
                                corner + along * 1000};
        const Clip both = Clip::Within(&outer, page);
        // What is in both already lies within the window, so cutting by the window again should
        // take nothing away; each empty result adds one.
        lost += Clip::Within(&both, window).IsEmpty();
    }
    EXPECT_EQ(lost, 0);
}

struct MaskCase {
    const char* name;
    float turn;
    Vector2 scale;
};
class Masked : public Canvas, public ::testing::WithParamInterface<MaskCase> {};

TEST_P(Masked, CutsWhatLiesOutsideAlsoWithinAnotherMask) {
    auto& holder = SceneObject::Create("holder");
    // Turn and scale belong to the holder, so both masks and the image follow them together and
    // the points below can stay in its own units.
    holder.GetTransform().SetRotation(GetParam().turn);
    holder.GetTransform().SetScale(GetParam().scale);
    auto& outer = SceneObject::Create("outer", &holder);
    outer.GetTransform().SetSize({200, 200});
    outer.Add<RectMask>();
    auto& inner = SceneObject::Create("inner", &outer);
    // The inner mask spans x from 30 to 130 and the outer one ends at 100, which leaves 30 to 100
    // across and -50 to 50 in height.
    inner.GetTransform().SetAnchoredPosition({80, 0});
    inner.GetTransform().SetSize({100, 100});
    inner.Add<RectMask>();
    AddImage({0, 0}, {500, 500}, &inner).SetPicture(Paint({{Green}}));
    Draw();
    const auto at = [&](Vector2 local) {
        // At divides by the units again, so the point is multiplied by them here first.
        const Vector2 place = holder.GetTransform().ToWorld(local) * Screen::UnitsPerWorldUnit;
        return At(place.x, place.y);
    };
    EXPECT_TRUE(Near(at({90, 40}), Green));
    EXPECT_TRUE(Near(at({40, -40}), Green));
    EXPECT_TRUE(Near(at({20, 0}), Ground));   // outside the inner one
    EXPECT_TRUE(Near(at({110, 0}), Ground));  // outside the outer one
    EXPECT_TRUE(Near(at({90, 60}), Ground));
}

INSTANTIATE_TEST_SUITE_P(Parents, Masked,
                         ::testing::Values(MaskCase{"Upright", 0, {1, 1}},
                                           MaskCase{"Turned", 30, {1, 1}},
                                           MaskCase{"Mirrored", 0, {-1, 1}},
                                           MaskCase{"TurnedAndMirrored", 115, {1.5f, -1}}),
                         [](const auto& each) { return std::string(each.param.name); });
