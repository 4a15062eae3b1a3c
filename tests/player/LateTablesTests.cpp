// The tables of a played game come late, on the first start of a new day.
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "engine/frame/Device.h"
#include "player/behaviour/PlayerBehaviorModel.h"
#include "player/behaviour/taskpass/DTTaskPassQuestsPoolV2.h"
#include "tables/DataTableComponent.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/harness/Visitor.h"

namespace {
namespace fs = std::filesystem;

// The real assets, whose tables can be damaged.
struct BorrowedAssets {
    const fs::path tables = fs::absolute(Device::AssetFolder()) / "MemoryPack";
    fs::path folder;

    BorrowedAssets() {
        char name[] = "/tmp/assets-XXXXXX";
        folder = mkdtemp(name);
        const fs::path real = tables.parent_path();
        for (auto& entry : fs::recursive_directory_iterator(real)) {
            const fs::path borrowed = folder / entry.path().lexically_relative(real);
            if (entry.is_directory()) {
                fs::create_directory(borrowed);
            } else {
                fs::create_symlink(entry.path(), borrowed);
            }
        }
    }
    ~BorrowedAssets() { fs::remove_all(folder); }

    void SetTables(bool areSound) const {
        for (auto& table : fs::directory_iterator(tables)) {
            const fs::path borrowed = folder / "MemoryPack" / table.path().filename();
            fs::remove(borrowed);
            if (areSound) {
                fs::create_symlink(table.path(), borrowed);
            } else {
                std::ofstream(borrowed) << "damaged";
            }
        }
    }
};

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
    const std::int64_t yesterday = pass.refreshTimeStamp;

    assets.SetTables(false);
    game.RestartAfter(86'400);
    game.Pass(70);
    EXPECT_FALSE(GameRun::IsOnMap());
    game.Sleep(30);
    PlayerBehaviorModelData& records = PlayerBehaviorModel::Instance().Data;
    EXPECT_EQ(records.TaskPassData.refreshTimeStamp, yesterday);

    assets.SetTables(true);
    ASSERT_TRUE(game.Until([] { return GameManager::UI->IsShown("DownloadFailedPopup"); }, 30));
    game.Pass(1);
    game.TapOn("retryButton");
    ASSERT_TRUE(game.Until(&GameRun::IsOnMap, 60));
    EXPECT_GT(records.TaskPassData.refreshTimeStamp, yesterday);
    EXPECT_EQ(records.TaskPassData.recentTaskIDList.size(),
              TableOrEmpty<DTTaskPassQuestsPoolV2>().taskPassQuestsPoolV2.size());
    EXPECT_EQ(std::ranges::count(records.ShopData.area1PropIDArray, 0), 0);
}
}  // namespace
