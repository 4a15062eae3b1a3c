/*
 * Lets child processes crash and reads in the parent what the crash reports left in a file.
 */
#include "engine/services/CrashReports.h"

#include <gtest/gtest.h>

#include <csignal>
#include <filesystem>
#include <fstream>
#include <sstream>

#include "engine/services/local/Local.h"

namespace {
// Needs more stack than there is.
int Dive(int depth) {
    // Volatile, so that the compiler can't drop the array that uses up the stack.
    volatile char room[4096];
    room[0] = 1;
    // The condition is not met from 0 upward before the stack is full. Adding after the call keeps
    // it from being turned into a loop.
    return depth < 0 ? 0 : Dive(depth + 1) + room[0];
}

struct CrashReportsTest : testing::Test {
    // The process number keeps test runs side by side from sharing a file.
    const std::string file =
        std::filesystem::temp_directory_path() / ("crashes-" + std::to_string(::getpid()));
    ~CrashReportsTest() override { std::filesystem::remove(file); }
    std::string GetText() const {
        std::ostringstream text;
        text << std::ifstream(file).rdbuf();
        return text.str();
    }
};

TEST_F(CrashReportsTest, ADyingProgramLeavesItsLastWords) {
    EXPECT_EXIT(
        {
            auto reports = Local::MakeCrashReports(file);
            reports->SetKey("VisibleUI", "PiggyBankPopUp");
            reports->Log("opened the bank");
            std::raise(SIGSEGV);
        },
        testing::KilledBySignal(SIGSEGV), "");
    EXPECT_THAT(GetText(), testing::HasSubstr("VisibleUI = PiggyBankPopUp"));
    EXPECT_THAT(GetText(), testing::HasSubstr("> opened the bank"));
}

// With the stack full, a signal handler can run only on a stack of its own.
TEST_F(CrashReportsTest, SoDoesOneWhoseStackIsFull) {
    EXPECT_EXIT(
        {
            auto reports = Local::MakeCrashReports(file);
            reports->Log("went down");
            Dive(0);
        },
        testing::KilledBySignal(SIGSEGV), "");
    EXPECT_THAT(GetText(), testing::HasSubstr("> went down"));
}
}  // namespace
