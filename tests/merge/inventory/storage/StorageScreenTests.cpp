/*
 * Plays the storage screen as a player would and compares what is shown, what the model holds and
 * what lies on the board. Most tests fill the storage through the model, open it by its button,
 * act with taps and drags and then read the result. A first tap selects a prop and a second one
 * takes it out. Restarts show what was really saved, and a long random run at the end checks that
 * no worth is lost or doubled.
 */
#include "engine/base/Chance.h"
#include "engine/frame/Input.h"
#include "engine/frame/Screen.h"
#include "framework/core/TimeUtil.h"
#include "merge/board/BoardEvents.h"
#include "merge/props/views/marks/MergeCookingMark.h"
#include "merge/ui/confirm/AutoMergeMenu.h"
#include "player/RewardPanelType.h"
#include "rewards/RewardManager.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/merge/inventory/storage/StoragePlayTest.h"
#include "ui/flights/receivers/FlyReceiver.h"
#include "ui/popups/GeneralConfirmPopup.h"

namespace {
struct StorageScreen : StoragePlayTest {
    void PutAway(int row, int column) { Drag(At(row, column), *Form().storageButton); }
    // Sorting asks for confirmation first and then masks the screen while the props move. A tap
    // made before the mask is gone would be swallowed.
    void Sort() {
        Tap(*Menu().sortButton);
        Tap(*GameManager::UI->GetUIForm<GeneralConfirmCancelPopup>()->confirmButton);
        ASSERT_TRUE(game.Until([] { return !Screens::IsMasked(); }));
    }
    void FillBoard() {
        // Only free squares are filled, so what a test laid out before stays where it is.
        for (Square* square : Board().GetSquares().All())
            if (square->IsFree()) Put(Flower, square->row, square->col);
    }
};
}  // namespace

// ---- In and out

TEST_F(StorageScreen, APropKeepsWhatWasLeftInItThroughStorageAndRestarts) {
    constexpr int Generator = 101554;
    // A value that a fresh generator would not be expected to have, so that it can be recognised
    // after two restarts and a stay in the storage.
    Put(Generator, 4, 3)->extraManualCapacity = 5;
    PutAway(4, 3);
    EXPECT_EQ(Text(), "");
    EXPECT_EQ(Form().storageText->GetText(), "1/7");
    Restart();
    EXPECT_EQ(Text(), "") << "a first board was laid out over the one that was cleared";

    OpenStorage();
    Tap(Slot(0));
    EXPECT_EQ(Stored(), Ids{Generator});  // selected, no more
    Tap(Slot(0));
    EXPECT_EQ(Shown(), Ids{});
    // The restart follows at once, so both the emptied slot and the prop on the board have to be
    // saved by then.
    Restart();
    EXPECT_EQ(Stored(), Ids{});
    ASSERT_EQ(Text(), "101554 at 0,0");
    EXPECT_EQ(PropAt(0, 0)->extraManualCapacity, 5);
}

TEST_F(StorageScreen, WhatIsDroppedOnTheBoardButtonLandsOnceTheBoardIsBack) {
    Store({Bread, Flower});
    OpenStorage();
    // The prop leaves the storage as soon as it is dropped, although the board is not open yet. It
    // must land when the player returns by another way than that button.
    Drag(Slot(1), *Menu().mainBoardButton);
    EXPECT_EQ(Stored(), Ids{Bread});
    EXPECT_EQ(Menu().storageNumText->GetText(), "1/7");
    game.Back();
    Settle();
    EXPECT_TRUE(GameManager::UI->IsInMainBoard());
    EXPECT_EQ(Text(), "100062 at 0,0");
    EXPECT_TRUE(Board().CheckAllPropStatic());
}

TEST_F(StorageScreen, AFullStorageRefusesAndSaysSo) {
    // Seven is the capacity at the start, so the storage is full. The refused prop has to return
    // to its own square.
    Store(Ids(7, Flower));
    Put(Bread, 4, 3);
    PutAway(4, 3);
    EXPECT_EQ(Hint(), "Merge.BackpackFull");
    EXPECT_EQ(Text(), "101583 at 4,3");
    EXPECT_EQ(Stored(), Ids(7, Flower));
}

TEST_F(StorageScreen, ABoxThatIsBeingOpenedStaysOnTheBoard) {
    constexpr int Treasure = 100754;
    Put(Treasure, 4, 3)->StartUnlock();
    PutAway(4, 3);
    EXPECT_EQ(Hint(), "Merge.PropIsUnlocking");
    EXPECT_EQ(Stored(), Ids{});
}

