// What a player meets late: the special page, the generator storage and the recycling.
#include "engine/base/Chance.h"
#include "merge/inventory/Production.h"
#include "merge/inventory/storage/generators/AutoRecycling.h"
#include "merge/inventory/storage/generators/MergeGeneratorStoragePage.h"
#include "merge/inventory/storage/generators/MergeStorageAutoRecyclePanel.h"
#include "merge/orders/MergeTaskComponent.h"
#include "merge/orders/MergeTaskData.h"
#include "rewards/RewardManager.h"
#include "tables/DataTableComponent.h"
#include "tables/props/DTMergePropData.h"
#include "tables/storage/DTMergeStorageSpecialPage.h"
#include "tests/merge/inventory/storage/StoragePlayTest.h"
#include "ui/bars/EnergyBar.h"
#include "ui/widgets/items/ItemSlot.h"
#include "ui/widgets/items/UISingleItem.h"

namespace {
// Of their chains: the first part, and the highest generator with the wave that opens its slot.
constexpr int FlowerPart = 100001, BestFlowers = 100010, FlowerWave = 87;
constexpr int BreadPart = 101551, BestBread = 101558, BreadWave = 92;
// The wave by which the special slots tested here are open.
constexpr int SeaPart = 100100, LastWave = 107;

struct GeneratorPages : StoragePlayTest {
    static MergeStorageAutoRecyclePanel* Recycling() {
        return GameManager::UI->GetUIForm<MergeStorageAutoRecyclePanel>();
    }
    static MergeGeneratorStoragePage& Page() { return *Menu().generatorStoragePage; }
    // Inactive slots are skipped, since a popup that is used again may keep slots from its last
    // showing.
    static Ids IdsIn(const SceneObject& list) {
        Ids ids;
        for (const SceneObject* slot : list.GetChildren())
            if (slot->IsActiveSelf()) ids.push_back(slot->Find<SimpleItemSlot>()->GetItem().itemID);
        return ids;
    }
    static int Waiting(int propId) {
        return static_cast<int>(std::ranges::count(Model().GetAllAdditionalPropIds(), propId));
    }

    // By way of the map, where the generator storage is switched on.
    void ComeBackAtWave(int wave) {
        // The wave is set before leaving, so that it already holds when the board is entered
        // again. The wait fails the test if no recycling popup opens, so this suits only waves
        // that have something to show.
        SetWave(wave);
        Tap(*Form().quitButton);
        game.TapOn("playButton");
        ASSERT_TRUE(game.Until([] { return Recycling() != nullptr; }));
        Settle();
    }
    void TapThroughRecycling() {
        // The popup may take a second tap before it goes, but not a third. The loop ends early
        // once it is closed, so that no tap falls on the board below.
        for (int taps = 0; taps < 2 && Recycling(); ++taps) {
            game.Tap({540, 1700});
            Settle();
        }
        ASSERT_FALSE(Recycling());
        EXPECT_EQ(GameRun::OpenStep(), "");
    }
    // For tests that start after the recycling of a wave is over and want an empty board.
    void Reach(int wave) {
        ComeBackAtWave(wave);
        TapThroughRecycling();
        ClearBoard();  // an empty one was laid out again
    }
    void ClaimRewards() {
        // The panel comes some time after its cause, so the tap has to wait for it and for its
        // entrance. The four seconds afterwards leave room for the rewards to fly off.
        ASSERT_TRUE(game.Until([] { return RewardManager::Instance().IsPanelShown(); }));
        Settle();
        game.Tap({540, 1700});
        game.Pass(4);
    }
};
}  // namespace

TEST_F(GeneratorPages, TheRecyclingPaysForTheSmallestThingsOfItsGenerator) {
    Put(100060, 4, 2);
    Put(100021, 4, 3);
    Put(100062, 4, 4);
    SetWave(FlowerWave);
    // The energy is paid for 100060 and 100021 together. 100062 stays, although it belongs to the
    // same chain as 100060, because only the small props of a chain are listed for recycling.
    EXPECT_EQ(AutoRecycleMergeStorage().energyNum, 5);
    EXPECT_EQ(Text(), "100062 at 4,4");
}

