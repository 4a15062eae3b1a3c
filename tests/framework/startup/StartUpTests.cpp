// Every wait on the way to the map has an end: whatever fails, the map is reached, or a screen says
// what to do and leads on.
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "engine/assets/FileHash.h"
#include "engine/data/RecordBinary.h"
#include "engine/frame/Device.h"
#include "framework/core/Singleton.h"
#include "framework/startup/MapProcedures.h"
#include "framework/util/Settings.h"
#include "player/fronts/BehaviourRecords.h"
#include "player/fronts/CloudSaveFront.h"
#include "player/fronts/DecorationRecords.h"
#include "tables/DataTableManager.h"
#include "tests/harness/GameRun.h"
#include "tests/harness/Screens.h"
#include "tests/harness/ScriptedServices.h"

namespace {
// The lists are static so that a test can fill them before Start installs the object. The
// destructor of StartUp empties them again.
struct TestMap : DecorationRecords, Singleton<TestMap> {
    static inline std::vector<std::string> area, wanted;
    std::vector<std::string> GetAreaAssetNames(int) const override { return area; }
    std::vector<std::string> GetNeedDownloadByMenu() const override { return wanted; }
};
struct TestCloud : CloudSaveFront, Singleton<TestCloud> {
    static inline bool isSilent = false;
    Action<> waiting;
    void FetchAtStart(Action<> answered) override {
        // When silent, the callback is kept and not called, so the start waits for an answer that
        // doesn't come. The cast gives both branches the type void.
        isSilent ? void(waiting = answered) : answered();
    }
};
struct TestRecords : BehaviourRecords, Singleton<TestRecords> {
    static inline int update = 0;
    // Sets two answers at once: the film has not been watched and the old cache has not been
    // cleaned.
    static inline bool isNew = false;
    int GetForceUpdateState() const override { return update; }
    bool GetEverWatchedIntroMovie() const override { return !isNew; }
    bool GetRemoteAddressableCacheCleaned() const override { return !isNew; }
};

// One start of the game in a folder of its own. Files, settings and service answers are prepared
// first; Start then writes the catalog and makes the game. Some tests change files later to repair
// what was broken before the player tries again.
struct StartUp {
    std::filesystem::path folder;
    std::shared_ptr<ServiceScript> script = std::make_shared<ServiceScript>();
    std::string catalog = "server ../server\n";
    std::unique_ptr<GameRun> game;

