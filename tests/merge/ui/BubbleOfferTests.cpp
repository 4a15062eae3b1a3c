/*
 * Plays through the ways in which a prop in a bubble at 4,3 ends: bought, freed by an ad, popped
 * or burst by its countdown. Each test selects the bubble, presses buttons in the bottom bar's
 * area or in the info menu, and then reads the prop's fate from the square. Purse, ad limits and
 * the clock are set beforehand, because they decide which way is open. Reports to the services are
 * counted to prove that a payment or an ad was noted once.
 */
#include "ads/limits/AdsStateManager.h"
#include "merge/inventory/BubbleManager.h"
#include "merge/ui/bubbles/BubbleInfoMenu.h"
#include "merge/ui/bubbles/MergeBottomBarBubbleArea.h"
#include "tests/merge/ui/BarTest.h"

namespace {
struct BubbleOffers : BarTest {
    // Uses up the free bubbles first, since a free one would bypass the prices and ads tested
    // here. The loop ends because each record counts towards the limit that its condition checks.
    BubbleOffers() {
        while (AdsStateManager::CanGetFreeBubble()) AdsStateManager::RecordGetFreeBubbleOne();
    }
    static MergeBottomBarBubbleArea& Area() { return *Bar().bubbleArea; }
    static BubbleInfoMenu& Menu() { return Shown<BubbleInfoMenu>(); }