TEST_F(GeneratorPages, WhatTheRecyclingPaysAndFreesShowsAtOnce) {
    Put(100060, 4, 2);
    Put(100021, 4, 3);
    Store({FlowerPart + 3, Bread});
    SetWave(FlowerWave);
    AutoRecycleMergeStorage();
    game.Pass(1);
    EXPECT_EQ(Form().energyBar->GetShownNumber(), Player().GetEnergy());
    // Both sides of the counter include the special page: the props on it are added to those
    // stored, and its open slots to the capacity.
    EXPECT_EQ(Form().storageText->GetText(),
              Format("{0}/{1}",
                     Player().GetStorageRecentNum() + Model().GetCurrentStorageSpecialPagePropNum(),
                     Player().GetStorageCapacity() + Model().GetStorageSpecialPageAvailableNum()));
}

TEST_F(GeneratorPages, EachSlotOfThePagePaysForSomethingThatThePlayerHas) {
    // The expected totals start from what the player owns and grow with each prop laid out, so the
    // test follows the table instead of fixed sums.
    int square = 0, energy = Player().GetCurEnergy(), cards = Player().GetAccelerateItem();
    for (const PropRecycleConfig& slot : TableOf<DTMergeStorageSpecialPage>()->propRecycleConfig) {
        const auto pay = slot.RecycleConfigDic();
        ASSERT_FALSE(pay.empty());
        for (auto& [propId, amount] : pay) {
            // Squares are filled row by row, seven to a row: the prop with number 7 goes to row 1,
            // column 0.
            Put(propId, square / 7, square % 7);
            ++square;
            (slot.recycleType == 1 ? cards : energy) += amount;
        }
    }
    // By this wave the slots are open, so one recycling has to clear the board and pay both sums.
    SetWave(LastWave);
    AutoRecycleMergeStorage();
    EXPECT_EQ(Text(), "");
    EXPECT_EQ(Player().GetCurEnergy(), energy);
    EXPECT_EQ(Player().GetAccelerateItem(), cards);
}

TEST_F(GeneratorPages, TheRecyclingTakesNothingBigThatALaterOrderAsksFor) {
    const auto& slots = TableOf<DTMergeStorageSpecialPage>()->propRecycleConfig;
    for (int wave = FlowerWave; wave <= 100; ++wave) {
        for (const int order : GameManager::MergeTask->GetTargetSingleWaveTasks(wave)) {
            for (const auto& item : GameManager::MergeTask->GetRow(order)->RecipeItemDataList()) {
                // Props of level 1 and 2 are cheap to make again, so an order may ask for them
                // even though they are recycled.
                if (Production::FindProp(item.itemID)->Level <= 2) continue;
                for (const PropRecycleConfig& slot : slots)
                    EXPECT_FALSE(slot.RecycleConfigDic().contains(item.itemID)) << item.itemID;
            }
        }
    }
}

TEST_F(GeneratorPages, EachNewSpecialSlotRecyclesItsOwnChain) {
    // Parts of the flower chain lie both on the board and in the storage. The popup has to list
    // them together, the one from the board first.
    Put(FlowerPart + 4, 4, 2);
    Put(BreadPart + 4, 4, 3);
    Store({FlowerPart + 3, Bread});
    ComeBackAtWave(FlowerWave);
    EXPECT_EQ(IdsIn(*Recycling()->recycleLowLevelGeneratorSlotList),
              (Ids{FlowerPart + 4, FlowerPart + 3}));
    TapThroughRecycling();
    // The bread part outlives this wave, since its own slot opens only at the next one tested.
    EXPECT_EQ(Text(), "101555 at 4,3");

    // With the board still open, so that the hidden popup is used again.
    SetWave(BreadWave);
    // Closing the storage is what brings up the recycling here, without a way over the map.
    OpenStorage();
    CloseStorage();
    ASSERT_TRUE(Recycling());
    EXPECT_EQ(IdsIn(*Recycling()->recycleLowLevelGeneratorSlotList),
              (Ids{BreadPart + 4, BreadPart, BreadPart}));  // two wait for every new player
    EXPECT_EQ(IdsIn(*Recycling()->storeMaxLevelGeneratorSlotList), Ids{BestBread});
    TapThroughRecycling();
    EXPECT_EQ(Text(), "");

    OpenStorage();
    EXPECT_EQ(Shown(), Ids{Bread});
    // Page 100 is the special page. The best generators are shown there in the order in which
    // their slots opened, while the common page keeps only the bread.
    TurnTo(100);
    EXPECT_EQ(Shown(), (Ids{BestFlowers, BestBread}));
    CloseStorage();
    // The slots have had their recycling, so a further visit must not bring the popup back.
    EXPECT_FALSE(Recycling());
}