TEST_F(StorageScreen, NothingComesOutOntoAFullBoard) {
    FillBoard();
    Store({Bread});
    OpenStorage();
    Drag(Slot(0), *Menu().mainBoardButton);
    EXPECT_EQ(Hint(), "Merge.BoardFull");
    Tap(Slot(0));
    EXPECT_EQ(Stored(), Ids{Bread});
    // The refused prop must also lie exactly in its slot again, not where the finger let go.
    EXPECT_EQ(Slot(0).FilledProp->GetTransform().GetPosition(),
              Slot(0).GetTransform().GetPosition());
}

TEST_F(StorageScreen, TheHomeButtonLeadsToTheMap) {
    Store({Bread});
    OpenStorage();
    Tap(*Menu().quitButton);
    EXPECT_TRUE(GameManager::UI->IsInMapTopPanel());
    OpenBoard();
    OpenStorage();
    EXPECT_EQ(Shown(), Ids{Bread});
}

// ---- Order

TEST_F(StorageScreen, PropsMoveAndChangePlacesButNeverMerge) {
    Store({Bread, Bread, Flower});
    OpenStorage();
    // Two equal props would merge on the board. Here they just change places, so three remain.
    Drag(Slot(0), Slot(1));
    Drag(Slot(2), Slot(0));
    EXPECT_EQ(Shown(), (Ids{Flower, Bread, Bread}));
    // A locked slot takes nothing, and the prop goes back.
    Drag(Slot(1), Slot(20));  // ice
    Drag(Slot(2), Slot(5));
    EXPECT_EQ(Shown(), (Ids{Flower, Bread, 0, 0, 0, Bread}));
    Restart();
    OpenStorage();
    // The gap lasts while the game runs, but loading closes it: the bread moves from slot 5 to
    // slot 2.
    EXPECT_EQ(Shown(), (Ids{Flower, Bread, Bread}));
}

TEST_F(StorageScreen, ADragThatFallsIntoOneFrameMovesAPropToo) {
    Store({Bread, Flower});
    OpenStorage();
    const auto pixelOf = [](const Component& slot) {
        return Screen::FromWorld(slot.GetTransform().GetPosition());
    };
    // Press, move and release are fed before a frame passes, so the screen sees the whole drag at
    // once and must not take it for a tap.
    Input::FeedPress(0, pixelOf(Slot(0)));
    Input::FeedMove(0, pixelOf(Slot(1)));
    Input::FeedRelease(0, pixelOf(Slot(1)));
    game.Pass(0.8);
    EXPECT_EQ(Shown(), (Ids{Flower, Bread}));
}

TEST_F(StorageScreen, SortingReachesOverAllPages) {
    SetCapacity(60);
    // A page has 49 slots, so the cakes fill the first one and the other two props start the
    // second.
    Store(Ids(49, Cake));
    Store({Bread, Flower});
    OpenStorage();
    Tap(*Menu().rightButton);
    EXPECT_EQ(Shown(), (Ids{Bread, Flower}));
    Sort();
    EXPECT_EQ(Shown(), (Ids{Cake, Cake}));
    // Writing the open page must put its two cakes behind the first 49 slots and not over them.
    Drag(Slot(1), Slot(0));  // writes the page
    Ids sorted{Flower, Bread};
    // Flower and bread come first, then 49 cakes up to the total of 51.
    sorted.resize(51, Cake);
    EXPECT_EQ(Stored(), sorted);
}

TEST_F(StorageScreen, SortingKeepsToolsOfAKindTogether) {
    constexpr int Scissors = 102354, Potion = 102451, WildCard = 100777;
    Store({Potion, Scissors, WildCard, Potion, Scissors});
    OpenStorage();
    Sort();
    EXPECT_EQ(Shown(), (Ids{WildCard, Scissors, Scissors, Potion, Potion}));
}

TEST_F(StorageScreen, ClosedInTheMiddleOfSortingItLosesNothingAndBlocksNothing) {
    Store({Cake, Flower});
    OpenStorage();
    Tap(*Menu().sortButton);
    Tap(*GameManager::UI->GetUIForm<GeneralConfirmCancelPopup>()->confirmButton);
    // The form is hidden while the sorting is still moving its props, so its usual end does not
    // come. The mask has to go anyway, and the sorted order must already be stored.
    GameManager::UI->HideUIForm<MergeStorageMenu>();
    game.Frame();
    EXPECT_FALSE(Screens::IsMasked());
    OpenStorage();
    Settle();
    EXPECT_EQ(Shown(), (Ids{Flower, Cake}));
}

