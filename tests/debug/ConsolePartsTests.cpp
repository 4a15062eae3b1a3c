// The parts of the console that need no running game.
#include <gtest/gtest.h>

#include "debug/frame/DebuggerManager.h"
#include "debug/frame/FpsCounter.h"
#include "debug/tools/DRNGenerator.h"
#include "debug/tools/TimerTestModel.h"
#include "debug/watch/ConsoleWindow.h"
#include "debug/watch/ModelWindow.h"
#include "engine/base/EngineLog.h"
#include "engine/base/Guard.h"
#include "engine/frame/Engine.h"
#include "framework/core/FrameworkError.h"
#include "tests/debug/RecordingPage.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/harness/GameRun.h"

namespace {
using Texts = std::vector<std::string>;

// Each window notes its calls under its own path in one shared list, so a test reads from it both
// what happened and in which order.
struct Registry : testing::Test {
    struct Window : IDebuggerWindow {
        Window(std::string name, Texts& calls) : name(std::move(name)), calls(calls) {}
        void Shutdown() override { calls.push_back("shutdown " + name); }
        void OnEnter() override { calls.push_back("enter " + name); }
        void OnLeave() override { calls.push_back("leave " + name); }
        void OnUpdate(float, float) override { calls.push_back("update " + name); }
        void OnDraw(DebugPage&) override {}
        std::string name;
        Texts& calls;
    };
    Registry() {
        for (const char* path : {"Log", "A/B/C", "A/D"}) Add(path);
    }
    void Add(const std::string& path) {
        manager.RegisterDebuggerWindow(path, std::make_unique<Window>(path, calls));
    }
    // Declared before the manager and so destroyed after it: the manager owns windows that hold a
    // reference to this list and may still write to it while they go.
    Texts calls;
    DebuggerManager manager;
};

TEST_F(Registry, RefusesEmptyAndTakenPathsAndStaysAsItWas) {
    // In turn: no name at all, a name already used by a group, a window's exact path, and a path
    // that would need the window Log to be a group. The list of names further down shows that none
    // of the four left a trace.
    for (const char* path : {"", "A", "A/B/C", "Log/X"})
        EXPECT_THROW(Add(path), FrameworkError) << path;
    // A slash at the end or the start is accepted: the root gains a name "A/" beside the group
    // "A", and an empty name for "/E".
    Add("A/");
    Add("/E");
    EXPECT_EQ(manager.DebuggerWindowRoot().GetDebuggerWindowNames(), (Texts{"Log", "A", "A/", ""}));
}

TEST_F(Registry, OnlyTheSelectedWindowOfAnActiveConsoleHearsTabsAndFrames) {
    manager.Update(1, 1);
    manager.SetActiveWindow(true);
    EXPECT_FALSE(manager.SelectDebuggerWindow("A/Nope"));  // leaves A selected
    manager.Update(1, 1);
    manager.DebuggerWindowRoot().SwitchTo(0);
    EXPECT_FALSE(manager.UnregisterDebuggerWindow("Nope"));
    EXPECT_TRUE(manager.UnregisterDebuggerWindow("A/D"));
    EXPECT_EQ(manager.GetDebuggerWindow("A/D"), nullptr);
    // The first Update has no entry, because the console was not active yet. The failed selection
    // brings neither enter nor leave, and A/D, which was not selected, is shut down without a
    // leave.
    EXPECT_EQ(calls, (Texts{"update A/B/C", "leave A/B/C", "enter Log", "shutdown A/D"}));
}

TEST(ByteLengthText, TakesTheLargestUnitThatFits) {
    // 1,572,864 is 1.5 times 1024 * 1024. The largest value lies just below 8 * 2^60 and rounds up
    // to 8.00, and a negative count stays in bytes.
    const std::pair<std::int64_t, const char*> cases[] = {{-5, "-5 Bytes"},
                                                          {1023, "1023 Bytes"},
                                                          {1024, "1.00 KB"},
                                                          {1'572'864, "1.50 MB"},
                                                          {INT64_MAX, "8.00 EB"}};
    for (const auto& [bytes, text] : cases)
        EXPECT_EQ(ModelWindow::GetByteLengthString(bytes), text);
}

TEST(FrameCounter, AveragesOverItsIntervalAndShowsZeroAfterAStall) {
    FpsCounter counter(0.5f);
    // Frames of 0.04 and 0.01 seconds last 0.025 on average, which is 40 a second. Averaging the
    // two rates, 25 and 100, would give 62.5 and miss the tolerance.
    for (int i = 0; i < 40; ++i) counter.OnUpdate(i % 2 ? 0.01f : 0.04f);
    EXPECT_NEAR(counter.CurrentFps(), 40, 2);
    counter.OnUpdate(1.2f);
    EXPECT_EQ(counter.CurrentFps(), 0);
}

TEST(FrameCounter, WithoutAnIntervalMeasuresEachFrame) {
    GameRun game;
    ExpectError("FpsCounter updateInterval is invalid");
    FpsCounter counter(0);
    counter.OnUpdate(0.1f);
    counter.OnUpdate(0.25f);
    // 1 / 0.25 is 4: the last frame alone counts. Both frames together would give about 5.7.
    EXPECT_FLOAT_EQ(counter.CurrentFps(), 4);
}

TEST(LogWindow, KeepsTheLastHundredLinesAndDropsAFilteredSelection) {
    GameRun game;
    ConsoleWindow log;
    log.Initialize();
    for (int i = 0; i < 150; ++i) EngineLog::Info("line {0}", i);
    ExpectError("out of ink");
    Safely("pen", [] { throw std::runtime_error("out of ink"); });
    EXPECT_EQ(log.Count(LogType::Info), 99);
    EXPECT_EQ(log.Count(LogType::Fatal), 1);

    const auto page = RecordingPage::Press(log, "out of ink");
    EXPECT_TRUE(page.entries.front().ends_with("] line 51"));
    EXPECT_TRUE(page.entries.back().starts_with("pen: out of ink\n\n"));
    log.Filters[static_cast<int>(LogType::Fatal)] = false;
    EXPECT_TRUE(RecordingPage::Of(log).entries.back().ends_with("] line 149"));
}

TEST(ModelText, IsCutAtLineBreaksAndNeverInsideALetter) {
    const std::string line = std::string(2999, 'a') + '\n';
    EXPECT_EQ(ModelWindow::CutIntoBlocks(line + line + "b"), (Texts{line, line + "b"}));
    // A block holds up to 4096 bytes, and "ü" takes two in UTF-8. After 4095 bytes an "a" still
    // fits, but "ü" would end at 4097 and moves whole into the next block.
    const std::string almostFull(4095, 'a');
    EXPECT_EQ(ModelWindow::CutIntoBlocks(almostFull + "aü"), (Texts{almostFull + "a", "ü"}));
    EXPECT_EQ(ModelWindow::CutIntoBlocks(almostFull + "ü"), (Texts{almostFull, "ü"}));
}

TEST(TimerLog, NotesStallsAndFocusOnlyWhileActiveAndNotFull) {
    GameRun::Settings with;
    with.features = {.names = {"Console"}};
    GameRun game(with);
    TimerTestModel& model = TimerTestModel::Instance();
    const std::string& log = model.Data.log;
    game.Frame(2);
    model.Activate();
    game.Frame(0.99);
    EXPECT_EQ(log, "");
    game.Frame(1.5);
    App::focused(false);
    EXPECT_NE(log.find("  Big Delta Time : 1.5 --unscaledTime : "), std::string::npos) << log;
    EXPECT_NE(log.find("  OnApplicationFocus : false --"), std::string::npos) << log;

    model.Data.log.assign(TimerTestModel::MaxLogLength, '.');
    // A log of exactly the maximum length still takes one entry, which carries it past the limit.
    // The second change of focus then adds nothing, so a single line break is found.
    App::focused(true);
    App::focused(true);
    EXPECT_EQ(std::count(log.begin(), log.end(), '\n'), 1);
}

TEST(OpenEndedDie, CountsASixAsFiveAndRollsAgain) {
    constexpr int Throws = 36'000;
    std::map<int, int> counts;
    for (int i = 0; i < Throws; ++i) ++counts[DRNGenerator::drn()];
    // A 5 comes from one throw in 6, so about 6000 times. A 6 needs a six, counted as 5, and then
    // a one: one in 36, about 1000 times. Both tolerances are about six standard deviations, so
    // chance hardly ever fails the test.
    EXPECT_NEAR(counts[5], Throws / 6, 450);
    EXPECT_NEAR(counts[6], Throws / 36, 200);
}
}  // namespace
