/*
 * Checks easing curves twice: by rules that hold for the named ones, and by single values worked
 * out beforehand.
 */
#include "engine/motion/Ease.h"

#include <gtest/gtest.h>

namespace {
TEST(EaseTest, EveryCurveLeadsFromStartToEndAndItsHalvesMirrorEachOther) {
    // Relies on the order of the enum: linear first, then groups of in, out and in-out, with
    // InOutBounce last. A new curve has to keep to it.
    for (int i = 0; i <= static_cast<int>(Ease::InOutBounce); ++i) {
        const EaseCurve curve(static_cast<Ease>(i));
        EXPECT_EQ(curve.At(0), 0) << i;
        EXPECT_EQ(curve.At(1), 1) << i;
        if (i % 3 == 0)
            EXPECT_NEAR(curve.At(0.3f), 1 - curve.At(0.7f), 1e-5) << i;  // linear, in-out
        if (i % 3 == 1) EXPECT_LT(curve.At(0.5f), 0.5f) << i;            // in
        if (i % 3 == 2) EXPECT_GT(curve.At(0.5f), 0.5f) << i;            // out
    }
}

struct Known {
    EaseCurve curve;
    float time, value;
};
class KnownEaseTest : public ::testing::TestWithParam<Known> {};
TEST_P(KnownEaseTest, CurveHasItsKnownValue) {
    EXPECT_NEAR(GetParam().curve.At(GetParam().time), GetParam().value, 1e-4);
}
// The last one shows that points are joined smoothly, not by straight lines: 0.1 is a fifth of the
// way to the second point, 3 * 0.04 - 2 * 0.008 = 0.104, and half of that is 0.052.
INSTANTIATE_TEST_SUITE_P(
    Curves, KnownEaseTest,
    ::testing::Values(Known{Ease::OutQuad, 0.5f, 0.75f}, Known{Ease::InOutCubic, 0.25f, 0.0625f},
                      Known{Ease::OutBack, 0.5f, 1.0877f}, Known{{Ease::OutBack, 3}, 0.5f, 1.25f},
                      Known{Ease::OutBounce, 0.5f, 0.765625f}, Known{Ease::OutExpo, 0.1f, 0.5f},
                      Known{Ease::OutElastic, 0.1f, 1.25f},
                      Known{EaseCurve::Bezier({0.25f, 0}, {0.75f, 1}), 0.5f, 0.5f},
                      Known{EaseCurve({{0, 0}, {0.5f, 2}, {1, 1}}), 0.5f, 2},
                      Known{EaseCurve({{0, 0}, {0.5f, 0.5f}, {1, 1}}), 0.1f, 0.052f}));
}  // namespace
