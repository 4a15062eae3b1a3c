/*
 * Checks what the behaviour record remembers about time: sign-ins, welcome packs, the Easter gift,
 * bubbles and first purchases. Each test moves the scripted clock with At or Pass, records an
 * event on the model and asks it again on both sides of a limit. Several tests also set the clock
 * back, because a stored moment that lies ahead of the present must not block an offer. Where a
 * Record call is made twice, the second one shows that the first moment is kept.
 */
#include "tests/player/behaviour/BehaviourTest.h"

namespace behaviour {
namespace {
constexpr std::int64_t Hour = 3600, Day = 86'400;

// A game day turns at 16:00 UTC, so 15:59 and 16:01 on one date are two sign-ins, while 15:00 on
// the next date still belongs to the second. A date before the last sign-in adds nothing.
TEST_F(Behaviour, SignInsCountOnceAGameDay) {
    const auto claimAt = [this](DateTime now) {
        At(now);
        Model().Refresh();
        Model().RecordLogin(Now());
        return std::pair(Model().GetAccumulatedLoginDays(), Model().GetContinuousLoginDays());
    };
    EXPECT_EQ(claimAt(DateTime::Of(2026, 5, 4, 15, 59)), std::pair(1, 1));
    EXPECT_FALSE(Model().NeedPopLogin());
    EXPECT_EQ(claimAt(DateTime::Of(2026, 5, 4, 16, 1)), std::pair(2, 2));
    EXPECT_EQ(claimAt(DateTime::Of(2026, 5, 5, 15)), std::pair(2, 2));
    EXPECT_EQ(claimAt(DateTime::Of(2026, 5, 1, 15)), std::pair(2, 2));  // the clock was set back
    // Five more game days in a row take the run from 2 to 7, and a full week reads as 0 again.
    for (int day = 6; day < 11; ++day) claimAt(DateTime::Of(2026, 5, day, 15));
    EXPECT_EQ(Model().GetContinuousLoginDays(), 0);
    // Thirty accumulated days are a full round too: once NeedPopLogin has been asked, the count
    // starts over at 0.
    Record().LoginData.accumulatedLoginDays = 30;
    EXPECT_FALSE(Model().NeedPopLogin());
    EXPECT_EQ(Model().GetAccumulatedLoginDays(), 0);
}

// The first pack lasts two days from level 5, the last second included; one second later the
// second pack takes its place. Recording level 5 again after two days must not move the start, or
// the first pack would still be on offer.
TEST_F(Behaviour, WelcomePacksFollowEachOther) {
    const auto offered = [] {
        return std::pair(Model().NeedToShowWelcomePack(), Model().NeedToShowWelcomePackPart2());
    };
    EXPECT_EQ(offered(), std::pair(false, false));
    Model().RecordPlayerReachLv5TimeStamp();
    Pass(2 * Day);
    Model().RecordPlayerReachLv5TimeStamp();
    EXPECT_EQ(offered(), std::pair(true, false));
    Pass(1);
    EXPECT_EQ(offered(), std::pair(false, true));
    Model().RecordWelcomePack2EverBought();
    EXPECT_EQ(offered(), std::pair(false, false));
}

// Waits add up from step to step. A pack holds for six hours inclusive, then the wave picks the
// next one, and the same wave alternates between two products, 920 and 921. Wave 11 first arrives
// one hour into a pack, so 920 stays; six hours later that pack has run out and 930 follows.
TEST_F(Behaviour, TheSecondWelcomePackChangesEverySixHoursWithTheOrders) {
    struct {
        int wave;
        std::int64_t wait;
        int product;
    } const steps[] = {{8, 0, 920},         {8, 6 * Hour, 920}, {8, 1, 921},
                       {8, 7 * Hour, 920},  {11, Hour, 920},    {11, 6 * Hour, 930},
                       {67, 7 * Hour, 950}, {0, 7 * Hour, 910}};
    for (auto& step : steps) {
        Orders::Instance().wave = step.wave;
        Pass(step.wait);
        EXPECT_EQ(static_cast<int>(Model().GetWelcomePart2PackType()), step.product);
    }
}

// The first call stores a start in 2027. Back in 2026 that start lies ahead, so asking again
// begins a pack at the present moment.
TEST_F(Behaviour, TheSecondWelcomePackOfAFutureClockMakesWayForAnother) {
    At(DateTime::Of(2027, 5, 4));
    Model().GetWelcomePart2PackStartTime();
    At(DateTime::Of(2026, 5, 4));
    EXPECT_EQ(Model().GetWelcomePart2PackStartTime(), Now());
}

// Here Refresh does the repair: the level 5 moment from 2027 is pulled back to the present, and
// the usual two days run from there.
TEST_F(Behaviour, TheFirstWelcomePackOfAFutureClockHasItsTwoDaysFromTheRightDateOn) {
    At(DateTime::Of(2027, 5, 4));
    Model().Refresh();
    Model().RecordPlayerReachLv5TimeStamp();
    At(DateTime::Of(2026, 5, 4));
    Model().Refresh();
    EXPECT_TRUE(Model().NeedToShowWelcomePack());
    EXPECT_EQ(Model().GetPlayerReachLv5TimeStamp(), Now());
    Pass(2 * Day + 1);
    EXPECT_TRUE(Model().NeedToShowWelcomePackPart2());
}

struct Easter : Behaviour {
    using Status = PlayerBehaviorModel::GiftStatus;
    // So many hours before the end of the first run.
    Status HoursBeforeEnd(int hours) {
        // Negative hours lie after the end, so -24 is one day past it.
        At(DateTime::Of(2025, 4, 18, 16).AddSeconds(-hours * 3600.0));
        return Model().GetEasterEggOptionalGiftStatus();
    }
    static std::vector<int> Boxes() { return Model().GetEasterEggOptionalGiftPool(); }
};

// The offer opens between 97 and 70 hours before the end and returns twice. A recorded strike
// quiets it until the next limit is passed: 61 hours is still quiet after the first, 50 is not; 49
// is quiet after the second, 30 is not.
TEST_F(Easter, GiftsAreOfferedAgainAsTheEndComesNearer) {
    EXPECT_EQ(HoursBeforeEnd(97), Status::Nothing);
    EXPECT_EQ(HoursBeforeEnd(70), Status::OfferNow);
    Model().RecordEasterEggOptionalGiftFirstStrike(Now());
    EXPECT_EQ(HoursBeforeEnd(61), Status::Offered);
    EXPECT_EQ(HoursBeforeEnd(50), Status::OfferAgain);
    Model().RecordEasterEggOptionalGiftSecondStrike();
    EXPECT_EQ(HoursBeforeEnd(49), Status::Offered);
    EXPECT_EQ(HoursBeforeEnd(30), Status::OfferAgain);
}

// The opened box takes reward 0 wherever it stands, and the other boxes share rewards 1 and 2 in
// their order. With box 1 opened, boxes 0, 1 and 2 therefore give 1, 0 and 2.
TEST_F(Easter, TheFirstBoxIsFreeAndTheOthersAreBought) {
    HoursBeforeEnd(50);
    Model().RecordEasterEggOptionalGiftOpened(1);
    EXPECT_EQ(Boxes(), (std::vector{2, 1, 2}));
    EXPECT_EQ(Model().GetEasterEggOptionalGiftReward(0), 1);
    EXPECT_EQ(Model().GetEasterEggOptionalGiftReward(1), 0);
    EXPECT_EQ(Model().GetEasterEggOptionalGiftReward(2), 2);
    EXPECT_EQ(HoursBeforeEnd(-1), Status::Nothing);  // nothing that was paid for is left
    Model().RecordEasterEggOptionalGiftBought();
    EXPECT_EQ(Boxes(), (std::vector{0, 1, 0}));
    // After a purchase the status stays Over for 14 days past the end: 335 hours is still inside,
    // 336 is not.
    EXPECT_EQ(HoursBeforeEnd(-14 * 24 + 1), Status::Over);
    EXPECT_EQ(HoursBeforeEnd(-14 * 24), Status::Nothing);
    // Empties the three boxes of the first run, so that the second one can make its own offer.
    Model().CheckEasterEggFirstPartFinish();
    EXPECT_EQ(Boxes(), std::vector<int>(3));
    EXPECT_EQ(HoursBeforeEnd(-24), Status::OfferNow);  // the second run
}

// Bubbles count for 1800 seconds inclusive and drop to 0 one second later. The coin is kept
// longer: it is still there after 1801 seconds and gone after 3601.
TEST_F(Behaviour, BubblesAndTheirCoinsAreCountedForAWhile) {
    EXPECT_EQ(Model().GetBubbleCountSinceFirstBubbleSpawn(), 0);
    EXPECT_EQ(Model().GetCoinCountSinceFirstCoin(), 0);
    Model().RecordBubbleGenerated();
    Model().RecordCoinCreatedFromBubble();
    Pass(1800);
    EXPECT_EQ(Model().GetBubbleCountSinceFirstBubbleSpawn(), 1);
    Pass(1);
    EXPECT_EQ(Model().GetBubbleCountSinceFirstBubbleSpawn(), 0);
    EXPECT_EQ(Model().GetCoinCountSinceFirstCoin(), 1);
    Pass(1800);
    EXPECT_EQ(Model().GetCoinCountSinceFirstCoin(), 0);
}

// Both answers sit in a shared instance, so they are put back to a player who bought nothing
// before each of these tests.
struct Payers : Behaviour {
    Payers() {
        Payer::Instance().isWithoutAds = false;
        Payer::Instance().group = 0;
    }
};

// Only whole days count, so one second short of three days gives 2. The second purchase leaves the
// first date alone; otherwise the answer would be 0.
TEST_F(Payers, AreKnownSinceTheirFirstPurchase) {
    EXPECT_EQ(Model().GetDayNumPassedSinceFirstTopUp(), 0);
    Model().RecordTopUpTime(Now());
    Pass(3 * Day - 1);
    Model().RecordTopUpTime(Now());
    EXPECT_EQ(Model().GetDayNumPassedSinceFirstTopUp(), 2);
}

// With the ads removed and no purchase on record, the first question dates the purchase seven days
// back and keeps that date, which is why a day later it answers 8. The middle tier begins at group
// 2000: at 1999 its answer is 0, even though a date was stored.
TEST_F(Payers, WhoBoughtTheAdsAwayInEarlierVersionsPaidAWeekAgo) {
    Payer::Instance().isWithoutAds = true;
    EXPECT_EQ(Model().GetDayNumPassedSinceFirstTopUp(), 7);
    Payer::Instance().group = 2000;
    Model().MigrateRVLimitPaidTierMidRTimeStampIfNeeded();
    Pass(Day);
    EXPECT_EQ(Model().GetDayNumPassedSinceFirstTopUp(), 8);
    EXPECT_EQ(Model().GetDayNumPassedSinceFirstMidRTopUp(), 8);
    Payer::Instance().group = 1999;
    EXPECT_EQ(Model().GetDayNumPassedSinceFirstMidRTopUp(), 0);
}
}  // namespace
}  // namespace behaviour
