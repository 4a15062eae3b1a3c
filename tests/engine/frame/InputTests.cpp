/*
 * Feeds touches, keys and text as the system would and checks what the game sees of them frame by
 * frame. What is fed waits until BeginFrame, which shows at most one change of a finger's phase at
 * a time. The state is shared by the whole program, so the fixture clears it before and after.
 */
#include "engine/frame/Input.h"

#include <gtest/gtest.h>

namespace {
struct InputTest : testing::Test {
    InputTest() { Input::Clear(); }
    ~InputTest() override {
        Input::Clear();
        Input::SetMultiTouch(true);
    }
    // The phases of the coming frames, one letter each: Began, Moved, Stationary, Ended, Canceled.
    static std::string Phases(int frames) {
        std::string phases;
        for (int i = 0; i < frames; ++i) {
            Input::BeginFrame();
            // Relies on the order of the values in TouchPhase. Only the first touch is looked at,
            // and a dash stands for none.
            phases +=
                Input::TouchCount() ? "BMSEC"[static_cast<int>(Input::GetTouch(0).phase)] : '-';
        }
        return phases;
    }
};

TEST_F(InputTest, ATouchShorterThanAFrameIsAPressNowAndAReleaseInTheNext) {
    Input::FeedPress(0, {10, 20});
    Input::FeedRelease(0, {12, 20});
    Input::BeginFrame();
    EXPECT_TRUE(Input::PressBegan());
    EXPECT_TRUE(Input::MouseDown(0));
    // The release was fed with another position already, but that belongs to the next frame.
    EXPECT_EQ(Input::PointerPosition(), Vector2(10, 20));
    Input::BeginFrame();
    EXPECT_FALSE(Input::PressBegan());
    EXPECT_TRUE(Input::MouseUp(0));
    EXPECT_EQ(Input::PointerPosition(), Vector2(12, 20));
    Input::BeginFrame();
    EXPECT_EQ(Input::TouchCount(), 0);
    EXPECT_FALSE(Input::MouseUp(0));
}

TEST_F(InputTest, EveryChangeOfAFingerIsSeenHoweverFastItIs) {
    for (int i = 0; i < 2; ++i) {
        Input::FeedPress(0, {1, 1});
        Input::FeedRelease(0, {1, 1});
    }
    // Two taps before a single frame need four frames to be seen.
    EXPECT_EQ(Phases(5), "BEBE-");
    Input::FeedPress(0, {1, 1});
    Input::FeedMove(0, {2, 2});
    Input::FeedMove(0, {3, 3});
    // Moves, unlike presses and releases, are merged: two of them make one "M".
    EXPECT_EQ(Phases(3), "BMS");
    Input::CancelTouches();
    EXPECT_EQ(Phases(2), "C-");
}

TEST_F(InputTest, OneFingerAtATimeWhenMultiTouchIsOff) {
    Input::SetMultiTouch(false);
    Input::FeedPress(0, {1, 1});
    Input::FeedPress(1, {5, 5});
    Input::BeginFrame();
    EXPECT_EQ(Input::TouchCount(), 1);
    Input::FeedRelease(0, {1, 1});
    Input::FeedRelease(1, {5, 5});
    Input::FeedPress(1, {6, 6});
    Input::BeginFrame();
    // The second finger's first press was ignored, but this one comes after the release of the
    // first. The finger that has just ended still counts in this frame, which makes two.
    ASSERT_EQ(Input::TouchCount(), 2);
    EXPECT_EQ(Input::GetTouch(1).position, Vector2(6, 6));
}

TEST_F(InputTest, KeysTextAndTheMouseHoldForOneFrame) {
    Input::FeedBackKey();
    Input::FeedText("m");
    Input::FeedText("ü");
    Input::FeedKey('x');
    Input::FeedButton(1, true);
    Input::FeedButton(1, false);
    Input::BeginFrame();
    EXPECT_TRUE(Input::BackKeyDown() && Input::KeyDown('x') && Input::MouseDown(1));
    EXPECT_EQ(Input::TypedText(), "mü");
    Input::BeginFrame();
    EXPECT_FALSE(Input::BackKeyDown() || Input::KeyDown('x') || Input::MouseDown(1));
    EXPECT_EQ(Input::TypedText(), "");
    // A click within one frame is spread over two, like a short touch.
    EXPECT_TRUE(Input::MouseUp(1));
}
}  // namespace
