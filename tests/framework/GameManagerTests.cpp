/*
 * Runs a real Engine on a hand-driven clock and checks the components that GameManager builds and
 * finds by class or name. Build creates a fixed set of components, and Frame advances the clock
 * and then runs one engine frame. Static members such as GameManager::IsPause, MakeProcedures and
 * Tickers outlive a single test, so they are put back either by the test itself or by the end of
 * the engine. Input, low memory and resets are fed in by hand, so what follows can be counted
 * exactly.
 */
#include <gtest/gtest.h>

#include "engine/draw/Graphic.h"
#include "engine/frame/App.h"
#include "engine/frame/Clock.h"
#include "engine/frame/Engine.h"
#include "engine/frame/Input.h"
#include "engine/scene/SceneObject.h"
#include "framework/core/ActivityComponent.h"
#include "framework/core/ComponentSingleton.h"
#include "framework/core/DataNodeComponent.h"
#include "framework/core/InputComponent.h"
#include "framework/core/states/FsmComponent.h"
#include "framework/core/states/ProcedureComponent.h"
#include "framework/events/EventComponent.h"
#include "framework/steps/ProcessComponent.h"
#include "framework/steps/TaskComponent.h"
#include "framework/steps/TaskTargets.h"
#include "tests/harness/ExpectedErrors.h"

namespace {
// Adds nothing to EventComponent, so just the exact class can tell the two apart in a lookup.
struct OtherEvents : EventComponent {};
struct MailBox : ComponentSingleton<MailBox> {};

// Covers the whole screen and counts its clicks.
struct Bell : Graphic, ISimpleClick {
    bool Covers(Vector2) const override { return true; }
    void Draw(Painter&, const PaintState&) override {}
    void OnClickComplete() override { ++rung; }
    int rung = 0;
};

struct Entrance : FsmState {
    void OnEnter(Fsm&) override { entered = Clock::FrameNumber(); }
    // Static, because the procedure component owns the instance and the test has to read the frame
    // after the fact.
    static inline std::int64_t entered = -1;
};

struct Game : testing::Test {
    std::shared_ptr<HandClock> time =
        std::make_shared<HandClock>(DateTime::Of(2025, 6, 15, 12, 0, 0, DateKind::Utc));
    std::unique_ptr<Engine> engine;

