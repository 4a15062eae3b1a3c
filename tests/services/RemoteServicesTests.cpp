/*
 * Drives sign-in, remote values, analytics, attribution and haptics through an engine whose
 * outside services are scripted. A test sets what the services will answer, calls Connect to bring
 * the backend up, and reads back the names of the events sent. As Connect leads to an app_open
 * event, tests that count their own events empty the list with NewEvents first.
 */
#include "engine/services/Attribution.h"
#include "player/saves/SaveDataUtil.h"
#include "services/account/PlayerLoginModel.h"
#include "services/account/SupportMail.h"
#include "services/device/GameHapticManager.h"
#include "services/device/SystemInfoManager.h"
#include "services/remote/FirebaseExtension.h"
#include "tables/items/MergeItemData.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/services/ServicesTest.h"

namespace {
using testing::ElementsAre;

struct RemoteServicesTest : ServicesTest {
    RemoteServicesTest() { Start(); }
    static FirebaseComponent& Remote() { return *GameManager::Firebase; }
    // Lets frames pass because the answer may come later than the call. The check on answered
    // tells a refusal, which returns false, from an answer that never came.
    bool SignIn() {
        bool worked = false, answered = false;
        Remote().Signin(LoginType::Google, On(&hearer, [&](bool success) {
                            worked = success;
                            answered = true;
                        }));
        for (int i = 0; i < 5; ++i) Frame();
        EXPECT_TRUE(answered);
        return worked;
    }
};

TEST_F(RemoteServicesTest, UntilTheyAreReadyTheGameHasItsOwnValues) {
    remote->texts["key"] = "from afar";
    // Before Connect the value on the server is ignored and the event is dropped, not kept for
    // later: app_open is the sole event in the end.
    Remote().RecordMessageByEvent("too early");
    EXPECT_EQ(Remote().GetString("key", "own"), "own");
    Connect();
    EXPECT_TRUE(Remote().IsFetchRemoteConfig());
    EXPECT_EQ(Remote().GetString("key", "own"), "from afar");
    EXPECT_TRUE(Remote().GetBool("key", true)) << "a value of another kind";
    EXPECT_THAT(NewEvents(), ElementsAre("app_open"));
}

TEST_F(RemoteServicesTest, SupportCanReadTheStatusOfAMail) {
    const std::string status = SupportMail::GetIAPIAAStatusEncodedString();
    EXPECT_EQ(status.find('|'), std::string::npos);
    EXPECT_EQ(SupportMail::DecryptIAPIAAStatusString(status), "0.00|0|0.00|0.00");
}

TEST_F(RemoteServicesTest, WithoutABackendTheyStayOff) {
    script.Fail("backend.Prepare");
    Connect();
    EXPECT_FALSE(Remote().IsInitRemoteConfig());
    // The client would answer 0, so the 7 can only be the given default.
    EXPECT_EQ(Remote().GetLong("key", 7), 7);
    EXPECT_THAT(NewEvents(), ElementsAre());
}

TEST_F(RemoteServicesTest, ResourceEventsAreSentForRealAmounts) {
    Connect();
    NewEvents();
    // An empty source is told as Unknown, and an amount of zero sends nothing. Of the two prop
    // calls and of the two bar calls, one each leads to an event, which makes three in all.
    FirebaseExtension::RecordCoinGet("", 5);
    FirebaseExtension::RecordCoinSpend("Decorate", 0);
    FirebaseExtension::RecordPropGet("Guide", MergeItemData::FromSinglePropID(102261));
    FirebaseExtension::RecordPropGet("Guide", MergeItemData::FromSinglePropID(102260));
    FirebaseExtension::RecordNormalBarBuy(14, 30);
    FirebaseExtension::RecordNormalBarBuy(15, 30);
    // Index 0 is app_open: NewEvents moves a counter and leaves the client's list whole.
    EXPECT_EQ(*outside->GetEvents()[1].parameters[0].second.AsText(), "Unknown");
    EXPECT_THAT(NewEvents(), ElementsAre("Coin_Get", "Level_Tools_Get", "Shop_Buy_EquipmentChest"));
}

TEST_F(RemoteServicesTest, PaidAdsAreToldToAnalytics) {
    Remote().RecordOnPaidEvent({"RewardedAd", 0.5, "USD", "exact", "unit", "network"});
    Connect();
    NewEvents();
    Remote().RecordOnPaidEvent({"NativeRewardedAd", 0.5, "USD", "exact", "unit", "network"});
    Remote().RecordOnPaidEvent({"RewardedAd", 0.5, "USD", "exact", "unit", "network"});
    EXPECT_THAT(NewEvents(), ElementsAre("OnPaidEvent", "ad_impression", "OnPaidEvent",
                                         "ad_impression", "ad_impression_rv"));
}

TEST_F(RemoteServicesTest, AnAccountBindsTheSaveUntilThePlayerSignsOut) {
    ExpectError("Firebase Auth Task Error the test wants it");
    PlayerLoginModel& login = PlayerLoginModel::Instance();
    // Sign-in fails at one stage after the other: network, choice of account, then the sign-in
    // itself. Each stage is set right again before the next one fails, so that a refusal has one
    // cause.
    Device::PretendNetwork(false);
    EXPECT_FALSE(SignIn());
    Device::PretendNetwork(true);
    script.Cancel("signIn.ChooseAccount");
    EXPECT_FALSE(SignIn());
    script.Succeed("signIn.ChooseAccount");
    script.Fail("signIn.SignIn");
    EXPECT_FALSE(SignIn());
    EXPECT_EQ(GameManager::CurState, "");
    EXPECT_FALSE(login.IsBound());
    script.Succeed("signIn.SignIn");
    EXPECT_TRUE(SignIn());
    EXPECT_EQ(login.GetUserID(), "player");
    const std::string shortID = login.GetGUIDShort();
    Remote().SignOut();
    EXPECT_FALSE(login.IsBound());
    EXPECT_EQ(login.GetGUIDShort(), shortID);
    EXPECT_EQ(shortID.size(), 8u);
}

// Otherwise whoever gives away a save text could have others write into their own account.
TEST_F(RemoteServicesTest, AForeignSaveDoesNotBringItsAccount) {
    PlayerLoginModel& login = PlayerLoginModel::Instance();
    PlayerLoginData foreign;
    foreign.guidShort = "abcdef12";
    foreign.UserID = "somebody else";
    foreign.hasClaimedAccountBindingReward = true;
    WholeSave save;
    // Export writes login's own data, so the foreign record is swapped in for the export and out
    // again before the player signs in.
    std::swap(login.Data, foreign);
    login.Export(save, SaveVersion::Text);
    std::swap(login.Data, foreign);

    SignIn();
    // Import returns an action, and the second pair of brackets runs it. Short ID and claimed
    // reward come from the save, the account does not.
    login.Import(save, SaveVersion::Text)();
    EXPECT_EQ(login.GetUserID(), "player");
    EXPECT_EQ(login.GetGUIDShort(), "abcdef12");
    EXPECT_TRUE(login.GetHasClaimedAccountBindingReward());
    login.Data.UserID = "somebody else";  // a record from an earlier version
    // A filled UserID is not enough; it has to be the account that is signed in.
    EXPECT_FALSE(login.IsBound());
}

struct Memory {
    int system, graphics;
    DeviceType type;
};
struct MemoryTest : testing::TestWithParam<Memory> {};
TEST_P(MemoryTest, MemoryDecidesTheClassOfTheDevice) {
    const auto [system, graphics, type] = GetParam();
    EXPECT_EQ(SystemInfoManager::ClassifyDevice(system, graphics), type);
}
// The weaker of the two amounts decides. With 513 of graphics memory, 4096 of system memory is
// High and 4095 Normal; 512 of graphics is Low even beside 8000. At 1024 of system memory or 199
// of graphics the class drops to SurpLow.
INSTANTIATE_TEST_SUITE_P(Devices, MemoryTest,
                         testing::Values(Memory{4096, 513, DeviceType::High},
                                         Memory{4095, 513, DeviceType::Normal},
                                         Memory{2048, 2000, DeviceType::Low},
                                         Memory{8000, 512, DeviceType::Low},
                                         Memory{1024, 2000, DeviceType::SurpLow},
                                         Memory{3000, 199, DeviceType::SurpLow}));

TEST_F(RemoteServicesTest, HapticsObeyThePlayerAndEndAfterAFailure) {
    auto& played = outside->haptics->played;
    GameHapticManager::PlayPreset(GameHapticPreset::None);
    EXPECT_EQ(played.size(), 0u);
    GameHapticManager::PlayPreset(GameHapticPreset::Success);
    EXPECT_THAT(played, ElementsAre(GameHapticPreset::Success));
    GameManager::PlayerData->SetShakeMuted(true);
    GameHapticManager::Play(200);
    EXPECT_EQ(played.size(), 1u);
    GameHapticManager::PlayPresetForDebug(GameHapticPreset::Warning);
    EXPECT_EQ(played.size(), 2u);
    GameManager::PlayerData->SetShakeMuted(false);
    // The failure is reported once, and afterwards nothing is played even though the client works
    // again.
    outside->haptics->broken = true;
    GameHapticManager::Play(200);
    outside->haptics->broken = false;
    GameHapticManager::Play(200);
    EXPECT_EQ(played.size(), 2u);
    EXPECT_EQ(outside->GetReports().size(), 1u);
}

// Delivers what a test gives it: names and values.
struct Origins : AttributionClient {
    Values data;
    Action<std::string> deliver;
    // Keeps the answer so that a test can deliver when it likes; Parse then ignores the text and
    // returns data.
    void Start(const std::string&, const std::string&, Action<std::string> answer) override {
        deliver = answer;
    }
    void Log(const std::string&, const Values&) override {}
    void LogAdRevenue(const std::string&, int, const std::string&, double, const Values&) override {
    }
    Values Parse(const std::string&) const override { return data; }
};

TEST_F(RemoteServicesTest, TheFirstWordOnANewPlayersOriginCounts) {
    // Each call starts a fresh engine. The client must be in place before Init, which starts it
    // and thereby sets deliver; earlier events are emptied so that the deliveries alone are
    // counted.
    const auto deliver = [&](std::vector<AttributionClient::Values> deliveries) {
        Start();
        Connect();
        NewEvents();
        auto origins = std::make_shared<Origins>();
        Services::Get().attribution = origins;
        GameManager::AppsFlyer->Init();
        for (auto& data : deliveries) {
            origins->data = data;
            origins->deliver("");
        }
        return NewEvents().size();
    };
    const AttributionClient::Values first = {{"is_first_launch", "TRUE"}, {"campaign", "cats"}};
    EXPECT_EQ(deliver({first, first}), 1u);
    // The unreadable delivery uses up the first word, so the good one after it sends nothing.
    EXPECT_EQ(deliver({{}, first}), 0u) << "unreadable data is none";
    EXPECT_EQ(deliver({{{"is_first_launch", "false"}}}), 0u);
    // Every Start brings a new list of events, so one must be sent again before its parameters are
    // read. A value that was not delivered is told as Empty.
    deliver({first});
    const Json::Object& told = outside->GetEvents().back().parameters;
    EXPECT_EQ(*told[0].second.AsText(), "cats");
    EXPECT_EQ(*told[2].second.AsText(), "Empty");
}
}  // namespace
