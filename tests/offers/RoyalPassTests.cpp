/*
 * Plays the royal pass page inside a running game and checks its level presentation, its reward
 * columns and its labels. The fixture finds the page, lets the game run on after a tap, and scans
 * the columns for a given button. Experience is set before the page opens, so that there are
 * reached levels to present or to claim. Results are read both from the page's widgets and from
 * the player's saved data, because the presented level (GetAnimLevel) may lag behind the level
 * that the experience gives.
 */
#include "engine/draw/Text.h"
#include "engine/ui/ScrollView.h"
#include "framework/events/EventComponent.h"
#include "offers/passes/royal/RoyalPassColumn.h"
#include "offers/passes/royal/RoyalPassMainMenu.h"
#include "tests/harness/MainBoard.h"
#include "tests/harness/Screens.h"
#include "tests/merge/PlayTest.h"
#include "ui/bars/PlayerLevelBarManager.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/lists/ScrollArea.h"

namespace {
struct RoyalPass : PlayTest {
    // Looks the page up anew at each call, so no reference goes stale over KillAndRestart; the
    // page must exist, as the result is dereferenced unchecked.
    static RoyalPassMainMenu& Menu() { return *GameManager::UI->GetUIForm<RoyalPassMainMenu>(); }
    static bool IsShown() { return GameManager::UI->IsShown<RoyalPassMainMenu>(); }
    void FinishAnOrder() {
        // The event alone stands for the finished order: nothing is delivered on the board.
        GameManager::Event->Fire(CommonEventType::StartMainBoardFinishTaskProcess);
        game.Pass(3);
    }
    void Tap(const Ref<DelayButton>& button) {
        game.TapOn(button->GetObject());
        game.Pass(4);
    }
    // The button is a pointer to member, so one scan serves the left and the right side. Levels
    // without a column at the moment are skipped, hence a row is missing both when its button is
    // hidden and when it is scrolled away.
    static std::vector<int> RowsThatShow(Ref<DelayButton> RoyalPassColumn::*button) {
        std::vector<int> rows;
        for (int row = 1; row <= 60; ++row)
            if (auto* column = Menu().FindColumn(row); column && (column->*button)->IsActive())
                rows.push_back(row);
        return rows;
    }
};

TEST_F(RoyalPass, OnePresentationRaisesAllLevelsAndComesAgainUntilItWasTapped) {
    Player().SetExp(MainBoard::ExpOfLevel(3));
    FinishAnOrder();
    game.Back();
    Settle();
    ASSERT_TRUE(IsShown()) << "the back key does not skip it";
    // Killed before the tap, so the presented level is still 1 and the presentation is due again.
    game.KillAndRestart();
    EXPECT_EQ(Player().GetAnimLevel(), 1);

    ASSERT_TRUE(game.Until([&] { return IsShown(); })) << "the map shows it again";
    game.Pass(4);
    Tap(Menu().closeAnimButton);
    // One tap takes the presented level from 1 straight to 3; there is no second round for the
    // level between.
    EXPECT_EQ(Player().GetAnimLevel(), 3);
    Tap(Menu().closeButton);
    OpenBoard();
    Settle();
    EXPECT_EQ(Player().GetObservedBoxBreakLv(), 3);
    EXPECT_EQ(GameRun::OpenStep(), "");
    // The presented level has caught up with the real one, so another finished order has nothing
    // to show.
    FinishAnOrder();
    EXPECT_FALSE(IsShown());
}

TEST_F(RoyalPass, HiddenInItsPresentationItLeavesNoMaskAndShowsThePlainListNextTime) {
    Player().SetExp(MainBoard::ExpOfLevel(3));
    // With 0 the test goes on while the presentation is still up.
    Screens::Open<RoyalPassMainMenu>(game, 0);
    GameManager::UI->HideUIForm<RoyalPassMainMenu>();
    EXPECT_FALSE(Screens::IsMasked());
    Screens::Open<RoyalPassMainMenu>(game);
    Tap(Menu().FindColumn(2)->leftRewardClaimButton);
    EXPECT_TRUE(Player().GetTargetLevelRewardIsClaimed(2));
    // The presentation was never tapped, so its level stays at 1 although a reward was claimed
    // from the list.
    EXPECT_EQ(Player().GetAnimLevel(), 1);
}

TEST_F(RoyalPass, ALevelBarThatWasTappedRightBeforeThePresentationLeavesItWhole) {
    Player().SetExp(MainBoard::ExpOfLevel(3));
    Screens::Open<RoyalPassMainMenu>(game, 0);
    GameManager::UI->ShowUIForm<RoyalPassMainMenu>();
    game.Pass(4);
    Tap(Menu().closeAnimButton);
    EXPECT_EQ(Player().GetAnimLevel(), 3);
    Tap(Menu().FindColumn(2)->leftRewardClaimButton);
    EXPECT_TRUE(Player().GetTargetLevelRewardIsClaimed(2));
}

TEST_F(RoyalPass, ThePageBeginsAtTheLevelThatTheStarShows) {
    Player().SetExp(MainBoard::ExpOfLevel(30));
    // Of the levels below 30 only 4 stays unclaimed, so the page has to begin there and not at the
    // player's own level.
    for (int level = 1; level < 30; ++level)
        if (level != 4) Player().SetTargetLevelRewardIsClaimed(level);
    EXPECT_EQ(PlayerLevelBarManager::FindShownLevel(), 4);
    Screens::Open<RoyalPassMainMenu>(game);
    EXPECT_EQ(RowsThatShow(&RoyalPassColumn::leftRewardClaimButton), std::vector{4});
}

TEST_F(RoyalPass, OnTheHighestLevelThePageSaysFull) {
    // Tries the exact threshold of level 61 and a value far beyond it.
    for (const int more : {0, 100'000}) {
        Player().SetExp(MainBoard::ExpOfLevel(61) + more);
        Screens::Open<RoyalPassMainMenu>(game);
        EXPECT_EQ(Menu().processText->GetText(), "Full") << more;
        GameManager::UI->HideUIForm<RoyalPassMainMenu>();
    }
}

TEST_F(RoyalPass, EachRewardIsPaidOnceAndRoyalOnesOnlyInAnAreaThatWasTaken) {
    Player().SetExp(MainBoard::ExpOfLevel(9));
    Player().SetTargetBPAreaIsBought(7);
    Screens::Open<RoyalPassMainMenu>(game);
    Menu().scrollArea->CenterTheTargetColumn(8, 0.1f);
    Settle();
    EXPECT_EQ(Menu().BPAreaText->GetText(), "Levels 7–11");
    // Taking area 7 opens the royal rewards from row 6 on, while the label starts at 7. At level 9
    // the rows up to 8 can be claimed, which leaves 6, 7 and 8.
    EXPECT_EQ(RowsThatShow(&RoyalPassColumn::rightRewardClaimButton), (std::vector{6, 7, 8}));

    const int diamonds = Player().GetDiamondNum();
    // Row 8 comes twice to show that a second tap pays nothing, and row 9 is not yet claimable at
    // level 9. The sum below therefore holds one payment of 5 and one of 8.
    for (const int row : {8, 8, 9}) {
        Tap(Menu().FindColumn(row)->leftRewardButton);
        Tap(Menu().FindColumn(row)->rightRewardButton);
    }
    EXPECT_EQ(Player().GetDiamondNum(), diamonds + 5 + 8);
}

TEST_F(RoyalPass, ColumnsThatAreUsedAgainOfferNothingOfTheirFormerLevel) {
    Player().SetExp(MainBoard::ExpOfLevel(3));
    Screens::Open<RoyalPassMainMenu>(game);
    EXPECT_EQ(RowsThatShow(&RoyalPassColumn::leftRewardClaimButton), (std::vector{1, 2}));
    // Each drag moves 1000 units upwards, enough in four to push the first rows out, so that their
    // columns serve later levels.
    for (int swipe = 0; swipe < 4; ++swipe) game.Drag({540, 1600}, {540, 600});
    Settle();
    EXPECT_FALSE(Menu().FindColumn(2));
    EXPECT_NE(Menu().BPAreaText->GetText(), "Levels 2-6");
    EXPECT_EQ(RowsThatShow(&RoyalPassColumn::leftRewardClaimButton), std::vector<int>{});
}

TEST_F(RoyalPass, AColumnThatScrollsAwayWhileItsLevelIsShownOffersNothingElsewhere) {
    Player().SetExp(MainBoard::ExpOfLevel(3));
    Screens::Open<RoyalPassMainMenu>(game);
    // Experience rises while the page is open, and after only 0.2 the list is moved on, so the
    // column leaves in the middle of showing its level.
    Player().SetExp(MainBoard::ExpOfLevel(9));
    Menu().Refresh();
    game.Pass(0.2);
    Menu().scrollArea->CenterTheTargetColumn(40, 0.1f);
    Settle();
    // Proves that the list did arrive at the far rows; without it the empty result below could
    // come from a list that has no columns there.
    ASSERT_TRUE(Menu().FindColumn(41));
    EXPECT_EQ(RowsThatShow(&RoyalPassColumn::leftRewardClaimButton), std::vector<int>{});
}
}  // namespace
