/*
 * Follows assets from request to answer, first through the resource manager and the load agent,
 * then through downloads from a folder or an HTTP address. Requests are answered in later frames,
 * so the checks ask, run frames and compare a string that the callbacks have extended in order.
 * The download fixture builds on the resource fixture and also listens to the download events.
 * Files that are offered but not fetched separate "known" from "ready to load".
 */
#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include "engine/services/Preferences.h"
#include "framework/assets/AssetAddressUtils.h"
#include "framework/assets/LoadResourceAgentHelper.h"
#include "framework/assets/downloads/DownloadEvents.h"
#include "tests/framework/assets/AssetWorld.h"

namespace {
struct ResourceTest : AssetWorld {
    std::string heard;  // what was answered, in order

    Action<const AssetRequest&> Loaded() {
        return On(&hearer,
                  [this](const AssetRequest& asset) { heard += asset.GetAddress() + " "; });
    }
    ResourceManager::Failure Failed() {
        return On(&hearer, [this](LoadResourceStatus status, const std::string&) {
            // The status goes into the log as its number, so failures and loaded addresses can be
            // compared in one string.
            heard += std::to_string(static_cast<int>(status)) + " ";
        });
    }
};

TEST_F(ResourceTest, EveryRequestEndsInOneAnswerThatSaysWhatIsWrong) {
    Write("assets/rules.txt", "be kind");
    Offer("story.txt", "once upon a time");
    Start();
    auto& resource = *GameManager::Resource;
    const auto rules = resource.LoadAssetAsync(AssetKind::Bytes, "rules", Loaded(), Failed());
    resource.LoadAssetAsync(AssetKind::Bytes, "nowhere", Loaded(), Failed());
    resource.LoadAssetAsync(AssetKind::Bytes, "story", Loaded(), Failed());
    resource.LoadAssetAsync(AssetKind::Picture, "NoAtlas[plate]", Loaded(), Failed());
    // Released while it loads, this request no longer counts as loading, yet it is answered too.
    // Five requests give five answers: three status numbers, then the two addresses that loaded.
    const auto dropped = resource.LoadAssetAsync(AssetKind::Bytes, "rules", Loaded(), Failed());
    resource.Release(dropped);
    EXPECT_TRUE(resource.IsAssetLoading(rules));
    EXPECT_FALSE(resource.IsAssetLoading(dropped));
    Frames(4);
    EXPECT_EQ(heard, "1 2 3 rules NoAtlas[plate] ");
    EXPECT_FALSE(resource.IsAssetLoading(rules));
    // An empty address throws at the call and doesn't go through the failure callback.
    EXPECT_THROW(resource.LoadAssetAsync(AssetKind::Bytes, "", Loaded()), std::runtime_error);
}

TEST_F(ResourceTest, AnInstanceGoesWithItsHandleAndNeedsItsPlace) {
    Write("assets/layout/Lantern.xml", "<Image/>");
    Start();
    auto& street = SceneObject::Create("street");
    Ref<SceneObject> lantern;
    const auto handle = GameManager::Resource->InstantiateAsync(
        "Lantern", {0.5f, 1}, &street, On(&hearer, [&](SceneObject& made) { lantern = &made; }),
        Failed());
    Frames(3);
    ASSERT_TRUE(lantern);
    EXPECT_EQ(lantern->GetParent(), &street);
    EXPECT_NEAR(lantern->GetTransform().GetPosition().y, 1, 1e-4);
    GameManager::Resource->ReleaseInstance(handle);
    // Releasing the same handle a second time has no effect, so an owner needn't remember whether
    // it has done so.
    GameManager::Resource->ReleaseInstance(handle);
    EXPECT_FALSE(lantern);

    GameManager::Resource->InstantiateAsync("Lantern", &street, {}, Failed());
    // The parent disappears before the layout is loaded, so the request ends with a failure status
    // and no instance is made.
    street.Destroy();
    Frames(3);
    EXPECT_EQ(heard, "5 ");
}

TEST_F(ResourceTest, AnAgentsLoadEndsInOneEvent) {
    Write("assets/layout/Lantern.xml", "<Image/>");
    Start();
    DefaultLoadResourceAgentHelper agent;
    Ref<SceneObject> lantern;
    agent.LoadResourceAgentHelperLoadComplete.Add(
        On(&hearer, [&](const LoadResourceAgentHelperLoadCompleteEventArgs& event) {
            heard += event.AssetObj->Handle().ToString();
            lantern = event.AssetObj->Target().GetObject();
            // The receiver of the event releases the asset. That destroys the instance, which is
            // why lantern is empty at the end.
            event.AssetObj->Release();
        }));
    agent.LoadResourceAgentHelperError.Add(
        On(&hearer, [&](const LoadResourceAgentHelperErrorEventArgs& event) {
            heard += event.ErrorMessage + ", ";
        }));
    agent.LoadAsset("NoSuchLantern", AssetKind::Object);
    Frames(4);
    agent.LoadAsset("Lantern", AssetKind::Object);
    // Reset drops the load without an event. "Object.Lantern" therefore appears once in the log
    // although Lantern was asked for twice.
    agent.Reset();
    Frames(4);
    agent.LoadAsset("Lantern", AssetKind::Object);
    Frames(4);
    EXPECT_EQ(heard, "there is no asset 'NoSuchLantern', Object.Lantern");
    EXPECT_FALSE(lantern) << "it was released";
    EXPECT_THROW(agent.LoadAsset("bell", AssetKind::Sound), std::runtime_error);
}

TEST_F(ResourceTest, AnUnknownAssetCountsAsHadWithoutASize) {
    Write("assets/rules.txt", "be kind");
    Offer("story.txt", "once upon a time");
    Start();
    const auto ask = [](const char* address) {
        // A value that none of the answers has, so it shows that the size is written in every case
        // tried here.
        std::int64_t size = 99;
        const bool isHad = AssetAddressUtils::IsHaveAsset(address, size);
        return std::pair(isHad, size);
    };
    EXPECT_EQ(ask("rules"), std::pair(true, std::int64_t{0}));
    EXPECT_EQ(ask("story"), std::pair(false, std::int64_t{0}));
    // An address the catalog doesn't know gives true, as if the asset were there; the size of -1
    // tells the two apart. For a known file still to be downloaded the size is 0, not its 16
    // bytes.
    EXPECT_EQ(ask("nowhere"), std::pair(true, std::int64_t{-1}));
}

struct DownloadTest : ResourceTest {
    struct Told {
        std::string events;
        // Stays -1 until the first progress event.
        float percent = -1;
    } told;
    // Hides the base's Start. The event component is built anew by each start, so the
    // subscriptions have to be made after it.
    void Start() {
        ResourceTest::Start();
        auto& events = *GameManager::Event;
        events.Subscribe<DownloadStartEventArgs>(
            On(&hearer, [this](const DownloadStartEventArgs& e) { Note('+', e.DownloadKey); }));
        events.Subscribe<DownloadUpdateEventArgs>(
            On(&hearer, [this](const DownloadUpdateEventArgs& e) { told.percent = e.Percent; }));
        events.Subscribe<DownloadSuccessEventArgs>(
            On(&hearer, [this](const DownloadSuccessEventArgs& e) { Note('=', e.DownloadKey); }));
        events.Subscribe<DownloadFailureEventArgs>(
            On(&hearer, [this](const DownloadFailureEventArgs& e) { Note('!', e.DownloadKey); }));
    }
    void Note(char what, const std::string& key) { told.events += what + key + " "; }
};

TEST_F(DownloadTest, BringsTheMostImportantFirstThreeAtATime) {
    for (const char* name : {"a", "b", "c", "d"}) Offer(std::string(name) + ".txt", "text");
    Start();
    auto& download = *GameManager::Download;
    EXPECT_FALSE(AssetAddressUtils::IsReadyToLoad("a"));
    // The repeated "a" is listed once, and the unknown address is left out because there is
    // nothing to fetch.
    EXPECT_EQ(AssetAddressUtils::GetNeedDownLoadAssets({"a", "b", "a", "nowhere"}),
              (std::vector<std::string>{"a", "b"}));
    EXPECT_EQ(download.AddDownload("nowhere"), 0);
    const int first = download.AddDownload("a");
    // Asking again for a running download gives its id and adds no second one. An id of 0 means
    // that nothing was added, because the address is unknown or, as at the end, already here.
    EXPECT_EQ(download.AddDownload("a"), first);
    download.AddDownload("b");
    download.AddDownload("c");
    download.AddDownload("d", "", 5);
    EXPECT_TRUE(download.IsDownloading("c"));
    Frame();
    Frame();
    EXPECT_TRUE(told.events.starts_with("+d +a +b ")) << told.events;
    EXPECT_FALSE(AssetAddressUtils::IsReadyToLoad("a"));
    Frames(20);
    // "d" has priority 5 and overtakes the rest. "a" and "b" fill the other two places, and "c"
    // begins when these three are done.
    EXPECT_EQ(told.events, "+d +a +b =d =a =b +c =c ");
    EXPECT_EQ(told.percent, 1);
    EXPECT_TRUE(AssetAddressUtils::AreAllReadyToLoad({"a", "b", "c", "d"}));
    EXPECT_EQ(download.AddDownload("a"), 0);
}

TEST_F(DownloadTest, AFailureIsToldOnceAndARemovedDownloadNever) {
    Offer("story.txt", "once upon a time");
    // Both texts are 16 bytes long, so the size still fits the catalog and the hash alone gives
    // the change away.
    Write("server/story.txt", "something else..");
    Start();
    GameManager::Download->AddDownload("story");
    Frames(10);
    EXPECT_EQ(told.events, "+story !story ");
    EXPECT_FALSE(GameManager::Download->IsDownloading("story"));
    GameManager::Download->AddDownload("story");
    Frame();
    // The download has begun, hence its second "+story", but after its removal neither success nor
    // failure is told.
    EXPECT_EQ(GameManager::Download->RemoveAllDownloads(), 1);
    Frames(10);
    EXPECT_EQ(told.events, "+story !story +story ");
}

// Takes every question and never answers.
struct SilentServer {
    int socket = ::socket(AF_INET, SOCK_STREAM, 0);
    sockaddr_in address{};
    // The port is left at 0, so the system picks a free one. getsockname then reads it back into
    // address, from which Url builds the link. Connections are completed by the listening socket's
    // queue though nothing accepts them, so a client connects and then waits for an answer.
    SilentServer() {
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t size = sizeof address;
        ::bind(socket, reinterpret_cast<sockaddr*>(&address), size);
        ::listen(socket, 4);
        ::getsockname(socket, reinterpret_cast<sockaddr*>(&address), &size);
    }
    ~SilentServer() { ::close(socket); }
    std::string Url() const {
        return "http://127.0.0.1:" + std::to_string(ntohs(address.sin_port));
    }
};

TEST_F(DownloadTest, ADeadLinkIsGivenUpAfterAMinuteWithoutAByte) {
    SilentServer server;
    // Replaces the catalog's first line, so it has to come before Offer, which appends to it.
    catalog = "server " + server.Url() + "\n";
    Offer("story.txt", "once upon a time");
    threads = true;
    Start();
    GameManager::Download->AddDownload("story");
    Frame(1);
    // One frame of an hour must not count as an hour of silence. It adds so little that 57 further
    // seconds don't use up the minute, while three more do.
    Frame(3600);  // in the background
    for (int i = 0; i < 57; ++i) Frame(1);
    EXPECT_EQ(told.events, "+story ");
    for (int i = 0; i < 3; ++i) Frame(1);
    EXPECT_EQ(told.events, "+story !story ");
}

TEST_F(DownloadTest, TheOtherNetworkIsUsedInTheRunAfterAFailure) {
    catalog = "server ../one\nserver ../two\n";
    Start();
    EXPECT_TRUE(DownloadUrlManager::DownloadUrl().ends_with("one"));
    // With two servers the second switch leads back to the first. The choice is saved before Start
    // replaces the engine and takes effect in the new run.
    for (const char* next : {"two", "one"}) {
        DownloadUrlManager::SwitchForNextRun();
        Preferences::Save();
        Start();
        EXPECT_TRUE(DownloadUrlManager::DownloadUrl().ends_with(next));
    }
}
}  // namespace
