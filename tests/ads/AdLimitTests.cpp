/*
 * Checks how payments and watched ads decide a player's payment group, the price tiers offered,
 * the number of ads allowed and the ad state. The tests share a fixture that starts a game run,
 * initialises the player data and reaches the models through static accessors. Many tests write
 * straight into a model's Data to set up a situation, then ask the model or RVManager for the
 * outcome. Steps inside a test build on one another: counters, timestamps and flags left by one
 * expectation are the starting point of the next.
 */
#include <gtest/gtest.h>

#include "ads/AdsModel.h"
#include "ads/limits/AdsStateManager.h"
#include "ads/limits/AdsStateModel.h"
#include "ads/limits/DTAdsState.h"
#include "ads/limits/RVManager.h"
#include "engine/frame/Clock.h"
#include "framework/core/TimeUtil.h"
#include "player/PlayerDataComponent.h"
#include "player/behaviour/PlayerBehaviorModel.h"
#include "player/fronts/PackageRecords.h"
#include "services/experiments/ABTestModel.h"
#include "tables/tiers/DTPlayerGroupConfig.h"
#include "tests/harness/GameRun.h"
#include "tests/harness/GiveTable.h"
#include "tests/harness/ScriptedServices.h"

namespace {
struct AdLimits : testing::Test {
    GameRun game;
    // The member game is constructed before this body runs, so the game run exists by the time the
    // player data is initialised.
    AdLimits() { GameManager::PlayerData->Init(); }
    static PlayerDataComponent& Player() { return *GameManager::PlayerData; }
    static AdsModel& Payments() { return AdsModel::Instance(); }
    static AdsStateModel& State() { return AdsStateModel::Instance(); }
    static std::int64_t Now() { return TimeUtil::GetRecentTimeStampInSeconds(); }
    static PlayerRVData& Watched() { return PlayerBehaviorModel::Instance().Data.RVData; }
    // Raises the running total and records the single payment, because the group code draws on
    // both: a total of 5 without any record gives 1221 below, not 1222.
    static void Pay(float price) {
        Player().SetIapValue2(Player().GetIapValue2() + price);
        Player().RecordIAP(Now(), price);
    }
    // How many ads of a kind can be watched at once.
    static int Watch(RVType type) {
        int count = 0;
        // The bound of 1000 ends the loop for a kind that never runs out. The ads really are
        // recorded, so a second call for the same kind starts with the allowance already used.
        for (; count < 1000 && RVManager::CheckRVRestTimeAvailable(type); ++count)
            RVManager::RecordRVTimes(type);
        return count;
    }
};

// ---- Payments

struct Purchase {
    const char* name;
    std::vector<float> prices;
    // The segment is no scale of spending: 0 is expected for no payment at all, but also for 50
    // and for 119.98 in total.
    int code, segment;
};
struct PlayerGroups : AdLimits, testing::WithParamInterface<Purchase> {};

TEST_P(PlayerGroups, FollowFromThePayments) {
    for (const float price : GetParam().prices) Pay(price);
    EXPECT_EQ(Payments().PlayerIAPGroupCode(), GetParam().code);
    EXPECT_EQ(Payments().PlayerGroup(), GetParam().segment);
}

// The cases sit on the edges of the code's digits. Five payments of 1.99 make 9.95 and the code
// starts with 1; the sixth makes 11.94 and it starts with 2, as it does for exactly 10.
INSTANTIATE_TEST_SUITE_P(
    Payments, PlayerGroups,
    testing::Values(Purchase{"Nothing", {}, 1000, 0}, Purchase{"One", {4.99f}, 1212, 1},
                    Purchase{"TwoLargeOnes", {19.99f, 99.99f}, 3216, 0},
                    Purchase{"FiveSmallOnes", {1.99f, 1.99f, 1.99f, 1.99f, 1.99f}, 1111, 1},
                    Purchase{"SixSmallOnes", {1.99f, 1.99f, 1.99f, 1.99f, 1.99f, 1.99f}, 2111, 2},
                    Purchase{"ExactlyTen", {10}, 2213, 3}, Purchase{"ExactlyFifty", {50}, 2215, 0}),
    [](const auto& each) { return each.param.name; });

TEST_F(AdLimits, AWeekAfterAPaymentTheGroupChanges) {
    Pay(4.99f);
    // Eight days take the payment out of its first week, which turns 1212 into 1222. The stored
    // field is read next, not the method, so the running game itself must have renewed it.
    game.Sleep(8 * 86400);
    game.Pass(0.1);
    EXPECT_EQ(Payments().Data.playerIAPGroupCode, 1222);
    Payments().Data = {};
    Payments().Data.iapValue2 = 5;  // and no single payment
    EXPECT_EQ(Payments().PlayerIAPGroupCode(), 1221);
}

TEST_F(AdLimits, PricesRecordedInCentsAreMendedOnce) {
    // Size alone does not decide what is divided by 100: 98.6 becomes 0.986, while 100 stays as it
    // is.
    Payments().Data.iapRecordListValue = {99, 499, 98.6f, 100};
    Payments().CheckWrongIapValue();
    const auto& prices = Payments().Data.iapRecordListValue;
    EXPECT_FLOAT_EQ(prices[0], 0.99f);
    EXPECT_FLOAT_EQ(prices[1], 4.99f);
    EXPECT_FLOAT_EQ(prices[2], 0.986f);
    EXPECT_FLOAT_EQ(prices[3], 100);
    // The total has to follow the mended list: 0.99 + 4.99 + 0.986 + 100 = 106.966.
    EXPECT_FLOAT_EQ(Payments().Data.iapValue2, 106.966f);
    Payments().CheckWrongIapValue();
    EXPECT_FLOAT_EQ(Payments().Data.iapRecordListValue[0], 0.99f);
}

struct Prices : PackageRecords, Singleton<Prices> {
    int GetDefaultPrice(ProductNameType product) const override {
        // Prices are in cents and rise with the product's number. The index is not checked, so
        // just products 0 to 3 may be asked for.
        return std::array{199, 499, 999, 1999}[static_cast<std::size_t>(product)];
    }
};

TEST_F(AdLimits, OffersSuitWhatThePlayerPays) {
    PackageRecords::Install<Prices>();
    DTPlayerGroupConfig groups;
    // Each row holds a group and its lowest and highest price in cents. Group 1 spans 499 and 999,
    // the second and third price, hence the tiers 2 to 3. No price fits the other two: 3000 and up
    // falls back to the dearest tier, 100 to 150 to the cheapest.
    groups.playerGroupConfigs = {{1, 400, 1000}, {2, 3000, 5000}, {3, 100, 150}};
    GiveTable(std::move(groups));
    std::vector<ProductNameType> offers;
    for (int i = 0; i < 4; ++i) offers.push_back(static_cast<ProductNameType>(i));
    const auto range = [&](int code) { return AdsModel::GetProductPriceTierByGroup(offers, code); };
    EXPECT_EQ(range(1), std::pair(2, 3));
    EXPECT_EQ(range(2), std::pair(4, 4));
    EXPECT_EQ(range(3), std::pair(1, 1));
    EXPECT_EQ(range(4), std::pair(1, 1)) << "a group that the table does not know";
}

// ---- How many ads

struct Watcher {
    const char* name;
    bool hasPaid;
    // A negative number leaves the timestamp unset; a payer without one is treated like one who
    // began long ago.
    int daysAgo;  // since the first payment
    int energyAtOnce, energyADay, bubblesAtOnce;
};
struct UsualLimits : AdLimits, testing::WithParamInterface<Watcher> {};

TEST_P(UsualLimits, AreFewerTheLongerAgoThePlayerBeganToPay) {
    const Watcher& player = GetParam();
    // Paying is represented by this flag alone; no payment is recorded here.
    Player().SetIsRemoveAds(player.hasPaid);
    if (player.daysAgo >= 0) Watched().playerFirstTopUpTimeStamp = Now() - player.daysAgo * 86400;
    // The daily limit is twenty times the number at once in these cases, for example 4 and 80
    // after three days.
    EXPECT_EQ(RVManager::GetLimit(RVType::NoEnergy_GetEnergy).aDay, player.energyADay);
    EXPECT_EQ(Watch(RVType::NoEnergy_GetEnergy), player.energyAtOnce);
    EXPECT_EQ(Watch(RVType::EndlessEnergy_GetEnergy), 0) << "counted together";
    EXPECT_EQ(Watch(RVType::BuyBubble), player.bubblesAtOnce);
}

INSTANTIATE_TEST_SUITE_P(Players, UsualLimits,
                         testing::Values(Watcher{"PaidNothing", false, -1, 5, 100, 10},
                                         Watcher{"PaidToday", true, 0, 5, 100, 5},
                                         Watcher{"ThreeDaysAgo", true, 3, 4, 80, 5},
                                         Watcher{"FiveDaysAgo", true, 5, 3, 60, 5},
                                         Watcher{"SixDaysAgo", true, 6, 2, 40, 5},
                                         Watcher{"LongAgo", true, -1, 2, 40, 5}),
                         [](const auto& each) { return each.param.name; });

TEST_F(AdLimits, AStretchBeginsWithItsFirstAd) {
    // Skipping box time and skipping cooking time draw on one counter, so the first uses up the
    // second. Refreshing the hot sale has a count of its own.
    EXPECT_EQ(Watch(RVType::SkipBoxTime), 10);
    EXPECT_EQ(Watch(RVType::SkipCookingTime), 0);
    EXPECT_EQ(Watch(RVType::RefreshHotSale), 3);
    const std::int64_t start = Now();
    // Exactly 1800 seconds after the first ad the stretch still holds; one more second ends it.
    // The assertion makes sure that Now() has moved before the limit is judged.
    game.GetClock().Advance(1800);
    game.Frame(0);
    ASSERT_EQ(Now(), start + 1800);
    EXPECT_EQ(Watch(RVType::SkipGenerator), 0);
    game.GetClock().Advance(1);
    game.Frame(0);
    EXPECT_EQ(Watch(RVType::SkipGenerator), 10);
    EXPECT_EQ(Watch(RVType::RefreshHotSale), 0);
    // A first ad dated in the future must start a new stretch, or the player would be locked out
    // for more than a day.
    Watched().generalTypeRV_FirstRecordTimeStamp = Now() + 100'000;  // the clock was wrong
    EXPECT_EQ(Watch(RVType::SkipGenerator), 10);
    // With the timestamp at 0 the stretch is long over, so the refusal can come just from the
    // day's count.
    Watched().generalTypeRV_TodayNum = 100;
    Watched().generalTypeRV_FirstRecordTimeStamp = 0;
    EXPECT_EQ(Watch(RVType::SkipGenerator), 0) << "enough for a day";
    EXPECT_TRUE(RVManager::CheckRVRestTimeAvailable(RVType::AdsActivity));
}

TEST_F(AdLimits, SomeAdStatesHaveNumbersOfTheirOwn) {
    AdsStateRVLimitInfo row;
    // The counts differ within each kind of ad, so a result tells which column was used. The ID
    // must equal the adsState set below for the row to be found.
    row.ID = 9999;
    row.energyTypeRV_DailyCount_Free_U10 = 10;
    row.energyTypeRV_DailyCount_Free_10_15 = 15;
    row.energyTypeRV_DailyCount_Free_15 = 16;
    row.energyTypeRV_DailyCount_Paid = 1;
    row.BuyAdsBoxTypeRV_DailyCount_U15 = 14;
    row.BuyAdsBoxTypeRV_DailyCount_Over15 = 15;
    EXPECT_FALSE(AdsStateManager::AllowDailySignInAds()) << "no table";
    GiveTable(DTAdsState{});
    EXPECT_FALSE(AdsStateManager::AllowDailySignInAds()) << "no rows";
    GiveTable(DTAdsState{{row}});
    State().Data.adsState = 9999;
    const auto limits = [](int level) {
        Player().SetAnimLevel(level);
        return std::pair(RVManager::GetLimit(RVType::NoEnergy_GetEnergy).aDay,
                         RVManager::GetLimit(RVType::BuyAdsBoxBubble).aDay);
    };
    // Having the row is not enough: until the activation flag is 1, the usual 100 a day applies.
    EXPECT_EQ(limits(10), std::pair(100, 100));
    State().Data.adsStateLimitAdsActivated = 1;
    EXPECT_EQ(limits(10), std::pair(10, 14));
    EXPECT_EQ(limits(14), std::pair(15, 14));
    // Level 15 falls on different sides: energy ads still use the middle column, box ads already
    // the upper one.
    EXPECT_EQ(limits(15), std::pair(15, 15));
    EXPECT_EQ(limits(16), std::pair(16, 15));
    // Payers get the paid energy count whatever their level, while the box count still goes by
    // level.
    Player().SetIsRemoveAds(true);
    EXPECT_EQ(limits(5), std::pair(1, 14));
}

// ---- Ad states

TEST_F(AdLimits, EachStartPutsTheAdStateInOrder) {
    // Init() runs again on the same model, so the activation flag carries over from one call to
    // the next.
    const auto after = [](int state) {
        State().Data.adsState = state;
        State().Init();
        return State().Data.adsState;
    };
    EXPECT_EQ(after(0), -3);
    EXPECT_EQ(State().GetAdsIdentity(), AdsIdentity::Unknown);
    State().Data.adsStateLimitAdsActivated = 1;
    EXPECT_EQ(after(2500), 9999);
    EXPECT_EQ(State().Data.adsStateLimitAdsActivated, 1);
    EXPECT_EQ(after(3001), 3001);
    // Falling back to -3 also clears the activation flag to -1, whereas the move from 2500 to 9999
    // kept it.
    EXPECT_EQ(after(4004), -3);
    EXPECT_EQ(State().Data.adsStateLimitAdsActivated, -1);
}

TEST_F(AdLimits, PaymentsMoveThePlayerBetweenTiers) {
    State().InitNextCheckTimeStamp(4003);
    EXPECT_EQ(State().Data.nextAdsStateCheckTimeStamp, Now() + 3 * 86400);
    Pay(2);
    EXPECT_EQ(State().Data.adsState, 4003);
    EXPECT_EQ(State().Data.nextAdsStateCheckTimeStamp, Now() + 5 * 86400);
    Pay(100);
    EXPECT_EQ(State().Data.adsState, 4002);
    // From here on a payment no longer chooses a tier: the same 100 that led to 4002 now leaves
    // -3.
    State().ApplyOriginalAdsState();
    Pay(100);
    EXPECT_EQ(State().Data.adsState, -3);
}

TEST_F(AdLimits, TheCampaignTellsWhoThePlayerIs) {
    // The first name contains both words, and IAP wins over Hybrid. The second shows that lower
    // case is recognised too.
    const std::pair<const char*, AdsIdentity> campaigns[] = {{"Hybrid_IAP_DE", AdsIdentity::IAP},
                                                             {"us-hybrid", AdsIdentity::Hybrid},
                                                             {"spring BLD 3", AdsIdentity::Hybrid},
                                                             {"", AdsIdentity::Organic}};
    for (const auto& [name, identity] : campaigns)
        EXPECT_EQ(State().TryToFindAdsIdentity(name), identity) << name;
}

TEST_F(AdLimits, FreeBubblesAreForSomePayingPlayersAlone) {
    EXPECT_EQ(State().Data.IAPScheme_getfreeBubbleTimes, 99);
    // The number alone opens nothing; the player must be in the scheme as well. One recorded
    // bubble closes the offer again, so 5 is not a count that can be taken in a row.
    State().Data.IAPScheme_getfreeBubbleTimes = 5;
    EXPECT_FALSE(AdsStateManager::CanGetFreeBubble());
    ABTestModel::Instance().Data.playerIsIAPScheme = 1;
    EXPECT_TRUE(AdsStateManager::CanGetFreeBubble());
    AdsStateManager::RecordGetFreeBubbleOne();
    EXPECT_FALSE(AdsStateManager::CanGetFreeBubble());
}
}  // namespace
