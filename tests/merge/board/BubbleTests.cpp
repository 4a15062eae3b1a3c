// When merges bring bubbles, and what the player paid for them.
#include "merge/fronts/CurrentOrders.h"
#include "merge/inventory/BubbleManager.h"
#include "merge/orders/MergeTaskData.h"
#include "merge/props/PropsManager.h"
#include "player/behaviour/PlayerBehaviorModel.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/merge/BoardTest.h"

namespace {
// Checks when a merge may bring a bubble, how its limits run out, and how long a payment for one
// is remembered. The Bubbles fixture prices two props and restarts the board; each test then asks
// BubbleManager or MergeModel, records what happened and asks again. Asking and recording are
// separate steps, and most limits move only on the record. Time passes through Frame and Pass, or
// jumps when the clock is set back. WantedBread takes the place of the current orders with a
// single order for a chosen count of prop 103.
struct WantedBread : CurrentOrders, Singleton<WantedBread> {
    std::vector<const MergeTaskData*> GetRows() const override { return {&order}; }
    void Want(int count) { order.SetRecipeAndRewardItemDataListForFakeTask({{2, 103, count}}, {}); }
    MergeTaskData order;
};

struct Bubbles : BoardTest {
    Bubbles() {
        // Prices are set before Restart so that the board starts with them. The first test shows
        // the border: at 9999 the ordered 104 still comes in a bubble, at 10000 the ordered 105
        // does not.
        props.mergePropData[3].buy = 9999;
        props.mergePropData[4].buy = 10000;
        Restart();
    }
    static MergeModel& Model() { return MergeModel::Instance(); }
    static BubbleManager& Limits() { return BubbleManager::Instance(); }
    void Pass(double hours) { Frame(hours * 3600); }
};

TEST_F(Bubbles, OrderedPropComesInABubbleUnlessItsRowForbidsThat) {
    ExpectError("Not Found In DTMergePropData");
    EXPECT_TRUE(Limits().CanProduceBubble(104, true, false));
    EXPECT_FALSE(Limits().CanProduceBubble(105, true, false));
    EXPECT_FALSE(Limits().CanProduceBubble(999, true, false));
    EXPECT_FALSE(Limits().CanProduceBubble(104, false, false)) << "nobody wants it";
}

TEST_F(Bubbles, ComeByChanceForWhatOrdersLack) {
    // Never for those who pay less than 10 diamonds, always up to 19, then never again.
    props.mergePropData[2].bubblePossibilityString = "1;0;1";
    Restart();
    auto& input = SceneObject::Create("board input").Add<PropsManager>();
    // The flag must stand before OnInit, so that the manager is already the main board's when it
    // initialises.
    input.isMainBoardPropsManager = true;
    input.OnInit();
    CurrentOrders::Install<WantedBread>();
    WantedBread::Instance().Want(2);
    const auto comes = [] { return Limits().CanProduceBubble(103, false, false); };
    for (const auto& [paid, expected] :
         {std::pair(9, false), {10, true}, {19, true}, {20, false}}) {
        // Today's slot is cleared so that each round is judged by its own payment alone.
        Model().Data.recentBubblePurchases[0] = 0;
        Model().RecordBubblePurchase(paid);
        EXPECT_EQ(comes(), expected) << paid;
    }
    // The loop left 20 here, which brings no bubbles; 10 is back in the band that does, so the
    // refusals that follow have other causes.
    Model().Data.recentBubblePurchases[0] = 10;
    WantedBread::Instance().Want(1);
    EXPECT_FALSE(comes()) << "the merge itself has made it";
    WantedBread::Instance().Want(2);

    for (int i = 0; i < 2; ++i) {
        EXPECT_TRUE(comes());
        Limits().RecordBubbleGenerated();
    }
    EXPECT_FALSE(comes()) << "two in ten seconds are enough";
    // The third argument does not lift the ten-second limit, but the second does.
    EXPECT_FALSE(Limits().CanProduceBubble(103, false, true));
    EXPECT_TRUE(Limits().CanProduceBubble(103, true, false)) << "but what is owed comes";
    Frame(10);
    EXPECT_TRUE(comes());
    // Counting starts at 2 for the two bubbles recorded above, and eight more make ten. They go
    // straight to the behaviour model, so the ten-second limit stays out of play.
    for (int bubbles = 2; bubbles < 10; ++bubbles)
        PlayerBehaviorModel::Instance().RecordBubbleGenerated();
    EXPECT_FALSE(comes()) << "enough for half an hour";
    // Here the third argument does help: it passes over the half-hour limit, though not over the
    // ten-second one.
    EXPECT_TRUE(Limits().CanProduceBubble(103, false, true));
}

TEST_F(Bubbles, TheAdBoxComesAfterTenMergesAndAWhile) {
    // Each call of CanProduceAdsBoxBubble counts as a merge, so asking changes the state. The
    // result is the number of the call that first said yes, or 0 if twenty calls did not.
    const auto mergesUntilOne = [] {
        for (int merges = 1; merges <= 20; ++merges)
            if (Limits().CanProduceAdsBoxBubble()) return merges;
        return 0;
    };
    Model().SetOrderSingleWaveRewardIndexAndProgress(4, 0);
    EXPECT_EQ(mergesUntilOne(), 0);
    Model().SetOrderSingleWaveRewardIndexAndProgress(5, 0);
    // A full ten are needed, so the twenty merges made at wave 4 were not saved up.
    EXPECT_EQ(mergesUntilOne(), 10);
    // Until a box is recorded as generated the count stays full, and the next merge may bring it
    // at once.
    EXPECT_EQ(mergesUntilOne(), 1) << "there was no room for it";
    Limits().RecordAdsBoxBubbleGenerated();
    Pass(0.99);
    EXPECT_EQ(mergesUntilOne(), 0);
    // 0.99 and 0.02 hours together pass the one-hour pause. The merges made during it did not
    // count, so ten more are needed.
    Pass(0.02);
    EXPECT_EQ(mergesUntilOne(), 10);
    Limits().RecordAdsBoxBubbleGenerated();
    GameManager::PlayerData->SetAnimLevel(15);
    // From here the pause is two hours: 1.9 are too few, 2.1 are enough.
    Pass(1.9);
    EXPECT_EQ(mergesUntilOne(), 0);
    Pass(0.2);
    EXPECT_EQ(mergesUntilOne(), 10);
}

TEST_F(Bubbles, CanBeHadForFifteenAdsADayAndLeaveFifteenCoinsAnHour) {
    int ads = 0, coins = 0;
    // The bound of 99 only ends the loop should the limit never come.
    for (; ads < 99 && Limits().CanShowAdsBuy(101); ++ads) Limits().RecordTodayAdsBuy();
    for (; coins < 99 && Limits().BreakBubbleCanCreateCoin(); ++coins)
        Limits().RecordCoinCreatedFromBubble();
    EXPECT_EQ(ads, 15);
    EXPECT_EQ(coins, 15);
}

TEST_F(Bubbles, AClockThatIsSetBackEndsTheLimitsInsteadOfStretchingThem) {
    Model().SetOrderSingleWaveRewardIndexAndProgress(5, 0);
    Limits().RecordAdsBoxBubbleGenerated();
    for (int i = 0; i < 15; ++i) Limits().RecordCoinCreatedFromBubble();
    // Both records now lie thirty days ahead of the clock. Measured against them, the hour's wait
    // would last a month.
    clock->SetUtc(clock->Utc().AddDays(-30));
    Frame();
    EXPECT_TRUE(Limits().BreakBubbleCanCreateCoin());
    // The pause is gone, but the ten merges are still asked for.
    for (int merge = 1; merge < 10; ++merge) EXPECT_FALSE(Limits().CanProduceAdsBoxBubble());
    EXPECT_TRUE(Limits().CanProduceAdsBoxBubble());
}

TEST_F(Bubbles, DiscountBubbleIsForcedAsOftenAsItsRecordSays) {
    ExpectError("ERROR WHEN RecordDiscountBubbleGenerated");
    Model().Data.propLimitToProduceDiscountBubble[103] = 2;
    for (int i = 0; i < 2; ++i) {
        EXPECT_TRUE(Model().IsMustDropBubbleProp(103));
        Model().RecordDiscountBubbleGenerated(103);
    }
    EXPECT_FALSE(Model().IsMustDropBubbleProp(103));
    // Nothing is left to take off, so this third record logs the expected error and must not leave
    // a new entry behind.
    Model().RecordDiscountBubbleGenerated(103);
    EXPECT_TRUE(Model().Data.propLimitToProduceDiscountBubble.empty());
}

TEST_F(Bubbles, LowerPropGetsTheForcedBubbleWhileTheOwedOneIsFrozen) {
    Model().Data.propLimitToProduceDiscountBubble[103] = 1;
    int owed = 0;
    const auto ice = Put(103, 1, 1);
    EXPECT_FALSE(Limits().IsDowngradedMustDropBubbleProp(102, owed));
    // A break time is what makes this 103 count as frozen; without one it lies open and the lower
    // prop gets no bubble in its place.
    ice->frozenPropBreakTimestamp = 1;
    EXPECT_TRUE(Limits().IsDowngradedMustDropBubbleProp(102, owed));
    // The second parameter hands back the prop that is owed, one level above the 102 that was
    // asked about.
    EXPECT_EQ(owed, 103);
    EXPECT_FALSE(Limits().IsDowngradedMustDropBubbleProp(105, owed)) << "the last of its route";
}

TEST_F(Bubbles, APurchaseCountsForSevenDays) {
    Model().RecordBubblePurchase(50);
    Model().RecordBubblePurchase(20);
    Pass(6.5 * 24);
    Model().RecordBubblePurchase(10);
    EXPECT_EQ(Model().GetMaxPurchaseIn7Days(), 50);
    // The first two payments are now 7.5 days old and gone; the 10 is one day old and becomes the
    // highest.
    Pass(24);
    EXPECT_EQ(Model().GetMaxPurchaseIn7Days(), 10);
    // At exactly seven days the payment no longer counts.
    Pass(6 * 24);
    EXPECT_EQ(Model().GetMaxPurchaseIn7Days(), 0);
}

TEST_F(Bubbles, APurchaseIsForgottenAlsoByWhoPlaysEveryDay) {
    Model().RecordBubblePurchase(50);
    // Eight steps of 23 hours are 184 hours, more than seven days, yet no step is a whole day. A
    // refresh that dropped the odd hours each time would never forget the purchase.
    for (int day = 0; day < 8; ++day) {
        Pass(23);
        Model().RefreshBubblePurchases();
    }
    EXPECT_EQ(Model().GetMaxPurchaseIn7Days(), 0);
}

TEST_F(Bubbles, APurchaseSurvivesAClockThatIsTurnedBack) {
    Model().RecordBubblePurchase(50);
    clock->SetUtc(clock->Utc().AddDays(-30));
    Frame();
    EXPECT_EQ(Model().GetMaxPurchaseIn7Days(), 50);
    // After the jump back, the seven days run from the new time.
    Pass(7 * 24);
    EXPECT_EQ(Model().GetMaxPurchaseIn7Days(), 0);
}

TEST_F(Bubbles, AFrozenTargetIsFollowedByAPause) {
    Model().SetFrozenPropTarget(104);
    EXPECT_TRUE(Model().HasFrozenPropTarget());
    Model().ResetFrozenPropTarget(300);
    EXPECT_FALSE(Model().HasFrozenPropTarget());
    Frame(299);
    EXPECT_FALSE(Model().CanSelectNewFrozenPropTarget());
    // The pause ends on its 300th second, not after it.
    Frame(1);
    EXPECT_TRUE(Model().CanSelectNewFrozenPropTarget());
    // Ten frozen props generated today block a new target even when no pause runs, until
    // ResetFrozenProp clears the count.
    Model().AddTodayFrozenPropGeneratedNum(10);
    EXPECT_FALSE(Model().CanSelectNewFrozenPropTarget());
    Model().ResetFrozenProp();
    EXPECT_TRUE(Model().CanSelectNewFrozenPropTarget());
}
}  // namespace
