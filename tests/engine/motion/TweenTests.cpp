/*
 * Sets single tweens going on one object, moves the clock by hand and checks values, callbacks and
 * the number still running. A tween is described by chained calls after it is made, so nothing of
 * it runs before the next step or an explicit kill. Most tests use a linear ease, which makes the
 * value at each moment a plain proportion. Exact comparisons stand where a tween must land on its
 * end value without rounding errors, and near ones where it is on its way.
 */
#include "engine/motion/Sequence.h"
#include "tests/engine/motion/MotionTest.h"
#include "tests/harness/ExpectedErrors.h"

namespace {
using TweenTest = MotionTest;

TEST_F(TweenTest, ShowsItsStartAtOnceAndEndsExactlyOnItsEndValue) {
    Count(1, 0.3f, 0.3f).Ease(Ease::Linear);
    // A step without any time passing, which is enough to show the start.
    Motion::Step();
    EXPECT_EQ(value, 1);
    Frame(0.1);
    EXPECT_NEAR(value, 1 - 0.7f / 3, 1e-4);
    Frame(0.1);
    Frame(0.1);
    EXPECT_EQ(value, 0.3f);
    EXPECT_EQ(Motion::RunningCount(), 0);
}

TEST_F(TweenTest, ReadsItsStartValueWhenItReallyStarts) {
    thing.SetScale(0);
    Motion::Scale(thing, 1, 0.2f);
    Motion::Scale(thing, 0, 0.2f).Delay(1).Ease(Ease::Linear);
    Frame(0.2);
    // The second tween is still in its delay and must not have written its value yet.
    EXPECT_EQ(thing.GetScale(), Vector2(1, 1));
    thing.SetScale(3);
    for (int i = 0; i < 9; ++i) Frame(0.1);
    // At 1.1 s the delayed tween is halfway from 3 to 0. A start read when it was made would give
    // 0.
    EXPECT_NEAR(thing.GetScale().x, 1.5f, 1e-3);
}

TEST_F(TweenTest, RunsItsCallbacksInOrderAndKilledOnceAfterEveryEnd) {
    const auto make = [&] {
        return Count(0, 1, 0.2f)
            .OnStart(Say("start"))
            .OnStep(Say("step"))
            .OnComplete(Say("complete"))
            .OnKilled(Say("killed"));
    };
    Tween tween = make();
    Frame(0.1);
    tween.Kill();
    // Already ended, so it neither completes nor tells of the kill a second time.
    tween.Kill(true);
    EXPECT_EQ(Said(), "start step killed");
    EXPECT_FALSE(tween.IsRunning());

    tween = make();
    Frame(0.1);
    Frame(0.1);
    EXPECT_EQ(Said(), "start step step complete killed");

    // Killed before its first step, yet with true it goes through its whole life, start included.
    make().Kill(true);
    EXPECT_EQ(value, 1);
    EXPECT_EQ(Said(), "start step complete killed");
}

TEST_F(TweenTest, WithoutLengthItEndsInItsFirstStepNeverInsideTheCall) {
    Count(0, 5, 0).OnComplete(Say("complete"));
    EXPECT_EQ(Said(), "");
    EXPECT_EQ(value, -1);
    // No time passes here, and a tween without length needs none.
    Motion::Step();
    EXPECT_EQ(value, 5);
    EXPECT_EQ(Said(), "complete");
}

TEST_F(TweenTest, CallbacksMayKillStartAndDestroyAnything) {
    Tween other = Count(0, 1, 9).OnKilled(Say("other"));
    Motion::Scale(thing, 2, 0.1f).OnComplete(Always([&] {
        // Kills everything on the object from within a step, including `other`, which has not had
        // its end.
        Motion::Kill(object);
        // Although it has no length, it ends in the next frame and not in the one that is running.
        // "next" is therefore missing from the first check.
        Motion::Scale(thing, 3, 0).OnComplete(Say("next"));
        // Enough new tweens to make a growing list move its elements while it is being stepped.
        for (int i = 0; i < 100; ++i) Motion::Rotate(thing, 90, 5);
    }));
    Frame(0.1);
    EXPECT_EQ(Said(), "other");
    EXPECT_FALSE(other.IsRunning());
    Frame(0.1);
    EXPECT_EQ(Said(), "next");
    EXPECT_EQ(thing.GetScale().x, 3);

    // The object is gone after the first step, so the tween never completes. The hundred turns
    // started above end with it too.
    Count(0, 1, 0.2f).OnStep(Always([&] { object.Destroy(); })).OnComplete(Say("complete"));
    Frame(0.1);
    Frame(0.1);
    EXPECT_EQ(Said(), "");
    EXPECT_EQ(Motion::RunningCount(), 0);
}

TEST_F(TweenTest, AnErrorInACallbackStopsNothing) {
    ExpectError("tween: late");
    // The completion throws, and still the killed callback runs and the other tween gets its step.
    Count(0, 1, 0.1f)
        .OnComplete(Always([] { throw std::runtime_error("late"); }))
        .OnKilled(Say("killed"));
    Motion::Scale(thing, 2, 0.1f);
    Frame(0.1);
    EXPECT_EQ(Said(), "killed");
    EXPECT_EQ(thing.GetScale().x, 2);
    EXPECT_TRUE(LogSays("late"));
}

TEST_F(TweenTest, DiesWithItsTargetOrTheOneItIsBoundTo) {
    SceneObject& owner = SceneObject::Create("owner");
    Motion::Scale(thing, 2, 1).OnKilled(Say("own")).OnComplete(Say("complete"));
    // Moves `thing`, but its life also hangs on `owner`.
    Motion::Rotate(thing, 90, 1).Bind(owner.GetTransform()).OnKilled(Say("bound"));
    owner.Destroy();
    Frame(0.1);
    EXPECT_EQ(Said(), "bound");
    thing.Retire();  // as a pool does
    Frame(2);
    // The target was retired before the tween was through, so it is killed and does not complete.
    EXPECT_EQ(Said(), "own");
}

TEST_F(TweenTest, IsKilledByTheComponentItWasMadeOnOrByItsWholeObject) {
    class Button : public Component {};
    auto& button = object.Add<Button>();
    Motion::Number(button, 0, 1, 1, Always([](float) {})).OnKilled(Say("delay"));
    Motion::Scale(thing, 2, 1).OnKilled(Say("scale"));
    // The transform is one component and the button another, so the button's tween is left alone.
    // Killing by the object reaches both.
    Motion::Kill(thing);
    EXPECT_EQ(Said(), "scale");
    EXPECT_TRUE(Motion::IsTweening(button));
    EXPECT_FALSE(Motion::IsTweening(thing));
    EXPECT_TRUE(Motion::IsTweening(object));
    Motion::Kill(object);
    EXPECT_EQ(Said(), "delay");
    EXPECT_FALSE(Motion::IsTweening(object));
}

TEST_F(TweenTest, GoesOnWhileItsObjectIsInactive) {
    object.SetActive(false);
    Motion::Scale(thing, 2, 0.1f).OnComplete(Say("complete"));
    Frame(0.1);
    EXPECT_EQ(Said(), "complete");
}

TEST_F(TweenTest, FollowsGameTimeUnlessItIsUnscaled) {
    Clock::SetScale(0);
    Count(0, 1, 1).OnComplete(Say("game"));
    Motion::Scale(thing, 2, 1).Unscaled().OnComplete(Say("real"));
    Frame(1);
    // Unscaled time counts the whole second in one frame and pays no heed to the scale of 0.
    EXPECT_EQ(Said(), "real");
    Clock::SetScale(1);
    Frame(1);  // a frame counts a third of a second at most
    Frame(1);
    EXPECT_EQ(Said(), "");
    Frame(1);
    EXPECT_EQ(Said(), "game");
}

TEST_F(TweenTest, TheNewestWinsWhereSeveralMoveOneValue) {
    thing.SetLocalPosition({0, 0});
    Motion::MoveLocal(thing, {100, 100}, 1).Ease(Ease::Linear);
    // Takes over y for half a second, while x stays with the older tween.
    Motion::MoveLocalY(thing, -50, 0.5f).Ease(Ease::Linear);
    Frame(0.25);
    EXPECT_EQ(thing.GetLocalPosition(), Vector2(25, -25));
    Frame(0.25);
    Frame(0.25);
    // The older tween ran on underneath, so y now follows it at three quarters of its way.
    EXPECT_EQ(thing.GetLocalPosition(), Vector2(75, 75));
}

TEST_F(TweenTest, AnOlderTweenThatEndsDoesNotDisturbANewerOne) {
    Motion::Scale(thing, 9, 0.1f);
    Motion::Scale(thing, 0, 1).Ease(Ease::Linear);
    Frame(0.1);
    // Both write in this frame. The 9 on which the older one ends must not show, nor become the
    // start of the newer one: a tenth of the way from 1 to 0 is 0.9.
    EXPECT_NEAR(thing.GetScale().x, 0.9f, 1e-4);
}

struct LoopCase {
    const char* name;
    Loop loop;
    std::vector<float> at;  // after each quarter of a second; one loop takes half a second
};
class TweenLoopTest : public MotionTest, public ::testing::WithParamInterface<LoopCase> {};

TEST_P(TweenLoopTest, GivesTheValuesOfItsKindOfLoop) {
    // Completes once after all three loops, not after each.
    Count(0, 10, 0.5f).Ease(Ease::Linear).Loops(3, GetParam().loop).OnComplete(Say("complete"));
    std::vector<float> seen;
    for (int i = 0; i < 6; ++i) {
        Frame(0.25);
        seen.push_back(value);
    }
    EXPECT_EQ(seen, GetParam().at);
    EXPECT_EQ(Said(), "complete");
}
INSTANTIATE_TEST_SUITE_P(
    Loops, TweenLoopTest,
    ::testing::Values(LoopCase{"Restart", Loop::Restart, {5, 0, 5, 0, 5, 10}},
                      LoopCase{"Yoyo", Loop::Yoyo, {5, 10, 5, 0, 5, 10}},
                      LoopCase{"Incremental", Loop::Incremental, {5, 10, 15, 20, 25, 30}}),
    [](const auto& info) { return info.param.name; });

TEST_F(TweenTest, TurnsTheShortestWayUnlessToldOtherwise) {
    thing.SetRotation(350);
    Motion::Rotate(thing, 10, 0.2f).Ease(Ease::Linear);
    Frame(0.1);
    // From 350 to 10 it is 20 degrees forward, through 360, against 340 back. The angle is not
    // wrapped to 0.
    EXPECT_NEAR(thing.GetAngles().z, 360, 1e-3);
    Motion::Kill(thing);
    thing.SetRotation(0);
    Motion::Rotate(thing, -720, 0.2f, Turn::Full).Ease(Ease::Linear);
    Frame(0.1);
    EXPECT_NEAR(thing.GetAngles().z, -360, 1e-3);
}

TEST_F(TweenTest, AnAdditiveTurnBlendsWithOneThatStillRuns) {
    for (int i = 0; i < 2; ++i) {
        Motion::Rotate(thing, -90, 0.2f).Relative().Additive().Ease(Ease::Linear);
        Frame(0.1);
    }
    // The first turn has done all of its -90 and the second half of its own, -45. Were they not
    // additive, the newer would simply replace the older.
    EXPECT_NEAR(thing.GetAngles().z, -135, 1e-3);
    Frame(0.1);
    EXPECT_NEAR(thing.GetAngles().z, -180, 1e-3);
}

TEST_F(TweenTest, JumpsOverItsWayAndLandsOnTheGoal) {
    thing.SetPosition({0, 0});
    // Two hops, each 0.2 high, in 0.4 s together: the top of the first comes at 0.1 s and the
    // ground between them at 0.2 s.
    Motion::Jump(thing, {1, 0}, 0.2f, 2, 0.4f).Ease(Ease::Linear);
    Frame(0.1);
    EXPECT_NEAR(thing.GetPosition().y, 0.2f, 1e-4);
    Frame(0.1);
    EXPECT_NEAR(thing.GetPosition().y, 0, 1e-4);
    Frame(0.2);
    EXPECT_NEAR(thing.GetPosition().x, 1, 1e-5);
    EXPECT_NEAR(thing.GetPosition().y, 0, 1e-5);
}

TEST_F(TweenTest, FollowsACurveAtAnEvenPace) {
    thing.SetLocalPosition({0, 0});
    const Vector2 points[] = {
        {100, 0}, {0, 0}, {100, 100}};  // a slow begin, were it not evened out
    // The curve ends on the first point, and the other two bend it.
    Motion::PathLocal(thing, points, 1).Ease(Ease::Linear);
    Vector2 last;
    std::vector<float> steps;
    for (int i = 0; i < 10; ++i) {
        Frame(0.1);
        steps.push_back((thing.GetLocalPosition() - last).Length());
        last = thing.GetLocalPosition();
    }
    const auto [least, most] = std::minmax_element(steps.begin(), steps.end());
    // The longest and the shortest step may differ by less than a tenth of the longest.
    EXPECT_LT(*most - *least, 0.1f * *most);
    EXPECT_EQ(last, Vector2(100, 0));
}

TEST_F(TweenTest, PunchesAndShakesComeToRestWhereTheyBegan) {
    thing.SetScale(1);
    thing.SetLocalPosition({7, 8});
    Motion::PunchScale(thing, {-0.1f, -0.1f}, 0.2f, 1, 1);
    // With no strength in y, that coordinate must not move at all.
    Motion::ShakeLocal(thing, {4, 0}, 0.2f, 30, false);
    float furthest = 0;
    for (int i = 0; i < 20; ++i) {
        // Ten frames have passed by now, half the time, and the punch is at its full depth of
        // -0.1.
        if (i == 10) EXPECT_NEAR(thing.GetScale().x, 0.9f, 1e-4);
        Frame(0.01);
        EXPECT_EQ(thing.GetLocalPosition().y, 8);
        furthest = std::max(furthest, std::abs(thing.GetLocalPosition().x - 7));
    }
    EXPECT_GT(furthest, 1);
    EXPECT_LE(furthest, 4);
    EXPECT_EQ(thing.GetLocalPosition(), Vector2(7, 8));
    EXPECT_EQ(thing.GetScale(), Vector2(1, 1));
}

TEST_F(TweenTest, CallbacksOfALongFrameKeepTheOrderOfTime) {
    // Made in another order than they fall due: 0.3, then 0.2 and 0.32, then 0.1 s. The frame
    // counts a third of a second, just enough for all four.
    Count(0, 1, 0.3f).OnComplete(Say("third"));
    Sequence(thing).Wait(0.2f).Call(Say("second")).Wait(0.12f).Call(Say("fourth"));
    Count(0, 1, 0.1f).OnComplete(Say("first"));
    Frame(1);
    EXPECT_EQ(Said(), "first second third fourth");
}

TEST_F(TweenTest, LetsGoOfWhatItsCallbacksHoldOnceItEnds) {
    const auto held = std::make_shared<int>();
    Tween tween = Count(0, 1, 0.1f).OnComplete(Always([held] {}));
    // The tween's own callback holds a handle to it, a circle that its end must break.
    tween.OnKilled(Always([tween] {}));
    Frame(0.1);
    EXPECT_EQ(held.use_count(), 1);
}
}  // namespace
