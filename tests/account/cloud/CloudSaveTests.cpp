/*
 * Runs the game against scripted services and follows a save between the device and the cloud. The
 * fixture starts a run and signs in; its helpers upload and sync as this device, write documents
 * as another one would, and answer the question which save to keep. The tests then shift time,
 * damage the store or hold answers back, and judge by the coins in the cloud, the number of writes
 * and whether the player is asked. Derived fixtures restart with a damaged store or begin on the
 * map.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "account/ForceUpdatePanel.h"
#include "account/SyncAccountScreens.h"
#include "account/cloud/CloudDocument.h"
#include "account/cloud/FirebaseServiceUtil.h"
#include "engine/frame/Device.h"
#include "engine/services/Services.h"
#include "engine/services/SignIn.h"
#include "engine/services/Stores.h"
#include "framework/core/TimeUtil.h"
#include "framework/steps/ProcessComponent.h"
#include "framework/util/AES.h"
#include "player/PlayerDataComponent.h"
#include "player/saves/SaveDataUtil.h"
#include "services/account/PlayerLoginModel.h"
#include "services/remote/FirebaseComponent.h"
#include "tables/GameConfig.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/harness/GameRun.h"
#include "tests/harness/ScriptedServices.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"

namespace {
struct CloudSaveTest : testing::Test {
    GameRun::Settings with;
    // Refers into `with`, which therefore has to be declared first.
    ServiceScript& script = *with.script;
    std::unique_ptr<GameRun> game;
    Living hearer;

    explicit CloudSaveTest(GameRun::Begin begin = GameRun::Begin::Screens) {
        with.begin = begin;
        if (begin == GameRun::Begin::Map) with.assets = Device::AssetFolder();
        game = std::make_unique<GameRun>(with);
        // The app and the player's data have to be ready before the sign-in, and the passing time
        // lets the answers arrive.
        GameManager::Firebase->InitFirebaseApp();
        GameManager::PlayerData->Init();
        game->Pass(0.2);
        GameManager::Firebase->Signin(LoginType::Google, {});
        game->Pass(0.2);
        EXPECT_TRUE(Cloud().IsSignedIn());
    }
    static FirebaseServiceUtil& Cloud() { return FirebaseServiceUtil::Instance(); }
    static PlayerDataComponent& Player() { return *GameManager::PlayerData; }
    static std::int64_t Stamp() { return PlayerLoginModel::Instance().GetLastSaveDataTime(); }

    Json::Object Document() {
        // Stays empty when there is no document, which some tests use to see that it was deleted.
        Json::Object found;
        Services::Get().documents->Read(
            "AllUsers/player",
            On(&hearer, [&](const ServiceAnswer&, const std::optional<Json::Object>& document) {
                if (document) found = *document;
            }));
        game->Pass(0.1);
        return found;
    }
    int CloudCoins() { return CloudDocument::ReadSummary(Document()).coinNum; }
    void WriteDocument(Json::Object document) {
        // Goes through the scripted store, so it counts as a "documents.Write" and is held or
        // delayed like the game's own writes.
        Services::Get().documents->Write("AllUsers/player", std::move(document), {});
        game->Pass(0.1);
    }
    // As another device would: a save with so many more coins, which this one does not keep.
    void AnotherDeviceUploads(int coins) {
        // The document is made from the player's present state, so the coins are there just while
        // it is made. With 700, the cloud holds 700 more than the device, whose number is the same
        // as before. The stamp lies 5000 seconds ahead, which makes the save look newer.
        Player().AddCoin(coins);
        WriteDocument(CloudDocument::Make(TimeUtil::GetRecentTimeStampInSeconds() + 5000));
        Player().UseCoin(coins);
    }
    bool Upload() {
        // Stays false as well when no answer comes within the tenth of a second.
        bool success = false;
        Cloud().SaveToServiceInOneDoc(On(&hearer, [&](bool worked) { success = worked; }));
        game->Pass(0.1);
        return success;
    }
    void Sync() {
        Cloud().SyncWithPlayer({});
        // Long enough for the answer and for the panel that may follow it.
        game->Pass(1.5);
    }
    static bool IsAsked() { return GameManager::UI->IsShown<SyncAccountDataPanel>(); }
    void Choose(const Ref<SyncAccountDataItem>& save) {
        save->useThisDataButton->Press();
        // The button that confirms is covered at first; 4.5 seconds outlast that.
        game->Pass(4.5);
        auto* question = GameManager::UI->GetUIForm<SyncAccountConfirmPanel>();
        // A failed ASSERT leaves this helper but not the test that called it.
        ASSERT_TRUE(question);
        question->dataItem->useThisDataButton->Press();
        game->Pass(1.5);
    }
    static SyncAccountDataPanel& Panel() {
        return *GameManager::UI->GetUIForm<SyncAccountDataPanel>();
    }
};

// With no document in the cloud, the first sync uploads without a question. The stamp in the
// document has to equal the one kept on the device; the next sync then carries the five new coins
// over.
TEST_F(CloudSaveTest, TheFirstSyncUploadsAndLaterOnesFollow) {
    Player().AddCoin(30);
    const int coins = Player().GetCoinNum();
    Sync();
    EXPECT_EQ(CloudCoins(), coins);
    EXPECT_EQ(CloudDocument::ReadSummary(Document()).timeStamp, Stamp());
    Player().AddCoin(5);
    Cloud().SyncInBackground();
    game->Pass(0.2);
    EXPECT_EQ(CloudCoins(), coins + 5);
}

TEST_F(CloudSaveTest, AnotherDevicesSaveIsTakenWhole) {
    // A run that begins with the screens has no procedure to start over with, so taking the
    // cloud's save logs this. The tests on the map make the same choice without it.
    ExpectError("chosen save: You must initialize procedure first");
    const int coins = Player().GetCoinNum();
    ASSERT_TRUE(Upload());
    AnotherDeviceUploads(700);
    // Is not part of the cloud's save. It has to vanish, because the save replaces the store and
    // is not merged into it.
    Preferences::SetText("left over", "yes");
    Cloud().SyncInBackground();
    game->Pass(1);
    EXPECT_FALSE(IsAsked()) << "while the player plays";
    // The sync in the background neither asks nor uploads over the other device's save.
    EXPECT_EQ(CloudCoins(), coins + 700);

    Sync();
    ASSERT_TRUE(IsAsked());
    Choose(Panel().serverDataItem);
    EXPECT_EQ(Player().GetCoinNum(), coins + 700);
    EXPECT_FALSE(Preferences::Has("left over"));
    EXPECT_TRUE(Cloud().IsSignedIn()) << "the binding belongs to the device";
    Sync();
    EXPECT_FALSE(IsAsked()) << "it is this device's own now";
}

TEST_F(CloudSaveTest, TheOwnSaveReplacesTheCloudsWhenThePlayerWantsIt) {
    const int coins = Player().GetCoinNum();
    AnotherDeviceUploads(700);
    bool finished = false;
    // Fetching and comparing are two steps; the second reports its end after the player has
    // chosen, not when the question appears.
    Cloud().GetDataFromServerAsync(
        On(&hearer,
           [&] { Cloud().AnalyzeServerSaveData(true, On(&hearer, [&] { finished = true; })); }),
        {});
    game->Pass(1.5);
    ASSERT_TRUE(IsAsked());
    EXPECT_FALSE(finished);
    Choose(Panel().localDataItem);
    EXPECT_TRUE(finished);
    EXPECT_EQ(CloudCoins(), coins);
}

TEST_F(CloudSaveTest, ADamagedDocumentChangesNothing) {
    // Errors expected from the saves below: no text at all, text that is no cipher, a cipher
    // without a save, and a save with a broken record.
    ExpectError("This save cannot be read, nothing was changed: parse");
    ExpectError("save from the cloud: The text is not");
    ExpectError("save from the cloud: the document holds no save");
    ExpectError("save from the cloud: the save is damaged");
    const auto cipher = [](const char* save) {
        return AES::Encrypt(save, GameConfig::EncryptPW());
    };
    Preferences::SetText("kept", "yes");
    const int coins = Player().GetCoinNum();
    for (const Json& save : {Json(), Json(7), Json("no cipher text"), Json(cipher("no save")),
                             Json(cipher(R"({"Player.ItemModelData": "{"})"))}) {
        SCOPED_TRACE(save.Write());
        // The time and the coins are words in place of numbers, and still the question has to come
        // up.
        WriteDocument({{"SaveFile", save}, {"TimeStamp", "yesterday"}, {"CoinNum", "many"}});
        Sync();
        ASSERT_TRUE(IsAsked());
        Choose(Panel().serverDataItem);
        EXPECT_FALSE(IsAsked());
        EXPECT_EQ(Player().GetCoinNum(), coins);
        EXPECT_EQ(Preferences::GetText("kept"), "yes");
        // Index 1 is the TimeStamp. That it still says "yesterday" shows that nothing was uploaded
        // over the document.
        EXPECT_EQ(Document()[1].second.AsText() ? *Document()[1].second.AsText() : "", "yesterday");
    }
}

TEST_F(CloudSaveTest, OneUploadRunsAtATime) {
    int told = 0;
    // Adds 1 for a success and 0 for a failure.
    const auto count = On(&hearer, [&](bool success) { told += success; });
    script.Hold("documents.Write");
    Cloud().SaveToServiceInOneDoc(count);
    Player().AddCoin(50);
    // Comes while the first write is held. This call and the next wait and share one further
    // write, which makes two writes for three calls.
    Cloud().SaveToServiceInOneDoc(count);
    Cloud().SaveToServiceInOneDoc(count);
    game->Pass(2);
    EXPECT_EQ(script.CountOf("documents.Write"), 1);
    script.Release("documents.Write");
    game->Pass(0.2);
    EXPECT_EQ(script.CountOf("documents.Write"), 2);
    // Callers that had to wait are told as well.
    EXPECT_EQ(told, 3);
    // The second write is made from the state after the 50 coins were added, not from that of the
    // first call.
    EXPECT_EQ(CloudCoins(), Player().GetCoinNum());
}

TEST_F(CloudSaveTest, AnUploadUnderWayIsNoConflict) {
    ASSERT_TRUE(Upload());
    game->Pass(5);
    // The write is still on its way when Sync compares, so the cloud holds the older copy. That
    // must not pass for another device's save.
    script.Delay("documents.Write", 10);
    Cloud().SaveToServiceInOneDoc();
    game->Pass(1);
    Sync();
    EXPECT_FALSE(IsAsked());
}

TEST_F(CloudSaveTest, AFailedUploadIsForgotten) {
    ExpectError("SaveToService is Fail: the test wants it");
    ASSERT_TRUE(Upload());
    const std::int64_t stamp = Stamp();
    // Stamps count seconds. Without this pause a new stamp could equal the old one, and the check
    // below would prove nothing.
    game->Pass(5);
    script.Fail("documents.Write");
    EXPECT_FALSE(Upload());
    EXPECT_EQ(Stamp(), stamp);
}

TEST_F(CloudSaveTest, AnUploadThatArrivedAfterAllIsNoOtherDevices) {
    ExpectError("SaveToService is Fail: the answer was lost");
    ASSERT_TRUE(Upload());
    game->Pass(5);
    // The server takes it, and the answer never comes.
    const auto sound = Services::Get().documents;
    // Passes writes on to the real store but turns their answers into failures. Reading and
    // deleting do nothing and never answer.
    struct LosesAnswers : DocumentStore {
        explicit LosesAnswers(std::shared_ptr<DocumentStore> real) : real(std::move(real)) {}
        void Write(const std::string& path, Json::Object fields, Action<ServiceAnswer> answer,
                   const std::optional<Condition>& condition) override {
            const auto lose = [answer] { answer(ServiceAnswer::Failed("the answer was lost")); };
            real->Write(path, std::move(fields), Always(lose), condition);
        }
        void Delete(const std::string&, Action<ServiceAnswer>) override {}
        void Read(const std::string&, Action<ServiceAnswer, std::optional<Json::Object>>) override {
        }
        std::shared_ptr<DocumentStore> real;
    };
    Services::Get().documents = std::make_shared<LosesAnswers>(sound);
    Player().AddCoin(30);
    const int coins = Player().GetCoinNum();
    EXPECT_FALSE(Upload());
    // Has to come before CloudCoins, which reads through the same service and would get no answer.
    Services::Get().documents = sound;
    EXPECT_EQ(CloudCoins(), coins);

    // After a restart the game can recognise its own upload just by what it had stored, not by
    // what it remembered.
    game->Restart();
    GameManager::Firebase->InitFirebaseApp();
    GameManager::PlayerData->Init();
    GameManager::Firebase->Signin(LoginType::Google, {});
    game->Pass(0.2);
    Player().AddCoin(5);
    Sync();
    EXPECT_FALSE(IsAsked());
    // The five coins go up without a question, so the document counts as this device's own
    // although its upload was reported as failed.
    EXPECT_EQ(CloudCoins(), coins + 5);
}

TEST_F(CloudSaveTest, ACopyThatTheServerLostIsUploadedAgain) {
    ASSERT_TRUE(Upload());
    Cloud().DeleteCopy({});
    game->Pass(0.1);
    ASSERT_TRUE(Document().empty());
    // Nothing has changed on the device since the upload; the missing document alone is reason
    // enough to send it again.
    Cloud().SyncInBackground();
    game->Pass(0.2);
    EXPECT_EQ(CloudCoins(), Player().GetCoinNum());
}

TEST_F(CloudSaveTest, ANightsSleepIsFollowedByOneSync) {
    ASSERT_TRUE(Upload());
    // Counted beforehand, because signing in and the first upload may have used the services
    // already.
    const int reads = script.CountOf("documents.Read"), writes = script.CountOf("documents.Write");
    // Ten hours must not pile up syncs that then run one after the other on waking.
    game->Sleep(10 * 3600);
    game->Pass(5);
    EXPECT_EQ(script.CountOf("documents.Read"), reads + 1);
    EXPECT_EQ(script.CountOf("documents.Write"), writes + 1) << "as the device fell asleep";
}

TEST_F(CloudSaveTest, WhoPutsTheGameAsideFindsItAllOnAnotherDevice) {
    Sync();
    Player().AddCoin(30);
    // Even a second in the background is preceded by an upload.
    game->Sleep(1);
    EXPECT_EQ(CloudCoins(), Player().GetCoinNum());
    game->Pass(5);
    Player().AddCoin(5);
    const int writes = script.CountOf("documents.Write");
    game->Leave();
    // Leaving the game for good uploads too, with exactly one write.
    EXPECT_EQ(script.CountOf("documents.Write"), writes + 1);
}

TEST_F(CloudSaveTest, LeavingReplacesNoSaveOfAnotherDevice) {
    ExpectError("chosen save: You must initialize procedure first");
    Sync();
    AnotherDeviceUploads(700);
    const int coins = CloudCoins();
    // The second visit shows that a refused upload is not repeated each time the game is put
    // aside.
    for (int visit = 0; visit < 2; ++visit) {
        game->Sleep(60);
        game->Pass(1);
        EXPECT_EQ(CloudCoins(), coins);
    }
    // The three are the first sync, the other device's save and the one refused attempt.
    EXPECT_EQ(script.CountOf("documents.Write"), 3) << "refused once, and then not tried again";
    Sync();
    ASSERT_TRUE(IsAsked());
    Choose(Panel().serverDataItem);
    EXPECT_EQ(Player().GetCoinNum(), coins);
}

struct DamagedStore : CloudSaveTest {
    // The next run finds the store as `damage` leaves it, and the cloud as it was.
    void Damage(void (*damage)()) {
        // Read before the damage and written back at the end, so that whatever the restart itself
        // sends cannot change the outcome.
        const Json::Object document = Document();
        damage();
        game->Restart();
        GameManager::Firebase->InitFirebaseApp();
        GameManager::PlayerData->Init();
        GameManager::Firebase->Signin(LoginType::Google, {});
        game->Pass(0.2);
        WriteDocument(document);
    }
};

TEST_F(DamagedStore, DoesNotOverwriteWhatTheCloudStillHolds) {
    ExpectError("MP.ItemModelData cannot be read and is kept aside");
    ExpectError("chosen save: You must initialize procedure first");
    Player().SetExp(500);
    Player().AddCoin(70);
    const int coins = Player().GetCoinNum();
    // One record is missing, the other unreadable; the second alone is logged. The plus turns each
    // lambda into a plain function pointer, since a list needs elements of one type.
    for (auto damage : {+[] { Preferences::Delete("MP.PlayerLevelModelData"); },
                        +[] { Preferences::SetText("MP.ItemModelData", "no record"); }}) {
        Sync();
        // Also closes the circle for the second round: the save taken in the first counts as this
        // device's own.
        ASSERT_FALSE(IsAsked());
        Damage(damage);
        // Makes sure that the damage really shows, or the rest would pass without testing
        // anything.
        ASSERT_TRUE(Player().GetExp() < 500 || Player().GetCoinNum() < coins);
        // Runs before the question, so that an upload of the poorer state would be noticed: the
        // choice below would then not bring the 500 and the coins back.
        Cloud().SyncInBackground();
        game->Pass(0.2);
        Sync();
        ASSERT_TRUE(IsAsked());
        Choose(Panel().serverDataItem);
        EXPECT_EQ(Player().GetExp(), 500);
        EXPECT_EQ(Player().GetCoinNum(), coins);
    }
}

TEST_F(DamagedStore, UploadsNothingAsItIsPutAside) {
    ExpectError("MP.ItemModelData cannot be read and is kept aside");
    Player().AddCoin(70);
    const int coins = Player().GetCoinNum();
    Sync();
    Damage([] { Preferences::SetText("MP.ItemModelData", "no record"); });
    Cloud().SyncInBackground();
    game->Pass(0.2);
    // Putting the game aside normally uploads. With a damaged store it must not, or the 70 coins
    // would be lost in the cloud as well.
    game->Sleep(1);
    EXPECT_EQ(CloudCoins(), coins);
}

TEST_F(DamagedStore, IsAskedAboutOnce) {
    ExpectError("MP.ItemModelData cannot be read and is kept aside");
    ASSERT_TRUE(Upload());
    Damage([] { Preferences::SetText("MP.ItemModelData", "no record"); });
    Sync();
    ASSERT_TRUE(IsAsked());
    // Keeping the own save settles the matter: it is uploaded, and the next sync finds nothing to
    // ask.
    Choose(Panel().localDataItem);
    Sync();
    EXPECT_FALSE(IsAsked());
}

TEST_F(CloudSaveTest, ANewerGamesSaveWantsAnUpdate) {
    auto document = CloudDocument::Make(5);
    // The last field holds the version of the game. The stamp of 5 is very old, so the version
    // alone has to bring up the update.
    document.back().second = "99.0.0";
    WriteDocument(document);
    Sync();
    EXPECT_TRUE(GameManager::UI->IsShown<ForceUpdatePanel>());
    EXPECT_FALSE(IsAsked());
}

TEST_F(CloudSaveTest, AForcedUpdateHoldsBackTheStepsAfterIt) {
    auto document = CloudDocument::Make(5);
    document.back().second = "99.0.0";
    WriteDocument(document);
    bool offered = false;
    GameManager::Process->Register(
        ProcessType::SyncData, 2, On(&hearer, [] {
            Cloud().AnalyzeServerSaveData(
                true, GameManager::Process->Lease(ProcessType::SyncData).WhenHidden());
        }));
    // Registered with 1 against 2, so it comes after the sync and has to wait for its end.
    GameManager::Process->Register(ProcessType::CheckWelcomePackFirstTime, 1,
                                   On(&hearer, [&] { offered = true; }));
    Cloud().GetDataFromServerAsync(On(&hearer, [] { GameManager::Process->ExecuteProcess(); }), {});
    game->Pass(1.5);
    ASSERT_TRUE(GameManager::UI->IsShown<ForceUpdatePanel>());
    EXPECT_FALSE(offered);
    GameManager::UI->HideUIForm<ForceUpdatePanel>();
    game->Pass(0.1);
    EXPECT_TRUE(offered);
}

TEST_F(CloudSaveTest, WithoutAnAccountOrATrustedClockNothingIsSent) {
    ExpectError("DeleteServiceData is Fail: the test wants it");
    ExpectError("The save in the cloud cannot be asked for: the clock is");
    ASSERT_TRUE(Upload());
    const auto answer = [&](auto ask) {
        // Keeps silence apart from a refusal: "nothing" remains if the callback is never called.
        std::string said = "nothing";
        ask(On(&hearer, [&](bool success) { said = success ? "done" : "failed"; }));
        game->Pass(0.2);
        return said;
    };
    const auto remove = [&](Action<bool> tell) { Cloud().DeleteCopy(tell); };
    // An hour's offset makes the clock doubtful. Neither kind of sync may then even read.
    TimeUtil::SetLocalTimeOffset(3600);
    const int reads = script.CountOf("documents.Read");
    Sync();
    Cloud().SyncInBackground();
    EXPECT_EQ(script.CountOf("documents.Read"), reads);
    TimeUtil::SetLocalTimeOffset(0);

    // A save that names another account.
    PlayerLoginModel::Instance().Data.UserID = "somebody";
    // The account signed in is "player", so a save of "somebody" is neither sent nor allowed to
    // delete the copy.
    EXPECT_FALSE(Upload());
    EXPECT_EQ(answer(remove), "failed");
    PlayerLoginModel::Instance().Data.UserID = "player";
    script.Fail("documents.Delete");
    EXPECT_EQ(answer(remove), "failed");
    script.Succeed("documents.Delete");
    EXPECT_EQ(answer(remove), "done");
    EXPECT_TRUE(Document().empty());
}

// Claims to be signed in with an id that would lead out of its folder in a document path. The
// other calls do nothing.
struct OddAccount : SignInClient {
    void ChooseAccount(Action<ServiceAnswer, std::string>) override {}
    void ForgetChoice() override {}
    void SignIn(const std::string&, Action<ServiceAnswer, Account>) override {}
    std::optional<Account> GetCurrent() const override { return Account{"../player", ""}; }
    void SignOut() override {}
};

TEST_F(CloudSaveTest, AnIdThatIsAPathLeadsNowhere) {
    Services::Get().signIn = std::make_shared<OddAccount>();
    // The login data has to name the same id, or the upload would already fail for want of a
    // matching account.
    PlayerLoginModel::Instance().Data.UserID = "../player";
    ASSERT_TRUE(Cloud().IsSignedIn());
    EXPECT_FALSE(Upload());
    EXPECT_EQ(script.CountOf("documents.Write"), 0);
}

// Begins on the map with the full assets, for tests that need hints, steps or a restart into the
// game.
struct CloudSaveOnMap : CloudSaveTest {
    CloudSaveOnMap() : CloudSaveTest(GameRun::Begin::Map) {}
};

TEST_F(CloudSaveOnMap, ASyncThatFailsSaysSo) {
    ExpectError("GetServiceModel is Fail: the test wants it");
    script.Fail("documents.Read");
    Cloud().SyncWithPlayer({});
    // The hint has to appear within a second; a silent failure would look like a finished sync.
    EXPECT_TRUE(game->Until([] { return GameManager::UI->IsShown("WeakHintMenu"); }, 1));
}

TEST_F(CloudSaveOnMap, ASaveThatComesBetweenComparingAndUploadingIsNotOverwritten) {
    ASSERT_TRUE(Upload());
    game->Pass(5);
    const int coins = Player().GetCoinNum();
    // Holds the own write up for a second after the comparison, which leaves a gap for the other
    // device.
    script.Delay("documents.Write", 1);
    Cloud().SyncInBackground();
    game->Pass(0.5);
    ASSERT_EQ(script.CountOf("documents.Write"), 2) << "compared, and on its way";
    // Affects the writes that follow, so the other device's save lands while the own one is still
    // under way.
    script.Delay("documents.Write", 0);
    AnotherDeviceUploads(700);
    game->Pass(3);
    // The delayed write finds a document other than the one it was compared with and is refused;
    // the player is asked instead.
    EXPECT_EQ(CloudCoins(), coins + 700);
    ASSERT_TRUE(IsAsked());
    Choose(Panel().localDataItem);
    EXPECT_EQ(CloudCoins(), Player().GetCoinNum());
    // No step may stay open after the choice, or the popups behind it would wait forever.
    EXPECT_EQ(GameRun::OpenStep(), "");
}

TEST_F(CloudSaveOnMap, WhoHasPlayedElsewhereMeanwhileIsAskedOnComingBack) {
    ExpectError("SaveToService is Fail: the test wants it");
    ASSERT_TRUE(Upload());
    AnotherDeviceUploads(700);
    script.Fail("documents.Write");  // or the refusal would tell
    // The upload on going to sleep fails by script, so the question has to come from the check on
    // coming back.
    game->Sleep(300);
    script.Succeed("documents.Write");
    game->Pass(3);
    ASSERT_TRUE(IsAsked());
    Choose(Panel().serverDataItem);
}

// Or the save that this device left in the morning would look newer than the afternoon's in the cloud.
TEST_F(CloudSaveOnMap, OnComingBackTheOwnSaveIsAsOldAsTheLastVisit) {
    const auto shownTime = [] { return Panel().localDataItem->timeText->GetText(); };
    const auto expectedTime = [](std::int64_t secondsAgo) {
        const DateTime time = TimeUtil::TimeStampInSecondsToLocalDateTime(
            TimeUtil::GetRecentTimeStampInSeconds() - secondsAgo);
        // The time is compared to the minute, and the space in front makes the hour match as a
        // whole.
        return Format(" {0:D2}:{1:D2}", time.Hour(), time.Minute());
    };
    // Two minutes of play set the start of the run and the last visit apart, which a display in
    // minutes would otherwise not show.
    game->Pass(120);
    AnotherDeviceUploads(700);
    game->Sleep(5 * 3600);
    game->Pass(3);
    ASSERT_TRUE(IsAsked());
    // Five hours asleep and three seconds awake: coming back does not count as having played.
    EXPECT_THAT(shownTime(), testing::EndsWith(expectedTime(5 * 3600 + 3)));
    Panel().closeButton->Press();
    game->Pass(120);
    Sync();
    ASSERT_TRUE(IsAsked());
    EXPECT_THAT(shownTime(), testing::EndsWith(expectedTime(1))) << "played since";
}

TEST_F(CloudSaveOnMap, APopupThatWaitsBehindTheQuestionIsNotSpentOnTheOldGame) {
    AnotherDeviceUploads(700);
    game->Sleep(300);
    game->Pass(3);
    ASSERT_TRUE(IsAsked());
    bool isShown = false;
    // Registered with -1, behind the question. Once the other save is taken the old game ends, and
    // a popup shown in it would be used up for nothing.
    GameManager::Process->Register(ProcessType::DailySignIn, -1,
                                   On(&hearer, [&] { isShown = true; }));
    Choose(Panel().serverDataItem);
    EXPECT_FALSE(isShown);
}

TEST_F(CloudSaveOnMap, WhoClosesTheQuestionIsAskedAgainTheNextDayOrAboutAnotherSave) {
    // Goes away, comes back and closes the question if there is one. The result says whether it
    // was asked, and no step may stay open either way.
    const auto isAskedAfter = [this](double secondsAway) {
        game->Sleep(secondsAway);
        game->Pass(3);
        if (!IsAsked()) return false;
        Panel().closeButton->Press();
        game->Pass(1.5);
        EXPECT_FALSE(IsAsked());
        EXPECT_EQ(GameRun::OpenStep(), "");
        return true;
    };
    AnotherDeviceUploads(700);
    EXPECT_TRUE(isAskedAfter(300));
    // Closing the question holds for two minutes and for an hour. A day of 86,400 seconds brings
    // it back, and another save does so after two minutes.
    EXPECT_FALSE(isAskedAfter(120));
    EXPECT_FALSE(isAskedAfter(3600));
    EXPECT_TRUE(isAskedAfter(86'400));
    EXPECT_FALSE(isAskedAfter(120));
    AnotherDeviceUploads(800);
    EXPECT_TRUE(isAskedAfter(120));
    // Six absences lie behind, and none of them has added a write of this device.
    EXPECT_EQ(script.CountOf("documents.Write"), 2) << "by the other device";
}

TEST_F(CloudSaveOnMap, ATakenSaveBeginsAtTheLaunch) {
    AnotherDeviceUploads(700);
    Sync();
    ASSERT_TRUE(IsAsked());
    Choose(Panel().serverDataItem);
    // Right after the choice the old map must not be in play any more; the new one comes up
    // through the launch.
    EXPECT_FALSE(GameRun::IsOnMap() && GameManager::UI->IsInMapTopPanel());
    EXPECT_TRUE(game->Until([] { return GameRun::IsOnMap(); }, 30));
    game->Pass(2);
    EXPECT_TRUE(GameManager::UI->IsInMapTopPanel());
    EXPECT_FALSE(GameManager::UI->GlobalMaskPanelIsShown());
    EXPECT_FALSE(IsAsked());
    EXPECT_EQ(script.CountOf("documents.Write"), 2) << "the other device's, and the new map's";
}

// The other device goes on while the player still chooses between its last save and the own one.
TEST_F(CloudSaveOnMap, ASaveThatComesWhileThePlayerChoosesIsOfferedOnTheNewMap) {
    const int coins = Player().GetCoinNum();
    AnotherDeviceUploads(700);
    Sync();
    ASSERT_TRUE(IsAsked());
    // Makes the cloud hold 900 more than the device, not 1600, because each call takes its own
    // coins back.
    AnotherDeviceUploads(900);
    // Takes the save that was on offer when the question came up, the one with 700, though the
    // cloud already holds a later one.
    Choose(Panel().serverDataItem);
    ASSERT_TRUE(game->Until([] { return GameRun::IsOnMap() && IsAsked(); }, 30));
    game->Pass(1);
    EXPECT_EQ(Panel().localDataItem->coinNumText->GetText(), std::to_string(coins + 700));
    EXPECT_EQ(Panel().serverDataItem->coinNumText->GetText(), std::to_string(coins + 900));
    // The upload from the new map must not have replaced the later save before the player could
    // choose it.
    EXPECT_EQ(CloudCoins(), coins + 900);
    Choose(Panel().serverDataItem);
    EXPECT_EQ(Player().GetCoinNum(), coins + 900);
}
}  // namespace
