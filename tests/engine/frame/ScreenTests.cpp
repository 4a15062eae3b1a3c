/*
 * Checks how window sizes in pixels become layout units and how points go to the world and back.
 */
#include "engine/frame/Screen.h"

#include <gtest/gtest.h>

namespace {
struct Case {
    Vector2Int pixels;
    Vector2 units;
};
struct ScreenTest : testing::TestWithParam<Case> {
    // The size is shared, so later tests get the usual one back.
    ~ScreenTest() override { Screen::Resize({1080, 1920}); }
};

TEST_P(ScreenTest, PhonesAreAsWideAsTheLayoutAndTabletsAsHigh) {
    const auto& [pixels, units] = GetParam();
    Screen::Resize(pixels);
    EXPECT_NEAR(Screen::Size().x, units.x, 0.01);
    EXPECT_NEAR(Screen::Size().y, units.y, 0.01);
    // The top right corner and back.
    const Vector2 corner(static_cast<float>(pixels.x), static_cast<float>(pixels.y));
    const Vector2 world = Screen::ToWorld(corner);
    // 960 units make one in the world: half of 1080 becomes 0.5625.
    EXPECT_NEAR(world.x, units.x / 2 / 960, 1e-4);
    EXPECT_NEAR(Screen::FromWorld(world).y, corner.y, 0.01);
}

INSTANTIATE_TEST_SUITE_P(Sizes, ScreenTest,
                         testing::Values(Case{{1080, 1920}, {1080, 1920}},
                                         Case{{540, 1200}, {1080, 2400}},
                                         Case{{1536, 2048}, {1440, 1920}}));
}  // namespace
