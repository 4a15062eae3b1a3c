/*
 * Runs the engine's local services as a game would meet them: a real Engine without display or
 * threads, a clock moved by hand, and a data folder that lasts as long as one test. A test sends a
 * request through Services::Get(), then lets frames pass, because answers arrive in a later frame
 * and not inside the call. Building the engine again over the same folder and clock plays the next
 * run, which shows what was really stored. Tests that damage or replace a store first let go of
 * the engine, change the files, and then start it again.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <sstream>
#include <thread>

#include "engine/frame/App.h"
#include "engine/frame/Clock.h"
#include "engine/frame/Engine.h"
#include "engine/frame/Screen.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "engine/services/Ads.h"
#include "engine/services/Analytics.h"
#include "engine/services/Attribution.h"
#include "engine/services/Notifications.h"
#include "engine/services/Platform.h"
#include "engine/services/RemoteConfig.h"
#include "engine/services/Services.h"
#include "engine/services/SignIn.h"
#include "engine/services/Stores.h"
#include "engine/services/local/LocalDatabase.h"
#include "engine/ui/Button.h"
#include "tests/harness/ExpectedErrors.h"

namespace fs = std::filesystem;

namespace {
// The folder carries the process number, so test processes running side by side don't share files.
// Tests within one process do get the same name, which is why each one removes the folder at its
// end.
struct LocalServicesTest : testing::Test {
    fs::path folder =
        fs::temp_directory_path() / ("murmelvale-services-" + std::to_string(::getpid()));
    std::shared_ptr<HandClock> clock = std::make_shared<HandClock>(DateTime::Of(2026, 5, 1));
    std::unique_ptr<Engine> engine;
    Living asker;

    LocalServicesTest() { Start(); }
    // The engine has to go before the folder does: whatever it still writes while it is torn down
    // would otherwise meet missing files or bring some back.
    ~LocalServicesTest() override {
        engine = nullptr;
        fs::remove_all(folder);
    }
    // Letting go of the old engine is a step of its own, because assigning the result of
    // make_unique would build the new engine while the old one still held the same data folder.
    // The clock is shared between the two, so time goes on across the restart rather than falling
    // back to the first of May.
    void Start() {
        engine = nullptr;
        EngineSettings settings{.display = Display::None, .time = clock, .threads = false};
        settings.dataFolder = folder / "data";
        settings.assetFolder = folder / "assets";
        engine = std::make_unique<Engine>(settings);
    }
    void Serve(const std::string& name, const std::string& text) {
        fs::create_directories(folder / "assets/service");
        // Opening the stream empties an earlier file of that name, and the temporary closes at the
        // end of the statement, so the whole text is on disk when Serve returns.
        std::ofstream(folder / "assets/service" / name) << text;
    }
    // Time moves before the frame runs, so each frame already sees the new time. By default three
    // frames make 0.06 seconds; tests that wait for something longer pass larger steps.
    void Frames(int count, double seconds = 0.02) {
        for (int i = 0; i < count; ++i) {
            clock->Advance(seconds);
            engine->Frame();
        }
    }
    static void Press(const char* button) {
        auto* object = Scene::Find(button);
        // A failed ASSERT leaves only Press, not the test that called it. It is what keeps the
        // next line from following a null object.
        ASSERT_TRUE(object) << button;
        object->Find<Button>()->Press();
    }
    // Waits for the answer of a request.
    template <class Request>
    std::string Ask(Request request) {
        // Stays "none" when no answer comes within the three frames below, so silence can be told
        // from a failure.
        std::string answer = "none";
        request(On(&asker, [&](const ServiceAnswer& result) {
            answer = result.IsDone()                        ? "done"
                     : result.outcome == Outcome::Cancelled ? "cancelled"
                                                            : "failed";
        }));
        // Holds each request made through Ask to the rule that callers may finish their own work
        // before the answer reaches them.
        EXPECT_EQ(answer, "none") << "answered inside the call";
        Frames(3);
        return answer;
    }
    // Gives the value as JSON text. A place in the tree that holds nothing reads as "null", while
    // an empty text means that no answer came within the two frames.
    std::string ReadTree(const std::string& path) {
        std::string text;
        Services::Get().realtime->Read(
            path,
            On(&asker, [&](const ServiceAnswer&, const Json& value) { text = value.Write(); }));
        Frames(2);
        return text;
    }
};

TEST_F(LocalServicesTest, DocumentsAreReplacedWholeAndOutliveTheRun) {
    auto write = [](Json::Object fields) {
        // Copies the fields, since this inner function outlives the call that made it and is run
        // later by Ask.
        return [=](Action<ServiceAnswer> answer) {
            Services::Get().documents->Write("AllUsers/murmel", fields, answer);
        };
    };
    EXPECT_EQ(Ask(write({{"SaveFile", "abc"}, {"CoinNum", 5}})), "done");
    // Leaves CoinNum out on purpose: were the two writes merged, the document read below would
    // still hold the 5.
    EXPECT_EQ(Ask(write({{"SaveFile", "def"}})), "done");
    Start();
    std::optional<Json::Object> found;
    const auto read = [&] {
        // Overwrites found with each answer, so the second read has to bring an empty optional to
        // clear what the first one left there.
        Services::Get().documents->Read(
            "AllUsers/murmel",
            On(&asker, [&](const ServiceAnswer&, auto fields) { found = fields; }));
        Frames(2);
    };
    read();
    ASSERT_TRUE(found);
    EXPECT_EQ(Json(*found).Write(), R"({"SaveFile":"def"})");
    Ask([](auto answer) { Services::Get().documents->Delete("AllUsers/murmel", answer); });
    read();
    EXPECT_FALSE(found);
}

TEST_F(LocalServicesTest, DamagedFilesAreKeptAsideAndTheServicesBeginAnew) {
    ExpectError("cloud.sqlite is damaged (");
    ExpectError("services.sqlite is damaged (");
    // Closes both stores, so that the rubbish isn't written underneath an open database.
    engine = nullptr;
    const std::string rubbish(5000, 'x');
    // Replaces this file from its first byte, so not even its header can be recognized. The other
    // file is opened without being emptied and keeps its first 4096 bytes, so its damage shows
    // only further in.
    std::ofstream(folder / "data/services.sqlite") << rubbish;
    // Behind a sound first page.
    std::fstream(folder / "data/cloud.sqlite").seekp(4096) << rubbish;
    Start();
    EXPECT_EQ(Ask([](auto answer) {
                  Services::Get().documents->Write("a", {{"b", 1}}, answer);
              }),
              "done");
    int kept = 0;
    for (auto& file : fs::directory_iterator(folder / "data")) {
        // The mark has to begin the last extension, so it is appended to the old name, as in
        // "cloud.sqlite.damaged-1".
        if (!file.path().extension().string().starts_with(".damaged-")) continue;
        std::stringstream bytes;
        bytes << std::ifstream(file.path()).rdbuf();
        // Adds one for a file that still holds the 5000 bytes in one piece. A total of 2 therefore
        // says that both damaged files were kept with their contents, not merely that two names
        // exist.
        kept += bytes.str().find(rubbish) != std::string::npos;
    }
    EXPECT_EQ(kept, 2);
}

TEST_F(LocalServicesTest, StoresThatCannotBeOpenedLeaveACloudThatAnswersWithFailure) {
    ExpectError("the game goes on without it");
    AllowErrors("the store could not be opened");
    engine = nullptr;
    // A folder in the place of the file can't be opened as a database by any user, whereas
    // withdrawn permissions wouldn't stop a superuser. The file must be removed first, because a
    // folder can't be created over it.
    for (const char* name : {"data/services.sqlite", "data/cloud.sqlite"}) {
        fs::remove(folder / name);
        fs::create_directory(folder / name);
    }
    Start();
    EXPECT_NE(Ask([](auto answer) {
                  Services::Get().documents->Write("a", {{"b", 1}}, answer);
              }),
              "done");
}

TEST_F(LocalServicesTest, TheRealtimeTreeAddsAndReadsListsBack) {
    // The engine is already running here, so the served tree has to be read when it is first
    // needed and not at the start.
    Serve("realtime.json", R"({"activity":{"rank":[10,20,30]}})");
    auto& store = *Services::Get().realtime;
    EXPECT_EQ(Ask([&](auto answer) { store.Write("activity/rank/1", IncrementBy(5), answer); }),
              "done");
    // The list has places 0 to 2, so this adds to a place that doesn't exist. It counts as 0 and
    // becomes 1, and the tree still reads back as a list: [10,25,30,1].
    EXPECT_EQ(Ask([&](auto answer) { store.Write("activity/rank/3", IncrementBy(1), answer); }),
              "done");
    EXPECT_EQ(Ask([&](auto answer) { store.Write("users/a/score", 7, answer); }), "done");
    EXPECT_EQ(ReadTree("activity/rank"), "[10,25,30,1]");
    EXPECT_EQ(ReadTree("users"), R"({"a":{"score":7}})");
    EXPECT_EQ(ReadTree("users/b"), "null");
}

// The function handed to Transact sees the present value and decides: a value is stored, nullopt
// cancels and leaves what was there, and an exception becomes a failed answer.
TEST_F(LocalServicesTest, ATransactionDecidesOnWhatStandsThere) {
    auto& store = *Services::Get().realtime;
    const auto raiseTo = [&](std::int64_t score) {
        return Ask([&, score](auto answer) {
            store.Transact(
                "score",
                [score](const Json& now) -> std::optional<Json> {
                    // An absent score counts as 0, so 800 is stored at first. Then 500 meets 800,
                    // the comparison holds, and the answer is "cancelled" with 800 still in place.
                    if (now.AsWhole().value_or(0) >= score) return std::nullopt;
                    return Json(score);
                },
                answer);
        });
    };
    EXPECT_EQ(raiseTo(800), "done");
    EXPECT_EQ(raiseTo(500), "cancelled");
    EXPECT_EQ(ReadTree("score"), "800");
    EXPECT_EQ(Ask([&](auto answer) {
                  store.Transact(
                      "score",
                      [](const Json&) -> std::optional<Json> { throw std::runtime_error("bad"); },
                      answer);
              }),
              "failed");
    // Shows that the exception before it left no transaction open that would block later ones.
    EXPECT_EQ(raiseTo(900), "done");
}

TEST_F(LocalServicesTest, RemoteValuesCountFromTheirActivationOnAlsoInTheNextRun) {
    Serve("remote-config.json", R"({"Round":30,"Text":"hello"})");
    auto* config = Services::Get().remoteConfig.get();
    // The default for Round is covered by the fetched 30, while Flag isn't among the served values
    // and keeps its default even after the activation.
    Ask([&](auto answer) { config->SetDefaults({{"Round", 20}, {"Flag", true}}, answer); });
    EXPECT_EQ(config->GetWhole("Round"), 20);
    EXPECT_EQ(Ask([&](auto answer) { config->FetchAndActivate(answer); }), "done");
    EXPECT_EQ(config->GetWhole("Round"), 30);
    EXPECT_TRUE(config->GetBool("Flag"));
    EXPECT_EQ(config->GetText("unknown"), "");
    // A value of the wrong kind throws, unlike an unknown name, which reads as an empty value.
    EXPECT_THROW(config->GetWhole("Text"), std::runtime_error);
    Start();
    // The earlier pointer belonged to the engine that Start destroyed, so it must be fetched anew.
    // No defaults are set in this run, so the 30 can only come from what the last run stored.
    config = Services::Get().remoteConfig.get();
    EXPECT_EQ(config->GetWhole("Round"), 30);
    Serve("remote-config.json", "{ damaged");
    // A fetch that can't be parsed fails as a whole and leaves the values activated before it in
    // force.
    EXPECT_EQ(Ask([&](auto answer) { config->FetchAndActivate(answer); }), "failed");
    EXPECT_EQ(config->GetWhole("Round"), 30);
}

// One way for an ad to end: the seconds that pass before the button is pressed, the button's name
// in the scene, and the events expected in their order, one letter each.
struct TestAd {
    const char* name;
    double watched;
    const char* button;
    std::string events;
};
struct TestAds : LocalServicesTest, testing::WithParamInterface<TestAd> {};

TEST_P(TestAds, TellWhatBecameOfThem) {
    auto& ads = *Services::Get().ads;
    std::string events;
    ads.onEvent.Add(On(&asker, [&](const AdEvent& event) {
        // Turns the kind of an event into a letter by its position, so "LOPRH" stands for the
        // kinds 0, 2, 4, 5 and 6. The string has to keep the order of the enumeration and needs
        // another letter when a kind is added.
        events += std::string("LFOXPRH")[static_cast<std::size_t>(event.kind)];
    }));
    ads.Load("unit");
    Frames(2);
    ASSERT_TRUE(ads.IsReady("unit"));
    ads.Show("unit");
    // One loaded ad serves one showing: it stops being ready as soon as Show is called, before any
    // frame has run.
    EXPECT_FALSE(ads.IsReady("unit"));
    EXPECT_TRUE(ads.IsDrawnByGame());
    // Splits the time over two frames, 3 and 3 seconds for the ad watched to its end, 1 and 1 for
    // the others. The button that is pressed next depends on it: "Close" after 6 seconds, "Close
    // early" after 2.
    Frames(2, GetParam().watched / 2);
    Press(GetParam().button);
    Frames(2);
    EXPECT_EQ(events, GetParam().events);
    EXPECT_FALSE(Scene::Find("Sheet"));
    EXPECT_FALSE(ads.IsDrawnByGame());
}

// The last two cases wait equally long and differ only in the button. The cases are named by
// number because their own names contain spaces, which a test's name may not.
INSTANTIATE_TEST_SUITE_P(Ends, TestAds,
                         testing::Values(TestAd{"finished", 6, "Close", "LOPRH"},
                                         TestAd{"closed early", 2, "Close early", "LOH"},
                                         TestAd{"failed", 2, "Let it fail", "LOX"}),
                         [](auto& info) { return "Case" + std::to_string(info.index); });

struct LocalAccountTest : LocalServicesTest {
    struct Choice {
        // Begins as a failure, so a callback that never came can't pass for a choice that was
        // made.
        ServiceAnswer result = ServiceAnswer::Failed("no answer");
        std::string token;
    };
    // The button is pressed before any frame runs, so the sheet has to stand in the scene when
    // ChooseAccount returns. A null button is for the case where no sheet is expected and the
    // answer comes by itself.
    Choice Choose(const char* button) {
        Choice choice;
        Services::Get().signIn->ChooseAccount(
            On(&asker, [&](const ServiceAnswer& result, const std::string& token) {
                choice = {result, token};
            }));
        if (button) Press(button);
        Frames(2);
        return choice;
    }
    std::optional<Account> SignIn() {
        std::optional<Account> account;
        // Choose runs as part of working out the arguments, so its frames have passed and the
        // token is there before SignIn is called. Any result but "done" leaves the account empty.
        Services::Get().signIn->SignIn(
            Choose("Continue as Murmel").token,
            On(&asker, [&](const ServiceAnswer& result, const Account& found) {
                if (result.IsDone()) account = found;
            }));
        Frames(2);
        return account;
    }
    static std::optional<Account> Current() { return Services::Get().signIn->GetCurrent(); }
};

TEST_F(LocalAccountTest, ThePlayerSignsInWithTheAccountOfThisComputer) {
    EXPECT_EQ(Choose("Cancel").result.outcome, Outcome::Cancelled);
    const auto account = SignIn();
    ASSERT_TRUE(account);
    EXPECT_EQ(Current(), account);
    Start();
    // No sheet is pressed in this run: the account comes back from the data folder alone.
    EXPECT_EQ(Current(), account);
    Services::Get().signIn->SignOut();
    // Signing out counts at once, without a frame in between.
    EXPECT_FALSE(Current());
}

struct UnreadableStore : LocalAccountTest, testing::WithParamInterface<const char*> {};

// Takes away one of the two stores for a single run and then puts the same file back. The account
// must return with it, so a run that can't read one store may not clear the session out of the
// other.
TEST_P(UnreadableStore, SignsThePlayerOutOnlyWhileItCannotBeRead) {
    const fs::path store = folder / "data" / GetParam(), aside = folder / "aside";
    const auto account = SignIn();
    ASSERT_TRUE(account);
    engine = nullptr;
    fs::rename(store, aside);
    fs::create_directory(store);
    ExpectError("the game goes on without it");
    AllowErrors("the store could not be opened");
    Start();
    EXPECT_FALSE(Current());
    engine = nullptr;
    // Removing a folder this way works only while it is empty, so the test also fails if the
    // engine put something inside.
    fs::remove(store);
    fs::rename(aside, store);
    Start();
    EXPECT_EQ(Current(), account);
}

INSTANTIATE_TEST_SUITE_P(Stores, UnreadableStore,
                         testing::Values("cloud.sqlite", "services.sqlite"),
                         [](auto& info) { return "Case" + std::to_string(info.index); });

TEST_F(LocalAccountTest, WithoutItsStoreSigningInFailsWithAnAnswer) {
    engine = nullptr;
    fs::remove(folder / "data/cloud.sqlite");
    fs::create_directory(folder / "data/cloud.sqlite");
    ExpectError("the game goes on without it");
    Start();
    // No button is given, because without the store the failure is answered before a sheet would
    // be of use.
    const Choice choice = Choose(nullptr);
    EXPECT_EQ(choice.result.outcome, Outcome::Failed);
    EXPECT_EQ(choice.result.error, "the store could not be opened");
}

TEST_F(LocalServicesTest, DamagedEntriesCountAsNoneAndAreWrittenAgain) {
    engine = nullptr;
    // The database is sound here and only the JSON in one entry is cut off, so the file stays in
    // use instead of being set aside. Each temporary database closes at the end of its statement,
    // before the next one or the engine opens the same file.
    LocalDatabase(folder / "data/cloud.sqlite").Write("document/AllUsers/murmel", R"({"Save":"a)");
    for (const char* entry : {"realtime", "achievements"})
        LocalDatabase(folder / "data/services.sqlite").Write(entry, R"({"a":)");
    ExpectError("an entry of the services is damaged");
    Serve("realtime.json", R"({"rank":7})");
    Start();
    const auto write = [](const char* stamp) {
        return [=](auto answer) {
            // The last argument is a condition on the document that stands there. The damaged one
            // counts as absent and so can't match the stamp "1", which makes that write end as
            // "cancelled" and not as "failed".
            Services::Get().documents->Write("AllUsers/murmel", {{"Stamp", 2}}, answer,
                                             {{"Stamp", stamp}});
        };
    };
    EXPECT_EQ(Ask(write("1")), "cancelled");
    EXPECT_EQ(Ask(write("")), "done");
    // With its stored entry unreadable, the tree begins again from the served file.
    EXPECT_EQ(ReadTree("rank"), "7");
    EXPECT_EQ(Ask([](auto answer) { Services::Get().games->Complete("first cake", answer); }),
              "done");
}

TEST_F(LocalServicesTest, DamagedRemoteValuesCountAsNoneUntilTheNextFetch) {
    engine = nullptr;
    LocalDatabase(folder / "data/services.sqlite").Write("remote configuration", R"({"Round":3)");
    ExpectError("remote configuration");
    Start();
    // Without a readable store, a default or a fetch, a whole number reads as 0 and nothing is
    // thrown.
    EXPECT_EQ(Services::Get().remoteConfig->GetWhole("Round"), 0);
    Serve("remote-config.json", R"({"Round":30})");
    const auto fetch = [](auto answer) { Services::Get().remoteConfig->FetchAndActivate(answer); };
    EXPECT_EQ(Ask(fetch), "done");
    EXPECT_EQ(Services::Get().remoteConfig->GetWhole("Round"), 30);
}

TEST_F(LocalServicesTest, AnInstallIsAttributedOnce) {
    // Asks the attribution service as a game does at its start. The answer is a text that Parse
    // turns into named values, so the flag is the word "true" or "false".
    const auto isFirstLaunch = [&] {
        AttributionClient& client = *Services::Get().attribution;
        std::string data;
        client.Start("", "", On(&asker, [&](const std::string& text) { data = text; }));
        Frames(2);
        return client.Parse(data)["is_first_launch"];
    };
    EXPECT_EQ(isFirstLaunch(), "true");
    // The mark of the first launch lies in the data folder, so the second engine over the same
    // folder is no longer a first launch.
    Start();
    EXPECT_EQ(isFirstLaunch(), "false");
    // A text cut off in the middle gives no values at all, rather than an exception or half of
    // them.
    EXPECT_TRUE(Services::Get().attribution->Parse(R"({"campaign": )").empty());
}

TEST_F(LocalServicesTest, TheRatingSheetAnswersWhenItIsClosed) {
    ReviewClient& reviews = *Services::Get().reviews;
    EXPECT_EQ(Ask([&](auto answer) { reviews.Request(answer); }), "done");
    bool isClosed = false;
    // Ask wouldn't do here, since it expects its answer within three frames, while this one has to
    // wait for the player however many pass.
    reviews.Show(On(&asker, [&](const ServiceAnswer&) { isClosed = true; }));
    Frames(5);
    EXPECT_FALSE(isClosed);
    Press("Close");
    Frames(2);
    EXPECT_TRUE(isClosed);
}

// The script waits up to 100 times 0.03 seconds, about three seconds, for the file "ready" before
// it notes its title and text. An engine that waited for the script would be held up until it gave
// in and wrote its line, so a list still empty after the frames shows that nobody waited.
TEST_F(LocalServicesTest, ARemindersTimeBringsItToTheDesktopAndNobodyWaitsForThat) {
    // The desktop's own program, played by one that notes what it is told once it may.
    std::ofstream(folder / "notify-send") << "#!/bin/sh\ncd " << folder
                                          << "\nfor i in $(seq 100); do [ -e ready ] && break; "
                                             "sleep 0.03; done\necho \"$3: $4\" >>shown\n";
    fs::permissions(folder / "notify-send", fs::perms::owner_all);
    // Copied into a string, because setenv may change or free what getenv points to.
    const std::string path = std::getenv("PATH");
    setenv("PATH", (folder.string() + ":" + path).c_str(), 1);
    const auto shown = [this] {
        // A file that isn't there yet reads as an empty text, so this can be asked before the
        // script has written anything.
        std::stringstream text;
        text << std::ifstream(folder / "shown").rdbuf();
        return text.str();
    };

    NotificationClient& client = *Services::Get().notifications;
    const auto in = [](double seconds) { return Clock::LocalNow().AddSeconds(seconds); };
    client.Schedule({"", "Bread", "is ready", in(60)});
    client.Schedule({"", "Cake", "takes longer", in(600)});
    client.Cancel(client.Schedule({"", "Soup", "was eaten", in(60)}));
    // The clock reaches 50, 100 and 150 seconds. The reminders set for 60 fall due in the second
    // round, the third would show a repeated one, and the cake at 600 is never reached.
    for (int i = 0; i < 3; ++i) {
        Frames(1, 50);
        App::inBackground();
    }
    setenv("PATH", path.c_str(), 1);
    EXPECT_EQ(shown(), "");
    std::ofstream(folder / "ready") << "";
    // Waits in real time, up to three seconds, because the script is a process of its own and
    // doesn't follow the clock moved by hand.
    for (int i = 0; i < 300 && shown().empty(); ++i)
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
    // Exactly one line: the cancelled soup and the later cake are absent, and the bread isn't told
    // twice.
    EXPECT_EQ(shown(), "Bread: is ready\n");
}

TEST_F(LocalServicesTest, AnalyticsAreLinesThatCanBeRead) {
    Services::Get().analytics->Log("Coin_Get", {{"Source", "Guide"}, {"Num", 50}});
    // Reads the file while the engine still has it in use, so a line must be written out by the
    // time Log returns. No frame has passed, so the time is still the one the clock began with.
    std::ifstream in(folder / "data/analytics.log");
    std::string line;
    std::getline(in, line);
    EXPECT_EQ(line, R"(2026-05-01T00:00:00Z Coin_Get {"Source":"Guide","Num":50})");
}
}  // namespace
