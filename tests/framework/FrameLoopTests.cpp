/*
 * Checks the order in which registered modules are updated and shut down, and how log messages are
 * formatted and raised. Steps append their one-letter name to a shared string, which turns the
 * call order into a word that can be compared.
 */
#include <gtest/gtest.h>

#include "engine/base/EngineLog.h"
#include "framework/core/FrameworkError.h"
#include "framework/core/GameFrameworkEntry.h"
#include "framework/core/Log.h"
#include "tests/harness/ExpectedErrors.h"

namespace {
struct Step : GameFrameworkModule {
    Step(char name, int priority, std::string& log) : name(name), priority(priority), log(log) {
        // The constructor registers and the destructor removes, so the static entry keeps no
        // pointer to a step that has left the stack.
        GameFrameworkEntry::Add(*this);
    }
    ~Step() override { GameFrameworkEntry::Remove(*this); }
    int Priority() const override { return priority; }
    void Update(float, float) override {
        // The name is noted before the throw, so a failing step still appears in the log.
        log += name;
        if (fails) throw std::runtime_error("broken module");
    }
    void Shutdown() override { log += name; }

    char name;
    int priority;
    std::string& log;
    bool fails = false;
};

TEST(FrameLoop, UpdatesByPriorityThenByCreationAndEndsInReverse) {
    ExpectError("Step: broken module");
    std::string log;
    // Priorities 10, 6 and 1 give r, o, f. Then e and t share 0 and keep their order of creation,
    // and p with -2 comes last.
    Step event('e', 0, log), fsm('f', 1, log), procedure('p', -2, log), resource('r', 10, log),
        task('t', 0, log), pool('o', 6, log);
    event.fails = true;  // the rest still run
    GameFrameworkEntry::Update(0, 0);
    EXPECT_EQ(log, "rofetp");
    log.clear();
    GameFrameworkEntry::Shutdown();
    EXPECT_EQ(log, "ptefor");
    GameFrameworkEntry::Update(0, 0);
    EXPECT_EQ(log, "ptefor");
}

TEST(GameLog, IsSilentWithoutAHelperAndRaisesFatalMessages) {
    std::vector<std::string> heard;
    EngineLog::Heard().Clear();
    EngineLog::Heard().Add(Always([&](LogLevel, std::string line) { heard.push_back(line); }));
    Log::SetLogHelper(nullptr);
    Log::Fatal("nobody listens");
    Log::SetLogHelper(std::make_unique<DefaultLogHelper>());
    Log::Warning("{0} not register", "Clock");
    // Without arguments the text is not treated as a format, so the braces survive.
    Log::Error("stands as it is: {0}");
    EXPECT_THROW(Log::Fatal("Event manager is invalid."), FrameworkError);
    EngineLog::Heard().Clear();
    EXPECT_EQ(heard, (std::vector<std::string>{"Clock not register", "stands as it is: {0}"}));
}
}  // namespace
