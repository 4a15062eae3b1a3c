// What tools and keys do to the props that take them.
#include "merge/board/ActivityBoards.h"
#include "merge/fronts/CakeBoardDog.h"
#include "merge/props/tools/ToolUse.h"
#include "tables/cooking/DTMergeLevelGoodsCooking.h"
#include "tables/props/DTLevelItemEffect.h"
#include "tables/props/DTMergeLevelGoodsCollect.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/merge/props/PropTest.h"

namespace {
// The ids run on from 901, which makes Scissors the 903 that appears in the board's text.
enum Tool { Uses = 901, UsesForOthers, Scissors, WildCard, Potion, Camera, Accelerator, Hourglass };

// Hourglass gets a strength below but no prop row, so the tests can apply it only by its id, from
// outside the board.
struct Tools : PropTest {
    Tools() {
        for (auto& row : {Prop(Uses, 90, 1, PropType::AddTimesProp_15),
                          Prop(UsesForOthers, 91, 1, PropType::AddTimesProp_15),
                          Prop(Scissors, 92, 1, PropType::Scissors_16),
                          Prop(WildCard, 93, 1, PropType::WildCard_30),
                          Prop(Potion, 94, 1, PropType::RestorationPotion_34),
                          Prop(Camera, 95, 1, PropType::Duiplicate_23),
                          Prop(Accelerator, 96, 1, PropType::SingleAccelerator_24)})
            props.mergePropData.push_back(row);
        MergePropGenerateData oven;
        // A wait of 600 s brings both uses back. The accelerator and the hourglass have a strength
        // of 600 too, so one of them covers exactly one wait.
        oven.ID = 301, oven.GeneratePropString = "101|1", oven.RestorePropSeconds = 600;
        oven.initialCapacity = oven.maxCapacity = oven.restorePropNum = 2;
        generators.mergePropGenerateData = {oven};
        Begin();
        DTMergeLevelGoodsCollect strengths;
        // The second value limits what a tool works on: with 0 it fits the oven, with 7 it is
        // refused. The third is its strength, in uses or in seconds.
        strengths.levelGoodsCollectData = {
            {Uses, 0, 8}, {UsesForOthers, 7, 8}, {Accelerator, 0, 600}, {Hourglass, 0, 600}};
        GiveTable(strengths);
        DTLevelItemEffect effects;
        effects.levelItemEffectData = {{101, 0, 0, 1}, {102, 0, 0, 2}};
        GiveTable(effects);
    }
    // Everything else is taken.
    void FillBoard() {
        // Squares that hold a prop are skipped, so a test puts its own props first and then fills
        // the rest.
        for (Square* square : Board().GetSquares().All())
            if (!square->GetFilledProp()) Put(202, square->row, square->col);
    }
    // As a board's input does it.
    void Drop(const Ref<PropLogic>& dragged, PropLogic& onto) {
        // The target handles the drop and answers with the square where the dragged prop should
        // go. A tool that is used up in this is gone already, and its drag must not be ended.
        Square* to = onto.OnPutOn(*dragged);
        if (dragged) dragged->OnDragEnd(to);
        Settle();
    }
};

TEST_F(Tools, GeneratorsGetUsesAndLoseTheirWait) {
    const Ref<PropLogic> oven = PutReady(301, 0, 1);
    Drop(PutReady(Uses, 0, 0), *oven);
    EXPECT_EQ(oven->extraManualCapacity, 8);
    EXPECT_EQ(Touches().GetSelectedProp(), oven.Get());
    // Off the board there is no prop to drag, only its id. The same rules hold: the tool for
    // others is refused, and so is the accelerator while uses are left. 8 and 8 make 16.
    EXPECT_TRUE(oven->ApplyAddTimesFromOffBoard(Uses));
    EXPECT_FALSE(oven->ApplyAddTimesFromOffBoard(UsesForOthers));
    EXPECT_FALSE(oven->ApplySingleAcceleratorFromOffBoard(Accelerator));
    EXPECT_EQ(oven->extraManualCapacity, 16);
    // Uses of both kinds must be gone before there is a wait to shorten. The 600 s then bring the
    // two ordinary uses back.
    oven->extraManualCapacity = oven->curManualCapacity = 0;
    EXPECT_TRUE(oven->ApplySingleAcceleratorFromOffBoard(Accelerator));
    EXPECT_EQ(oven->curManualCapacity, 2);
}

TEST_F(Tools, AnHourglassReachesTheWholeBoard) {
    ExpectError("Not Found In DTMergeLevelGoodsCollect");
    const Ref<PropLogic> oven = PutReady(301, 2, 2), bread = PutReady(101, 0, 0);
    oven->curManualCapacity = 0;
    // 999 has no row in the table, which logs the expected error and changes nothing.
    EXPECT_FALSE(bread->ApplyHourglassFromOffBoard(999));
    // It is called on the bread yet refills the oven, so the prop only gives access to its board.
    EXPECT_TRUE(bread->ApplyHourglassFromOffBoard(Hourglass));
    EXPECT_TRUE(GameManager::UI->GlobalMaskPanelIsShown());
    EXPECT_EQ(oven->curManualCapacity, 2) << "the wave only shows it";
    // The board goes while the wave still runs. The mask must go with it, and the refill, made
    // before the wave, must be there when the board opens again.
    Board().ReleaseMainBoard();
    Settle();
    EXPECT_FALSE(GameManager::UI->GlobalMaskPanelIsShown());
    Open();
    EXPECT_EQ(PropAt(2, 2)->curManualCapacity, 2);
}

TEST_F(Tools, TwoPairsOfScissorsCutAsOftenAsBothDid) {
    const Ref<PropLogic> one = PutReady(Scissors, 0, 0), other = PutReady(Scissors, 0, 1);
    // The extra count leaves out the cut that every pair has. Two extra are three cuts, and with
    // the single cut of the other pair that makes four: three extra and one.
    one->extraManualCapacity = 2;
    Drop(one, *other);
    EXPECT_EQ(Text(), "903 at 0,1");
    EXPECT_EQ(other->extraManualCapacity, 3);

    // They stay after the cut, so that the second piece needs room.
    const Ref<PropLogic> bread = PutReady(103, 0, 0);
    FillBoard();
    // Takes away a hint left from before, so that the next one read comes from the cut.
    TakeHint();
    EXPECT_FALSE(bread->TryUseScissorProp(*other));
    EXPECT_EQ(TakeHint(), "Merge.BoardFull");
    // On its last cut the pair leaves its square, which gives the second piece its room.
    other->extraManualCapacity = 0;
    EXPECT_TRUE(bread->TryUseScissorProp(*other));
}

TEST_F(Tools, TheLastCutOnAFullBoardTakesThePlaceOfTheScissors) {
    const Ref<PropLogic> scissors = PutReady(Scissors, 2, 2), bread = PutReady(103, 0, 0);
    FillBoard();
    scissors->extraManualCapacity = 1;
    TakeHint();
    // Called without the check that TryUseScissorProp makes first. Cut must refuse by itself, and
    // do so before a use is counted.
    ToolUse::Cut(scissors, bread, 102);
    EXPECT_EQ(TakeHint(), "Merge.BoardFull");
    EXPECT_EQ(scissors->extraManualCapacity, 1);

    scissors->extraManualCapacity = 0;
    ToolUse::Cut(scissors, bread, 102);
    Settle();
    EXPECT_EQ(PropAt(0, 0)->propId, 102);
    EXPECT_EQ(PropAt(2, 2)->propId, 102);
}

TEST_F(Tools, WhatFindsNoRoomWaitsBesideTheBoard) {
    const Ref<PropLogic> scissors = PutReady(Scissors, 2, 2), bread = PutReady(105, 0, 0);
    const Ref<PropLogic> potion = PutReady(Potion, 2, 1), cake = PutReady(103, 1, 1);
    // The list is synchronised before counting, as pieces that were just set aside may not be in
    // it yet.
    const auto waiting = [](int propId) {
        MergeModel::Instance().SyncAllExtraAdditionalPropIDs();
        return std::ranges::count(MergeModel::Instance().GetAllAdditionalPropIds(), propId);
    };
    scissors->extraManualCapacity = 1;
    ToolUse::Cut(scissors, bread, 104);
    // The cut began while there was room and can't be refused any more. The use is spent, and the
    // second 104 waits outside the board instead of being lost.
    FillBoard();  // while the bread shrinks
    Settle();
    EXPECT_EQ(scissors->extraManualCapacity, 0);
    EXPECT_EQ(PropAt(0, 0)->propId, 104);
    EXPECT_EQ(waiting(104), 1);

    DTMergeLevelGoodsCooking dishes;
    // The cake falls into three parts but frees only two squares, its own and the potion's. They
    // take 101 and 201, and 102 has to wait.
    dishes.mergeLevelGoodsCooking = {{103, 501, "101|1;201|1;102|1"}};
    GiveTable(dishes);
    ToolUse::Restore(potion, cake);
    Settle();
    EXPECT_EQ(PropAt(1, 1)->propId, 101);
    EXPECT_EQ(PropAt(2, 1)->propId, 201);
    EXPECT_EQ(waiting(102), 1);
}

TEST_F(Tools, APotionBringsBackTheInstrumentThatADishUsedUp) {
    props.mergePropData.push_back(Prop(510, 501, 1));
    props.mergePropData.push_back(Prop(511, 501, 2, PropType::OneTimeCookingInstrument_13));
    // The board was begun with the earlier rows, so the longer table has to be given again.
    GiveTable(props);
    DTMergeLevelGoodsCooking dishes;
    dishes.mergeLevelGoodsCooking = {{103, 501, "101|1;201|1"}};
    GiveTable(dishes);
    // The dish names series 501. Of its two props only 511 is an instrument that is used up by
    // cooking, so it comes back along with the ingredients.
    EXPECT_EQ(ToolUse::PartsOf(Prop(103, 1, 3)), (std::vector{101, 201, 511}));
}

TEST_F(Tools, ACameraMakesRoomForTheCopyItself) {
    const Ref<PropLogic> camera = PutReady(Camera, 2, 2), bread = PutReady(101, 0, 0);
    FillBoard();
    EXPECT_TRUE(bread->TryUseDuplicateCameraProp(*camera));
    // The camera is spent, and the copy stands on the square that it left.
    EXPECT_EQ(PropAt(2, 2)->propId, 101);
}

// ---- Keys

struct DogOfTest : CakeBoardDog, Singleton<DogOfTest> {
    bool isAwake = false;
    // The same id as DogKey below, and the two must stay equal.
    int KeyId() const override { return 982; }
    bool IsUnlocked() const override { return isAwake; }
    void Unlock() override { isAwake = true; }
};

struct Keys : Tools {
    // The custom texts name these ids as plain numbers: 972 and 973 are the chests, 975 the milk,
    // 981 the dog. Moving an entry means changing the texts as well.
    enum { Key = 971, Chest, OtherChest, ManyKey, Milk, Churn, Dog = 981, DogKey };
    Keys() {
        const auto add = [this](int id, PropType type, const char* text) {
            props.mergePropData.push_back(Prop(id, id, 1, type));
            props.mergePropData.back().customString = text;
        };
        add(Key, PropType::Key_29, "972");
        // Each part between semicolons is one reward, so this chest holds two and the other one.
        add(Chest, PropType::LockedChest_28, "2|101|1;2|102|1");
        add(OtherChest, PropType::LockedChest_28, "2|101|1");
        add(ManyKey, PropType::MultiUseKey_36, "972;973");
        add(Milk, PropType::Convertable_33, "2|201|1");
        add(Churn, PropType::Converter_32, "975");
        add(Dog, PropType::CakeBoardDog_35, "");
        add(DogKey, PropType::Key_29, "981");
        // The base has already begun a board without these rows. It is begun anew before the dog
        // is installed and the cake board entered.
        Begin();
        CakeBoardDog::Install<DogOfTest>();
        GoTo(MergeComponentType::CakeBoard_7);
    }
};

TEST_F(Keys, OpenTheirChestOnce) {
    ExpectError("belongs to no event and is not saved");
    const Ref<PropLogic> key = PutReady(Key, 0, 0), chest = PutReady(Chest, 0, 1);
    // The text of this key names only 972, so chest 973 refuses it.
    EXPECT_FALSE(PutReady(OtherChest, 2, 2)->TryOpenChestWithKey(*key, true));
    // With false it only asks whether the key fits: the key remains and the chest stays shut. With
    // true the key is used up.
    EXPECT_TRUE(chest->TryOpenChestWithKey(*key, false));
    EXPECT_TRUE(key);
    EXPECT_TRUE(chest->TryOpenChestWithKey(*key, true));
    EXPECT_FALSE(key);
    EXPECT_EQ(chest->notYetGetRewardList.size(), 2u);
    // An open chest takes no second key, which would be lost for nothing.
    EXPECT_FALSE(chest->TryOpenChestWithKey(*PutReady(Key, 0, 0), true));
}

TEST_F(Keys, ForSeveralChestsWorkOnTheColossalBoardAlone) {
    ExpectError("belongs to no event and is not saved");
    // The key fits this chest by its text, so the refusal comes from the board alone.
    EXPECT_FALSE(PutReady(Chest, 0, 1)->TryOpenChestWithKey(*PutReady(ManyKey, 0, 0), false));
    GoTo(MergeComponentType::ColossalBoard_10);
    // The ids 972 and 973 give columns 0 and 1, so the second chest doesn't land on the first.
    for (int chest : {Chest, OtherChest})
        EXPECT_TRUE(
            PutReady(chest, 1, chest % 2)->TryOpenChestWithKey(*PutReady(ManyKey, 2, 2), true));
}

TEST_F(Keys, FlyToWhatTheyOpenWhenTheyAreTapped) {
    ExpectError("belongs to no event and is not saved");
    const Ref<PropLogic> key = PutReady(Key, 0, 0), chest = PutReady(Chest, 2, 2);
    key->OnClick();
    // The key finds its chest without being told. The mask is up during the flight, and the chest
    // opens only at its end.
    EXPECT_TRUE(GameManager::UI->GlobalMaskPanelIsShown());
    Settle();
    EXPECT_FALSE(GameManager::UI->GlobalMaskPanelIsShown());
    EXPECT_FALSE(key);
    EXPECT_EQ(chest->notYetGetRewardList.size(), 2u);

    const Ref<PropLogic> dogKey = PutReady(DogKey, 0, 0);
    PutReady(Dog, 1, 1);
    dogKey->OnClick();
    Settle();
    EXPECT_FALSE(dogKey);
    EXPECT_TRUE(DogOfTest::Instance().isAwake);
}

TEST_F(Keys, AConverterGathersWhatIsBroughtToIt) {
    ExpectError("belongs to no event and is not saved");
    const Ref<PropLogic> churn = PutReady(Churn, 0, 1);
    FillBoard();
    // One square is freed for the milk alone. The churn keeps what it makes as a reward of its own
    // and needs no room on the board.
    Board().ReleaseProp(PropAt(0, 0).Get(), false);
    for (std::size_t brought = 1; brought <= 2; ++brought) {
        EXPECT_TRUE(churn->TryUseConverter(*Put(Milk, 0, 0)));
        EXPECT_EQ(churn->notYetGetRewardList.size(), brought);
    }
    // The churn's text names only 975, so a prop with another id is turned away.
    EXPECT_FALSE(churn->TryUseConverter(*Put(Key, 0, 0)));
}
}  // namespace