TEST_F(StorageScreen, OnceSwitchedOnTwinsMergeAtTheNextVisit) {
    constexpr int Crumb = 101580;
    Store({Crumb, Cake, Crumb});
    OpenStorage();
    // At level 2 the button is hidden; level 8 brings it.
    EXPECT_FALSE(Menu().autoMergeButton->IsActive());
    CloseStorage();
    SetLevel(8);
    Settle();
    OpenStorage();
    Tap(*Menu().autoMergeButton);
    Tap(*GameManager::UI->GetUIForm<AutoMergeMenu>()->toggleButton);
    game.Back();
    Settle();
    EXPECT_TRUE(Menu().autoMergeOnRoot->IsActive());
    // Switching it on merges nothing yet. The twins in slots 0 and 2 become one prop when the
    // storage is opened again, and the cake remains.
    CloseStorage();
    OpenStorage();
    EXPECT_EQ(Shown(), (Ids{Crumb + 1, Cake}));
    EXPECT_EQ(Form().storageText->GetText(), "2/7");
}

TEST_F(StorageScreen, WhatMergesByItselfEntersTheBookAndANewGeneratorIsStillPresented) {
    constexpr int Shell = 100110, SeaPart = 100102, SeaMaker = 100103;
    Model().SetStorageAutoMerge(true);
    // Merging happens while props are being stored: four shells become two, then one that is two
    // levels higher, and the two sea parts become the generator.
    Store({Shell, Shell, Shell, Shell, SeaPart, SeaPart});
    ASSERT_EQ(Stored(), (Ids{Shell + 2, SeaMaker}));
    // The shell in between existed only for a moment, but it counts as generated too.
    EXPECT_TRUE(Player().CheckPropHasGenerated(Shell + 1));
    EXPECT_TRUE(Player().CheckPropHasGenerated(Shell + 2));

    OpenStorage();
    Tap(Slot(1));
    Tap(Slot(1));
    // Merging in the storage must not use up the presentation, which comes when the generator is
    // taken out.
    EXPECT_TRUE(GameManager::UI->IsShown("MergeNewGeneratorMenu"));
}

// ---- More slots

TEST_F(StorageScreen, TheNextSlotIsBoughtAtItsRisingPrice) {
    // The purse is emptied first, so that 25 is the exact sum. The first slot costs 10 and leaves
    // 15, too little for the next at 20.
    Player().UseDiamond(Player().GetDiamondNum());
    Player().AddDiamond(25);
    Store({Bread});
    OpenStorage();
    Tap(Slot(7));
    EXPECT_EQ(Player().GetDiamondNum(), 15);
    EXPECT_EQ(Menu().storageBoard->diamondUnlockPriceText->GetText(), "20");
    Tap(Slot(8));
    EXPECT_EQ(Hint(), "WeakHint.DiamondsAreShort");
    EXPECT_EQ(Player().GetDiamondNum(), 15);
    EXPECT_EQ(Menu().storageNumText->GetText(), "1/8");
    // The bought slot has to work at once: the bread moves into it and leaves seven empty slots in
    // front.
    Drag(Slot(0), Slot(7));
    EXPECT_EQ(Stored(), (Ids{0, 0, 0, 0, 0, 0, 0, Bread}));
}

TEST_F(StorageScreen, SpeedUpCardsThatArePaidOverItLandOnTheirCounter) {
    OpenStorage();
    ASSERT_EQ(Menu().acceleratePropNumText->GetText(), "0");
    RewardManager& rewards = RewardManager::Instance();
    const MergeItemData cards = MergeItemData::AccelerateItemData(10);
    // While the storage is open, its own counter has to be the target of the flight.
    EXPECT_EQ(rewards.GetReceiverByItemType(cards), Menu().acceleratePropReceiver.Get());
    rewards.AddNeedGetReward(cards, "Test");
    rewards.ShowNeedGetRewards(RewardPanelType::DefaultRewardPanel, true);
    game.Pass(6);
    EXPECT_EQ(Menu().acceleratePropNumText->GetText(), "10");
}

TEST_F(StorageScreen, ASlotThatALevelBroughtBreaksOpenOnce) {
    Player().ExpandStorageCapacityByLevel();
    for (const bool isFirstVisit : {true, false}) {
        // Opened directly, because OpenStorage lets 0.8 seconds pass and the slot might have
        // broken open by then. The first visit starts with it locked; the second finds it open.
        Screens::Open<MergeStorageMenu>(game);
        EXPECT_EQ(Slot(7).IsLocked, isFirstVisit);
        Settle();
        EXPECT_FALSE(Slot(7).IsLocked);
        EXPECT_TRUE(Slot(8).IsLocked);
        CloseStorage();
    }
}

