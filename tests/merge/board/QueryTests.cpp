// What orders, hints and the shop ask about the props of the board and of the storage.
#include <gmock/gmock.h>

#include "merge/board/model/MergeModel.h"
#include "tables/items/DTShopRandomGoods.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/merge/inventory/KitchenTest.h"

namespace {
// Asks the board the questions that orders, hints, reminders and the shop ask, and compares the
// answers. Each test lays out props through the kitchen fixture: free or held, with materials,
// cooking, or stored. Most answers join the open board with the storage; two tests work while the
// board is closed, on its saved text or on a change that waits for the next opening. Pot and
// BigPot are two levels of one instrument, and Pie is the dish they make.
constexpr int Pot = 501, BigPot = 502, Pie = 701;

struct Queries : KitchenTest {
    static std::int64_t Now() { return TimeUtil::GetRecentTimeStampInSeconds(); }
    // Load gives the pot materials but no start time, so it is filled and not yet cooking.
    Ref<PropLogic> PutFilled(int instrument, int row, int column, const char* materials) {
        const Ref<PropLogic> pot = PutReady(instrument, row, column);
        pot->Load(PropSavedData(std::string("CML|") + materials));
        return pot;
    }
    // The start is set back from now, so the pot has been cooking for the given seconds.
    static void StoreCooking(int seconds) {
        Store(Format("ID|501_CML|102;202_SCTS|{0}", Now() - seconds).c_str());
    }
};

TEST_F(Queries, OrdersCountWhatTheyCanTake) {
    PutReady(101, 0, 0);
    PutReady(101, 0, 1)->levelRestrict = 99;  // owned, but not to be handed in
    PutReady(101, 0, 2)->SetImmovable(true);
    PutFilled(Pot, 1, 0, "102");
    PutCooking(BigPot, 1, 1, 10);
    Store("ID|101");
    Store("ID|501_CML|202_SCTS|0");
    StoreCooking(10);

    SlotMap<int, int> counts;
    Board().GetAllPropNumOnChessboardAndStorageAndInstrumentMaterial(counts, false);
    // The three 101 are the free, the restricted and the stored one; the immovable one is left
    // out. The three 501 are one on the board and two in storage.
    EXPECT_EQ(Sorted(counts), "101:3 102:1 202:1 501:3 502:1 701:1");
    Board().GetAllPropNumForMergeTask(counts);
    // For orders the restricted 101 drops out as well, and instruments count as 0.
    EXPECT_EQ(Sorted(counts), "101:2 102:1 202:1 501:0 502:0");

    const auto canSubmit = [](int first, int second) {
        return Board().CanSubmitMergeTaskTargets({{2, 101, first}, {2, 101, second}});
    };
    // Two targets ask for the same prop, and two are there: 1 + 1 fits, 2 + 1 does not.
    EXPECT_TRUE(canSubmit(1, 1));
    EXPECT_FALSE(canSubmit(2, 1)) << "both draw on one stock";
    GoTo(MergeComponentType::FarmBoard_8);
    EXPECT_FALSE(canSubmit(1, 1));
}

TEST_F(Queries, AClosedBoardIsCountedFromItsText) {
    ExpectError("A board's prop");
    // Only the first and the fourth entry count. The second lies under an attachment, the third is
    // in a bubble, and the last is broken and causes the expected error. The fourth also gives its
    // 202, and the stored pot adds 102, 202 and another 501.
    MergeModel::Instance().SetSavedPropDistributedMap(
        "0#0#101#0#0#ID|101$0#1#101#7#0#ID|101$0#2#102#0#0#IIB|True$1#0#501#0#0#CML|202$1#x");
    StoreCooking(10);
    SlotMap<int, int> counts;
    Board().ExternalGetAllPropNumOnChessboardAndStorageAndInstrumentMaterial(counts);
    EXPECT_EQ(Sorted(counts), "101:1 102:1 202:2 501:2");
}

TEST_F(Queries, APairMergesOnlyBelowTheTopAndWithOneThatMoves) {
    for (int column : {0, 1}) PutReady(105, 0, column);
    // Two of a kind that are both held make no pair, as neither can be dragged to the other.
    for (int column : {0, 1}) PutReady(101, 1, column)->SetImmovable(true);
    EXPECT_TRUE(Board().GetCanMergePropsOnChessboard(&At(0, 0)).empty());
    const Ref<PropLogic> free = PutReady(101, 2, 2);
    const PropList pair = Board().GetCanMergePropsOnChessboard(&At(0, 0));
    ASSERT_EQ(pair.size(), 2u);
    // The one that can move is named first.
    EXPECT_EQ(pair[0].Get(), free.Get());
}

TEST_F(Queries, OneGeneratorOfEachRouteIsNamedAsASource) {
    // Both belong to one route and give 101, from which 104 can be merged; only the lower one is
    // to be named.
    for (const int id : {302, 303}) {
        auto& row = generators.mergePropGenerateData.emplace_back();
        row.ID = id, row.GeneratePropString = "101|1", row.initialCapacity = 1;
    }
    OpenKitchen();
    EXPECT_EQ(Board().GetLowestPropGenerator(104), std::vector{302});
    EXPECT_EQ(Board().GetLowestPropGenerator(601), std::vector{Tin});
    EXPECT_TRUE(Board().GetLowestPropGenerator(602).empty());

    const Ref<PropLogic> low = PutReady(302, 0, 0), high = PutReady(303, 0, 1);
    EXPECT_EQ(Board().GetHighestLevelGenerator(), high.Get());
    // An emptied generator goes before one of a higher level, so the answer turns to the lower
    // one.
    low->curManualCapacity = 0;
    EXPECT_EQ(Board().GetHighestLevelGenerator(), low.Get());
}

TEST_F(Queries, InstrumentsAreFoundByHowFarTheyAre) {
    // Pot needs a hundred seconds, so at 99 it still cooks, while BigPot is done after 50.
    const Ref<PropLogic> cooking = PutCooking(Pot, 0, 0, 99), done = PutCooking(BigPot, 0, 1, 50);
    const Ref<PropLogic> ready = PutFilled(Pot, 0, 2, "102;202");
    EXPECT_EQ(Board().GetPropLogicAlreadyCookingTarget(Pie), cooking.Get());
    EXPECT_EQ(Board().GetPropLogicAlreadyCookedTarget(Pie), done.Get());
    EXPECT_EQ(Board().GetPropLogicReadyToCookTarget(Pie), ready.Get());
    // The pot that is only filled does not count.
    EXPECT_EQ(Board().GetCookingOrCookingFinishedTargetPropNum(Pie), 2);

    const auto& recipe = *Production::RecipeOf(Pie);
    StoreCooking(99);
    EXPECT_TRUE(Board().StorageAlreadyCookedOrCookingTarget(recipe, false));
    // The last argument asks for a finished dish; one more second finishes the stored pot too.
    EXPECT_FALSE(Board().StorageAlreadyCookedOrCookingTarget(recipe, true));
    Frame(1);
    EXPECT_TRUE(Board().StorageAlreadyCookedOrCookingTarget(recipe, true));
}

TEST_F(Queries, AMaterialGoesWhereMostOfItsDishIs) {
    // This pot lacks only the 202, so it wins over an empty pot of a higher level. The other
    // BigPot already holds a 202 and cannot take a second.
    const Ref<PropLogic> begun = PutFilled(Pot, 0, 0, "102");
    PutReady(BigPot, 0, 1);
    const Ref<PropLogic> taken = PutFilled(BigPot, 0, 2, "202");
    Store("ID|502");
    EXPECT_EQ(Board().GetHighestCanUseToCookTargetReceipeInstrument(202, 5, Pie), begun.Get());
    const auto choice = Board().GetCookingInstrumentsOfTargetType(*Production::RecipeOf(Pie), 202);
    ASSERT_EQ(choice.available.size(), 1u);
    EXPECT_EQ(choice.available[0].Get(), begun.Get());
    EXPECT_EQ(choice.notAvailableHighestLevel.Get(), taken.Get());
    EXPECT_EQ(choice.inStorageHighestLevel, BigPot);
}

TEST_F(Queries, AFeverThatEndedElsewhereIsSettledAtTheNextOpeningAndOnlyThen) {
    // The long cooking times keep every dish unfinished, whatever the fever adds.
    times.mergeLevelInstrumentMaking = {{701, 5, "501|502", "9999|9999"}};
    OpenKitchen();
    const std::int64_t end = Now();
    PutCooking(Pot, 0, 0, 1000);
    PutCooking(Pot, 0, 1, 300);
    PutCooking(BigPot, 0, 2, 300);  // it had no fever
    StoreCooking(300);
    Board().ReleaseMainBoard();
    // The fever lasted 600 seconds and only for Pot. The board is closed, so the change has to
    // wait for the next opening.
    Board().ManipulateStartCookingTime_WhenExitFeverMode(end - 600, end, {Pot});
    Frame();
    // The second opening shows that the fever is not added twice.
    for (int opening = 0; opening < 2; ++opening) {
        OpenKitchen();
        std::int64_t stored = 0;
        MergeModel::Instance().GetPropsInBoxList()[0].Read("SCTS", stored);
        // Up to 9 seconds more come of the second that had begun.
        EXPECT_NEAR(end - PropAt(0, 0)->startCookingTimeStampInSeconds, 1000 + 5400, 9);
        EXPECT_NEAR(end - PropAt(0, 1)->startCookingTimeStampInSeconds, 300 + 2700, 9);
        EXPECT_EQ(end - PropAt(0, 2)->startCookingTimeStampInSeconds, 300);
        EXPECT_NEAR(end - stored, 300 + 2700, 9);
    }
}

TEST_F(Queries, RemindersWaitForTheLastDish) {
    PutCooking(Pot, 0, 0, 30);
    PutCooking(BigPot, 0, 1, 30);
    Board().SavePropDistributedMap(true);
    const MergeModelData& data = MergeModel::Instance().Data;
    EXPECT_EQ(data.cookingFinishedNotificationTimeStampInSeconds -
                  data.generatorNotificationTimeStampInSeconds,
              70);
}

TEST_F(Queries, AFullBoardSuggestsStoringTheHighestPropThatNoOrderNeeds) {
    const int ids[] = {101, 103, 105, 104, 202, 303, BigPot, 201};
    for (int i = 0; i < 8; ++i) PutReady(ids[i], i / 3, i % 3);
    const auto suggested = [](const SlotMap<int, int>& needed) {
        const PropLogic* prop = Board().GetWeakHintPutIntoStoragePropLogicIfFull(needed);
        return prop ? prop->propId : 0;
    };
    // Eight props leave one of the nine squares free, so there is nothing to suggest yet.
    EXPECT_EQ(suggested({}), 0);
    PutReady(101, 2, 2);
    // The map gives the highest level still needed of each route. Up to level 3 of route 1 leaves
    // 104 and 105 free to go, and the higher is named.
    EXPECT_EQ(suggested({{1, 3}}), 105);
    EXPECT_EQ(suggested({{1, 5}}), 202);
    // With both routes needed nothing is left: the generator and the instrument are never
    // suggested.
    EXPECT_EQ(suggested({{1, 5}, {2, 2}}), 0);
}

TEST_F(Queries, SortingLeavesHeldPropsWhereTheyAre) {
    PutReady(103, 2, 2);
    PutReady(201, 0, 0);
    PutReady(105, 0, 1)->SetImmovable(true);
    PutReady(101, 1, 1);
    Board().SortProp(true);
    // The others are laid out in order from the first square and step over the held 105.
    EXPECT_EQ(Text(), "101 at 0,0; 105 at 0,1; 103 at 0,2; 201 at 1,0");
}

TEST_F(Queries, TheShopBeginsWithWhatLeadsToAnOrder) {
    DTShopRandomGoods goods;
    for (const int id : {101, 102, 104, 201, 601}) {
        auto& row = goods.ShopRandomGoods.emplace_back();
        row.id = row.goodsID = id, row.itemType = 2, row.weight = 5;
    }
    GiveTable(goods);
    Order({{103, 1}});
    // This part of the shop gives only zeros until the finished tasks below open it.
    EXPECT_THAT(Board().GetRandomDailyPropArea2IDsByMergeTask(), testing::Each(0)) << "still shut";
    MergeModel::Instance().SetFinishedMergeTaskIds("10804");
    // The choice is random, so it is drawn twenty times.
    for (int day = 0; day < 20; ++day) {
        const auto ids = Board().GetRandomDailyPropArea2IDsByMergeTask();
        // Only 101 and 102 can be merged into the ordered 103; 104 is already past it.
        EXPECT_THAT(ids[0], testing::AnyOf(101, 102));
        // The other two places take one prop from each remaining route, in either order.
        EXPECT_THAT((std::array{ids[1], ids[2]}), testing::UnorderedElementsAre(201, 601));
    }
    EXPECT_EQ(Board().GetRandomDailyPropArea1IDs()[3], 101551) << "no other part is known";
}
}  // namespace
