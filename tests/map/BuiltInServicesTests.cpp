// With the services as players have them: test ads, the account sheet, and the cloud in a file.
#include <fstream>

#include "account/AccountScreens.h"
#include "account/DeleteAccountScreens.h"
#include "account/SyncAccountScreens.h"
#include "engine/frame/Engine.h"
#include "engine/scene/Scene.h"
#include "engine/ui/TextField.h"
#include "rewards/popups/MergeNoEnergyMenu.h"
#include "services/account/PlayerLoginModel.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/harness/PostgresServer.h"
#include "tests/map/MapTest.h"
#include "ui/buttons/DelayButton.h"

namespace {
struct BuiltInServices : MapTest {
    BuiltInServices() { with.script = nullptr; }

    // A device is just a data folder: a name used before goes on with its save, a new name starts
    // afresh. Each start is set 0.01 days, or 14.4 minutes, later than the one before and has its
    // own seed.
    void PlayOn(const char* device) {
        with.data = folder / device;
        with.start = with.start.AddDays(0.01);
        ++with.seed;
        Start();
    }
    // Goes from the settings to a finished sign-in and leaves the last panel by its button or by
    // the back key. A failed ASSERT ends only this helper, and the calling test runs on.
    void SignIn(bool leavesByBackKey = false) {
        Tap(OpenSettings().SaveData_Btn);
        Tap(Shown<SignInPanel>().Google_Btn);
        Tap("Continue as Murmel");
        ASSERT_TRUE(game->Until([] { return IsShown<SuccessSaveDataPanel>(); }));
        game->Pass(1);
        if (leavesByBackKey)
            game->Back();
        else
            Tap(Shown<SuccessSaveDataPanel>().Continue_Btn);
        game->Pass(1);
    }
    // Takes the side to keep as a pointer to a member, serverDataItem or localDataItem, and needs
    // the panel with both to be open already.
    void Choose(Ref<SyncAccountDataItem> SyncAccountDataPanel::*save) {
        Tap((Shown<SyncAccountDataPanel>().*save)->useThisDataButton);
        const auto confirm = Shown<SyncAccountConfirmPanel>().dataItem->useThisDataButton;
        // This tap comes too early and must leave the panel open; the same button counts after the
        // wait.
        Tap(confirm);
        ASSERT_TRUE(IsShown<SyncAccountConfirmPanel>()) << "three seconds to think";
        game->Pass(2);
        Tap(confirm);
        game->Pass(8);
        EXPECT_TRUE(GameRun::IsOnMap());
        EXPECT_FALSE(IsShown<SyncAccountDataPanel>());
        EXPECT_FALSE(Screens::IsMasked());
        EXPECT_EQ(GameRun::OpenStep(), "");
    }
    // The old device has a save in the cloud, the new one has just signed in. Answers its coins.
    int MeetOnANewDevice() {
        PlayOn("old");
        // The extra coins tell the two saves apart; with equal amounts no later check could show
        // which one was kept.
        Player().AddCoin(1234);
        const int coins = Player().GetCoinNum();
        SignIn();
        PlayOn("new");
        SignIn();
        EXPECT_NE(Player().GetCoinNum(), coins);
        return coins;
    }
};

TEST_F(BuiltInServices, TheChoiceOfSavesFollowsASignInThatIsLeftByTheBackKey) {
    PlayOn("old");
    SignIn();
    PlayOn("new");
    SignIn(true);
    EXPECT_TRUE(IsShown<SyncAccountDataPanel>());
}

TEST_F(BuiltInServices, ASaveIsCarriedToAnotherStore) {
    const int coins = MeetOnANewDevice();
    Choose(&SyncAccountDataPanel::serverDataItem);
    EXPECT_EQ(Player().GetCoinNum(), coins);
    // A second start shows that the choice was stored and is not asked for again.
    PlayOn("new");
    EXPECT_EQ(Player().GetCoinNum(), coins);
    EXPECT_FALSE(IsShown<SyncAccountDataPanel>());
}

TEST_F(BuiltInServices, ASaveTravelsBetweenTwoDataFoldersThroughAServer) {
    const std::string missing = PostgresServer::Missing();
    if (!missing.empty()) GTEST_SKIP() << missing;
    const PostgresServer server;
    // The temporary stream closes at the end of this statement, so the address is in the file
    // before the first start.
    std::ofstream(folder / "settings.txt") << "database = " << server.Address();
    // The second device gets the settings before the first one has saved anything.
    PlayOn("old");
    const std::filesystem::path settings = folder / "settings.txt", copy = folder / "copy.txt";
    std::filesystem::copy_file(settings, copy);
    const int coins = MeetOnANewDevice();
    // The early copy replaces the settings, and the new device must still be able to read the old
    // one's save with it.
    std::filesystem::rename(copy, settings);
    PlayOn("new");
    Choose(&SyncAccountDataPanel::serverDataItem);
    EXPECT_EQ(Player().GetCoinNum(), coins);
    // Both devices signed in to one account, so they share one document.
    EXPECT_EQ(server.Sql("SELECT count(*) FROM kept.documents"), "1");
}

TEST_F(BuiltInServices, TheOtherDeviceIsAskedAtItsNextStart) {
    const int coins = MeetOnANewDevice();
    Choose(&SyncAccountDataPanel::localDataItem);
    const int newCoins = Player().GetCoinNum();

    PlayOn("old");
    ASSERT_TRUE(IsShown<SyncAccountDataPanel>());
    // Leaving the question open keeps this device's own save, and the next start asks again.
    Back();
    EXPECT_EQ(GameRun::OpenStep(), "");
    EXPECT_EQ(Player().GetCoinNum(), coins);
    PlayOn("old");
    Choose(&SyncAccountDataPanel::serverDataItem);
    EXPECT_EQ(Player().GetCoinNum(), newCoins);
}

TEST_F(BuiltInServices, ASaveUnderOtherSecretsChangesNothing) {
    ExpectError("save from the cloud: The text can not be deciphered");
    PlayOn("old");
    Player().AddCoin(1234);
    SignIn();
    // Without this file the next start has other secrets, so the save in the cloud can not be read
    // there.
    std::filesystem::remove(folder / "settings.txt");
    PlayOn("new");
    SignIn();
    const int coins = Player().GetCoinNum();
    Choose(&SyncAccountDataPanel::serverDataItem);
    EXPECT_EQ(Player().GetCoinNum(), coins);
}

TEST_F(BuiltInServices, ADeletedAccountLeavesNothingBehind) {
    PlayOn("own");
    // Taken before the extra coins, so that it is the amount of a fresh save.
    const int coins = Player().GetCoinNum();
    Player().AddCoin(1234);
    SignIn();
    Tap(Shown<MapSettingMenuPanel>().GoogleSignOut_Btn);
    Tap(Shown<ConnectAccountPanel>().DeleteAccount_Btn);
    Tap(Shown<DeleteAccountPanel>().Continue_Btn);
    Tap(Shown<SureDeleteAccountPanel>().Claim_InputField);
    Input::FeedText("confirm");
    // One frame passes so that the typed word is in the field when Ok is tapped.
    game->Frame();
    Tap(Shown<SureDeleteAccountPanel>().Ok_Btn);
    game->TapOn(Shown<DeleteAccountContinuePanel>().Continue_Btn->GetObject());
    ASSERT_TRUE(game->Until([] { return App::IsQuitting(); }));

    PlayOn("own");
    EXPECT_EQ(Player().GetCoinNum(), coins);
    SignIn();
    // A save left in the cloud would bring up the choice here.
    EXPECT_FALSE(IsShown<SyncAccountDataPanel>());
}

TEST_F(BuiltInServices, ATestAdGivesTheGameBackHoweverItEnds) {
    PlayOn("own");
    game->Pass(12);
    const struct {
        double watched;
        std::string button;  // none: the back key
    } ends[] = {{5, "Close"}, {0, "Close early"}, {0, "Let it fail"}, {0, ""}};
    for (const auto& [watched, button] : ends) {
        SCOPED_TRACE(button);
        // Read anew in each round, since the rounds before have each added 25.
        const int energy = Player().GetEnergy();
        Tap(Screens::Open<MergeNoEnergyMenu>(*game, true).upperWatchAdsButton);
        game->Pass(watched);
        // Nothing is paid while the ad still runs.
        EXPECT_EQ(Player().GetEnergy(), energy);
        if (button.empty()) {
            Back();
        } else {
            Tap(button);
        }
        game->Pass(4);
        EXPECT_EQ(Player().GetEnergy(), energy + 25);
        EXPECT_FALSE(Scene::Find("Sheet"));
        EXPECT_FALSE(IsShown<MergeNoEnergyMenu>());
        EXPECT_FALSE(Screens::IsMasked());
    }
}
}  // namespace