// ---- Selling

TEST_F(StorageScreen, ASaleIsTakenBackOnlyForItsCoins) {
    // With no coins at the start, the balance shows the price alone.
    Player().UseCoin(Player().GetCoinNum());
    Store({Bread});
    OpenStorage();
    Tap(Slot(0));
    Tap(*Bar().sellButton);
    EXPECT_EQ(Player().GetCoinNum(), BreadPrice);
    EXPECT_EQ(Stored(), Ids{});
    Tap(*Bar().cancelButton);
    EXPECT_EQ(Player().GetCoinNum(), 0);
    EXPECT_EQ(Stored(), Ids{Bread});

    // The returned prop is still selected, so it can be sold again without a tap. One coin spent
    // leaves 3 of the 4 needed to take the sale back.
    Tap(*Bar().sellButton);
    Player().UseCoin(1);
    Tap(*Bar().cancelButton);
    EXPECT_EQ(Hint(), "BottomBar.CoinsAreSpent");
    EXPECT_EQ(Player().GetCoinNum(), BreadPrice - 1);
    EXPECT_EQ(Stored(), Ids{});
}

TEST_F(StorageScreen, WhatBringsNothingIsThrownAwayAndComesBackForFree) {
    constexpr int Seed = 100060;
    Player().UseCoin(Player().GetCoinNum());
    Store({Seed});
    OpenStorage();
    Tap(Slot(0));
    // A prop without a price shows the delete button in place of the sell button. Taking it back
    // costs nothing, so it works with an empty purse.
    Tap(*Bar().deleteButton);
    EXPECT_EQ(Stored(), Ids{});
    Tap(*Bar().cancelButton);
    EXPECT_EQ(Stored(), Ids{Seed});
}

TEST_F(StorageScreen, ASaleIsCompletedOnceHoweverThePlayerGoesOn) {
    // Declared before the listener, and so still alive when the listener goes.
    Ids released;
    const Living listening;
    GameManager::Event->Subscribe<PropChangeEventArgs>(
        On(listening, [&](const PropChangeEventArgs& event) {
            if (event.propChangeType == PropChangeType::Release) released.push_back(event.PropID);
        }));
    const auto sell = [&](std::size_t square) {
        Tap(Slot(square));
        Tap(*Bar().sellButton);
    };
    SetCapacity(50);
    Store({Bread, Flower, Cake, Oven});
    OpenStorage();
    sell(0);
    // A sale that can still be taken back has not released its prop. The next sale, a change of
    // page or closing the storage completes it, and each of these ways is taken once below.
    EXPECT_EQ(released, Ids{});
    sell(1);
    TurnTo(1);  // takes the sold prop's picture along
    TurnTo(0);
    sell(2);
    CloseStorage();
    OpenStorage();
    EXPECT_EQ(released, (Ids{Bread, Flower, Cake}));
    EXPECT_EQ(Shown(), Ids{Oven});
    EXPECT_FALSE(Bar().cancelButton->IsActive());
}

// ---- What the bar tells

TEST_F(StorageScreen, AStoredInstrumentGoesOnCooking) {
    const auto now = TimeUtil::GetRecentTimeStampInSeconds();
    // The first oven has a starting time and is cooking. The second holds something but has none,
    // so the bar says that it cannot cook, and it cannot be sold either.
    Player().AddPropToStorage(PropSavedData(Format("ID|{0}_CML|101580_SCTS|{1}", Oven, now)));
    Player().AddPropToStorage(PropSavedData(Format("ID|{0}_CML|101581", Oven)));
    OpenStorage();
    Tap(Slot(0));
    EXPECT_TRUE(Bar().instrumentProcessingInfo->IsActive());
    Tap(Slot(1));
    EXPECT_TRUE(Bar().cannotCookParent->IsActive());
    EXPECT_FALSE(Bar().sellButton->IsActive());
    game.Sleep(60);
    // The second oven was selected in between, so this tap selects the first one anew and the bar
    // is filled from its present state.
    Tap(Slot(0));
    EXPECT_TRUE(Bar().instrumentFinishedInfo->IsActive());
}

