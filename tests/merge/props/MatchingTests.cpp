// How what the player holds serves the orders.
#include "merge/props/matching/OrderMatching.h"
#include "merge/props/matching/OrderNeeds.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/OrderBehaviours.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/merge/inventory/KitchenTest.h"

namespace {
using Ids = std::vector<int>;
using enum Square::State;

// Checks how held, stored and cooking props are shared out among orders, and what that leaves
// short. Tests lay props and orders, then read the outcome through three helpers: the matching
// after a frame, the needs once they have been prepared anew, or the states of a row's first three
// squares after animations settle. Orders are served in sequence, so the order of the set-up calls
// changes the results.
struct Matching : KitchenTest {
    enum { Pot = 501, Pie = 701 };
    const OrderMatching& State() {
        Frame();
        return Touches().GetOrderMatching();
    }
    const OrderNeeds& Needs() {
        Frame();
        Touches().PrepareMergeTaskNeedPropInfo();
        return Touches().GetOrderNeeds();
    }
    std::vector<Square::State> Lights(int row) {
        Settle();
        return {At(row, 0).GetState(), At(row, 1).GetState(), At(row, 2).GetState()};
    }
};

TEST_F(Matching, SquaresShowHowTheirPropsServe) {
    Put(103, 0, 0), Put(104, 0, 1), Put(102, 0, 2);
    EXPECT_EQ(Lights(0), (std::vector{Normal, Normal, Normal}));
    // One 103 is held: too few for the first order, but enough for the second, hence TaskMatch.
    // The 104 only partly fills the third order, and the 102 is an ingredient of its pie.
    Order({{103, 2}});
    Order({{103, 1}});
    Order({{104, 1}, {Pie, 1}});
    EXPECT_EQ(Lights(0), (std::vector{TaskMatch, TaskPartMatch, Material}));

    Touches().AddTaskIDSkipCheckForPropIDMatching(3);
    EXPECT_EQ(Lights(0), (std::vector{TaskMatch, Normal, Normal}));
    Touches().RemoveTaskIDSkipCheckForPropIDMatching(3);
    // The pot now holds a 102 of its own, so the loose one is no longer wanted. Once a pie is
    // stored, the third order is complete and the 104 rises to TaskMatch.
    PutReady(Pot, 1, 1)->TryStorePropAsMaterial(102, "");
    EXPECT_EQ(Lights(0), (std::vector{TaskMatch, TaskPartMatch, Normal}));
    Store("ID|701");
    EXPECT_EQ(Lights(0), (std::vector{TaskMatch, TaskMatch, Normal}));
}

TEST_F(Matching, AnEmptiedSquareIsNotLit) {
    Order({{103, 1}});
    const Ref<PropLogic> prop = Put(103, 0, 0);
    ASSERT_EQ(Lights(0).front(), TaskMatch);
    GameManager::Merge->ReleaseProp(prop.Get(), true);
    EXPECT_EQ(Lights(0).front(), Normal);
}

// No frame runs between placing the prop and asking again, so the answer must not wait for the
// next frame.
TEST_F(Matching, ANewPropCountsInTheSameFrame) {
    Order({{101, 1}});
    EXPECT_EQ(Touches().GetTargetPropIDTaskMatchingState(101), TaskPartMatch);
    Put(101, 0, 0);
    EXPECT_EQ(Touches().GetTargetPropIDTaskMatchingState(101), TaskMatch);
}

TEST_F(Matching, LaterOrdersSeeWhatEarlierOnesLeft) {
    Put(102, 0, 0);
    Order({{Pie, 1}});
    Order({{102, 1}});
    // The pie's order comes first and claims the only 102 as an ingredient, so the later order for
    // a 102 stays unfinished and just 202 is lacking.
    EXPECT_EQ(State().propIDNotFinishedList, (Ids{Pie, 102}));
    EXPECT_EQ(State().propIDAsMaterialNotEnoughList, Ids{202});
    EXPECT_EQ(Touches().GetAllRelatedCookingDataList_WithInputPropList({202}).size(), 2u);
    EXPECT_TRUE(Touches().GetAllRelatedCookingDataList_WithInputPropList({202, 101}).empty());
}

TEST_F(Matching, ADishInAnInstrumentIsNotHeldButNeedsNoMaterials) {
    Order({{Pie, 1}});
    const Ref<PropLogic> pot = PutCooking(Pot, 0, 0, 0);
    // A pie still cooking spares its ingredients but cannot be taken out; only after the long
    // frame does it count as finished.
    EXPECT_EQ(State().propIDPartlyMatchTaskList, Ids{Pie});
    EXPECT_EQ(State().propIDAsMaterialList, Ids{});
    EXPECT_EQ(Touches().FindPropLogicReadyToTakeOut(), nullptr);
    Frame(100);
    EXPECT_EQ(State().Finished(Pie), 1);
    EXPECT_EQ(Touches().FindPropLogicReadyToTakeOut(), pot.Get());

    pot->StopCooking();
    State();
    EXPECT_EQ(Touches().FindPropLogicReadyToCookTaskItem(), pot.Get());
    // At level 5 the pie still counts as ready to cook, yet the pot is no longer pointed out.
    GameManager::PlayerData->SetAnimLevel(5);
    EXPECT_EQ(State().ReadyToCook(Pie), 1);
    EXPECT_EQ(Touches().FindPropLogicReadyToCookTaskItem(), nullptr);
}

TEST_F(Matching, WhatTurnsIntoAShortPropIsCountedByItsUses) {
    Put(Tin, 0, 0);
    // One tin covers two 602s. The 601 added below asks for more than its uses give, so the tin
    // itself becomes short.
    Order({{602, 2}});
    EXPECT_EQ(State().propIDAsMaterialNotEnoughList, Ids{});
    Order({{601, 1}});
    EXPECT_EQ(State().propIDAsMaterialNotEnoughList, Ids{Tin});
}

TEST_F(Matching, CountsHowManyMoreDishesCouldBeHad) {
    for (const char* stored : {"ID|102", "ID|102", "ID|202", "ID|502_CML|102;202"}) Store(stored);
    PutCooking(Pot, 0, 0, 100);
    const auto count = [&](int maximum, int finishedTaken, int readyTaken) {
        Frame();
        return Touches().GetDistributedMaterialProducibleCountForSort(Pie, maximum, finishedTaken,
                                                                      readyTaken);
    };
    // Three pies: one finished in the pot, one from the stored 502 with both ingredients inside,
    // one from a loose 102 and 202. The second 102 has no partner.
    EXPECT_EQ(count(9, 0, 0), 3);
    EXPECT_EQ(count(2, 0, 0), 2);
    // Taking 5 finished pies removes just the one there is, leaving 2. Ready ones taken beyond the
    // supply do eat into the loose ingredients, so 7 below leaves 0.
    EXPECT_EQ(count(9, 5, 0), 2);
    EXPECT_EQ(count(9, 1, 1), 1);
    EXPECT_EQ(count(9, 1, 7), 0);
}

TEST_F(Matching, TablesThatLeadInACircleEndTheWalk) {
    ExpectError("The recipe of");
    ExpectError("is made from itself");
    // A pie takes a biscuit, which comes of a pie; the best biscuit turns into the first.
    for (int id : {int(Pie), 603})
        std::ranges::find(props.mergePropData, id, &MergePropData::ID)->propType =
            PropType::ChangeToOtherProp_3;
    recipes.mergeLevelGoodsCooking = {Recipe(Pie, 5, "601|1")};
    generators.mergePropGenerateData.front().ID = Pie;
    OpenKitchen();
    EXPECT_EQ(Touches().GetRecipe(Pie), nullptr);

    // Now 603 turns into the prop that merges back up to it. The search has to end with nothing
    // producible, while the pair of 101s is still hinted.
    generators.mergePropGenerateData.front().ID = 603;
    OpenKitchen();
    Order({{603, 1}});
    Put(101, 0, 0), Put(101, 0, 1);
    EXPECT_EQ(State().propIDNotFinishedList, Ids{603});
    EXPECT_EQ(State().Producible(603, 3, 0, 0), 0);
    EXPECT_EQ(Touches().GetNeedShowMergeHintProps(false, false, false).size(), 2u);
}

TEST_F(Matching, NeedsFollowTheOrderBarWhileItShowsTheseOrders) {
    Put(102, 0, 0), Put(104, 0, 1);
    Order({{104, 1}, {Pie, 1}});
    Order({{603, 1}});
    EXPECT_EQ(Needs().allShort, (Ids{Pie, 202, 603}));
    EXPECT_EQ(Needs().ingredients, (Ids{102, 202}));
    Touches().RecordTaskSequence({2, 1});
    EXPECT_EQ(Needs().props, (Ids{603, 104, Pie}));
    // A sequence that leaves out an order or names an unknown one is ignored, and the needs return
    // to the orders' own sequence.
    for (const Ids& stale : {Ids{2}, Ids{2, 9}}) {
        Touches().RecordTaskSequence(stale);
        EXPECT_EQ(Needs().props, (Ids{104, Pie, 603}));
    }
    EXPECT_TRUE(Touches().TargetPropIDIsTaskRelated(201));
    EXPECT_FALSE(Touches().TargetPropIDIsTaskRelated(202));
    EXPECT_FALSE(Touches().TargetPropIDIsTaskRelated(101));
    // Of 601 and 602 only the higher is kept, and the missing ingredient 202 moves ahead of it
    // although it was listed last.
    EXPECT_EQ(Touches().FindOutUsefulPropFromList({0, 101, 602, 601, 202}), (Ids{202, 602}));
}

TEST_F(Matching, OrderThatAFeatureMakesUpAddsToTheNeedsButMarksNoSquare) {
    struct Wish : MergeTaskBehaviour {
        MergeTaskData order;
        const MergeTaskData* GetFakeMergeTaskData() const override { return &order; }
        bool AffectNeedPropInfo() const override { return true; }
    };
    CustomContentBehaviourCollection::Instance()
        .Add<Wish>()
        .order.SetRecipeAndRewardItemDataListForFakeTask({MergeItemData::FromSinglePropID(103)},
                                                         {});
    // The made-up order reaches the needs but not the matching, so a 103 would not light its
    // square.
    EXPECT_EQ(Needs().shortProps, Ids{103});
    EXPECT_EQ(Touches().GetTargetPropIDTaskMatchingState(103), Normal);
}
}  // namespace
