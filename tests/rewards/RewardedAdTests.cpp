/*
 * Plays rewarded ads through a simulated game run, from the request to the outcome event and the
 * energy paid for it. The fixture keeps the run, the script that makes services fail or hang, and
 * a string to which the outcome events are added. A typical test starts the run, lets about twelve
 * seconds pass until an ad is loaded, shows it and then ends it through the scripted client. Game
 * time must pass again before the outcome is checked, since it is told some frames after the
 * client has finished.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "ads/AdsComponent.h"
#include "ads/AdsReturnRecoveryGuard.h"
#include "engine/frame/Clock.h"
#include "engine/frame/Device.h"
#include "engine/scene/Pointer.h"
#include "engine/services/Ads.h"
#include "engine/services/Services.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "player/PlayerDataComponent.h"
#include "rewards/popups/MergeNoEnergyMenu.h"
#include "services/experiments/ABTestModel.h"
#include "services/remote/FirebaseComponent.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/harness/Screens.h"
#include "tests/harness/ScriptedServices.h"
#include "tests/rewards/RewardTest.h"
#include "ui/buttons/DelayButton.h"

namespace {
struct RewardedAds : testing::Test {
    GameRun::Settings with;
    // Refers into the settings above, so the two must stay in this order. A failure or hold set
    // here before Start is met by the run that Start builds from the same settings.
    ServiceScript& script = *with.script;
    std::unique_ptr<GameRun> game;
    Living hearer;
    std::string outcomes;  // "Cake+ Cake- ": what was asked for, and whether it was earned

    // The run is ended by hand because members die in reverse order: outcomes and hearer would
    // otherwise be gone while the run that may still call them is ending. The pretended device is
    // dropped last, so the run ends on the device it began on.
    ~RewardedAds() override {
        game = nullptr;
        Device::StopPretending();
    }
    // The memory is pretended before the run is built, so the run finds it from its first frame.
    // The subscription is in place before the ads are requested, so no outcome can be missed. The
    // outcomes of a previous run are not cleared here.
    void Start(int megabytes = 8000) {
        game = nullptr;  // the old run ends before the new one begins
        Device::PretendMemory(megabytes);
        game = std::make_unique<GameRun>(with);
        GameManager::Firebase->InitFirebaseApp();
        GameManager::PlayerData->Init();
        game->Pass(0.2);
        GameManager::Event->Subscribe<RewardAdEarnedRewardEventArgs>(
            On(&hearer, [this](const RewardAdEarnedRewardEventArgs& args) {
                // An event without a text shows up as "?", so a lost user data fails the
                // comparison. "Cake" that was earned adds "Cake+ ", with the space that separates
                // it from the next one.
                outcomes += args.UserData.Or<std::string>("?") + (args.EarnedReward ? "+ " : "- ");
            }));
        GameManager::Ads->RequestAds();
    }
    void StartWithAd() {
        Start();
        // Before anything is loaded the request is refused, and it leaves no outcome behind: tests
        // that compare outcomes later would find "too early" in the string.
        EXPECT_FALSE(GameManager::Ads->ShowRewardedAd("too early"));
        game->Pass(12);
        // A failed assertion leaves this helper, not the test that called it.
        ASSERT_TRUE(GameManager::Ads->CheckRewardedAdIsLoaded());
    }
    // Looked up at each call because Start replaces the run; a reference kept from an earlier run
    // would dangle.
    ScriptedAds& Client() { return *game->GetServices().ads; }
};

// From the player's tap to the reward: whatever becomes of the ad.
struct End {
    const char* name;
    void (*happens)(GameRun& game, ScriptedAds& client);
    const char* outcome;
};
// The asset folder comes from the first base, so it exists when the constructor copies it into the
// settings, and the run is not built before Start.
struct RewardedAdEnds : LaidOut, RewardedAds, testing::WithParamInterface<End> {
    RewardedAdEnds() { with.assets = assets; }
};

TEST_P(RewardedAdEnds, WithOneOutcomeAndFreeInput) {
    // The error belongs to the end in which the client stays silent for 61 seconds. The other ends
    // do without it, so it is allowed here and not demanded.
    AllowErrors("RewardAds_AppLovin: nobody knows what became of the ad");
    StartWithAd();
    auto& menu = Screens::Open<MergeNoEnergyMenu>(*game, true);
    const int energy = GameManager::PlayerData->GetEnergy();
    menu.upperWatchAdsButton->Press();
    EXPECT_TRUE(Client().IsShowing());
    // While an ad is on the screen a second request is refused and must not be queued: "another
    // one" would appear among the outcomes below.
    EXPECT_FALSE(GameManager::Ads->ShowRewardedAd("another one"));
    game->Pass(1);
    // Showing an ad is not an outcome yet, whatever the client does next.
    EXPECT_EQ(outcomes, "");

    GetParam().happens(*game, Client());
    // Five seconds cover the outcome event, the closing of the menu and the loading of the next
    // ad, all of which are checked below.
    game->Pass(5);
    EXPECT_EQ(outcomes, GetParam().outcome);
    // The 25 energy is expected in every row, also in ClosedEarly, whose outcome carries the
    // minus.
    EXPECT_EQ(GameManager::PlayerData->GetEnergy(), energy + 25);
    EXPECT_FALSE(GameManager::UI->IsShown<MergeNoEnergyMenu>());
    EXPECT_FALSE(Screens::IsMasked());
    EXPECT_EQ(GameManager::CurState, "");
    EXPECT_TRUE(GameManager::Ads->CheckRewardedAdIsLoaded()) << "the next one";
}

INSTANTIATE_TEST_SUITE_P(
    Ads, RewardedAdEnds,
    testing::Values(End{"Earned", [](GameRun&, ScriptedAds& client) { client.Finish(); },
                        "NoEnergy_BuyEnergy+ "},
                    End{"ClosedEarly", [](GameRun&, ScriptedAds& client) { client.CloseEarly(); },
                        "NoEnergy_BuyEnergy- "},
                    End{"DisplayFailed", [](GameRun&, ScriptedAds& client) { client.FailToShow(); },
                        "NoEnergy_BuyEnergy+ "},
                    End{"BackKeyMeanwhile",
                        [](GameRun& game, ScriptedAds& client) {
                            // The back key must neither end the showing nor add an outcome. Two
                            // seconds later the client finishes as usual, and the single plus
                            // shows that the key was ignored meanwhile.
                            game.Back();
                            game.Pass(2);
                            client.Finish();
                        },
                        "NoEnergy_BuyEnergy+ "},
                    End{"TooOldWhileItIsShown",
                        [](GameRun& game, ScriptedAds& client) {
                            // Longer than the 7201 after which a waiting ad counts as too old in a
                            // test below. Age matters before the showing, so the ad on the screen
                            // still ends with one plus.
                            game.Sleep(8000);
                            game.Frame();
                            client.Finish();
                        },
                        "NoEnergy_BuyEnergy+ "},
                    End{"NeverHeardOfAgain",
                        [](GameRun& game, ScriptedAds& client) {
                            // After 61 seconds of silence the player is given the benefit of the
                            // doubt and the reward is earned. The client's late word must then be
                            // ignored, or a minus would follow the plus.
                            game.Pass(61);
                            client.CloseEarly();  // after all
                        },
                        "NoEnergy_BuyEnergy+ "}),
    [](const auto& each) { return each.param.name; });

struct RewardedAdButtons : LaidOut, RewardedAds {
    RewardedAdButtons() { with.assets = assets; }
};

TEST_F(RewardedAdButtons, StartNoAdUnderAFingerThatTapsOn) {
    StartWithAd();
    auto& menu = Screens::Open<MergeNoEnergyMenu>(*game, true);
    // After the interruption the first tap is swallowed and the one made a second later counts. In
    // the first pass no ad is showing and no event is sent, in the second both happen once. The
    // taps go through the pointer, where Press in the test above goes to the button directly.
    Pointer::Interrupt();
    for (const bool isTooEarly : {true, false}) {
        game->TapOn(menu.upperWatchAdsButton->GetObject());
        game->Pass(1);
        EXPECT_EQ(Client().IsShowing(), !isTooEarly);
        EXPECT_EQ(game->GetServices().CountOf("Reward_Ads_Show"), isTooEarly ? 0 : 1);
    }
}

TEST_F(RewardedAds, OneThatHasBecomeTooOldPaysAtOnce) {
    StartWithAd();
    game->GetClock().Advance(7201);
    // False means here that no ad appears, not that nothing is earned: the stale ad is paid for
    // without being shown and replaced by a fresh one. Callers must therefore wait for the event
    // and not judge by the return value.
    EXPECT_FALSE(GameManager::Ads->ShowRewardedAd("Cake"));
    game->Pass(3);
    EXPECT_EQ(outcomes, "Cake+ ");
    EXPECT_TRUE(GameManager::Ads->CheckRewardedAdIsLoaded());
}

TEST_F(RewardedAds, TheKindThatADeveloperPutsFirstIsShownUntilTheChoiceIsTakenBack) {
    StartWithAd();
    ScriptedAds& native = *game->GetServices().nativeAds;
    GameManager::Ads->SetDebugHighPrioType(RewardAdUnit::Kind::NativeReward);
    // The native ad is not loaded by default on a device with this much memory, so the choice
    // needs some time to take effect.
    game->Pass(3);
    ASSERT_TRUE(GameManager::Ads->ShowRewardedAd("Cake"));
    EXPECT_TRUE(native.IsShowing());
    native.Finish();
    game->Pass(3);
    EXPECT_EQ(outcomes, "Cake+ ");
    // An empty choice hands the decision back, and the next ad comes from the usual client again.
    GameManager::Ads->SetDebugHighPrioType({});
    ASSERT_TRUE(GameManager::Ads->ShowRewardedAd("Pie"));
    EXPECT_TRUE(Client().IsShowing());
}

TEST_F(RewardedAds, OfTwoThatAreLoadedTheDearerOneIsShown) {
    StartWithAd();
    ScriptedAds& native = *game->GetServices().nativeAds;
    // The price is doubled before the native ad is loaded. The choice that follows serves just to
    // get it loaded and is taken back before the showing, so the price alone decides between the
    // two.
    native.revenue = 2 * Client().revenue;
    GameManager::Ads->SetDebugHighPrioType(RewardAdUnit::Kind::NativeReward);
    game->Pass(3);
    GameManager::Ads->SetDebugHighPrioType({});
    ASSERT_TRUE(GameManager::Ads->ShowRewardedAd("Cake"));
    EXPECT_TRUE(native.IsShowing());
}

TEST_F(RewardedAds, TheDebugTextTellsWhatTheClientIsDoing) {
    // Three stages are seen in turn: nothing exists right after the request, a second later there
    // is a unit without an ad, and after twelve more seconds the ad is ready.
    Start();
    EXPECT_EQ(GameManager::Ads->DEBUG_GETAdsState(), "rewardAdUnit == null");
    game->Pass(1);
    EXPECT_EQ(GameManager::Ads->DEBUG_GETAdsState(), "IsLoad == false");
    game->Pass(12);
    EXPECT_EQ(GameManager::Ads->DEBUG_GETAdsState(),
              "IsLoaded() = True \nisLoad = True \nIsReady() = True");
}

TEST_F(RewardedAds, OneThatTheGameDrawsMayStayOpenForAsLongAsThePlayerLikes) {
    StartWithAd();
    Client().isDrawnByGame = true;
    ASSERT_TRUE(GameManager::Ads->ShowRewardedAd("Cake"));
    // Far beyond the 61 seconds after which a silent client is given up. An ad drawn by the game
    // is exempt from that limit, so no outcome may come before Finish.
    game->Pass(200);
    EXPECT_EQ(outcomes, "");
    Client().Finish();
    game->Pass(3);
    EXPECT_EQ(outcomes, "Cake+ ");
}

TEST_F(RewardedAds, LoadsThatFailOrHangAreTriedAgain) {
    script.Fail("ads.Load");
    Start();
    // The loads fall at about 10.2, 12.2, 16.2 and 24.2 seconds, since the wait doubles after each
    // failure. The last 2 are slack, and the fifth load is not due before 40.2.
    game->Pass(10.2 + 2 + 4 + 8 + 2);
    EXPECT_EQ(script.CountOf("ads.Load"), 4);
    script.Succeed("ads.Load");
    // The fifth load is started but gets no answer. After 230 more seconds it has been given up
    // and a sixth one is under way, which the release then answers.
    script.Hold("ads.Load");
    game->Pass(16);
    EXPECT_EQ(script.CountOf("ads.Load"), 5);
    game->Pass(230);
    EXPECT_EQ(script.CountOf("ads.Load"), 6) << "nobody answers";
    script.Release("ads.Load");
    game->Pass(2);
    EXPECT_TRUE(GameManager::Ads->CheckRewardedAdIsLoaded());
}

TEST_F(RewardedAds, AClientThatFailedIsStartedAgain) {
    ExpectError("InitAds_AppLovin.Init fail! the test wants it");
    script.Fail("ads.Start");
    Start();
    game->Pass(1);
    EXPECT_FALSE(GameManager::Ads->IsInitComplete());
    script.Succeed("ads.Start");
    // Asked twice on purpose. The single load counted at the end shows that the second request
    // joins the start already going on instead of setting up another unit.
    GameManager::Ads->RequestAds();
    GameManager::Ads->RequestAds();
    game->Pass(1);
    EXPECT_TRUE(GameManager::Ads->IsInitComplete());
    EXPECT_FALSE(GameManager::IsMainThreadBlocked);
    game->Pass(11);
    EXPECT_EQ(script.CountOf("ads.Load"), 1);
}

TEST_F(RewardedAds, AClientThatRunsAlreadyIsNotWaitedFor) {
    script.Hold("consent.Update");
    Start();
    // With the consent held back, the game has not started the client itself yet. The test does so
    // in its place, and the count of one start below is this call.
    Client().Start({}, {});
    game->Frame();
    ASSERT_TRUE(Client().IsStarted());
    script.Release("consent.Update");
    game->Pass(12);
    EXPECT_EQ(script.CountOf("ads.Start"), 1);
    EXPECT_TRUE(GameManager::Ads->CheckRewardedAdIsLoaded());
}

// Answers at once and permits ads, but the purposes begin with a zero. Permission to request ads
// and consent to be told to the services are thus two different answers.
struct Refusal : ConsentClient {
    void Update(Action<ServiceAnswer> answer) override { answer({}); }
    void ShowFormIfRequired(Action<ServiceAnswer> answer) override { answer({}); }
    bool MayRequestAds() const override { return true; }
    std::string GetPurposeConsents() const override { return "0111"; }
};

TEST_F(RewardedAds, ARefusalIsToldToAllServices) {
    StartWithAd();
    EXPECT_TRUE(Client().consent);
    // Restart does not go through Start, so the steps up to the request are repeated here. The
    // refusal has to be in place before them, because consent is asked for on that way. Client is
    // called anew afterwards.
    game->Restart();
    Services::Get().consent = std::make_shared<Refusal>();
    GameManager::Firebase->InitFirebaseApp();
    game->Pass(0.2);
    GameManager::Ads->RequestAds();
    game->Pass(1);
    EXPECT_FALSE(Client().consent);
    EXPECT_EQ(game->GetServices().CountOf("GDPR_DENIED"), 1);
}

TEST_F(RewardedAds, TheDeviceAndThePlayerDecideWhichAdsThereAre) {
    // Waits until whatever can be loaded is loaded, then reads the price of the usual ad and of
    // the native one.
    const auto prices = [&] {
        game->Pass(12);
        return std::pair(GameManager::Ads->GetNextRVPrice(),
                         GameManager::Ads->GetNextNativeRVPrice());
    };
    // The border lies between 2048 and 2049 megabytes: above it the usual client has an ad, at
    // 2048 the native one. With 700 neither has, and -2.0 is the answer for both, yet the start
    // still counts as complete so that nobody waits for it.
    Start(2049);
    EXPECT_EQ(prices(), std::pair(0.01, -2.0));
    Start(2048);
    EXPECT_EQ(prices(), std::pair(-2.0, 0.01));
    Start(700);
    EXPECT_EQ(prices(), std::pair(-2.0, -2.0));
    EXPECT_TRUE(GameManager::Ads->IsInitComplete());
    EXPECT_FALSE(GameManager::Ads->ShowRewardedAd("Cake"));
}

TEST_F(RewardedAds, SmallRevenuesAreToldTogether) {
    StartWithAd();
    const auto told = [&] { return game->GetServices().CountOf("Total_Ads_Revenue_001"); };
    // The sums are 0.004, 0.008 and 0.011. Nothing is told up to 0.008, and the third ad carries
    // the total over the mark, so one event speaks for all three. The events for single payments
    // are sent each time all the same.
    for (const double revenue : {0.004, 0.004, 0.003}) {
        EXPECT_EQ(told(), 0);
        Client().revenue = revenue;
        ASSERT_TRUE(GameManager::Ads->ShowRewardedAd("Cake"));
        Client().Finish();
        game->Pass(3);
    }
    EXPECT_EQ(told(), 1);
    EXPECT_EQ(game->GetServices().CountOf("ApplovinAdsPaidEvent"), 3);
    EXPECT_EQ(game->GetServices().CountOf("OnPaidEvent"), 3);
}

TEST_F(RewardedAds, TheDeviceMayRestBeforeTheOutcome) {
    StartWithAd();
    AdsReturnRecoveryGuard::Instance().DebugEnableRecovery = true;
    ASSERT_TRUE(GameManager::Ads->ShowRewardedAd("Cake"));
    Client().Finish();
    // With the recovery enabled the game stays paused for a while after the ad: still at 0.8
    // seconds, no longer at 1.2. The outcome is held back until the pause is over.
    game->Pass(0.8);
    EXPECT_TRUE(GameManager::IsPause);
    EXPECT_EQ(outcomes, "");
    game->Pass(0.4);
    EXPECT_FALSE(GameManager::IsPause);
    EXPECT_EQ(outcomes, "Cake+ ");
}
}  // namespace
