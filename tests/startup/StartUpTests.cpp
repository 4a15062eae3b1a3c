// Every wait on the way to the map has an end: whatever fails, the map is reached, or a screen says
// what to do and leads on.
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "engine/assets/FileHash.h"
#include "engine/base/EngineLog.h"
#include "engine/data/RecordBinary.h"
#include "engine/frame/Device.h"
#include "engine/services/Services.h"
#include "framework/assets/AssetAddressUtils.h"
#include "framework/assets/downloads/DownloadEvents.h"
#include "framework/core/Singleton.h"
#include "framework/events/EventComponent.h"
#include "framework/util/Settings.h"
#include "gifts/mail/DTMail.h"
#include "merge/board/model/MergeModel.h"
#include "player/PlayerDataComponent.h"
#include "player/fronts/BehaviourRecords.h"
#include "player/fronts/CloudSaveFront.h"
#include "player/fronts/DecorationRecords.h"
#include "services/account/PlayerLoginModel.h"
#include "startup/ProcedureMap.h"
#include "tables/DataTableManager.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/harness/GameRun.h"
#include "tests/harness/Screens.h"
#include "tests/harness/ScriptedServices.h"

namespace {
// Static fields let a test set the answers before the run installs this; the destructor of StartUp
// clears them.
struct TestMap : DecorationRecords, Singleton<TestMap> {
    static inline std::vector<std::string> area, wanted;
    std::vector<std::string> GetAreaAssetNames(int) const override { return area; }
    std::vector<std::string> GetNeedDownloadByMenu() const override { return wanted; }
};
struct TestCloud : CloudSaveFront, Singleton<TestCloud> {
    static inline bool isSilent = false;
    // Holds the answer that the start waits for, so that a test can give it later.
    Action<> waiting;
    void FetchAtStart(Action<> answered) override {
        if (isSilent) {
            waiting = answered;
        } else {
            answered();
        }
    }
};
struct TestRecords : BehaviourRecords, Singleton<TestRecords> {
    static inline int update = 0;
    static inline bool isNew = false, isBroken = false;
    void Refresh() override {
        if (isBroken) throw std::runtime_error("a damaged record");
    }
    int GetForceUpdateState() const override { return update; }
    bool GetEverWatchedIntroMovie() const override { return !isNew; }
    bool GetRemoteAddressableCacheCleaned() const override { return !isNew; }
};

// A game on a small asset folder of its own under /tmp. Files, offers and flags are mostly set
// after construction and before Start, which writes the catalog and begins the run; files written
// later are seen when the game reads them again, for instance on a retry.
struct StartUp {
    std::filesystem::path folder;
    std::shared_ptr<ServiceScript> script = std::make_shared<ServiceScript>();
    // Seen from the assets folder, so ../server is the server folder beside it.
    std::string catalog = "server ../server\n";
    std::unique_ptr<GameRun> game;

