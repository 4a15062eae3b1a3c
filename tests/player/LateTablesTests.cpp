// The tables of a played game come late, on the first start of a new day.
#include <gtest/gtest.h>

#include "engine/frame/Device.h"
#include "player/behaviour/PlayerBehaviorModel.h"
#include "player/behaviour/taskpass/DTTaskPassQuestsPoolV2.h"
#include "tables/DataTableComponent.h"
#include "tests/harness/BorrowedAssets.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/harness/Visitor.h"

namespace {
// All of them, as when a download went wrong.
void SetTables(const BorrowedAssets& assets, bool areSound) {
    const std::filesystem::path real = Device::AssetFolder(), tables = "MemoryPack";
    // Lists the real folder and not the borrowed one, so the names are the same for damaging and
    // restoring.
    for (const auto& table : std::filesystem::directory_iterator(real / tables)) {
        const auto name = tables / table.path().filename();
        if (areSound)
            assets.Restore(name);
        else
            assets.Replace(name, "damaged");
    }
}

// Plays up to an open task pass, then starts the next day with damaged tables. The day must not
// begin until a retry finds sound ones, or its tasks and shop would be drawn from nothing.
TEST(LateTablesTest, TheDayBeginsOnlyWithTheTables) {
    AllowErrors("Load DataTable");
    AllowErrors("dataTable fail");
    AllowErrors("Deserialize MemoryPack");
    BorrowedAssets assets;
    GameRun::Settings with;
    with.begin = GameRun::Begin::Splash;
    with.assets = assets.folder;
    with.start = DateTime::Of(2026, 12, 25, 12);
    GameRun game(with);
    ASSERT_TRUE(game.Until(&GameRun::IsOnMap, 60));
    Visitor visitor(game);
    visitor.BecomePlayer(34, 88);
    game.WakeAtNextStart(Features::Choice::Everything());
    for (int visit = 0; visit < 2; ++visit) {
        game.Restart();
        ASSERT_TRUE(game.Until(&GameRun::IsOnMap, 60));
        visitor.GoToBoard();
    }
    PlayerTaskPassData& pass = PlayerBehaviorModel::Instance().Data.TaskPassData;
    ASSERT_TRUE(pass.isOpen);
    // The mark of the last day that began properly, against which both later starts are compared.
    const std::int64_t yesterday = pass.refreshTimeStamp;

    SetTables(assets, false);
    game.RestartAfter(86'400);
    // Longer than the 60 seconds that a start with sound tables is given to reach the map.
    game.Pass(70);
    EXPECT_FALSE(GameRun::IsOnMap());
    game.Sleep(30);
    PlayerBehaviorModelData& records = PlayerBehaviorModel::Instance().Data;
    // Neither the failed start nor the sleep may move the day on.
    EXPECT_EQ(records.TaskPassData.refreshTimeStamp, yesterday);

    // The files are sound again before the retry is tapped, so that the retry has something to
    // load.
    SetTables(assets, true);
    ASSERT_TRUE(game.Until([] { return GameManager::UI->IsShown("DownloadFailedPopup"); }, 30));
    game.Pass(1);
    game.TapOn("retryButton");
    ASSERT_TRUE(game.Until(&GameRun::IsOnMap, 60));
    EXPECT_GT(records.TaskPassData.refreshTimeStamp, yesterday);
    // The new day's task list is as long as the pool in the table, so it was filled after the
    // tables came.
    EXPECT_EQ(records.TaskPassData.recentTaskIDList.size(),
              TableOrEmpty<DTTaskPassQuestsPoolV2>().taskPassQuestsPoolV2.size());
    // A zero would be a shop slot left without a prop.
    EXPECT_EQ(std::ranges::count(records.ShopData.area1PropIDArray, 0), 0);
}
}  // namespace