// The popups after an order come some seconds late.
TEST_F(GeneratorPages, TheRecyclingWaitsUntilTheStorageIsClosed) {
    Store({FlowerPart + 3, Bread});
    SetWave(FlowerWave);
    OpenStorage();
    // This event would start the popups that follow an order. Ten seconds are enough for them to
    // come up if the open storage did not hold them back.
    GameManager::Event->Fire(CommonEventType::StartMainBoardFinishTaskProcess);
    game.Pass(10);
    EXPECT_FALSE(Recycling());
    // The bread goes from slot 1 to slot 3. The page is written while the part in slot 0 is still
    // there, and the later recycling must empty that slot without moving the bread.
    Drag(Slot(1), Slot(3));  // saves the page
    CloseStorage();
    ASSERT_TRUE(Recycling());
    TapThroughRecycling();
    EXPECT_EQ(Stored(), (Ids{0, 0, 0, Bread}));
}

TEST_F(GeneratorPages, ASpecialSlotKeepsAShadowAndTakesItsPropBackIntoAFullStorage) {
    Player().SetPropHasGenerated(BestFlowers);  // or a popup would present it
    Reach(FlowerWave);
    // Seven props fill the storage, so the generator can only go back to its own special slot.
    Store(Ids(7, Bread));
    OpenStorage();
    TurnTo(100);
    // Dropping it on the board button brings nothing onto the board from this page; the taps below
    // do.
    Drag(Slot(0), *Menu().mainBoardButton);
    EXPECT_EQ(Text(), "");
    // Four taps are enough to select the generator, take it out and then touch the shadow it
    // leaves, which answers with a hint.
    for (int taps = 0; taps < 4; ++taps) Tap(Slot(0));
    EXPECT_EQ(Hint(), "WeakHint.MergeStorageSpecialPage.Shadow");
    EXPECT_EQ(Text(), "100010 at 0,0");
    EXPECT_EQ(Model().GetCurrentStorageSpecialPagePropNum(), 0);

    Restart();
    // The special slot takes its prop back though the seven common ones are full: 7 + 1 of 7 + 1.
    Drag(At(0, 0), *Form().storageButton);
    EXPECT_EQ(Text(), "");
    EXPECT_EQ(Form().storageText->GetText(), "8/8");
}

TEST_F(GeneratorPages, NothingIsSoldFromASpecialPage) {
    // A prop that could be sold anywhere else.
    TableOf<DTMergeStorageSpecialPage>()->mergeStorageSpecialPageData[0].propID = Bread;
    SetWave(FlowerWave);
    Store({Bread});
    OpenStorage();
    TurnTo(100);
    // The first round selects the prop and its second tap takes it out, so the second round meets
    // the shadow. Neither may offer to sell or delete.
    for (const bool isShadow : {false, true}) {
        Tap(Slot(0));
        EXPECT_EQ(Slot(0).FilledProp->IsShadowProp(), isShadow);
        EXPECT_TRUE(Bar().propDescribeArea->IsActive());
        EXPECT_FALSE(Bar().sellButton->IsActive() || Bar().deleteButton->IsActive());
        Tap(Slot(0));
    }
}

