/*
 * Checks how assets are loaded, instantiated and downloaded, with a real engine running on a
 * temporary folder. A test first lays out files, with Write for local ones and Offer for those on
 * the server, and then calls Start, which writes the catalog and makes the engine. Later additions
 * to the catalog need another Start. Requests are answered while frames run, so a test calls Frame
 * and then compares heard, where Hear notes each address in the order of the answers, with an
 * exclamation mark for a failed one.
 */
#include "engine/assets/Assets.h"

#include <gtest/gtest.h>
#include <openssl/sha.h>

#include <filesystem>
#include <fstream>
#include <thread>

#include "engine/assets/FailedReceivers.h"
#include "engine/frame/Clock.h"
#include "engine/frame/Engine.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "engine/sound/Sound.h"
#include "tests/harness/ExpectedErrors.h"

namespace fs = std::filesystem;

namespace {
// Has no content, because the tests need just its name: it is what Instantiate is asked for.
struct TestForm : Component {};

// Gives the SHA-256 as 64 lower-case hexadecimal digits, the form used in the catalog. Each byte
// needs room for two digits and the closing zero, hence three characters.
std::string HashOf(const std::string& bytes) {
    unsigned char digest[SHA256_DIGEST_LENGTH];
    SHA256(reinterpret_cast<const unsigned char*>(bytes.data()), bytes.size(), digest);
    std::string text;
    for (auto byte : digest) {
        char two[3];
        std::snprintf(two, sizeof two, "%02x", byte);
        text += two;
    }
    return text;
}

// A small game of its own in a temporary folder, with a folder beside it that plays the server.
struct AssetsTest : testing::Test {
    fs::path folder =
        fs::temp_directory_path() / ("murmelvale-assets-" + std::to_string(::getpid()));
    std::unique_ptr<Engine> engine;
    // One step up from the assets or the data folder lies the test's own folder, where Offer puts
    // the server's files.
    std::string catalog = "server ../server\n";
    Living asker;
    std::string heard;  // what was answered, in order

