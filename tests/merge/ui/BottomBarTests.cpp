/*
 * Plays the bar under the board as a player would: a prop is selected, a button pressed, and the
 * board, the purse and the bar are looked at afterwards. The first tests follow a sale from its
 * offer to its undo or its end, the next ones waits that are cut short by diamonds or ads, the
 * last ones further offers. Many of them change the selection, the wait or the board between a tap
 * and its effect, since a button acts a little after it is tapped and a popup or an ad much later.
 */
#include "framework/core/TimeUtil.h"
#include "merge/board/model/MergeModel.h"
#include "merge/ui/confirm/AutoMergeMenu.h"
#include "merge/ui/confirm/SellConfirmMenu.h"
#include "tests/harness/LoggedErrors.h"
#include "tests/harness/Screens.h"
#include "tests/merge/ui/BarTest.h"

namespace {
struct BottomBar : BarTest {};

TEST_F(BottomBar, InfoDoesNothingWhenItsPropLeavesBeforeItsClick) {
    const LoggedErrors errors;
    const Ref<PropLogic> prop = Select(Pretzel);
    game.TapOn(Bar().infoButton->GetObject());
    // The tap has been made but its click is still to come, so the click finds its prop gone. It
    // must open nothing and log no error.
    Board().ReleaseProp(prop.Get(), true);
    Settle();
    EXPECT_FALSE(GameManager::UI->IsShown("MergeRouteMenu"));
    EXPECT_EQ(errors.text, "");
}

// ---- Selling

TEST_F(BottomBar, ASaleCanBeUndone) {
    const int coins = Player().GetCoinNum();
    EXPECT_TRUE(Bar().clickTipText->IsActive());
    Select(Pretzel);
    EXPECT_THAT(Bar().propNameText->MainTranslation(), testing::HasSubstr("Level 4"));
    EXPECT_EQ(Bar().salePriceText->GetText(), "4");

    Press(Bar().sellButton);
    EXPECT_EQ(Text(), "");
    EXPECT_EQ(Player().GetCoinNum(), coins + 4);

    Press(Bar().cancelSoldButton);
    EXPECT_EQ(Text(), "101583 at 4,3");
    EXPECT_EQ(Player().GetCoinNum(), coins);
    EXPECT_TRUE(Sees(Bar().sellButton));
    EXPECT_FALSE(Bar().cancelSaleArea->IsActive());
}

TEST_F(BottomBar, AnUndoNeedsTheCoinsAndASquare) {
    Select(Pretzel);
    Press(Bar().sellButton);
    // An undo has to pay back the price of 4, so with an empty purse it is refused and the board
    // stays as it is.
    Player().UseCoin(Player().GetCoinNum());
    EXPECT_EQ(Press(Bar().cancelSoldButton), "BottomBar.CoinsAreSpent");
    EXPECT_EQ(Text(), "");

    // Exactly the price, so that only the full board can be the reason for the next refusal.
    Player().AddCoin(4);
    for (Square* square : Board().GetSquares().All()) Put(Wheat, square->row, square->col);
    EXPECT_EQ(Press(Bar().cancelSoldButton), "Merge.BoardFull");

    // Id 0 clears the square. The sold prop then returns to this free square, since wheat stands
    // on its own.
    Put(0, 0, 0);
    Press(Bar().cancelSoldButton);
    EXPECT_EQ(PropAt(0, 0)->propId, Pretzel);
    // The refused undo took nothing; the one that worked took all 4 coins.
    EXPECT_EQ(Player().GetCoinNum(), 0);
}

TEST_F(BottomBar, AnotherSelectionOrLeavingMakesASaleFinal) {
    const Ref<PropLogic> worthless = Select(Wheat);
    EXPECT_FALSE(Sees(Bar().sellButton));
    Press(Bar().deleteButton);
    EXPECT_TRUE(Sees(Bar().cancelDeleteButton));
    Select(Pretzel, 0, 0);
    // The deleted prop lives on as long as the deletion can be undone. The reference becomes empty
    // only with the next selection.
    EXPECT_FALSE(worthless);
    EXPECT_FALSE(Bar().cancelSaleArea->IsActive());

    Put(Pretzel, 8, 6);  // an empty board would be laid out again
    Press(Bar().sellButton);
    Press(Form().quitButton);
    OpenBoard();
    EXPECT_EQ(Text(), Format("{0} at 8,6", Pretzel));
    EXPECT_TRUE(Bar().clickTipText->IsActive());
    Select(Pretzel);
    Press(Bar().sellButton);
    EXPECT_EQ(Text(), Format("{0} at 8,6", Pretzel));
}

TEST_F(BottomBar, SomethingRareIsSoldOnlyAfterAYes) {
    Select(BreadBasket);
    EXPECT_FALSE(Sees(Bar().sellButton)) << "it is the best that the player has had";
    // Marks the next higher id as already reached, so the basket is no longer the best and can be
    // sold.
    Player().SetPropHasGenerated(BreadBasket + 1);
    Select(BreadBasket);
    const int coins = Player().GetCoinNum();

    Press(Bar().sellButton);
    Press(Shown<SellConfirmMenu>().cancelButton);
    EXPECT_EQ(Text(), "101554 at 4,3");
    Press(Bar().sellButton);
    Press(Shown<SellConfirmMenu>().confirmButton);
    EXPECT_EQ(Text(), "");
    EXPECT_EQ(Player().GetCoinNum(), coins + 20);
}

TEST_F(BottomBar, AYesDoesNotSellWhatWasSelectedMeanwhile) {
    Player().SetPropHasGenerated(BreadBasket + 1);
    Select(BreadBasket);
    Press(Bar().sellButton);
    // Selects by call, since the question still covers the board. The yes was meant for the
    // basket, so neither prop may be sold.
    Put(Pretzel, 0, 0)->Select();
    Press(Shown<SellConfirmMenu>().confirmButton);
    EXPECT_EQ(Text(), "101583 at 0,0; 101554 at 4,3");
}

// ---- Waits

TEST_F(BottomBar, OneChestOpensAtATimeAndDiamondsEndTheWait) {
    // One less than the price will be. The wait of 1800 seconds has already lost a little when the
    // price is read, so it holds five full steps of 300, not six.
    SetDiamonds(4);
    Player().RestartTargetGuide(7000002);  // has never been short of diamonds
    const Ref<PropLogic> chest = Select(Chest);
    EXPECT_EQ(Bar().unlockButtonTimeText->GetText(), "30m");
    Press(Bar().unlockButton);
    Select(Chest + 1, 0, 0);
    EXPECT_TRUE(Bar().otherPropUnlockText->IsActive());
    EXPECT_FALSE(Sees(Bar().unlockButton) || Sees(Bar().skipByDiamondButton));

    TapSquare(4, 3);
    EXPECT_EQ(Bar().skipByDiamondPriceText->GetText(), "5");
    EXPECT_EQ(Press(Bar().skipByDiamondButton), "WeakHint.DiamondsAreShort");
    EXPECT_TRUE(chest->isLocked);
    EXPECT_EQ(game.GetServices().CountOf("Diamond_Not_Enough_FirstTime"), 1);

    // Another 300 seconds take one step off, and the 4 diamonds are then just enough.
    game.Sleep(300);
    Press(Bar().skipByDiamondButton);
    EXPECT_FALSE(chest->isLocked);
    EXPECT_EQ(Player().GetDiamondNum(), 0);
    EXPECT_EQ(game.GetServices().CountOf("Diamond_For_ChestCD"), 1);
    EXPECT_EQ(Bar().GetMode(), BarMode::Plain);
}

TEST_F(BottomBar, DoubleTapOnOpenDoesNotPayForTheChestsWait) {
    SetDiamonds(50);
    const Ref<PropLogic> chest = Select(Chest);
    // The skip button may stand under the finger by the second tap. The chest must begin its wait
    // and remain locked, with nothing paid.
    DoubleTap(Bar().unlockButton);
    EXPECT_TRUE(chest->startUnlock);
    EXPECT_TRUE(chest->isLocked);
    EXPECT_EQ(Player().GetDiamondNum(), 50);
}

TEST_F(BottomBar, AnAdOpensAChestAtOnce) {
    WaitForAnAd();
    const Ref<PropLogic> chest = Select(Chest + 3);
    Press(Bar().unlockButton);
    Press(Bar().skipByAdsButton);
    FinishAd();
    EXPECT_FALSE(chest->isLocked);
}

TEST_F(BottomBar, AnEmptyGeneratorIsSpedUpByAnAdAndByDiamonds) {
    WaitForAnAd();
    // Too few for the full price of 16. Only after the ad has taken 900 of the 1500 seconds can
    // the rest be paid: 16 * 600 / 1500 is 6.4, so 7.
    SetDiamonds(14);
    Player().SetPropHasGenerated(SlowGenerator + 1);
    const Ref<PropLogic> generator = SelectEmptyGenerator(SlowGenerator);
    EXPECT_FALSE(Sees(Bar().sellButton));
    EXPECT_EQ(Bar().skipByDiamondPriceText->GetText(), "16");

    Press(Bar().skipByAdsButton);
    FinishAd();
    // The tolerance covers the seconds that pass while the test presses and waits.
    EXPECT_NEAR(generator->GetRestRestoreManualPropTime(), 600, 10);

    Press(Bar().skipByDiamondButton);
    EXPECT_EQ(Player().GetDiamondNum(), 14 - 7);  // for two fifths of the time, rounded up
    EXPECT_TRUE(generator->CanGenerate());
    EXPECT_TRUE(Sees(Bar().sellButton));
    EXPECT_FALSE(Bar().skipButtonRoot->IsActive());
}

TEST_F(BottomBar, AWaitThatEndsBetweenTheTapAndItsClickCostsNoWholeOne) {
    constexpr int Plenty = 100;
    // Each round taps one frame later, so that the end of the wait falls after the click, between
    // tap and click, and before the tap.
    for (int frames = 0; frames < 60; ++frames) {
        SetDiamonds(Plenty);
        const Ref<PropLogic> generator = SelectEmptyGenerator(SlowGenerator);
        while (TimeUtil::GetRecentTimeStamp_FractionalPart() > 0.02) game.Frame();
        // Sets the start back so that one second of the wait is left. The stamp is in whole
        // seconds, which is why each round first waits for a second to begin.
        generator->startRestoreManualPropTimeStamp =
            TimeUtil::GetRecentTimeStampInSeconds() + 1 -
            static_cast<std::int64_t>(generator->GetRestoreManualPropSeconds());
        for (int i = 0; i < frames; ++i) game.Frame();
        game.TapOn(Bar().skipByDiamondButton->GetObject());
        Settle();
        // The last second costs one diamond at most. A wait that is already over must not be
        // charged as a full one.
        EXPECT_GE(Player().GetDiamondNum(), Plenty - 1) << frames;
    }
}

TEST_F(BottomBar, AnAdServesThePropThatItWasWatchedFor) {
    WaitForAnAd();
    const Ref<PropLogic> generator = SelectEmptyGenerator(SlowGenerator);
    Press(Bar().skipByAdsButton);
    // The selection moves away while the ad runs, yet the 900 seconds must go to the generator.
    Put(Pretzel, 0, 0)->Select();
    FinishAd();
    EXPECT_NEAR(generator->GetRestRestoreManualPropTime(), 600, 10);
}

TEST_F(BottomBar, TheTutorialsSkipCostsNothing) {
    SetDiamonds(0);
    const Ref<PropLogic> generator = SelectEmptyGenerator();
    // Reopens the step, which this player otherwise counts as finished. The mode is then entered
    // before the refresh, which swaps the paid button for the free one.
    Player().RestartTargetGuide(static_cast<int>(MergeGuideType::MergeGuide_31_1));
    Bar().EnterGuideSkipFreeMode();
    Bar().RefreshDescribeArea();
    EXPECT_FALSE(Sees(Bar().skipByDiamondButton));
    Press(Bar().skipByDiamondFreeButton);
    EXPECT_TRUE(generator->CanGenerate());
}

// ---- Other offers

TEST_F(BottomBar, FromLevel15APropCanGoBackToTheRewards) {
    SetLevel(14);
    Select(Stopwatch);
    EXPECT_FALSE(Sees(Bar().putBackToAdditionalAreaButton));
    SetLevel(15);
    Select(Stopwatch);
    Press(Bar().putBackToAdditionalAreaButton);
    EXPECT_EQ(Text(), "");
    // The move has to be in the saved game: after the restart the prop is off the board and among
    // the rewards once, neither lost nor doubled.
    Restart();
    EXPECT_EQ(Board().FindFirstPropByPropID(Stopwatch), nullptr);
    EXPECT_THAT(Player().GetAllAdditionalPropIds(), testing::Contains(Stopwatch).Times(1));
}

TEST_F(BottomBar, AutoMergeSwitchOutlivesARestart) {
    const bool before = MergeModel::Instance().GetStorageAutoMerge();
    Screens::Open<AutoMergeMenu>(game);
    Settle();
    Press(Shown<AutoMergeMenu>().toggleButton);
    Restart();
    // Compared with the value from before the press, so the test does not depend on which way the
    // switch stands at first.
    EXPECT_NE(MergeModel::Instance().GetStorageAutoMerge(), before);
}
}  // namespace
