/*
 * Plays the same account on two simulated devices and checks that coins earned on the first can be
 * taken over on the second. Play gives a device its own folder, starts a run there, signs in and
 * syncs; copying one file between the folders stands for the network. The sync on the second
 * device finds differing data and asks the player, who has to choose the server's side and then
 * confirm it.
 */
#include <gtest/gtest.h>

#include <filesystem>

#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "player/PlayerDataComponent.h"
#include "player/fronts/CloudSaveFront.h"
#include "services/remote/FirebaseComponent.h"
#include "services/screens/SyncAccountPanels.h"
#include "tests/harness/GameRun.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"

namespace {
namespace fs = std::filesystem;

// With the services as players have them. The folder of a device holds its save and, since the
// cloud of this machine is a file, the cloud.
struct Devices : testing::Test {
    fs::path folder;
    Devices() {
        // mkdtemp writes the final name over the six X, so it needs a writable array and not a
        // literal.
        char name[] = "/tmp/devices-XXXXXX";
        folder = mkdtemp(name);
    }
    ~Devices() override { fs::remove_all(folder); }

    std::unique_ptr<GameRun> Play(const char* device) {
        fs::create_directories(folder / device);
        GameRun::Settings with;
        with.script = nullptr;
        with.data = folder / device;
        auto game = std::make_unique<GameRun>(with);
        GameManager::Firebase->InitFirebaseApp();
        GameManager::PlayerData->Init();
        game->Pass(0.5);
        GameManager::Firebase->Signin(LoginType::Google, {});
        game->Pass(0.5);
        Scene::Find("Continue as Murmel")->Find<Button>()->Press();
        game->Pass(0.5);
        CloudSaveFront::Get().SyncWithPlayer({});
        game->Pass(1.5);
        return game;
    }
};

TEST_F(Devices, ASaveIsCarriedFromOneToTheOther) {
    auto game = Play("old");
    GameManager::PlayerData->AddCoin(1234);
    const int coins = GameManager::PlayerData->GetCoinNum();
    CloudSaveFront::Get().SyncWithPlayer({});
    game->Pass(1.5);
    // Ends the first run before its file is copied. With `game = Play("new")` alone, the old run
    // would be destroyed only after the new one was built.
    game = nullptr;
    fs::create_directories(folder / "new");
    fs::copy(folder / "old" / "services.sqlite", folder / "new" / "services.sqlite");

    game = Play("new");
    EXPECT_NE(GameManager::PlayerData->GetCoinNum(), coins);
    auto* panel = GameManager::UI->GetUIForm<SyncAccountDataPanel>();
    ASSERT_TRUE(panel);
    panel->serverDataItem->useThisDataButton->Press();
    game->Pass(4);
    GameManager::UI->GetUIForm<SyncAccountConfirmPanel>()->dataItem->useThisDataButton->Press();
    game->Pass(1.5);
    EXPECT_EQ(GameManager::PlayerData->GetCoinNum(), coins);
}
}  // namespace
