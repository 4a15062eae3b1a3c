/*
 * Checks a clock that takes its time from a server reply and falls back on the device clock until
 * one is accepted. The HTTP client is replaced by one that keeps the callback, so a test decides
 * when and how the server answers. Wait moves the device clock and begins a new frame. The usual
 * order is RequestServerTime, Wait, Answer and then a reading.
 */
#include <gtest/gtest.h>

#include "engine/base/EngineLog.h"
#include "engine/frame/Clock.h"
#include "engine/services/Http.h"
#include "engine/services/Preferences.h"
#include "framework/core/Log.h"
#include "framework/core/Singleton.h"
#include "framework/core/TimeUtil.h"
#include "framework/util/Settings.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/harness/GiveSettings.h"

namespace {
using namespace TimeUtil;

struct TimeService : HttpClient {
    // Stores the callback instead of calling it, which leaves the request open until Answer is
    // used.
    void Get(const std::string&, double, Action<HttpAnswer> given) override { answer = given; }
    Action<HttpAnswer> answer;
};

const DateTime DeviceDate = DateTime::Of(2025, 6, 15, 12, 0, 0, DateKind::Utc);

struct ServerClockTest : testing::Test {
    std::shared_ptr<HandClock> device = std::make_shared<HandClock>(DeviceDate);
    std::shared_ptr<TimeService> service = std::make_shared<TimeService>();
    std::int64_t start = DeviceDate.UnixSeconds();
    GiveSettings settings{"TimeService = https://time.example/\n"};

    void SetUp() override {
        Singletons::DestroyAll();
        Clock::Start(device);
        Http::SetClient(service);
        Preferences::Use(std::make_shared<PreferenceStore>());
    }
    void TearDown() override {
        Singletons::DestroyAll();
        Http::SetClient(nullptr);
    }
    void Wait(double seconds) {
        device->Advance(seconds);
        // Readings follow the frame, so the advanced clock shows after a new one has begun.
        Clock::BeginFrame();
    }
    void Answer(int status, const std::string& body) {
        HttpAnswer answer;
        answer.status = status;
        answer.body = body;
        // Copied first, since a repeated request replaces service->answer while the old callback
        // is still running.
        const auto asker = service->answer;  // may ask again
        asker(answer);
    }
};

TEST_F(ServerClockTest, FollowsTheServerAndNotTheDeviceDate) {
    RequestServerTime();
    EXPECT_FALSE(RequestFinished());
    Wait(2);
    Answer(200, R"({"servertimestamp": 1800000000999})");
    EXPECT_TRUE(HasServerTime());
    // The stamp is cut to whole seconds and taken as the moment of sending, so the 2 seconds
    // waited are added: 1800000000 + 2.
    EXPECT_EQ(GetRecentTimeStampInSeconds(), 1'800'000'002);
    // Changing the device date must not shift server time; just the 1.75 seconds that pass below
    // count.
    device->SetUtc(DateTime::Of(2040, 1, 1, 0, 0, 0, DateKind::Utc));
    Wait(1.75);
    EXPECT_EQ(GetRecentTimeStampInSeconds(), 1'800'000'003);
    EXPECT_EQ(GetRecentTimeStampInMilliSeconds(), 1'800'000'003'750);
    EXPECT_DOUBLE_EQ(GetRecentTimeStamp_FractionalPart(), 0.75);
    EXPECT_EQ(UtcNow().UnixSeconds(), 1'800'000'003);
}

TEST_F(ServerClockTest, SleepDuringTheRequestIsNotCountedTwice) {
    RequestServerTime();
    Wait(3600);
    // The reply comes an hour after the request, so adding that hour to the stamp could count it
    // twice. It is discarded and the time is asked for again.
    Answer(200, R"({"servertimestamp": 1800003600000})");
    EXPECT_FALSE(RequestFinished()) << "nobody knows when it was sent";
    Wait(1);
    Answer(200, R"({"servertimestamp": 1800003600000})");
    // The second request took 1 second, which is added to its stamp.
    EXPECT_EQ(GetRecentTimeStampInSeconds(), 1'800'003'601);
}

struct BadReply : ServerClockTest, testing::WithParamInterface<std::pair<int, const char*>> {};

TEST_P(BadReply, LeavesTheDeviceClockInForce) {
    AllowErrors("Failed to fetch time from https");
    RequestServerTime();
    Answer(GetParam().first, GetParam().second);
    // A bad reply still ends the request, so nobody waiting for it is held up.
    EXPECT_TRUE(RequestFinished());
    EXPECT_FALSE(HasServerTime());
    Wait(10);
    EXPECT_EQ(GetRecentTimeStampInSeconds(), start + 10);
}
// Covers no connection status, a server error, a body that is not JSON, a missing stamp, a zero
// stamp and one that is not a number.
INSTANTIATE_TEST_SUITE_P(Replies, BadReply,
                         testing::Values(std::pair(0, ""), std::pair(500, "{}"),
                                         std::pair(200, "<html>"), std::pair(200, "{}"),
                                         std::pair(200, R"({"servertimestamp": 0})"),
                                         std::pair(200, R"({"servertimestamp": "soon"})")));

TEST_F(ServerClockTest, TheOffsetMovesEveryReadingAndOutlivesTheRun) {
    SetLocalTimeOffset(3600);
    EXPECT_EQ(GetRecentTimeStampInSeconds(), start + 3600);
    EXPECT_EQ(UtcNow().UnixSeconds(), start + 3600);
    // The singletons go but the preference store stays, so the offset has to be read back from
    // there.
    Singletons::DestroyAll();
    EXPECT_EQ(LocalTimeOffsetInSenconds(), 3600);
}
}  // namespace
