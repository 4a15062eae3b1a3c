#include <gtest/gtest.h>

#include <filesystem>

#include "engine/assets/Assets.h"
#include "engine/frame/Answers.h"
#include "engine/frame/Clock.h"
#include "player/behaviour/taskpass/DTTaskPassPeriod.h"
#include "tables/DataTableManager.h"
#include "tools/content/Compiler.h"
#include "tools/content/tables/TableStep.h"

// The game does not reach the map before each of its tables has a record.
TEST(GameTables, TheProjectsSheetsAreSoundAndTheGameReadsThemAll) {
    char name[] = "/tmp/tables-XXXXXX";
    const std::filesystem::path folder = mkdtemp(name);
    content::Report report;
    content::Compiler compiler("content", folder, false, report);
    content::CompileTables(compiler);
    EXPECT_EQ(report.Errors(), 0);

    Clock::Start(std::make_shared<HandClock>(DateTime::Of(2026, 1, 1)));
    Assets::Open(folder, "");
    DataTableManager manager;
    const auto ignore = Always([] {});
    for (auto& kind : AllTables())
        manager.CreateDataTable(kind).ReadData(kind.name, ignore, ignore);
    for (int frame = 0; frame < 3; ++frame) {
        Clock::BeginFrame();
        Answers::Deliver();
    }
    for (auto& kind : AllTables())
        EXPECT_NE(manager.GetDataTable(kind)->Record(), nullptr) << kind.name;
    // A first task pass that no period covers belongs to this one, and would have no quests
    // without.
    EXPECT_NE(manager.GetDataTable<DTTaskPassPeriod>()->Data()->GetTaskPassPeriodData(0), nullptr);

    Assets::Close();
    Answers::Stop();
    std::filesystem::remove_all(folder);
}