    Game() {
        EngineSettings settings;
        settings.display = Display::None;
        settings.time = time;
        engine = std::make_unique<Engine>(settings);
    }
    void Build() {
        GameManager::Build({&KindOf<FsmComponent>(), &KindOf<EventComponent>(),
                            &KindOf<TaskComponent>(), &KindOf<ProcessComponent>(),
                            &KindOf<ProcedureComponent>(), &KindOf<ActivityComponent>()});
    }
    void Frame(double seconds = 0.1) {
        // The clock must move before the frame runs, or the frame would see no time pass and the
        // 0.05 second task would not come due.
        time->Advance(seconds);
        engine->Frame();
    }
};

TEST_F(Game, ReachesItsComponentsAndTicksTheirModules) {
    Build();
    std::string log;
    GameManager::Task->AddDelayTriggerTask(
        0.05f, Always([&] {
            log += "task ";
            GameManager::Event->Fire(CommonEventType::EnterGuide);
        }));
    GameManager::Event->Subscribe<CommonEventArgs>(Always([&] { log += "event "; }));
    Frame();
    EXPECT_EQ(log, "task ");  // events were delivered before
    // The event fired by the task stays queued through the paused frame and is delivered in the
    // next running one.
    GameManager::IsPause = true;
    Frame();
    EXPECT_EQ(log, "task ");
    GameManager::IsPause = false;
    Frame();
    EXPECT_EQ(log, "task event ");
    EXPECT_FALSE(GameManager::Ads);
}

TEST_F(Game, FindsComponentsByExactClassAndByName) {
    ExpectError("GameManagerComponent type 'EventComponent' is already");
    Build();
    // A second component of the same class is refused with the expected error, and the first stays
    // registered.
    SceneObject::Create("second").Add<EventComponent>();
    EXPECT_EQ(GameManager::GetGameComponent("EventComponent"), GameManager::Event.Get());
    EXPECT_EQ(GameManager::GetGameComponent<OtherEvents>(), nullptr);
    auto& derived = SceneObject::Create("derived").Add<OtherEvents>();
    EXPECT_EQ(GameManager::GetGameComponent<OtherEvents>(), &derived);
    EXPECT_NE(GameManager::Event.Get(), &derived);
    // The object itself lives on, but lookups by name no longer find it.
    GameManager::UnregisterComponent(&derived);
    EXPECT_EQ(GameManager::GetGameComponent("OtherEvents"), nullptr);
}

TEST_F(Game, DataNodeIsFoundByEachSeparator) {
    Build();
    auto& nodes = SceneObject::Create("nodes").Add<DataNodeComponent>();
    nodes.SetData("shop.door/isOpen", true);
    // Dot, slash and backslash part a path alike, so the mixed spellings name the same node.
    EXPECT_TRUE(nodes.GetData("shop/door\\isOpen").Or(false));
    EXPECT_TRUE(nodes.GetData("shop.door").Empty());
}

TEST_F(Game, TellsOfLowMemoryOnceAMinute) {
    Build();
    std::vector<int> told;
    GameManager::LowMemoryReported.Add(Always([&] { told.push_back(int(Clock::RealTime())); }));
    // The warnings come at 10, 50 and 71 seconds. The one at 50 is 40 seconds after the first
    // report and is swallowed, while the one at 71 is 61 seconds after it and is told.
    for (int wait : {10, 40, 21}) {
        time->Advance(wait);
        App::lowMemory();
    }
    EXPECT_EQ(told, (std::vector{10, 71}));
}

TEST_F(Game, EntersTheFirstProcedureAtTheEndOfTheFirstFrame) {
    // Must be set before Build, as the component asks this function for its procedures. It is
    // cleared below so that later tests do not inherit them.
    ProcedureComponent::MakeProcedures = [] {
        Fsm::States procedures;
        procedures.push_back(std::make_unique<Entrance>());
        return procedures;
    };
    Build();
    // Between Build and the end of the first frame there is no current procedure, and asking for
    // one throws.
    EXPECT_THROW(GameManager::Procedure->CurrentProcedure(), std::runtime_error);
    Frame();
    ProcedureComponent::MakeProcedures = nullptr;
    EXPECT_EQ(Entrance::entered, Clock::FrameNumber());
    EXPECT_TRUE(GameManager::Procedure->GetProcedure<Entrance>());
}

TEST_F(Game, EventTickersRunOnWhileTheFrameLoopIsPaused) {
    ExpectError("event ticker: broken event");
    // Static, so that the ticker below can count without capturing anything.
    static int ticks;
    ticks = 0;
    // The first ticker throws on purpose. The second must still run in the same frame, paused or
    // not.
    ActivityComponent::Tickers = {[](float) { throw std::runtime_error("broken event"); },
                                  [](float) { ++ticks; }};
    Build();
    GameManager::IsPause = true;
    Frame();
    ActivityComponent::Tickers.clear();
    EXPECT_EQ(ticks, 1);
}

TEST_F(Game, AShortPressIsAClickAndALongWayIsNot) {
    GameManager::Build({&KindOf<InputComponent>()});
    auto& bell = SceneObject::Create("bell").Add<Bell>();
    // A way of 50 still counts as a click and 51 does not.
    for (float way : {50.0f, 51.0f}) {
        Input::FeedPress(0, {300, 300});
        Frame();
        Input::FeedMove(0, {300 + way, 300});
        Frame();
        // Back at the start before the release, so what decides is the farthest distance reached
        // and not the one at the end.
        Input::FeedMove(0, {300, 300});
        Frame();
        Input::FeedRelease(0, {300, 300});
        Frame();
        // Both rounds expect 1: the first rings the bell once, and the second must add nothing.
        EXPECT_EQ(bell.rung, 1) << way;
    }
}

struct Goals : TaskManagerBase {
    std::string heard;
    void OnInit() override { heard += "init "; }
    void OnReset() override { heard += "reset "; }
    void ConfirmTargetCollection(const TaskTargetCollection&) override {}
    TaskTarget GetTaskTarget() const override { return TaskTarget::None; }
};

TEST_F(Game, AResetReachesTheManagersOfGoalsAndClearsAllTasks) {
    Build();
    Goals goals;
    std::string told;
    TaskTargets::Instance().AddTaskManager(goals);
    GameManager::Task->OnInit();
    // The repeated call must not initialise the managers again, so "init " is heard once.
    GameManager::Task->OnInit();
    GameManager::Task->AddDelayTriggerTask(0, Always([&] { told += "dropped"; }));
    // With clearTrigger set, a task that is cleared before its time still runs its action, while
    // the one above is dropped silently.
    GameManager::Task->AddDelayTriggerTask(0, Always([&] { told += "last words"; }),
                                           /*clearTrigger=*/true);
    GameManager::Task->OnReset();
    Frame();
    EXPECT_EQ(goals.heard, "init reset ");
    EXPECT_EQ(told, "last words");
}

TEST_F(Game, LeavesNothingBehindForTheNextRun) {
    Build();
    GameManager::IsPause = true;
    MailBox& mail = MailBox::Instance();
    // Instance creates the component on first use and returns the same one afterwards.
    EXPECT_EQ(&mail, &MailBox::Instance());
    // Ending the engine destroys its scene, after which the static handles must read as empty and
    // the pause flag must be back to false.
    engine.reset();
    EXPECT_FALSE(GameManager::Event);
    EXPECT_FALSE(MailBox::Exists());
    EXPECT_FALSE(GameManager::IsPause);
    EXPECT_EQ(GameManager::GetGameComponent("EventComponent"), nullptr);
}
}  // namespace