    StartUp() {
        // mkdtemp writes the chosen name over the X's, so this has to be a writable array and not
        // a pointer to a literal.
        char name[] = "/tmp/start-XXXXXX";
        folder = mkdtemp(name);
        // Gives the game a readable file for each table, so that a test can damage a single one
        // and know the cause of what follows.
        for (const TableKind& kind : AllTables()) WriteTable(kind);
        std::filesystem::create_directories(folder / "assets/layout");
        // The path is relative, so the tests have to run from the directory that holds content.
        // Subfolders are flattened, and since copy throws when its target exists, file names have
        // to be unique across them.
        for (auto& file : std::filesystem::recursive_directory_iterator("content/layouts"))
            if (file.is_regular_file())
                std::filesystem::copy(file, folder / "assets/layout" / file.path().filename());
        Device::PretendNetwork(true);
    }
    ~StartUp() {
        // The game ends before its files are removed. What follows resets state that outlives this
        // object and would otherwise carry over into the next test.
        game = nullptr;
        std::filesystem::remove_all(folder);
        Device::StopPretending();
        Settings::Load("");
        TestMap::area = TestMap::wanted = {};
        TestCloud::isSilent = TestRecords::isNew = false;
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
        // The file exists just long enough to be hashed. A test that brings it back has to write
        // the same four bytes, "area", or size and hash no longer fit the catalog.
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
        // A popup that is gone a second later was an old one on its way out, so the wait begins
        // again. The result is true for one that stays, and false if none appears within 60
        // seconds.
        do {
            if (!game->Until(isShown, 60)) return false;
            game->Pass(1);
        } while (!isShown());
        return true;
    }
};

// The name becomes part of the test's name, so it has to be unique and made of letters and digits.
// make is a plain function pointer, so its lambdas can't capture anything.
struct Trouble {
    const char* name;
    void (*make)(StartUp&);
};
struct WithTrouble : testing::TestWithParam<Trouble> {};

TEST_P(WithTrouble, TheMapIsReached) {
    StartUp start;
    // The trouble has to be in place before Start, which writes the catalog and makes the game.
    GetParam().make(start);
    start.Start();
    ASSERT_TRUE(start.ReachesMap());
    start.game->Pass(1);
    EXPECT_TRUE(GameManager::UI->IsInMapTopPanel());
    EXPECT_TRUE(GameManager::UI->IsShown("MapDecorationBGPanel"));
    EXPECT_FALSE(GameManager::UI->IsShown("SplashLoadingMenuManager"));
    EXPECT_FALSE(Screens::IsMasked());
}

// Some services fail and others stay silent; silence is the harder case, because no callback ends
// the wait. A new trouble needs just an entry here.
const Trouble troubles[] = {
    {"None", [](StartUp&) {}},
    {"ServicesFail", [](StartUp& start) { start.script->Fail("backend.Prepare"); }},
    {"ServicesAreSilent", [](StartUp& start) { start.script->Hold("backend.Prepare"); }},
    {"RemoteValuesAreSilent",
     [](StartUp& start) { start.script->Hold("remoteConfig.SetDefaults"); }},
    {"GamesServiceIsSilent", [](StartUp& start) { start.script->Hold("games.SignIn"); }},
    {"TimeServiceIsSilent",
     [](StartUp& start) {
         // Names a time service, so that there is a web request to hold back.
         start.Write("settings.txt", "TimeService = https://time.example/");
         Settings::Load(start.folder / "settings.txt");
         start.script->Hold("web.Get");
     }},
    {"CloudIsSilent", [](StartUp&) { TestCloud::isSilent = true; }},
    {"NoNetwork", [](StartUp&) { Device::PretendNetwork(false); }},
    {"DownloadFails",
     [](StartUp& start) {
         // One wanted file is in the catalog but not on the server, the other is in neither.
         // Downloads wanted by the menu don't hold up the map, unlike the area's own assets
         // further down.
         start.Offer("Area3.bytes");
         TestMap::wanted = {"Area3", "known nowhere"};
     }},
    {"NoFilm", [](StartUp&) { TestRecords::isNew = true; }},
    {"NoSplash",
     [](StartUp& start) { start.Write("assets/layout/SplashLoadingMenuManager.xml", "<Node/>"); }},
};
INSTANTIATE_TEST_SUITE_P(StartUp, WithTrouble, testing::ValuesIn(troubles),
                         [](auto& info) { return info.param.name; });

TEST(StartUpTest, WithoutATableThePlayerCanTryAgain) {
    StartUp start;
    const std::string table = "assets/MemoryPack/DTMail.bytes";
    start.Write(table, "damaged");
    start.Start();
    ASSERT_TRUE(start.IsAsked());
    start.game->TapOn("closeButton");
    start.game->Pass(1);
    // Closing must lead back to the question, since without the table the start can't go on.
    ASSERT_TRUE(start.IsAsked()) << "closing the popup is no way out";
    // Repairs the file while the game runs; the retry has to read it anew to reach the map.
    start.WriteTable(TableKind::Empty("DTMail"));
    start.game->TapOn("retryButton");
    EXPECT_TRUE(start.ReachesMap());
}

TEST(StartUpTest, WithoutOneOfTheMapsFormsThePlayerCanTryAgain) {
    StartUp start;
    // Well-formed, but without the element of the form that the map needs, so the file loads and
    // the form is still missing.
    start.Write("assets/layout/MapTopPanelManager.xml", "<Node/>");
    start.Start();
    ASSERT_TRUE(start.IsAsked());
    EXPECT_FALSE(GameRun::IsOnMap());
    start.Write("assets/layout/MapTopPanelManager.xml", "<MapTopPanelManager/>");
    start.game->TapOn("retryButton");
    EXPECT_TRUE(start.ReachesMap());
}

TEST(StartUpTest, TheAreasOwnAssetsAreFetchedWhenThePlayerWantsToTryAgain) {
    StartUp start;
    start.Offer("Area1.bytes");
    TestMap::area = {"Area1"};
    start.Start();
    ASSERT_TRUE(start.IsAsked());
    // The server still lacks the file, so this attempt fails and asks again, as closing the popup
    // does. The map is reached once the file is there and the player retries.
    start.game->TapOn("retryButton");
    ASSERT_TRUE(start.IsAsked()) << "the download failed";
    start.game->TapOn("closeButton");
    ASSERT_TRUE(start.IsAsked());
    start.Write("server/Area1.bytes", "area");
    start.game->TapOn("retryButton");
    EXPECT_TRUE(start.ReachesMap());
}

TEST(StartUpTest, ASuggestedUpdateCanBePutOffANeededOneCannot) {
    for (int state : {1, 2}) {
        // Made anew for each state. Its destructor sets update back to 0, so the state is assigned
        // after this line.
        StartUp start;
        TestRecords::update = state;
        start.Start();
        ASSERT_TRUE(start.IsAsked("ForceUpdatePanel"));
        // Five seconds without an answer show that the start waits behind the question.
        EXPECT_FALSE(start.ReachesMap(5));
        start.game->Back();
        // Back puts off the suggested update (1) and the map follows; for the needed one (2) the
        // map stays out of reach.
        EXPECT_EQ(start.ReachesMap(20), state == 1);
    }
}

TEST(StartUpTest, AnotherSaveBringsAnotherMap) {
    StartUp start;
    start.Start();
    ASSERT_TRUE(start.ReachesMap());
    // Becomes empty when the form is destroyed, which shows that the second map gets new screens
    // and doesn't reuse those with the old state.
    const Ref<UIForm> before = GameManager::UI->GetUIForm("MapTopPanelManager");
    // Left open on purpose: a popup from before the return must not appear over the new map.
    GameManager::UI->ShowUIForm("GeneralConfirmPopup");
    GameManager::Procedure->GetProcedure<ProcedureMap>()->BackToLaunch();
    ASSERT_TRUE(start.game->Until([] { return !GameRun::IsOnMap(); }));
    EXPECT_TRUE(GameManager::UI->IsShown("SplashLoadingMenuManager"));
    ASSERT_TRUE(start.ReachesMap());
    start.game->Pass(1);
    EXPECT_FALSE(before) << "a screen shows the old state";
    EXPECT_FALSE(GameManager::UI->IsShown("GeneralConfirmPopup"));
    EXPECT_FALSE(GameManager::UI->IsShown("MergeLoadingPanel"));
    // The way to the map was taken twice, but this call belongs to the run and is not repeated.
    EXPECT_EQ(start.game->GetServices().CountOf("PlayerInfo"), 1) << "once a run";
    EXPECT_FALSE(Screens::IsMasked());
}
}  // namespace
