/*
 * Checks that a DimmingImage darkens what lies behind it except in its holes, and that touch
 * holes, which are kept apart from these, decide where touches pass.
 */
#include "Canvas.h"
#include "engine/draw/DimmingImage.h"

TEST_F(Canvas, DimmingLeavesItsHolesLightAlsoWhereTheyOverlap) {
    AddImage({0, 0}, {1000, 1000}).SetColour(White);
    auto& dim = SceneObject::Create("dim").Add<DimmingImage>();
    dim.GetTransform().FillParent();
    dim.SetColour({0, 0, 0, 0.5f});
    const Colour dark{0.5f, 0.5f, 0.5f, 1};
    dim.ShowHole({-200, -50, 250, 100}, DimmingImage::Shape::Box, 40);
    dim.ShowHole({0, -100, 200, 200}, DimmingImage::Shape::Round);
    Draw();
    EXPECT_TRUE(Near(At(-150, 0), White));
    // Here the box, which ends at x 50, and the circle around (100, 0) overlap.
    EXPECT_TRUE(Near(At(25, 0), White));
    EXPECT_TRUE(Near(At(100, 90), White));
    // The corner's circle has its centre at (-160, 10) and radius 40; this point is 36 away on
    // both axes, about 51 in all, and so outside.
    EXPECT_TRUE(Near(At(-196, 46), dark));  // the round corner
    EXPECT_TRUE(Near(At(190, 90), dark));
    EXPECT_TRUE(Near(At(-300, 300), dark));
    EXPECT_TRUE(Near(At(-100, 50), Between(dark, White, 0.5f), 0.15f));  // a soft edge
    dim.ClearHoles();
    Draw();
    EXPECT_TRUE(Near(At(25, 0), dark));
}

TEST_F(Canvas, TouchesPassOnlyThroughTouchHoles) {
    auto& dim = SceneObject::Create("dim").Add<DimmingImage>();
    dim.GetTransform().SetSize({400, 400});
    dim.ShowHole({-50, -50, 100, 100});
    EXPECT_TRUE(dim.Covers({0, 0}));
    dim.OpenTouchHole({100, 100, 50, 50});
    EXPECT_FALSE(dim.Covers({120, 120}));
    EXPECT_TRUE(dim.Covers({0, 0}));
    dim.ClearTouchHoles();
    EXPECT_TRUE(dim.Covers({120, 120}));
}