TEST_F(StorageScreen, ADishThatGetsReadyBeforeThePlayersEyesIsShownAsReady) {
    const auto now = TimeUtil::GetRecentTimeStampInSeconds();
    Player().AddPropToStorage(PropSavedData(Format("ID|{0}_CML|101580_SCTS|{1}", Oven, now)));
    OpenStorage();
    Tap(Slot(0));
    const auto* mark = Slot(0).FilledProp->GetObject().FindBeneath<MergeCookingMark>();
    EXPECT_TRUE(mark->IsCooking());
    // No tap follows this time. The mark and the bar have to notice by themselves that the cooking
    // is over, and the bar must switch from one state to the other.
    game.Sleep(60);
    EXPECT_TRUE(mark->IsCookingFinished());
    EXPECT_TRUE(Bar().instrumentFinishedInfo->IsActive());
    EXPECT_FALSE(Bar().instrumentProcessingInfo->IsActive());
}

TEST_F(StorageScreen, ADamagedSlotSparesTheOthers) {
    ExpectError("Not Found In DTMergePropData");
    missing.Allow("77 Not Found");
    Store({Bread, 77, Flower});
    OpenStorage();
    // 77 is in no table and gets no picture, so its slot counts as empty. The bread can be moved
    // there, and the flower behind it keeps its place.
    Drag(Slot(0), Slot(1));
    EXPECT_EQ(Stored(), (Ids{0, Bread, Flower}));
}

// ---- Nothing lost, nothing doubled

TEST_F(StorageScreen, AHastyPlayerNeitherLosesNorDoublesAProp) {
    SetCapacity(52);
    Put(Flower, 8, 6, MainBoard::Box);  // an empty board would be laid out again
    // 51 props in 52 slots leave room to move things about and reach onto the second page.
    for (int i = 0; i < 17; ++i) Store({Bread, Bread + 1, Bread + 2});
    // Coins plus the price of each prop in the storage and on the board. Selling and taking back
    // only turn one into the other. Even a merge would show, because two Bread are worth 8 and the
    // next prop only 7.
    const auto wealth = [] {
        std::multiset<int> props;
        for (const int id : Stored()) props.insert(id);
        for (auto& prop : Board().GetAllProps()) props.insert(prop->propId);
        int coins = Player().GetCoinNum();
        for (const auto& [id, price] : {std::pair{Bread, 4}, {Bread + 1, 7}, {Bread + 2, 12}})
            coins += price * static_cast<int>(props.count(id));
        return coins;
    };
    const int before = wealth();
    const auto anySlot = [] {
        return &Slot(static_cast<std::size_t>(Chance::Range(0, 9))).GetObject();
    };
    const auto tapIfShown = [&](const Component& button) {
        if (button.IsActive()) game.TapOn(button.GetObject());
    };
    for (int move = 0; move < 600; ++move) {
        // Back or a drop on the board button may have led out of the storage. One prop is put away
        // again before it is reopened, so that the board does not slowly take everything.
        if (!GameManager::UI->IsShown<MergeStorageMenu>()) {
            game.Pass(0.5);
            if (const PropList props = Board().GetAllProps(); !props.empty())
                PutAway(props[0]->GetSquare()->row, props[0]->GetSquare()->col);
            OpenStorage();
        }
        switch (Chance::Range(0, 16)) {
            case 0:
                game.Drag(*anySlot(), Menu().mainBoardButton->GetObject());
                break;
            case 1:
                tapIfShown(*Bar().sellButton);
                break;
            case 2:
            case 3:
                tapIfShown(*Bar().cancelButton);
                break;
            case 4:
                tapIfShown(*Menu().rightButton);
                break;
            case 5:
            case 6:
                tapIfShown(*Menu().leftButton);
                break;
            case 7:
                // A restart is rarer than a step back, as it takes longer and ends whatever was
                // going on.
                Chance::Range(0, 8) == 0 ? Restart() : game.Back();
                break;
            case 8:
                if (Chance::Range(0, 4) == 0) Sort();
                break;
            case 9:
            case 10:
            case 11:
                game.TapOn(*anySlot());
                break;
            default:
                game.Drag(GameRun::PointOf(*anySlot()), GameRun::PointOf(*anySlot()), 0.05);
        }
        // Moves often begin before the last one has finished, and the sum has to be right in the
        // middle of an animation too.
        game.Pass(Chance::Range(0.0f, 0.2f));
        ASSERT_EQ(wealth(), before) << "after move " << move;
    }
    // Fewer than the 51 props from the start shows that at least one was sold or taken out, so the
    // run did change something.
    EXPECT_LT(Model().GetStorageRecentNum(), 51);
}
