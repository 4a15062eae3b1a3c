/*
 * Builds sequences out of tweens, waits, calls and other sequences, moves time by hand and
 * compares the values shown and the callbacks noted with a timeline worked out beforehand.
 * Callbacks write words through Say, and Said hands them over and empties the list, so each check
 * sees what happened since the last one. Frames of game time count a third of a second at most,
 * which is why longer stretches are cut into several frames or made unscaled.
 */
#include "engine/motion/Sequence.h"
#include "tests/engine/motion/MotionTest.h"

namespace {
class SequenceTest : public MotionTest {
protected:
    // The marks tell the callbacks apart: "a+" for the start, "a" for the completion, "a-" for the
    // kill.
    Tween Step(const std::string& name, float seconds) {
        return Motion::Number(thing, 0, 1, seconds, Always([](float) {}))
            .OnStart(Say(name + "+"))
            .OnComplete(Say(name))
            .OnKilled(Say(name + "-"));
    }
};

class SequenceFramesTest : public SequenceTest, public ::testing::WithParamInterface<double> {};

TEST_P(SequenceFramesTest, KeepTheOrderOfCallbacks) {
    Sequence inner(thing);
    inner.Append(Step("x", 0.1f)).Call(Say("!"));
    Sequence sequence(thing);
    sequence.Unscaled();
    sequence.Append(Step("a", 0.2f)).Call(Say("call")).Append(Step("b", 0.2f));
    // c starts together with b at 0.2 s, and d is put at 0.05 s, while a still runs. Neither makes
    // the sequence longer.
    sequence.Join(Step("c", 0.1f)).Wait(0.1f).Append(inner).Insert(0.05f, Step("d", 0.05f));
    sequence.OnComplete(Say("end")).OnKilled(Say("killed"));
    // The parts add up to 0.6 s at most, so 80 frames of 0.01 s are enough. The longest frame
    // passes over everything in one go, being unscaled.
    for (int i = 0; i < 80 && sequence.IsRunning(); ++i) Frame(GetParam());
    // Starts and ends come in the order of time, but the kills in the order of adding: d ends
    // first and is killed last.
    EXPECT_EQ(Said(), "a+ d+ d a call b+ c+ c b x+ x ! end a- b- c- x- d- killed");
}
INSTANTIATE_TEST_SUITE_P(Lengths, SequenceFramesTest,
                         ::testing::Values(0.01, 0.05, 1.0 / 3, 8 * 3600.0));

TEST_F(SequenceTest, AKillRunsTheKilledCallbacksWithinInTheirOrderThenItsOwn) {
    Sequence inner(thing), sequence(thing);
    inner.Append(Step("b", 1)).Join(Step("c", 1)).OnKilled(Say("inner"));
    sequence.Append(Step("a", 0.1f)).Append(inner).Append(Step("d", 1)).OnKilled(Say("outer"));
    Frame(0.2);
    // Throws away what was noted up to 0.2 s: a has ended, b and c run, d has not begun. All four
    // still get their killed callback below.
    Said();
    sequence.Kill();
    EXPECT_EQ(Said(), "a- b- c- inner d- outer");
}

TEST_F(SequenceTest, EachTweenReadsItsStartWhenItsTurnComes) {
    thing.SetLocalPosition({0, 0});
    Sequence sequence(thing);
    sequence.Append(Motion::MoveLocalX(thing, 10, 0.1f))
        .Append(Motion::MoveLocalX(thing, 5, 0.1f).Relative())
        .Append(Motion::MoveLocalX(thing, 0, 0.1f).Ease(Ease::Linear));
    // 10 at 0.1 s, 15 at 0.2 s, then halfway from 15 to 0. Had the last tween read its start when
    // it was built, it would stay at 0.
    Frame(0.25);
    EXPECT_NEAR(thing.GetLocalPosition().x, 7.5f, 1e-3);
}

TEST_F(SequenceTest, BuiltPausedItPlaysLaterAndCanBeMovedToATime) {
    Sequence sequence(thing);
    sequence.Append(Count(0, 10, 1).Ease(Ease::Linear)).Call(Say("end")).Pause();
    Frame(0.3);
    EXPECT_EQ(value, -1);
    // Shows the value at once, without a frame and though the sequence is paused.
    sequence.GoTo(0.5f);
    EXPECT_EQ(value, 5);
    sequence.GoTo(0);
    EXPECT_EQ(value, 0);
    sequence.Play();
    Frame(0.3);
    EXPECT_NEAR(value, 3, 1e-3);
    // Killing with true first jumps to the end, so the call there runs as well.
    sequence.Kill(true);
    EXPECT_EQ(value, 10);
    EXPECT_EQ(Said(), "end");
}

struct SequenceLoops {
    const char* name;
    Loop loop;
    std::vector<float> at;  // after each tenth of a second
    const char* calls;
};
class SequenceLoopTest : public SequenceTest,
                         public ::testing::WithParamInterface<SequenceLoops> {};

TEST_P(SequenceLoopTest, PlaysAllOfItEachTime) {
    thing.SetLocalPosition({0, 0});
    Sequence sequence(thing);
    sequence.Append(Motion::MoveLocalX(thing, 10, 0.1f).Relative())
        .Call(Say("call"))
        .Append(Motion::MoveLocalX(thing, 10, 0.1f).Relative().OnComplete(Say("turn")))
        .Loops(2, GetParam().loop);
    std::vector<float> seen;
    for (int i = 0; i < 4; ++i) {
        // Each frame ends exactly on a border between tweens, and every second one on a border
        // between loops.
        Frame(0.1);
        seen.push_back(std::round(thing.GetLocalPosition().x));
    }
    EXPECT_EQ(seen, GetParam().at);
    EXPECT_EQ(Said(), GetParam().calls);
}
INSTANTIATE_TEST_SUITE_P(
    Loops, SequenceLoopTest,
    ::testing::Values(
        SequenceLoops{"Restart", Loop::Restart, {10, 0, 10, 20}, "call turn call turn"},
        SequenceLoops{"Yoyo", Loop::Yoyo, {10, 20, 10, 0}, "call turn call"},
        SequenceLoops{"Incremental", Loop::Incremental, {10, 20, 30, 40}, "call turn call turn"}),
    [](const auto& info) { return info.param.name; });

TEST_F(SequenceTest, AYoyoTakesSequencesWithinBackToTheirStart) {
    thing.SetLocalPosition({0, 0});
    Sequence inner(thing), sequence(thing);
    inner.Append(Motion::MoveLocalX(thing, 10, 0.1f)).Append(Motion::MoveLocalX(thing, 50, 0.1f));
    sequence.Wait(0.1f).Append(inner).Loops(3, Loop::Yoyo);
    std::vector<float> seen;
    for (int i = 0; i < 9; ++i) {
        Frame(0.1);
        seen.push_back(std::round(thing.GetLocalPosition().x));
    }
    // Three frames a loop: forward through the wait to 10 and 50, back through 10 to 0 and the
    // wait, then forward again.
    EXPECT_EQ(seen, (std::vector<float>{0, 10, 50, 10, 0, 0, 0, 10, 50}));
}

TEST_F(SequenceTest, OneEaseBendsAWholeLoop) {
    Sequence sequence(thing);
    sequence.Append(Count(0, 1, 0.5f).Ease(Ease::Linear))
        .Append(Count(1, 2, 0.5f).Ease(Ease::Linear))
        .Ease(Ease::InQuad)
        .Loops(-1);
    for (int loop = 0; loop < 2; ++loop) {
        Frame(0.25);
        Frame(0.25);
        // Halfway through the loop InQuad gives 0.5 * 0.5 = 0.25 of its time, where the first
        // count stands at 0.5. Without the ease it would be 1.
        EXPECT_NEAR(value, 0.5f, 1e-3);
        Frame(0.25);
        Frame(0.25);
    }
}

TEST_F(SequenceTest, ADestroyedTargetEndsItsOwnTweenAlone) {
    SceneObject& other = SceneObject::Create("other");
    Sequence sequence(thing);
    sequence.Append(Motion::Scale(other.GetTransform(), 2, 0.2f).OnKilled(Say("killed")));
    sequence.Append(Step("next", 0.1f)).Call(Say("end"));
    Frame(0.1);
    other.Destroy();
    Frame(0.1);
    // The dead tween keeps its place of 0.2 s in the timeline, so the next one starts now and not
    // earlier.
    EXPECT_EQ(Said(), "killed next+");
    EXPECT_TRUE(Motion::IsTweening(thing));
    Frame(0.1);
    EXPECT_EQ(Said(), "next end next-");
}

TEST_F(SequenceTest, ACallbackMayKillOrRewindItsOwnSequence) {
    Sequence killed(thing);
    // The captured copy steers the same run. The call after it is due at the same moment and must
    // not run any more.
    killed.Wait(0.1f).Call(Always([killed]() mutable { killed.Kill(); })).Call(Say("never"));
    int rounds = 0;
    Sequence again(thing);
    again.Wait(0.1f)
        .Call(Always([&rounds, again]() mutable {
            // The first two rounds go back before "end" is reached, and the third lets it through.
            if (++rounds < 3) again.GoTo(0);
        }))
        .Call(Say("end"));
    for (int i = 0; i < 6; ++i) Frame(0.1);
    EXPECT_EQ(rounds, 3);
    EXPECT_EQ(Said(), "end");
    EXPECT_EQ(Motion::RunningCount(), 0);
}

TEST_F(SequenceTest, TheEndOfARunLetsGoOfWhatCallbacksHold) {
    const auto held = std::make_shared<int>();
    Sequence sequence(thing);
    // The callback holds a handle to the very sequence that holds the callback. Clearing has to
    // break this circle, or `held` would keep a second owner.
    sequence.Append(Count(0, 1, 1).OnComplete(Always([sequence, held] {})));
    Motion::Clear();
    EXPECT_EQ(held.use_count(), 1);
    EXPECT_FALSE(sequence.IsRunning());
}

TEST_F(SequenceTest, WithoutLengthOrEndItStillLetsTheFrameEnd) {
    // Without length, endless loops would never use up the frame's time, so one round is played in
    // it. A fixed number of loops is played in full.
    Sequence(thing).Call(Say("once")).Loops(-1);
    Sequence(thing).Call(Say("twice")).Loops(2);
    Sequence(thing).Wait(0.001f).Call(Always([] {})).Loops(-1).Unscaled();
    Frame(1);
    EXPECT_EQ(Said(), "once twice twice");
    // At 0.001 s a loop this is 2,592,000,000 rounds, too many to play one by one. The two endless
    // sequences remain, and the one with two loops has ended.
    Frame(30 * 24 * 3600.0);
    EXPECT_EQ(Motion::RunningCount(), 2);
}
}  // namespace
