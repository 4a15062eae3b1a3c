/*
 * Moves a clock by hand and checks what the game reads from it: scaled and unscaled time, frame
 * number and date. Values change only when a frame begins, so Frame first advances the clock and
 * then begins one.
 */
#include "engine/frame/Clock.h"

#include <gtest/gtest.h>

namespace {
struct ClockTest : testing::Test {
    std::shared_ptr<HandClock> hand = std::make_shared<HandClock>(DateTime::Of(2026, 3, 1, 12));
    ClockTest() { Clock::Start(hand); }
    ~ClockTest() override { Clock::Start(nullptr); }
    void Frame(double seconds) {
        hand->Advance(seconds);
        Clock::BeginFrame();
    }
};

TEST_F(ClockTest, ASleepingDeviceMovesTheUnscaledClockButHardlyTheGame) {
    Frame(0.25);
    Frame(3600);
    EXPECT_DOUBLE_EQ(Clock::UnscaledDelta(), 3600);
    EXPECT_DOUBLE_EQ(Clock::UnscaledTime(), 3600.25);
    // One frame moves the game by a third of a second at most, so an hour asleep adds 0.333 to the
    // 0.25 before it.
    EXPECT_FLOAT_EQ(Clock::Delta(), 1.0f / 3);
    EXPECT_NEAR(Clock::Time(), 0.25 + 1.0 / 3, 1e-6);
    EXPECT_EQ(Clock::FrameNumber(), 2);
    EXPECT_EQ(Clock::UtcNow().Hour(), 13);
}

TEST_F(ClockTest, TheScaleBendsGameTimeAlone) {
    Clock::SetScale(0.5f);
    Frame(0.2);
    EXPECT_FLOAT_EQ(Clock::Delta(), 0.1f);
    EXPECT_DOUBLE_EQ(Clock::UnscaledDelta(), 0.2);
    Clock::SetScale(0);
    Frame(0.2);
    EXPECT_FLOAT_EQ(Clock::Delta(), 0);
}

TEST_F(ClockTest, ThePlayersNewDateComesWithTheNextFrameAndLeavesTheOthersAlone) {
    hand->SetUtc(DateTime::Of(2020, 1, 1));
    // The date is read once per frame and holds until the next.
    EXPECT_EQ(Clock::UtcNow().Year(), 2026);
    Frame(0.1);
    EXPECT_EQ(Clock::UtcNow().Year(), 2020);
    EXPECT_DOUBLE_EQ(Clock::UnscaledTime(), 0.1);
}
}  // namespace