    StartUp() {
        // Its assets are tables and layouts alone.
        AllowErrors("the splash lacks");
        AllowErrors("[MergeTask] graph load failed");
        // mkdtemp replaces the six X in place, so the name must be a writable array; each StartUp
        // gets a folder of its own.
        char name[] = "/tmp/start-XXXXXX";
        folder = mkdtemp(name);
        for (const TableKind& kind : AllTables()) WriteTable(kind);
        std::filesystem::create_directories(folder / "assets");
        std::filesystem::copy(Device::AssetFolder() + "/layout", folder / "assets/layout");
        Device::PretendNetwork(true);
    }
    ~StartUp() {
        // The game goes before the folder it reads from. The static flags and the settings would
        // otherwise carry over to the next test in the same process.
        game = nullptr;
        std::filesystem::remove_all(folder);
        Device::StopPretending();
        Settings::Load("");
        TestMap::area = TestMap::wanted = {};
        TestCloud::isSilent = TestRecords::isNew = TestRecords::isBroken = false;
        TestRecords::update = 0;
    }
    void Write(const std::string& name, const std::string& bytes) {
        std::filesystem::create_directories((folder / name).parent_path());
        std::ofstream(folder / name, std::ios::binary) << bytes;
    }
    void WriteTable(const TableKind& kind) {
        const auto record = kind.newRecord();
        Write("assets/MemoryPack/" + kind.name + ".bytes",
              RecordBinary::Write(kind.fields(), record.get()));
    }
    // In the catalog, but its server has nothing yet.
    void Offer(const std::string& name) {
        // The file is written just to take its hash and is then removed. The 4 is the length of
        // the text, so a later Write of the same text to the server folder matches the catalog and
        // lets the download succeed. Has to be called before Start writes the catalog.
        Write("server/" + name, "area");
        catalog += "group " + name + "\nfile " + name + " 4 " +
                   HashOfFile((folder / "server" / name).string()) + "\n";
        std::filesystem::remove(folder / "server" / name);
    }
    void Start() {
        Write("assets/remote.txt", catalog);
        GameRun::Settings with;
        with.begin = GameRun::Begin::Splash;
        with.assets = folder / "assets";
        with.data = folder / "data";
        with.script = script;
        game = std::make_unique<GameRun>(with);
        DecorationRecords::Install<TestMap>();
        CloudSaveFront::Install<TestCloud>();
        BehaviourRecords::Install<TestRecords>();
    }
    bool ReachesMap(double seconds = 60) { return game->Until(&GameRun::IsOnMap, seconds); }
    // An earlier one may just be closing.
    bool IsAsked(const char* popup = "DownloadFailedPopup") {
        const auto isShown = [=] { return GameManager::UI->IsShown(popup); };
        // If the popup is gone after one more second, it was the earlier one closing, and the wait
        // begins again. False means that none came within 60 seconds.
        do {
            if (!game->Until(isShown, 60)) return false;
            game->Pass(1);
        } while (!isShown());
        return true;
    }
};

void ExpectTheMap(StartUp& start) {
    // A failed ASSERT_TRUE ends this helper, not the calling test. The extra second lets the
    // splash close before the check that it is gone.
    ASSERT_TRUE(start.ReachesMap());
    start.game->Pass(1);
    EXPECT_TRUE(GameManager::UI->IsInMapTopPanel());
    EXPECT_TRUE(GameManager::UI->IsShown("MapDecorationBGPanel"));
    EXPECT_FALSE(GameManager::UI->IsShown("SplashLoadingMenuManager"));
    EXPECT_FALSE(Screens::IsMasked());
}

// Each question that the start asks of an outside service.
struct OneService : testing::TestWithParam<std::string> {};

// Each service is tried once answering with an error and once not answering, with a new StartUp
// each time so that neither round inherits files or script. The errors are allowed rather than
// expected, as a given service causes just some of them.
TEST_P(OneService, MayFailOrBeSilent) {
    AllowErrors(">>> consentError: the test wants it");
    AllowErrors(">>> formError: the test wants it");
    AllowErrors("Failed to fetch time from https");
    AllowErrors("InitAds_AppLovin.Init fail! the test wants it");
    AllowErrors("Server Time Not Aquired");
    for (const bool isSilent : {false, true}) {
        SCOPED_TRACE(isSilent ? "silent" : "fails");
        StartUp start;
        // This round gives the time service an address, and the settings have to be loaded before
        // the start asks for it.
        if (GetParam() == "web.Get") {
            start.Write("settings.txt", "TimeService = https://time.example/");
            Settings::Load(start.folder / "settings.txt");
        }
        if (isSilent) {
            start.script->Hold(GetParam());
        } else {
            start.script->Fail(GetParam());
        }
        start.Start();
        ExpectTheMap(start);
        // Guards against a misspelled or dropped question, which could neither fail nor be silent.
        EXPECT_GT(start.script->CountOf(GetParam()), 0) << "the start never asked";
    }
}
INSTANTIATE_TEST_SUITE_P(StartUp, OneService,
                         testing::Values("web.Get", "consent.Update", "consent.ShowForm",
                                         "ads.Start", "backend.Prepare", "remoteConfig.SetDefaults",
                                         "remoteConfig.Fetch", "games.SignIn"));

struct Trouble {
    const char* name;
    void (*make)(StartUp&);
};
struct WithTrouble : testing::TestWithParam<Trouble> {};

TEST_P(WithTrouble, TheMapIsReached) {
    AllowErrors("Create UI form SplashLoadingMenuManager fail.Message");
    AllowErrors("DefaultLanguageData: LanguageSourceData has");
    AllowErrors("cloud save does not end; the start goes on");
    AllowErrors("could not be downloaded at the start");
    StartUp start;
    GetParam().make(start);
    start.Start();
    ExpectTheMap(start);
}

// None is the sound case for comparison. DownloadFails wants one asset whose file the server lacks
// and one that the catalog does not name; NoSplash puts a layout in place that the splash form
// cannot be built from. Each is made before Start, which reads these files.
const Trouble troubles[] = {
    {"None", [](StartUp&) {}},
    {"CloudIsSilent", [](StartUp&) { TestCloud::isSilent = true; }},
    {"NoNetwork", [](StartUp&) { Device::PretendNetwork(false); }},
    {"DownloadFails",
     [](StartUp& start) {
         start.Offer("Area3.bytes");
         TestMap::wanted = {"Area3", "known nowhere"};
     }},
    {"DamagedBackground",
     [](StartUp& start) { start.Write("assets/picture/Murmel-vale.png", "damaged"); }},
    {"DamagedLogo",
     [](StartUp& start) { start.Write("assets/picture/Normal_Logo.png", "damaged"); }},
    {"DamagedTexts",
     [](StartUp& start) { start.Write("assets/DefaultLanguageData.bytes", "damaged"); }},
    {"NoFilm", [](StartUp&) { TestRecords::isNew = true; }},
    {"NoSplash",
     [](StartUp& start) { start.Write("assets/layout/SplashLoadingMenuManager.xml", "<Node/>"); }},
};
// The name becomes part of the test's name, where letters, digits and underscores are allowed.
INSTANTIATE_TEST_SUITE_P(StartUp, WithTrouble, testing::ValuesIn(troubles),
                         [](auto& info) { return info.param.name; });

struct BrokenNotifications : ScriptedNotifications {
    void Start(std::vector<std::string>) override { throw std::runtime_error("no channel"); }
};

TEST(StartUpTest, AClientThatBreaksDownHoldsNobodyUp) {
    ExpectError("start of a condition task: no channel");
    StartUp start;
    start.Start();
    // Replaces the run's client after Start has made the game and before the start gets to it.
    Services::Get().notifications = std::make_shared<BrokenNotifications>();
    ExpectTheMap(start);
}

TEST(StartUpTest, ABrokenRecordCostsNeitherTheNewDayNorTheSave) {
    ExpectError("Player: a damaged record");
    ExpectError("refreshing the player's records: a damaged record");
    StartUp start;
    TestRecords::isBroken = true;
    start.Start();
    ExpectTheMap(start);
    // Set to 1 so that the reset can be seen. 86,400 seconds are one day, and if the throwing
    // Refresh cut the new day short, the count would stay.
    MergeModel::Instance().AddTodayFrozenPropGeneratedNum(1);  // among the last that a day resets
    start.game->Sleep(86'400);
    EXPECT_EQ(MergeModel::Instance().GetTodayFrozenPropGeneratedNum(), 0);
    // The coins have to survive a restart, which shows that the save was still written.
    GameManager::PlayerData->AddCoin(5);
    start.game->Restart();
    EXPECT_EQ(GameManager::PlayerData->GetCoinNum(), 5);
}

TEST(StartUpTest, TimeInTheBackgroundDoesNotCostThePlayerTheCloudSave) {
    StartUp start;
    TestCloud::isSilent = true;
    start.Start();
    TestCloud& cloud = TestCloud::Instance();
    // The request must have gone out first, so that the ten minutes asleep fall within the wait
    // for its answer. They must not count towards the limit after which the start goes on without
    // the cloud.
    ASSERT_TRUE(start.game->Until([&] { return !!cloud.waiting; }));
    start.game->Sleep(600);
    start.game->Pass(5);
    EXPECT_FALSE(GameRun::IsOnMap()) << "the map came without the save";
    // The exchange empties the field before the call, so the answer is given once.
    std::exchange(cloud.waiting, nullptr)();
    ExpectTheMap(start);
}

TEST(StartUpTest, AnotherFeaturesDownloadIsNotTakenForTheAreas) {
    StartUp start;
    start.Offer("Area3.bytes");
    // Offer removed the file again; with it back, the download can succeed.
    start.Write("server/Area3.bytes", "area");
    TestMap::wanted = {"Area3"};
    start.Start();
    ASSERT_TRUE(start.game->Until([&] {
        // Fired at each try, so that the foreign success arrives while the start is waiting for
        // its own asset. Area3 must truly be loadable once the success is counted.
        GameManager::Event->Fire(DownloadSuccessEventArgs{1, "CardFaces", {}});
        return start.game->GetServices().CountOf("DownloadAreaSuccess_GP") > 0;
    }));
    EXPECT_TRUE(AssetAddressUtils::IsReadyToLoad("Area3"));
}

// With the game's own content and services, as a player has them.
TEST(StartUpTest, ASoundStartLogsNoErrorAndNothingOfThePlayer) {
    Living reader;
    std::string log, errors;
    // Listens from before the game exists, so the first lines of the start are caught as well.
    EngineLog::Heard().Add(On(&reader, [&](LogLevel level, const std::string& line) {
        log += line + "\n";
        if (level == LogLevel::Error) errors += line + "\n";
    }));
    GameRun::Settings with;
    with.begin = GameRun::Begin::Map;
    with.assets = Device::AssetFolder();
    with.script = nullptr;
    testing::internal::CaptureStderr();
    GameRun game(with);
    game.Pass(2);
    EXPECT_EQ(testing::internal::GetCapturedStderr(), "") << "the terminal stays empty";
    const std::string name = GameManager::PlayerData->GetPlayerName();
    // The second start loads a player who has a name and an ID already, and its lines are searched
    // too.
    game.Restart();
    game.Pass(2);
    EXPECT_EQ(errors, "");
    // An empty log would let the searches below succeed without showing anything.
    EXPECT_NE(log, "");
    EXPECT_EQ(log.find(name), std::string::npos);
    EXPECT_EQ(log.find(PlayerLoginModel::Instance().GetGUIDShort()), std::string::npos);
}

TEST(StartUpTest, WithoutATableThePlayerCanTryAgain) {
    ExpectError("Deserialize MemoryPack DTMail failed: DTMail has");
    ExpectError("Load DataTable DTMail fail");
    ExpectError("load DTMail dataTable fail");
    StartUp start;
    const std::string table = "assets/MemoryPack/DTMail.bytes";
    start.Write(table, "damaged");
    start.Start();
    ASSERT_TRUE(start.IsAsked());
    start.game->TapOn("closeButton");
    start.game->Pass(1);
    ASSERT_TRUE(start.IsAsked()) << "closing the popup is no way out";
    // The table is mended before the retry, which then reads it afresh.
    start.WriteTable(TableKind::Of<DTMail>());
    start.game->TapOn("retryButton");
    EXPECT_TRUE(start.ReachesMap());
}

TEST(StartUpTest, WithoutOneOfTheMapsFormsThePlayerCanTryAgain) {
    ExpectError("Create UI form MapTopPanelManager fail.Message: it is");
    StartUp start;
    start.Write("assets/layout/MapTopPanelManager.xml", "<Node/>");
    start.Start();
    ASSERT_TRUE(start.IsAsked());
    EXPECT_FALSE(GameRun::IsOnMap());
    start.Write("assets/layout/MapTopPanelManager.xml", "<MapTopPanelManager/>");
    start.game->TapOn("retryButton");
    EXPECT_TRUE(start.ReachesMap());
}

TEST(StartUpTest, TheAreasOwnAssetsAreFetchedWhenThePlayerWantsToTryAgain) {
    ExpectError("CheckSingleCriticalResouce");
    StartUp start;
    // The asset is in the catalog but not on the server. The first retry tries the download and
    // fails, closing asks again, and once the server has the text that matches the hash, the
    // second retry gets through.
    start.Offer("Area1.bytes");
    TestMap::area = {"Area1"};
    start.Start();
    ASSERT_TRUE(start.IsAsked());
    start.game->TapOn("retryButton");
    ASSERT_TRUE(start.IsAsked()) << "the download failed";
    start.game->TapOn("closeButton");
    ASSERT_TRUE(start.IsAsked());
    start.Write("server/Area1.bytes", "area");
    start.game->TapOn("retryButton");
    EXPECT_TRUE(start.ReachesMap());
}

TEST(StartUpTest, ASuggestedUpdateCanBePutOffANeededOneCannot) {
    // State 1 suggests an update and state 2 demands it: the panel holds up both, and the back
    // button releases the first alone.
    for (int state : {1, 2}) {
        StartUp start;
        TestRecords::update = state;
        start.Start();
        ASSERT_TRUE(start.IsAsked("ForceUpdatePanel"));
        EXPECT_FALSE(start.ReachesMap(5));
        start.game->Back();
        EXPECT_EQ(start.ReachesMap(20), state == 1);
    }
}

TEST(StartUpTest, AnotherSaveBringsAnotherMap) {
    StartUp start;
    start.Start();
    ASSERT_TRUE(start.ReachesMap());
    // A Ref turns false once its form is destroyed, which shows that the old form did not survive
    // the way back.
    const Ref<UIForm> before = GameManager::UI->GetUIForm("MapTopPanelManager");
    GameManager::UI->ShowUIForm("GeneralConfirmPopup");
    GameManager::Procedure->GetProcedure<ProcedureMap>()->BackToLaunch();
    // Leaving the map must be seen first, or ReachesMap would be satisfied by the old one.
    ASSERT_TRUE(start.game->Until([] { return !GameRun::IsOnMap(); }));
    EXPECT_TRUE(GameManager::UI->IsShown("SplashLoadingMenuManager"));
    ASSERT_TRUE(start.ReachesMap());
    start.game->Pass(1);
    EXPECT_FALSE(before) << "a screen shows the old state";
    EXPECT_FALSE(GameManager::UI->IsShown("GeneralConfirmPopup"));
    EXPECT_FALSE(GameManager::UI->IsShown("MergeLoadingPanel"));
    EXPECT_EQ(start.game->GetServices().CountOf("PlayerInfo"), 1) << "once a run";
    EXPECT_FALSE(Screens::IsMasked());
}
}  // namespace