    ~AssetsTest() override {
        // The engine has to end before the folder it works in is removed.
        engine = nullptr;
        fs::remove_all(folder);
    }
    void Write(const std::string& name, const std::string& bytes) {
        fs::create_directories((folder / name).parent_path());
        std::ofstream(folder / name, std::ios::binary) << bytes;
    }
    // Adds a line with name, size in bytes and hash. The running engine does not learn of it, as
    // the catalog is written in Start.
    void Offer(const std::string& name, const std::string& bytes) {
        Write("server/" + name, bytes);
        catalog += "file " + name + " " + std::to_string(bytes.size()) + " " + HashOf(bytes) + "\n";
    }
    void Start(bool threads = false) {
        // The old engine ends here. The assignment below would otherwise build the new one while
        // the old one still ran, with both on the same folders.
        engine = nullptr;
        Write("assets/remote.txt", catalog);
        EngineSettings settings{.display = Display::None, .threads = threads};
        settings.assetFolder = folder / "assets";
        settings.dataFolder = folder / "data";
        engine = std::make_unique<Engine>(settings);
    }
    Action<AssetRequest> Hear() {
        return On(&asker, [this](AssetRequest request) {
            heard += request.GetAddress() + (request.Succeeded() ? " " : "! ");
        });
    }
    DownloadProgress Download(std::vector<std::string> addresses) {
        DownloadProgress last;
        Assets::Download(std::move(addresses),
                         On(&asker, [&](DownloadProgress now) { last = now; }));
        // Twenty frames are the limit, so a download that never ends makes the test fail and not
        // hang.
        for (int i = 0; i < 20 && !last.done; ++i) engine->Frame();
        return last;
    }
};

TEST_F(AssetsTest, EveryRequestIsAnsweredLaterAndInOrder) {
    Write("assets/MemoryPack/DTMail.bytes", "mail");
    Start();
    auto mail = Assets::Load(AssetKind::Bytes, "MemoryPack/DTMail", Hear());
    Assets::Load(AssetKind::Sound, "SFX_Missing", Hear());
    Assets::Load(AssetKind::Picture, "NoAtlas[plate]", Hear());
    Assets::Load(AssetKind::Bytes, "nowhere", Hear());
    // The same address as the first request, but released before a frame has run: it gets no
    // answer, and a second release changes nothing.
    auto dropped = Assets::Load(AssetKind::Bytes, "MemoryPack/DTMail", Hear());
    dropped.Release();
    dropped.Release();
    Assets::Instantiate("NoSuchForm", nullptr, Hear());
    EXPECT_TRUE(mail.IsValid() && !mail.IsDone());
    EXPECT_EQ(heard, "");
    for (int i = 0; i < 3; ++i) engine->Frame();
    // A sound or picture that does not exist still counts as a success, while missing bytes and an
    // unknown form fail. The fifth request, which was released, is absent.
    EXPECT_EQ(heard, "MemoryPack/DTMail SFX_Missing NoAtlas[plate] nowhere! NoSuchForm! ");
    EXPECT_EQ(*mail.GetBytes(), "mail");
    EXPECT_FALSE(dropped.IsValid());
}

TEST_F(AssetsTest, ReceiverThatThrowsIsReportedAndTheNextIsAnswered) {
    Start();
    ExpectError("SFX_Bell: no ears");
    assetReceiverFailed.Add(
        On(&asker, [this](const std::string& address) { heard += "failed " + address + " "; }));
    // The exception is reported as an error, and the address goes to the listeners of
    // assetReceiverFailed. The next request in line is answered all the same.
    Assets::Load(AssetKind::Sound, "SFX_Bell",
                 Always([](AssetRequest) { throw std::runtime_error("no ears"); }));
    Assets::Load(AssetKind::Sound, "SFX_Horn", Hear());
    for (int i = 0; i < 3; ++i) engine->Frame();
    EXPECT_EQ(heard, "failed SFX_Bell SFX_Horn ");
}

TEST_F(AssetsTest, TheOrderHoldsThoughWorkersAreQuickerWithSmallFiles) {
    std::string wanted;
    for (int i = 0; i < 30; ++i) {
        const std::string name = "part" + std::to_string(i);
        // Every third file is large, so workers finish the small ones after it sooner, and the
        // answers must still wait for their turn.
        Write("assets/" + name + ".bytes", std::string(i % 3 == 0 ? 2'000'000 : 10, 'x'));
        wanted += name + " ";
    }
    Start(true);
    for (int i = 0; i < 30; ++i) Assets::Load(AssetKind::Bytes, "part" + std::to_string(i), Hear());
    // Real threads need real time, so each round sleeps for a millisecond. The limit of 5000
    // rounds ends the test if an answer never comes.
    for (int i = 0; i < 5000 && heard.size() < wanted.size(); ++i) {
        engine->Frame();
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    EXPECT_EQ(heard, wanted);
}

TEST_F(AssetsTest, ASkinWithoutAnAssetOfItsOwnGivesThePlainOne) {
    Write("assets/text.txt", "plain");
    Write("assets/text_Beach.txt", "beach");
    Start();
    EXPECT_EQ(*Assets::LoadNow(AssetKind::Bytes, "text_Beach").GetBytes(), "beach");
    EXPECT_EQ(*Assets::LoadNow(AssetKind::Bytes, "text_Valentines").GetBytes(), "plain");
    // Endings are dropped from the back, one at a time: "text_Beach_2" has no file, "text_Beach"
    // has one, so plain "text" is not reached.
    EXPECT_EQ(*Assets::LoadNow(AssetKind::Bytes, "text_Beach_2").GetBytes(), "beach");
    EXPECT_TRUE(Assets::IsReady("text_Valentines"));
    EXPECT_FALSE(Assets::IsReady("other_Valentines"));
}

struct UnsafeAddressTest : AssetsTest, testing::WithParamInterface<const char*> {};
TEST_P(UnsafeAddressTest, IsRefusedWithAnAnswer) {
    // Stands just outside the assets folder, where "../secret" would lead. The failure thus shows
    // a refusal and not merely a missing file.
    Write("secret.txt", "secret");
    Start();
    Assets::Load(AssetKind::Bytes, GetParam(), Hear());
    engine->Frame();
    EXPECT_EQ(heard, std::string(GetParam()) + "! ");
    EXPECT_FALSE(Assets::IsReady(GetParam()));
}
INSTANTIATE_TEST_SUITE_P(Addresses, UnsafeAddressTest,
                         testing::Values("../secret", "MemoryPack/../../secret", "/etc/passwd",
                                         "C:/x", "", "a\\..\\b"));

TEST_F(AssetsTest, AnInstanceStandsBeforeItsAnswerAndGoesWithItsRequest) {
    Scene::Register(KindOf<TestForm>());
    Start();
    auto& panel = SceneObject::Create("panel");
    Ref<SceneObject> form;
    // No form has this name, so the skin's ending is dropped here as well and the plain TestForm
    // is made beneath the panel.
    auto request =
        Assets::Instantiate("TestForm_Valentines", &panel, On(&asker, [&](AssetRequest made) {
                                form = made.GetObject();
                                EXPECT_TRUE(form->FindBeneath<TestForm>());
                            }));
    engine->Frame();
    ASSERT_TRUE(form);
    EXPECT_EQ(form->GetParent(), &panel);
    Assets::ReleaseInstance(*form);
    EXPECT_FALSE(form);
    EXPECT_FALSE(request.IsValid());

    Assets::Instantiate("TestForm", &panel, Hear());
    // The parent goes before the answer is due. The request is still answered, but as failed.
    panel.Destroy();
    engine->Frame();
    EXPECT_EQ(heard, "TestForm! ");
}

TEST_F(AssetsTest, RemoteContentIsUsedOnceItsWholeGroupIsHere) {
    Offer("story.txt", "once upon a time");
    Offer("sound/voice.ogg", "not really a sound");
    Start();
    EXPECT_FALSE(Assets::IsReady("story"));
    EXPECT_FALSE(Assets::LoadNow(AssetKind::Bytes, "story").Succeeded());
    std::optional<std::int64_t> size;
    Assets::GetDownloadSize({"story", "story"}, On(&asker, [&](auto answer) { size = answer; }));
    engine->Frame();
    // 16 bytes of story and 18 of voice. Asking for the story means its whole group, and naming it
    // twice does not count it twice.
    EXPECT_EQ(size, 34);

    const auto end = Download({"story"});
    EXPECT_TRUE(end.done && !end.failed) << end.error;
    EXPECT_EQ(end.bytes, 34);
    EXPECT_EQ(*Assets::LoadNow(AssetKind::Bytes, "story").GetBytes(), "once upon a time");
    // A new engine on the same data folder finds the earlier downloads and does not need to fetch
    // them again.
    Start();
    EXPECT_TRUE(Assets::IsReady("story"));
    EXPECT_TRUE(Assets::IsReady("voice"));

    // A new version: the old one counts no more, and one that nobody names is cleaned away.
    catalog = "server ../server\n";
    Offer("story.txt", "twice upon a time");
    Start();
    EXPECT_FALSE(Assets::IsReady("story"));
    EXPECT_TRUE(fs::exists(folder / "data/downloads/sound/voice.ogg"));
    Assets::CleanCache(nullptr);
    EXPECT_FALSE(fs::exists(folder / "data/downloads/sound/voice.ogg"));
    EXPECT_FALSE(Download({"story"}).failed);
}

TEST_F(AssetsTest, ContentThatTheCatalogDoesNotNameIsNeverTaken) {
    ExpectError("not understood: file");
    Offer("story.txt", "once upon a time");
    // Replaces the file on the server, while the catalog keeps the size and hash of the first
    // text. The download therefore does not match and must not be kept.
    Write("server/story.txt", "once upon a crime");
    // A name that climbs out of its folder: the line is reported and left out, and the rest of the
    // catalog still counts.
    catalog += "file ../../evil.txt 3 " + HashOf("abc") + "\n";
    Start();
    const auto end = Download({"story"});
    EXPECT_TRUE(end.done && end.failed);
    EXPECT_FALSE(Assets::IsReady("story"));
    EXPECT_FALSE(fs::exists(folder / "data/downloads/story.txt"));
    EXPECT_TRUE(Download({"unknown"}).failed);
}

TEST_F(AssetsTest, ASecondServerStandsInForTheFirst) {
    Offer("story.txt", "once upon a time");
    catalog = "server ../nowhere\n" + catalog;
    Start();
    EXPECT_TRUE(Download({"story"}).failed);
    // Servers count from 0. With two of them, number 2 is past the end and gives the first again,
    // while 1 is the one that has the files.
    Assets::UseServer(2);
    EXPECT_TRUE(Assets::GetServer().ends_with("nowhere"));
    Assets::UseServer(1);
    EXPECT_FALSE(Download({"story"}).failed);
}

TEST_F(AssetsTest, FilesOfAGroupComeOnceForAllWhoAskForThem) {
    // Files named after this line belong to the group, so asking for either of them brings both.
    catalog += "group Area3\n";
    Offer("story.txt", "once upon a time");
    Offer("ending.txt", "happily ever after");
    Start();
    std::string told;
    const auto ask = [&](const char* address, char name) {
        return Assets::Download({address}, On(&asker, [&told, name](DownloadProgress now) {
                                    // Reports from before the end are passed over, so each asker
                                    // leaves one letter, or an exclamation mark on failure.
                                    if (now.done) told += now.failed ? '!' : name;
                                }));
    };
    const auto first = ask("story", 'a');
    ask("ending", 'b');
    ask("story", 'c');
    // Takes back the first asker's wish and nothing more: the other two wait for the same files
    // and are still told, in the order they asked.
    Assets::CancelDownload(first);
    for (int i = 0; i < 10; ++i) engine->Frame();
    EXPECT_EQ(told, "bc");
    std::ifstream list(folder / "data/downloads/list.txt");
    int kept = 0;
    for (std::string line; std::getline(list, line);) ++kept;
    EXPECT_EQ(kept, 2) << "each file came once";
}

TEST_F(AssetsTest, ACancelledDownloadIsSilent) {
    Offer("story.txt", "once upon a time");
    Start();
    int told = 0;
    const auto id = Assets::Download({"story"}, On(&asker, [&] { ++told; }));
    Assets::CancelDownload(id);
    for (int i = 0; i < 5; ++i) engine->Frame();
    EXPECT_EQ(told, 0);
    // The same file can be asked for anew, so the cancelled download has left nothing that blocks
    // it.
    EXPECT_FALSE(Download({"story"}).failed);
}
}  // namespace
