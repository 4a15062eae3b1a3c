#include "engine/services/CrashReports.h"

#include <gtest/gtest.h>

#include <csignal>
#include <filesystem>
#include <fstream>
#include <sstream>

#include "engine/services/local/Local.h"

namespace {
TEST(CrashReportsTest, ADyingProgramLeavesItsLastWords) {
    const auto file =
        std::filesystem::temp_directory_path() / ("crashes-" + std::to_string(::getpid()));
    EXPECT_EXIT(
        {
            auto reports = Local::MakeCrashReports(file);
            reports->SetKey("VisibleUI", "PiggyBankPopUp");
            reports->Log("opened the bank");
            std::raise(SIGSEGV);
        },
        testing::KilledBySignal(SIGSEGV), "");
    std::ostringstream text;
    text << std::ifstream(file).rdbuf();
    EXPECT_NE(text.str().find("VisibleUI = PiggyBankPopUp"), std::string::npos) << text.str();
    EXPECT_NE(text.str().find("> opened the bank"), std::string::npos);
    std::filesystem::remove(file);
}
}  // namespace
