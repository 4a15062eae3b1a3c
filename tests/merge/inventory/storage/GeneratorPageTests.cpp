// What a player meets late: the special page, the generator storage and the recycling.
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
constexpr int SeaPart = 100100, LastWave = 107;

struct GeneratorPages : StoragePlayTest {
    static MergeStorageAutoRecyclePanel* Recycling() {
        return GameManager::UI->GetUIForm<MergeStorageAutoRecyclePanel>();
    }
    static MergeGeneratorStoragePage& Page() { return *Menu().generatorStoragePage; }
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
        SetWave(wave);
        Tap(*Form().quitButton);
        game.TapOn("playButton");
        ASSERT_TRUE(game.Until([] { return Recycling() != nullptr; }));
        Settle();
    }
    void TapThroughRecycling() {
        for (int taps = 0; taps < 2 && Recycling(); ++taps) {
            game.Tap({540, 1700});
            Settle();
        }
        ASSERT_FALSE(Recycling());
        EXPECT_EQ(GameRun::OpenStep(), "");
    }
    void Reach(int wave) {
        ComeBackAtWave(wave);
        TapThroughRecycling();
        ClearBoard();  // an empty one was laid out again
    }
    void ClaimRewards() {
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
    EXPECT_EQ(Form().storageText->GetText(),
              Format("{0}/{1}",
                     Player().GetStorageRecentNum() + Model().GetCurrentStorageSpecialPagePropNum(),
                     Player().GetStorageCapacity() + Model().GetStorageSpecialPageAvailableNum()));
}

TEST_F(GeneratorPages, EachSlotOfThePagePaysForSomethingThatThePlayerHas) {
    int square = 0, energy = Player().GetCurEnergy(), cards = Player().GetAccelerateItem();
    for (const PropRecycleConfig& slot : TableOf<DTMergeStorageSpecialPage>()->propRecycleConfig) {
        const auto pay = slot.RecycleConfigDic();
        ASSERT_FALSE(pay.empty());
        for (auto& [propId, amount] : pay) {
            Put(propId, square / 7, square % 7);
            ++square;
            (slot.recycleType == 1 ? cards : energy) += amount;
        }
    }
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
                if (Production::FindProp(item.itemID)->Level <= 2) continue;
                for (const PropRecycleConfig& slot : slots)
                    EXPECT_FALSE(slot.RecycleConfigDic().contains(item.itemID)) << item.itemID;
            }
        }
    }
}

TEST_F(GeneratorPages, EachNewSpecialSlotRecyclesItsOwnChain) {
    Put(FlowerPart + 4, 4, 2);
    Put(BreadPart + 4, 4, 3);
    Store({FlowerPart + 3, Bread});
    ComeBackAtWave(FlowerWave);
    EXPECT_EQ(IdsIn(*Recycling()->recycleLowLevelGeneratorSlotList),
              (Ids{FlowerPart + 4, FlowerPart + 3}));
    TapThroughRecycling();
    EXPECT_EQ(Text(), "101555 at 4,3");

    // With the board still open, so that the hidden popup is used again.
    SetWave(BreadWave);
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
    TurnTo(100);
    EXPECT_EQ(Shown(), (Ids{BestFlowers, BestBread}));
    CloseStorage();
    EXPECT_FALSE(Recycling());
}

TEST_F(GeneratorPages, ASpecialSlotKeepsAShadowAndTakesItsPropBackIntoAFullStorage) {
    Player().SetPropHasGenerated(BestFlowers);  // or a popup would present it
    Reach(FlowerWave);
    Store(Ids(7, Bread));
    OpenStorage();
    TurnTo(100);
    Drag(Slot(0), *Menu().mainBoardButton);
    EXPECT_EQ(Text(), "");
    for (int taps = 0; taps < 4; ++taps) Tap(Slot(0));
    EXPECT_EQ(Hint(), "WeakHint.MergeStorageSpecialPage.Shadow");
    EXPECT_EQ(Text(), "100010 at 0,0");
    EXPECT_EQ(Model().GetCurrentStorageSpecialPagePropNum(), 0);

    Restart();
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
    Model().TryAddGeneratorStorageMaterial(SeaPart + 1, 1, false);
    Model().TryAddGeneratorStorageMaterial(SeaPart + 2, 3, false);
    OpenStorage();
    Tap(Slot(0));
    Tap(Slot(0));
    EXPECT_EQ(Stored(), Ids{});
    EXPECT_EQ(Text(), "");

    TurnTo(102);
    EXPECT_TRUE(Page().generatorContent->IsActive());
    EXPECT_FALSE(Page().instrumentContent->IsActive());  // no heading over nothing
    for (auto* series : Page().GetObject().FindAllBeneath<MergeGeneratorStorageSeriesButton>())
        if (series->redPoint->IsActive()) Tap(*series);
    Tap(*Page().materialSlots[0]);
    EXPECT_EQ(Hint(), "UI.GeneratorStorage.NotEnough");
    Tap(*Page().materialSlots[1]);
    int popups = 0;
    Ref<UISingleItem> last;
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

    CloseStorage();
    ClaimRewards();
    EXPECT_EQ(GameRun::OpenStep(), "");
    Restart();
    EXPECT_EQ(Waiting(SeaPart + 3), 2);
}

TEST_F(GeneratorPages, WhatWasFinishedBeforeTheGameEndedIsHandedOutAtTheBoard) {
    Reach(FlowerWave);
    Model().TryAddGeneratorStorageMaterial(SeaPart + 2, 2, false);
    for (int i = 0; i < 2; ++i) Model().TryUseGeneratorStorageMaterial(1011, 3);
    game.Restart();
    game.Pass(0.6);  // the map comes in
    game.TapOn("playButton");
    ClaimRewards();
    EXPECT_EQ(Waiting(SeaPart + 3), 1);
    EXPECT_EQ(GameRun::OpenStep(), "");
}

TEST_F(GeneratorPages, APartOfARecycledChainIsAPlainPropAndNeverVanishes) {
    Reach(FlowerWave);
    Put(SeaPart, 4, 2);
    Put(FlowerPart, 4, 3);
    Drag(At(4, 2), *Form().storageButton);  // a material has its own way in
    TapSquare(4, 3);
    TapSquare(4, 3);
    EXPECT_EQ(Text(), "100100 at 4,2; 100001 at 4,3");
    Drag(At(4, 3), *Form().storageButton);
    OpenStorage();
    Tap(Slot(0));
    Tap(Slot(0));
    EXPECT_EQ(Text(), "100001 at 0,0; 100100 at 4,2");
}
