/*
 * Lets icons fly to a counter and checks when they land, what they report and what remains
 * afterwards. Most flights run as a coroutine on the host, with a pending task that hides the
 * amount from the player's balance until the icon has arrived. One large set repeats the same
 * flight for each pairing of icon kind and mishap, and the smaller tests look at shares, arcs,
 * pictures and texts.
 */
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/motion/Particles.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/ui/flights/FlightTest.h"
#include "ui/flights/BurstFlight.h"
#include "ui/flights/PictureFlyRewards.h"

namespace {
TEST_F(FlightTest, AHundredCoinsFlyAsSevenAndTheCounterHearsOfEach) {
    const MergeItemData coins = MergeItemData::CointItemData(100);
    // The player owns the coins from here on, yet GetCurCoin must answer 0 until the counter's
    // OnFlyEnd. The pending task holds them back meanwhile.
    GameManager::PlayerData->AddCoin(100);
    const int pending = PendingItemPool::Instance().AddTask(coins, 5);
    FlyReward& icon = Spawn("CoinFlyReward", coins);
    icon.OnShow();
    Frame();

    double finishedAt = 0;
    const double begin = Clock::Time();
    const auto now = [&] { return Clock::Time() - begin; };
    host->Start(icon.ShowGetRewardAnim(coins, counter.Get(), On(ear, [&] { finishedAt = now(); }),
                                       pending));
    double lastHit = 0;
    // The limit of five seconds turns a flight that never finishes into failed expectations
    // instead of an endless loop.
    for (int hits = 0; !icon.GetRewardAnimFinish() && now() < 5;) {
        EXPECT_EQ(GameManager::PlayerData->GetCurCoin(), counter->ends ? 100 : 0);
        // Steps of a hundredth of a second keep the measured times well inside the tolerances
        // below.
        Frame(0.01);
        if (counter->hits > hits) hits = counter->hits, lastHit = now();
    }
    Frame();
    // 100 / 7 is 14, six icons bring 84 and the last brings the remaining 16. The closing 100 is
    // an event of its own, after the shares.
    EXPECT_EQ(shares, (std::vector{14, 14, 14, 14, 14, 14, 16, 100}))
        << "the last: it may count up";
    EXPECT_EQ(counter->hits, 7);
    EXPECT_EQ(counter->ends, 1);
    // The last icon hits after about 0.7 s, the callback follows 0.3 s later and the flight calls
    // itself finished another 0.2 s after that, some 1.2 s in all.
    EXPECT_NEAR(lastHit, 0.7, 0.12);
    EXPECT_NEAR(finishedAt - lastHit, 0.3, 0.05);
    EXPECT_NEAR(now() - finishedAt, 0.2, 0.05);
}

TEST_F(FlightTest, TheRisingAmountIsGoneWhenASingleIconHasLanded) {
    const MergeItemData coin = MergeItemData::CointItemData(1);
    auto& icon = dynamic_cast<BurstFlight&>(Spawn("CoinFlyReward", coin));
    icon.OnShow();
    // No task was added for this coin, so -1 goes in where a task's number would.
    host->Start(icon.ShowGetRewardAnim(coin, counter.Get(), {}, -1));
    Pass(0.7);
    EXPECT_GT(icon.fadeText->GetAlpha(), 0.1f);
    // By 2.7 s the text must have faded to exactly 0, since a faint remainder would stay on the
    // screen.
    Pass(2);
    EXPECT_EQ(icon.fadeText->GetAlpha(), 0);
}

TEST(BurstShares, AddUpToTheAmount) {
    const auto shares = [](int amount, int count) {
        std::vector<int> all;
        for (int i = 0; i < count; ++i) all.push_back(BurstFlight::ShareOf(amount, count, i));
        return all;
    };
    // Each share is the whole quotient and the last one also takes the remainder: 8 / 7 gives 1,
    // six of them make 6, and 2 are left.
    EXPECT_EQ(shares(8, 7), (std::vector{1, 1, 1, 1, 1, 1, 2}));
    EXPECT_EQ(shares(15, 7), (std::vector{2, 2, 2, 2, 2, 2, 3}));
    // With more icons than units the quotient is 0, so nine icons bring nothing and the last
    // brings all 5.
    EXPECT_EQ(shares(5, 10), (std::vector{0, 0, 0, 0, 0, 0, 0, 0, 0, 5}));
}

// Whatever goes wrong half-way, the counter may count up in the end and nobody waits for ever.
struct Trouble {
    const char* name;
    // A plain function pointer holds only lambdas without captures, so the test and the icon come
    // in as arguments.
    void (*strike)(FlightTest& test, FlyReward& icon);
};
const Trouble Troubles[] = {
    {"Nothing", [](FlightTest&, FlyReward&) {}},
    {"ReceiverDestroyed",
     [](FlightTest& test, FlyReward&) { test.counter->GetObject().Destroy(); }},
    {"ReceiverFails", [](FlightTest& test, FlyReward&) { test.counter->fails = true; }},
    {"HostDestroyed", [](FlightTest& test, FlyReward&) { test.host->GetObject().Destroy(); }},
    {"IconDestroyed", [](FlightTest&, FlyReward& icon) { icon.GetObject().Destroy(); }},
    {"IconTakenBack",
     [](FlightTest&, FlyReward& icon) {
         // The icon is reset before it goes back to the pool, while its flight is still running on
         // the host.
         icon.OnReset();
         GameManager::ObjectPool->Unspawn(icon.Name(), icon.GetObject());
     }},
    {"TweensStopped", [](FlightTest&, FlyReward& icon) { Motion::Kill(icon.GetObject()); }},
};
// These names are spawned from the pool and also become part of the test names, so they must be
// unique and made of letters, digits and underscores. Eight kinds and seven troubles make 56
// tests.
const char* const Kinds[] = {
    "CoinFlyReward",      "DiamondFlyReward", "DiamondFlyReward_ForIAPDiamond",
    "EnergyFlyReward",    "ExpFlyReward",     "DefaultFlyReward",
    "OnlyImageFlyReward", "SimpleFlyReward"};

struct EveryFlightEnds : FlightTest,
                         testing::WithParamInterface<std::tuple<const char*, Trouble>> {};

TEST_P(EveryFlightEnds, CounterCountsUpWhateverBecomesOfTheIcon) {
    // The text after the colon is what Counter::Check throws. The errors are allowed for the whole
    // set, though only ReceiverFails makes the counter throw.
    AllowErrors("an icon's hit: a counter that is broken");
    AllowErrors("an icon's landing: a counter that is broken");
    AllowErrors("an icon's target: a counter that is broken");
    const auto& [kind, trouble] = GetParam();
    const MergeItemData coins = MergeItemData::CointItemData(20);
    const int pending = PendingItemPool::Instance().AddTask(coins, 1000);
    // A Ref and not a plain reference, because one of the troubles destroys the icon and the end
    // of the test has to ask whether it is still there.
    const Ref<FlyReward> icon = &Spawn(kind, coins);
    icon->OnShow();
    int finished = 0;
    host->Start(
        icon->ShowGetRewardAnim(coins, counter.Get(), On(ear, [&] { ++finished; }), pending));
    Pass(0.2);
    // A negative offset proves that the coins are still withheld, so the trouble strikes in the
    // middle of the flight and not after it.
    EXPECT_LT(PendingItemPool::Instance().CoinOffset(), 0);
    // The name is compared as text, so it must match the entry in Troubles. A renamed entry would
    // silently bring back the check of the finished flag.
    const bool isPutAway = std::string_view(trouble.name) == "IconTakenBack";
    trouble.strike(*this, *icon);
    Pass(3);
    EXPECT_EQ(PendingItemPool::Instance().CoinOffset(), 0);
    // Energy and experience icons do not call the callback even when nothing goes wrong, so for
    // them the expected count is 0. The pending coins must be released all the same.
    const bool tells =
        std::string_view(kind) != "EnergyFlyReward" && std::string_view(kind) != "ExpFlyReward";
    EXPECT_EQ(finished, tells ? 1 : 0);
    // A destroyed icon cannot be asked, and one that was taken back has been reset, so its flag no
    // longer speaks of this flight.
    if (icon && !isPutAway) EXPECT_TRUE(icon->GetRewardAnimFinish());
    EXPECT_FALSE(UI().GlobalMaskPanelIsShown());
}
INSTANTIATE_TEST_SUITE_P(All, EveryFlightEnds,
                         testing::Combine(testing::ValuesIn(Kinds), testing::ValuesIn(Troubles)),
                         [](const auto& info) {
                             return std::string(std::get<0>(info.param)) + "_" +
                                    std::get<1>(info.param).name;
                         });

// A currency whose small icons cannot be had.
constexpr BurstKind Lonely{
    .name = "LonelyFlyReward", .smallIcon = "NoSuchIcon", .landed = [](int share) {
        // The share is fired as a coin event, so the fixture's list records it like that of a real
        // coin.
        GameManager::Event->Fire(CoinNumChangeEventArgs{share});
    }};
struct LonelyFlyReward : BurstFlight {
    LonelyFlyReward() : BurstFlight(Lonely) {}
};

TEST_F(FlightTest, WithoutSmallIconsTheAmountArrivesAllTheSame) {
    // The pool is asked for this kind by name, so the type has to be registered before Spawn.
    Scene::Register<LonelyFlyReward>();
    const MergeItemData coins = MergeItemData::CointItemData(20);
    FlyReward& icon = Spawn("LonelyFlyReward", coins);
    host->Start(icon.ShowGetRewardAnim(coins, counter.Get()));
    Pass(3);
    // One event with the full 20, not a row of shares, since no small icon could carry one.
    EXPECT_EQ(shares, std::vector{20});
    EXPECT_EQ(counter->ends, 1);
    EXPECT_TRUE(icon.GetRewardAnimFinish());
}

TEST_F(FlightTest, AnArcFollowsAReceiverThatMoves) {
    const MergeItemData prop = MergeItemData::FromSinglePropID(101551);
    FlyReward& icon = Spawn("OnlyImageFlyReward", prop);
    host->Start(icon.ShowGetRewardAnim(prop, counter.Get()));
    Pass(0.5);
    // Half-way to the counter at 0.9 the straight line is at 0.45, and the arc lifts the icon by
    // 0.2 to about 0.65.
    EXPECT_NEAR(icon.GetTransform().GetPosition().y, 0.45f + 0.2f, 0.04f)
        << "above the straight line";
    // The counter moves in mid-flight. The icon ends at its new place only because the target is
    // read again on the way.
    counter->GetTransform().SetPosition({-0.4f, -0.5f});
    Pass(0.5);
    EXPECT_NEAR(icon.GetTransform().GetPosition().x, -0.4f, 0.02f);
    Pass(0.1);
    EXPECT_EQ(counter->ends, 1);
}

TEST_F(FlightTest, WhoWaitsForAPictureIsToldInOrderAndOnlyInThisUse) {
    auto& icon = dynamic_cast<OnlyImageFlyReward&>(
        Spawn("OnlyImageFlyReward", MergeItemData::DiamondItemData(1)));
    std::string told;
    const auto note = [&](const char* word) { return On(ear, [&told, word] { told += word; }); };
    icon.WhenImageReady(note("lost "));
    // The reset drops the callback that still waits, so "lost" must not turn up when the icon's
    // next picture arrives.
    icon.OnReset();
    icon.OnInit(MergeItemData::CointItemData(1), 1, true, nullptr);
    icon.WhenImageReady(note("first "));
    icon.WhenImageReady(note("second "));
    EXPECT_FALSE(icon.CheckInitCompleted());
    Pass(0.1);
    // The picture is there by now, so the callback runs inside this call. No frame passes before
    // the text is compared.
    icon.WhenImageReady(note("late"));
    EXPECT_EQ(told, "first second late");
    // This is the picture of the coin from the second OnInit, not of the diamond the icon was
    // spawned with.
    EXPECT_EQ(icon.rewardImage->GetPicture()->address, "ItemAtlas[1002]");
}

TEST_F(FlightTest, APictureThatDoesNotExistKeepsNoPanelWaiting) {
    for (const char* kind : {"DefaultFlyReward", "OnlyImageFlyReward"}) {
        // No picture belongs to this id. The icon must still report that it is ready, or whoever
        // waits for it would wait for ever.
        const FlyReward& icon = Spawn(kind, {1, 987654, 1});
        Pass(0.1);
        EXPECT_TRUE(icon.CheckInitCompleted()) << kind;
    }
}

TEST_F(FlightTest, ADoubledRewardSaysSoInGreen) {
    // The same 15 pieces are doubled to 30 each time; only the spelling differs, as the diamond
    // icon puts no space after the x.
    const std::pair<const char*, const char*> cases[] = {
        {"DefaultFlyReward", "x 30"}, {"CoinFlyReward", "x 30"}, {"DiamondFlyReward", "x30"}};
    for (auto [kind, text] : cases) {
        FlyReward& icon = Spawn(kind, {1, 1002, 15});
        icon.DoubleNumberText();
        Pass(0.5);
        const auto* number = icon.GetObject().FindNamed("numText")->Find<Text>();
        EXPECT_EQ(number->GetText(), text) << kind;
        EXPECT_EQ(number->GetColour(), (Colour{0, 1, 0, 1}));
    }
}
}  // namespace
