/*
 * Runs coroutines on a host component and checks when they go on, when they stop and what becomes
 * of the things they hold. The routines write their progress into a shared list of steps. A frame
 * from the base fixture runs hooks, routines, late hooks, end of frame and freeing in that order,
 * and the tests rely on that order.
 */
#include "engine/scene/Routine.h"

#include "tests/engine/scene/SceneTest.h"
#include "tests/harness/ExpectedErrors.h"

namespace {
class Host : public Component {};

// Tells when what a routine holds is let go.
struct Held {
    explicit Held(bool& letGo) : letGo(letGo) {}
    ~Held() { letGo = true; }
    bool& letGo;
};

class RoutineTest : public SceneTest {
protected:
    Host& host = SceneObject::Create("host").Add<Host>();
    std::vector<std::string> steps;

    // The wait is taken by value, so it is kept in the coroutine's own frame. A reference to a
    // temporary would be dead when the routine goes on.
    Routine Steps(Wait wait) {
        steps.push_back("begun");
        co_await std::move(wait);
        steps.push_back("done");
    }
    // The flag is a reference and must outlive the routine. Held lives across both waits and is
    // let go when the routine is dropped or fails.
    Routine Holding(bool& letGo, std::function<void()> first) {
        Held held(letGo);
        co_await NextFrame();
        first();
        steps.push_back("ran on");
        co_await NextFrame();
        steps.push_back("never");
    }
    // Gives up after 100 frames, so a wait that does not end fails the test instead of hanging it.
    int FramesUntilDone(Wait wait, double seconds) {
        host.Start(Steps(std::move(wait)));
        EXPECT_EQ(steps.size(), 1u);  // up to its first wait inside the call
        int frames = 0;
        while (steps.size() < 2 && frames < 100) Frame(seconds), ++frames;
        steps.clear();
        return frames;
    }
};

TEST_F(RoutineTest, EachWaitLastsAsLongAsItSays) {
    EXPECT_EQ(FramesUntilDone(NextFrame(), 0.1), 1);
    // Even a wait of no time lasts until the next frame.
    EXPECT_EQ(FramesUntilDone(Seconds(0), 0.1), 1);
    // After four frames 0.4 seconds have passed, so the fifth ends it.
    EXPECT_EQ(FramesUntilDone(Seconds(0.45), 0.1), 5);
    int asked = 0;
    EXPECT_EQ(FramesUntilDone(Until([&] { return ++asked == 3; }), 0.1), 3);
    Clock::SetScale(0.5f);
    // At half speed a frame brings 0.05 seconds, hence nine of them; the real time below is not
    // slowed.
    EXPECT_EQ(FramesUntilDone(Seconds(0.45), 0.1), 9);
    EXPECT_EQ(FramesUntilDone(RealSeconds(0.45), 0.1), 5);
}

TEST_F(RoutineTest, AWaitBegunInAFrameHookIsNotOverInTheSameFrame) {
    class Starter : public Component {
    public:
        std::function<void()> work;
        void WhenStarted() override { work(); }
    };
    // The hook runs before the routines of the same frame, so the new wait must not be taken for
    // one from the frame before.
    SceneObject::Create("starter").Add<Starter>().work = [&] { host.Start(Steps(NextFrame())); };
    Frame();
    EXPECT_EQ(steps, std::vector<std::string>{"begun"});
    Frame();
    EXPECT_EQ(steps.size(), 2u);
}

TEST_F(RoutineTest, TheEndOfAFrameComesAfterItsLateHooks) {
    host.Start(Steps(EndOfFrame()));
    Scene::RunRoutines();
    Scene::RunLateHooks();
    EXPECT_EQ(steps.size(), 1u);
    Scene::RunEndOfFrame();
    EXPECT_EQ(steps.size(), 2u);
}

TEST_F(RoutineTest, RunsOnToItsNextWaitWhenItDestroysItsHost) {
    bool letGo = false;
    host.Start(Holding(letGo, [&] { host.GetObject().Destroy(); }));
    Frame();
    EXPECT_EQ(steps, std::vector<std::string>{"ran on"});
    EXPECT_TRUE(letGo);
    Frame();
    EXPECT_EQ(steps.size(), 1u);
}

TEST_F(RoutineTest, WhatItHeldIsLetGoWhileItsHostStillStands) {
    // A local class can't use the automatic variables of its function, so the list is static.
    static std::vector<std::string> order;
    order.clear();
    struct Mortal : Component {
        ~Mortal() override { order.push_back("host freed"); }
    };
    struct Mask {
        ~Mask() { order.push_back("mask down"); }
    };
    auto& mortal = SceneObject::Create("mortal").Add<Mortal>();
    // The lambda captures nothing: it is gone after this statement, while its coroutine goes on.
    mortal.Start([]() -> Routine {
        Mask mask;
        co_await Seconds(100);
    }());
    Scene::AtEndOfFrame(Always([&] { mortal.GetObject().Destroy(); }));
    Frame();
    EXPECT_EQ(order, (std::vector<std::string>{"mask down", "host freed"}));
}

TEST_F(RoutineTest, GoesOnWhileItsHostIsInactiveButCannotBeStartedThere) {
    host.Start(Steps(NextFrame()));
    host.GetObject().SetActive(false);
    Frame();
    EXPECT_EQ(steps.size(), 2u);
    // The routine is made before it is refused, and the unchanged count shows that none of its
    // body has run.
    EXPECT_THROW(host.Start(Steps(NextFrame())), std::logic_error);
    EXPECT_EQ(steps.size(), 2u);
}

TEST_F(RoutineTest, AFailureEndsItAloneAndIsLogged) {
    ExpectError("routine: no car");
    bool letGo = false;
    // Throws after the first wait, so the failure arises in the frame, not in the call that starts
    // it.
    host.Start(Holding(letGo, [] { throw std::runtime_error("no car"); }));
    host.Start(Steps(NextFrame()));
    Frame();
    EXPECT_TRUE(letGo);
    EXPECT_TRUE(LogSays("no car"));
    EXPECT_EQ(steps.back(), "done");
}
}  // namespace