    // Leaves the bubble selected, so that the bar's area shows its buttons. A discount price of 0
    // means that the full price holds.
    void SelectBubble(int propId, int discountPrice = 0, bool ofTheTutorial = false) {
        Board().GenerateBubbleProp({.propId = propId, .square = &At(4, 3)}, ofTheTutorial,
                                   discountPrice);
        Settle();
        TapSquare(4, 3);
    }
    // "gone" covers both an empty square and one with another prop. "freed" needs the same prop,
    // still on 4,3 and no longer in a bubble.
    static std::string FateOf(int propId) {
        const Ref<PropLogic> prop = PropAt(4, 3);
        return !prop || prop->propId != propId ? "gone" : prop->isInBubble ? "waits" : "freed";
    }
    int Reports(const std::string& event) { return game.GetServices().CountOf(event); }
};

TEST_F(BubbleOffers, ItIsBoughtForExactlyItsPrice) {
    // The pretzel costs 6. With 5 diamonds the bar's button gives only the hint, and with 6 it
    // opens the menu, where the purchase leaves exactly 0.
    SetDiamonds(5);
    SelectBubble(Pretzel);
    EXPECT_EQ(Press(Area().skipByDiaButton), "WeakHint.DiamondsAreShort");

    SetDiamonds(6);
    Press(Area().skipByDiaButton);
    Press(Menu().buyTheBubbleButton);
    EXPECT_EQ(FateOf(Pretzel), "freed");
    EXPECT_EQ(Player().GetDiamondNum(), 0);
    EXPECT_EQ(Reports("Diamond_For_Bubble"), 1);
    EXPECT_EQ(Bar().GetMode(), BarMode::Plain);
}

TEST_F(BubbleOffers, ADiscountIsShownAndCharged) {
    // Four diamonds cover the discount but not the full 6, so the purchase succeeds only if the
    // lower price is charged.
    SetDiamonds(4);
    SelectBubble(Pretzel, 4);
    EXPECT_EQ(Area().discountSkipByDiaOriginalPriceText->GetText(), "6");
    EXPECT_EQ(Area().discountSkipByDiaPriceText->GetText(), "4");
    // The bubble is already selected, and a further tap on it opens the menu.
    TapSquare(4, 3);
    Press(Menu().buyTheBubbleButton_Discount);
    EXPECT_EQ(FateOf(Pretzel), "freed");
    EXPECT_EQ(Player().GetDiamondNum(), 0);
    EXPECT_EQ(Reports("DiamondSale_For_Bubble"), 1);
}

TEST_F(BubbleOffers, BubbleBurstsOnlyOnceItsMenuIsClosed) {
    for (const std::string way : {"back key", "too few diamonds", "closed by someone else"}) {
        SetDiamonds(0);
        // Prop id 0 empties the square, which still holds something at the start or from the round
        // before.
        Put(0, 4, 3);
        SelectBubble(Pretzel);
        TapSquare(4, 3);
        // A hundred seconds outlast the countdown. It stands at 00:00, yet the bubble waits for as
        // long as the menu is open.
        game.Sleep(100);
        Settle();
        EXPECT_EQ(FateOf(Pretzel), "waits");
        EXPECT_EQ(Menu().countDownText->GetText(), "00:00");

        if (way == "back key") game.Back();
        // With 0 diamonds the purchase fails and closes the menu, which then lets the bubble
        // burst.
        if (way == "too few diamonds") Press(Menu().buyTheBubbleButton);
        if (way == "closed by someone else") GameManager::UI->HideUIForm(&Menu());
        Settle();
        EXPECT_EQ(FateOf(Pretzel), "gone") << way;
    }
}

TEST_F(BubbleOffers, ItCannotBurstDuringItsAd) {
    WaitForAnAd();
    SelectBubble(Pretzel);
    Press(Area().watchAdsButton);
    // The countdown runs out while the ad is playing. The bubble has to last until the ad is
    // finished, or there would be nothing left to free.
    game.Sleep(100);
    Settle();
    FinishAd();
    EXPECT_EQ(FateOf(Pretzel), "freed");
    EXPECT_EQ(Player().GetTodayBubbleAdsBuyNum(), 1);
    EXPECT_EQ(Reports("Ad_For_Bubble"), 1);
}

// Otherwise the new day would send the player to the map, and the bubble would burst unseen.
TEST_F(BubbleOffers, AnAdThatOutlastsTheDayStillFreesTheProp) {
    // A new day sends a player to the map from level 3 on, so a lower level would not put the ad
    // to the test. The assertion below makes sure that the new day's login is still due.
    SetLevel(3);
    WaitForAnAd();
    SelectBubble(Pretzel);
    ASSERT_TRUE(Player().NeedPopLogin());
    Press(Area().watchAdsButton);
    game.Sleep(5 * 3600);
    Settle();
    FinishAd();
    EXPECT_EQ(FateOf(Pretzel), "freed");
}

TEST_F(BubbleOffers, WhenNoAdBeginsItBurstsAsUsual) {
    WaitForAnAd();
    SelectBubble(Pretzel);
    // Spends the day's ads for bubbles, so the press starts none and must not hold up the
    // countdown either.
    while (RVManager::CheckRVRestTimeAvailable(RVType::BuyBubble))
        RVManager::RecordRVTimes(RVType::BuyBubble);
    EXPECT_EQ(Press(Area().watchAdsButton), "Common.Ad is still loading...");
    game.Sleep(100);
    Settle();
    EXPECT_EQ(FateOf(Pretzel), "gone");

    // The ad box has a limit of its own.
    Put(0, 4, 3);
    SelectBubble(BubbleManager::ADSBOX_BUBBLE_PROPID);
    Press(Area().watchAdsButton);
    FinishAd();
    EXPECT_EQ(FateOf(BubbleManager::ADSBOX_BUBBLE_PROPID), "freed");
    EXPECT_EQ(Reports("Ad_For_Adpop"), 1);
}

TEST_F(BubbleOffers, ItIsPoppedAfterAYes) {
    SelectBubble(Pretzel);
    // The bar's button only asks. The bubble pops once the menu's own button confirms it, and
    // cancelling leaves it as it was.
    Press(Area().breakBubbleButton);
    Press(Menu().cancelButton);
    EXPECT_EQ(FateOf(Pretzel), "waits");
    Press(Area().breakBubbleButton);
    Press(Menu().breakTheBubbleButton);
    EXPECT_EQ(FateOf(Pretzel), "gone");
    EXPECT_TRUE(Bar().clickTipText->IsActive());
}

TEST_F(BubbleOffers, TheTutorialsIsFreeAndCannotBePopped) {
    SetDiamonds(0);
    SelectBubble(Pretzel, 0, true);
    // Here the same button opens no menu, and the diamond button below frees the prop with an
    // empty purse.
    Press(Area().breakBubbleButton);
    EXPECT_FALSE(GameManager::UI->IsShown<BubbleInfoMenu>());
    Press(Area().skipByDiaButton);
    EXPECT_EQ(FateOf(Pretzel), "freed");
}
}  // namespace