TEST_F(GeneratorPages, MaterialsBecomePointsAndPointsPropsOnTheWayBack) {
    Store({SeaPart + 2});
    Reach(FlowerWave);
    // One material of level 2 and three of level 3. The stored prop becomes the fourth of level 3
    // when it is tapped below.
    Model().TryAddGeneratorStorageMaterial(SeaPart + 1, 1, false);
    Model().TryAddGeneratorStorageMaterial(SeaPart + 2, 3, false);
    OpenStorage();
    Tap(Slot(0));
    EXPECT_EQ(Bar().propDescribeText->GetTerm(), "UI.GeneratorStorage.Guide.3");
    // The second tap would bring a common prop onto the board. This one leaves the storage for the
    // generator storage instead, so both lists stay empty.
    Tap(Slot(0));
    EXPECT_EQ(Stored(), Ids{});
    EXPECT_EQ(Text(), "");

    TurnTo(102);
    EXPECT_TRUE(Page().generatorContent->IsActive());
    EXPECT_FALSE(Page().instrumentContent->IsActive());  // no heading over nothing
    for (auto* series : Page().GetObject().FindAllBeneath<MergeGeneratorStorageSeriesButton>())
        if (series->redPoint->IsActive()) Tap(*series);
    // There is no material of level 1, so the first slot refuses.
    Tap(*Page().materialSlots[0]);
    EXPECT_EQ(Hint(), "UI.GeneratorStorage.NotEnough");
    // The material of level 2 gives 2 points and the four of level 3 give 4 each: 2 + 16 = 18. A
    // finished prop costs 8, so two are made and 2 points are left.
    Tap(*Page().materialSlots[1]);
    int popups = 0;
    Ref<UISingleItem> last;
    // Four taps come 0.1 seconds apart, and the remaining looks give the bar time to catch up. A
    // popup is counted when it differs from the one seen last, so one that stays for several looks
    // counts once.
    for (int look = 0; look < 50; ++look) {
        if (look < 4) game.TapOn(Page().materialSlots[2]->GetObject());  // quicker than the bar
        game.Pass(0.1);
        auto* popup = Page().GetObject().FindBeneath<UISingleItem>();
        popups += popup && last != popup;
        last = popup;
    }
    EXPECT_EQ(popups, 2);
    EXPECT_EQ(Page().progressText->GetText(), "2/8");
    EXPECT_FALSE(Menu().generatorStorageTabRedPoint->IsActive());

    // The finished props are handed out only after the storage is closed. After the restart they
    // must still be waiting, which shows that they were saved.
    CloseStorage();
    ClaimRewards();
    EXPECT_EQ(GameRun::OpenStep(), "");
    Restart();
    EXPECT_EQ(Waiting(SeaPart + 3), 2);
}

TEST_F(GeneratorPages, WhatWasFinishedBeforeTheGameEndedIsHandedOutAtTheBoard) {
    Reach(FlowerWave);
    Model().TryAddGeneratorStorageMaterial(SeaPart + 2, 2, false);
    // Two materials of level 3 give 4 points each, just the 8 that one prop costs. The game ends
    // before it is handed out.
    for (int i = 0; i < 2; ++i) Model().TryUseGeneratorStorageMaterial(1011, 3);
    game.Restart();
    game.Pass(0.6);  // the map comes in
    game.TapOn("playButton");
    ClaimRewards();
    EXPECT_EQ(Waiting(SeaPart + 3), 1);
    EXPECT_EQ(GameRun::OpenStep(), "");
    EXPECT_EQ(Text(), "") << "a first board was laid out, though the best generator is stored";
}

TEST_F(GeneratorPages, APartOfARecycledChainIsAPlainPropAndNeverVanishes) {
    Reach(FlowerWave);
    Put(SeaPart, 4, 2);
    Put(FlowerPart, 4, 3);
    Drag(At(4, 2), *Form().storageButton);  // a material has its own way in
    // Two taps would use up a prop that can be taken or opened. This one must stay on its square.
    TapSquare(4, 3);
    TapSquare(4, 3);
    EXPECT_EQ(Text(), "100100 at 4,2; 100001 at 4,3");
    // Unlike the sea part, the flower part may enter the common storage, and two taps bring it
    // back onto the first free square.
    Drag(At(4, 3), *Form().storageButton);
    OpenStorage();
    Tap(Slot(0));
    Tap(Slot(0));
    EXPECT_EQ(Text(), "100001 at 0,0; 100100 at 4,2");
}

