/*
 * Checks three helpers: cutting a text at a separator, shuffling a vector, and bending a straight
 * segment onto a circular arc. The splitting and arc checks take their inputs from the value lists
 * below them, so a new case needs just a new entry there.
 */
#include <gtest/gtest.h>

#include <numbers>

#include "framework/util/Shuffle.h"
#include "framework/util/Split.h"
#include "framework/util/screen/Line2CirArcTransformator.h"

namespace {
struct SplitCase {
    std::string text;
    std::vector<std::string> pieces;
};
struct SplitTest : testing::TestWithParam<SplitCase> {};

TEST_P(SplitTest, GivesThePiecesBetweenSeparators) {
    std::vector<std::string> pieces;
    for (auto piece : Split(GetParam().text, '|')) pieces.emplace_back(piece);
    EXPECT_EQ(pieces, GetParam().pieces);
}
// A text with n separators gives n + 1 pieces, empty ones included: "a||b" gives three. The empty
// text is the exception and gives none, not one empty piece.
INSTANTIATE_TEST_SUITE_P(Texts, SplitTest,
                         testing::Values(SplitCase{"", {}}, SplitCase{"a", {"a"}},
                                         SplitCase{"a|b", {"a", "b"}}, SplitCase{"a|", {"a", ""}},
                                         SplitCase{"|a", {"", "a"}}, SplitCase{"|", {"", ""}},
                                         SplitCase{"a||b", {"a", "", "b"}}));

TEST(Shuffle, KeepsTheMembersAndAlwaysExchangesTwo) {
    std::vector<int> none, two{1, 2}, many{1, 2, 3, 4, 5, 6, 7, 8};
    Shuffle(none);
    Shuffle(two);
    Shuffle(many);
    // With two members there is one possible exchange, so the result is certain although the order
    // is random.
    EXPECT_EQ(two, (std::vector{2, 1}));
    std::sort(many.begin(), many.end());
    EXPECT_EQ(many, (std::vector{1, 2, 3, 4, 5, 6, 7, 8}));
}

// Segments of several lengths on a circle of radius 50 whose top is the origin.
struct ArcTest : testing::TestWithParam<double> {};

TEST_P(ArcTest, SpreadsASegmentOverAnArcOfItsOwnLength) {
    const auto half = static_cast<float>(GetParam() / 2);
    const Line2CirArcTransformator arc({-half, 0}, {half, 0}, {0, -50}, {0, 0});
    for (int side : {-1, 0, 1}) {
        const Vector2 mapped = arc.MapLinePoint({half * static_cast<float>(side), 0});
        // Arc length divided by radius gives the angle. For a length of 100, half is 50 and the
        // angle 1 radian, so the right end lands near (42.07, -22.98).
        const double angle = half / 50 * side;
        EXPECT_NEAR(mapped.x, 50 * std::sin(angle), 1e-3);
        EXPECT_NEAR(mapped.y, 50 * std::cos(angle) - 50, 1e-3);
    }
    const Vector2 between = arc.MapLinePoint({half / 3, 0});
    EXPECT_NEAR(std::hypot(between.x, between.y + 50), 50, 1e-3);
}
// The whole circle is about 314 long. The list holds the empty segment, exactly half a circle (50
// pi) and, with 250, an arc of more than half.
INSTANTIATE_TEST_SUITE_P(Lengths, ArcTest, testing::Values(0, 1, 100, 50 * std::numbers::pi, 250));

TEST(Arc, BetweenGivenEndsTakesTheShortOrTheLongWay) {
    // The centre is (0, -40).
    for (const auto& [isMajor, middle] : {std::pair(false, 10.0f), {true, -90.0f}}) {
        // The ends are 50 from the centre, as 30, 40 and 50 form a right triangle. So the short
        // way passes the top at -40 + 50 = 10 and the long way the bottom at -40 - 50 = -90. The
        // segment's start lands on the second arc point given, (30, 0).
        const Line2CirArcTransformator arc({0, 0}, {8, 0}, {-30, 0}, {30, 0}, 50, isMajor);
        EXPECT_LT((arc.MapLinePoint({0, 0}) - Vector2(30, 0)).Length(), 1e-3);
        EXPECT_LT((arc.MapLinePoint({8, 0}) - Vector2(-30, 0)).Length(), 1e-3);
        EXPECT_LT((arc.MapLinePoint({4, 0}) - Vector2(0, middle)).Length(), 1e-3);
    }
}
}  // namespace
