/*
 * Runs whole engine frames without a display or threads and writes down what happens in which
 * order. Callbacks note themselves in shared lists, which are emptied before the part that counts
 * and compared as a whole afterwards.
 */
#include "engine/frame/Engine.h"

#include <gtest/gtest.h>

#include "engine/frame/Answers.h"
#include "engine/frame/Clock.h"
#include "engine/frame/Input.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"

namespace {
struct EngineTest : testing::Test {
    // Declared before the engine, which is built from it.
    std::shared_ptr<HandClock> clock = std::make_shared<HandClock>(DateTime::Of(2026, 5, 1));
    Engine engine{{.display = Display::None, .time = clock, .threads = false}};
    void Frame(double seconds = 0.02) {
        clock->Advance(seconds);
        engine.Frame();
    }
};

std::vector<std::string> order;
void Note(const char* what) {
    order.emplace_back(what);
}

struct Diary : Component {
    void WhenStarted() override { Note("started"); }
    void EachFrame() override { Note(Input::PressBegan() ? "frame hook, pressed" : "frame hook"); }
    void LateInFrame() override { Note("late hook"); }
    Routine Wait() {
        co_await NextFrame();
        Note("routine");
    }
};

TEST_F(EngineTest, AFrameKeepsItsOrder) {
    order.clear();
    App::SetLastWork(Always([] { Note("last work"); }));
    auto& diary = SceneObject::Create("diary").Add<Diary>();
    diary.Start(diary.Wait());
    Frame();
    // The first frame only gets the first diary past its start, so that the next one has an old
    // and a new component side by side.
    order.clear();

    SceneObject::Create("second").Add<Diary>();
    Input::FeedPress(0, {5, 5});
    Answers::Later(Always([] {
        Note("answer");
        // Asked for in the middle of a frame, it still runs at the end of the same one.
        Scene::AtEndOfFrame(Always([] { Note("end of frame"); }));
    }));
    Motion::Number(diary, 0, 1, 1, Always([](float) { Note("tween"); }));
    diary.Start(diary.Wait());
    Frame();
    // "started" appears once, for the new component, while both have their hooks. The press is
    // already visible in the first of them.
    EXPECT_EQ(order, (std::vector<std::string>{
                         "answer", "started", "frame hook, pressed", "frame hook, pressed", "tween",
                         "routine", "late hook", "late hook", "last work", "end of frame"}));
}

TEST_F(EngineTest, PauseAndQuitSaveAtOnce) {
    static std::string told;
    told.clear();
    App::SetLastWork(Always([] { told += 's'; }));
    App::paused.Add(Always([](bool on) { told += on ? 'p' : 'r'; }));
    App::quitting.Add(Always([] { told += 'q'; }));
    App::SetPaused(true);
    App::SetPaused(true);
    App::SetPaused(false);
    // Pausing twice tells once, and the last work follows at once without a frame. Going on does
    // not save.
    EXPECT_EQ(told, "psr");
    App::Quit();
    Frame();
    Frame();
    // The last work runs three times around a single "q", though there are only two frames.
    EXPECT_EQ(told, "psrsqss");
}

TEST(EngineRuns, ASecondRunKnowsNothingOfTheFirst) {
    static int heard;
    heard = 0;
    for (int run = 0; run < 2; ++run) {
        Engine engine({.display = Display::None, .threads = false});
        EXPECT_EQ(Scene::Find("left over"), nullptr);
        EXPECT_FALSE(App::IsQuitting());
        SceneObject::Create("left over");
        App::quitting.Add(Always([] { ++heard; }));
        App::Quit();
        Answers::Later(Always([] { ADD_FAILURE() << "an answer of a run that ended"; }));
    }
    // No frame ran after Quit, and the handlers of the first run must not be left for the second.
    EXPECT_EQ(heard, 0);
}
}  // namespace