// Parts of boats, counted in those of level 1, on every way between the board, the storage, its
// special page and the generator storage; and the one best generator of flowers.
TEST_F(GeneratorPages, AHastyPlayerNeitherLosesNorDoublesAPart) {
    constexpr int BestSea = SeaPart + 6, SeaSeries = 1011;
    for (int id = SeaPart; id <= BestSea; ++id) Player().SetPropHasGenerated(id);
    Player().SetPropHasGenerated(BestFlowers);  // or popups would present them
    Reach(FlowerWave);
    Put(Flower, 8, 6, MainBoard::Box);  // an empty board would be laid out again
    // Twelve parts of level 1, twelve of level 2 and eleven of level 3 are worth 12 + 24 + 44 =
    // 80, spread over the first five rows.
    for (int i = 0; i < 35; ++i) Put(SeaPart + i % 3, i / 7, i % 7);

    // Gives the worth of the sea parts and the number of best flower generators. Merging keeps the
    // worth, because two of one level equal one of the next, and so does turning parts into
    // materials or points.
    const auto count = [] {
        std::pair<int, int> partsAndBest;
        const auto add = [&](int id) {
            // A part of level 3 has the offset 2 and counts 1 << 2 = 4.
            if (id >= SeaPart && id <= BestSea) partsAndBest.first += 1 << (id - SeaPart);
            partsAndBest.second += id == BestFlowers;
        };
        for (const int id : Stored()) add(id);
        for (const int id : Model().GetAllAdditionalPropIds()) add(id);
        for (const int id : Model().Data.extraWaitingPropIdList) add(id);  // while a panel is open
        for (auto& prop : Board().GetAllProps()) add(prop->propId);
        // At this wave the special page holds nothing but the flower generator, so its number of
        // props can stand for that one.
        partsAndBest.second += Model().GetCurrentStorageSpecialPagePropNum();
        // Materials weigh 1, 2 and 4 like the parts they came from, and a point weighs 1. Eight
        // points thus equal one part of level 4, whose weight is 1 << 3.
        for (auto& entry : Model().Data.generatorStorageDataList)
            if (entry.seriesID == SeaSeries)
                partsAndBest.first +=
                    entry.lv1Num + 2 * entry.lv2Num + 4 * entry.lv3Num + entry.lv4Score;
        return partsAndBest;
    };
    const auto before = count();
    const auto tapIfShown = [&](const Component& widget) {
        if (widget.IsActive()) game.TapOn(widget.GetObject());
    };
    const auto anySquare = [] { return PointOf(Chance::Range(0, 9), Chance::Range(0, 7)); };
    // One random gesture on the board. A square is tapped twice, since the first tap may only
    // select what lies there. The short drags leave little time between gestures.
    const auto playBoard = [&] {
        const Vector2 square = anySquare();
        switch (Chance::Range(0, 8)) {
            case 0:
            case 1:
                return game.Drag(square, anySquare(), 0.05);
            case 2:
                return game.Drag(square, GameRun::PointOf(Form().storageButton->GetObject()), 0.05);
            case 3:
                return tapIfShown(*Form().storageButton);
            default:
                game.Tap(square);
                return game.Tap(square);
        }
    };
    // One random gesture in the storage, on whichever page is open. Buttons and slots are tapped
    // only while they are active, as pages differ in what they show.
    const auto playStorage = [&] {
        const auto& slot = Slot(static_cast<std::size_t>(Chance::Range(0, 7)));
        switch (Chance::Range(0, 14)) {
            case 0:
                return tapIfShown(*Menu().mainBoardButton);
            case 1:
                return tapIfShown(*Menu().quitButton);
            case 2:
                return game.Back();
            case 3:
            case 4:
                return tapIfShown(*Menu().rightButton);
            case 5:
                return tapIfShown(*Menu().leftButton);
            case 6:
                return game.Drag(GameRun::PointOf(slot.GetObject()),
                                 GameRun::PointOf(Menu().mainBoardButton->GetObject()), 0.05);
            case 7:
            case 8:
            case 9:
                return tapIfShown(
                    *Page().materialSlots[static_cast<std::size_t>(Chance::Range(0, 3))]);
            default:
                tapIfShown(slot);
                return tapIfShown(slot);
        }
    };
    int finished = 0;
    for (int move = 0; move < 800; ++move) {
        // The reward panel is asked for first, because it can lie over the board or the storage
        // and would catch their gestures.
        if (RewardManager::Instance().IsPanelShown()) {
            // Counts the moves that met a panel, so one that stays open longer may count more than
            // once. The check at the end needs only one.
            ++finished;
            game.Pass(1.5);
            game.Tap({540, 1700});
        } else if (GameManager::UI->IsShown<MergeStorageMenu>()) {
            playStorage();
        } else if (!GameManager::UI->IsInMainBoard()) {
            game.Pass(0.5);
            OpenBoard();
        } else if (Chance::Range(0, 60) == 0) {
            Restart();
        } else {
            playBoard();
        }
        // The random pause lets the next gesture fall into flights and openings that are still
        // running.
        game.Pass(Chance::Range(0.0f, 0.3f));
        // Compared only on the board or in the storage. On the way between screens or during a
        // start the parts may not be in their places yet.
        if (GameManager::UI->IsInMainBoard() || GameManager::UI->IsShown<MergeStorageMenu>())
            ASSERT_EQ(count(), before) << "after move " << move;
    }
    // Without a single reward panel the run would not have tested the handing out of finished
    // parts.
    EXPECT_GT(finished, 0);
}
