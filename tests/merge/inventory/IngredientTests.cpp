// What the player holds, and what the orders lack.
#include "merge/fronts/FrozenProps.h"
#include "player/PlayerDataComponent.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/merge/inventory/KitchenTest.h"

namespace {
struct IngredientsTest : KitchenTest {
    static std::string Held() { return Sorted(Analysis().PreparePropDic().counts); }
};

// An immovable prop is not counted, but what lies in an immovable pot is. A pot at work counts as
// its dish instead of its materials, and a paper form never counts itself. So the two 202 come
// from the webbed pot, and the two 701 from the form and the 502.
TEST_F(IngredientsTest, CountWhatCanBeUsedAndWhatIsInInstruments) {
    ExpectError("Cannot find Recipe");
    PutReady(101, 0, 0);
    PutReady(101, 0, 1)->SetImmovable(true);
    PutReady(102, 0, 2)->levelRestrict = 50;
    const Ref<PropLogic> webbed = PutReady(501, 1, 0);
    webbed->SetImmovable(true);
    webbed->containingMaterialList = {202, 202};
    const Ref<PropLogic> form = PutCooking(801, 1, 1, 10);
    PutCooking(502, 1, 2, 10);
    EXPECT_EQ(Held(), "101:1 102:1 202:2 502:1 701:2");
    // This count takes every prop on a square, free or not, and leaves out contents and dishes to
    // come.
    EXPECT_EQ(Sorted(Analysis().GetAllPropNumOnBoard()), "101:2 102:1 501:1 502:1 801:1");

    Store("ID|801_CML|101;101_SCTS|5");  // used up by the toast in it
    Store("ID|501_CML|102;202_SCTS|5");
    // Its start is 0, so it is not cooking and its two 201 count as they are.
    Store("ID|502_CML|201;201_SCTS|0");
    EXPECT_EQ(Held(), "101:1 102:1 201:2 202:2 501:1 502:2 701:3 702:1");
}

TEST_F(IngredientsTest, RememberHowOftenASourceCanStillBeUsed) {
    const int uses[] = {4, 2, 3};
    for (int i = 0; i < 3; ++i) PutReady(Tin, 0, i)->curManualCapacity = uses[i];
    Store("ID|200056_CMC|1");
    // Two tins lie in this pot: the first has 2 uses left, and the second has no entry and so
    // counts as full, with 4.
    Store("ID|501_CML|200056;200056_CMLE|2;");
    const auto held = Analysis().PreparePropDic();
    // The tins on the board come first, fewest uses in front, then the stored one and the two in
    // the pot.
    EXPECT_EQ(*held.usesLeft.Find(Tin), (std::vector{2, 3, 4, 1, 2, 4}));
    EXPECT_EQ(*held.counts.Find(Tin), 6);
}

// Saves come from other devices too: one bad slot must not keep the player out.
TEST_F(IngredientsTest, PassOverDamagedSlots) {
    ExpectError("Saved data CML");
    ExpectError("Saved data ID");
    ExpectError("Saved data SCTS");
    std::vector<PropSavedData> slots;
    // An unreadable id and an id without a row drop the whole slot. In the pot only the x is
    // dropped: 102 and 202 stay, and with an unreadable start they count as materials, not as a
    // pie. The good slot at the end is still read.
    for (const char* text : {"ID|x1", "ID|99999", "ID|501_CML|102;x;202_CMLE|a_SCTS|b", "ID|101"})
        slots.emplace_back(text);
    MergeModel::Instance().SaveStorageSaveData(slots, 0);
    EXPECT_EQ(Held(), "101:1 102:1 202:1 501:1");
}

TEST_F(IngredientsTest, OneWaterIsEnough) {
    EXPECT_FALSE(Analysis().SkipWater(100020));
    Store("ID|100020");
    EXPECT_TRUE(Analysis().SkipWater(100020));
    EXPECT_FALSE(Analysis().SkipWater(101));
}

TEST_F(IngredientsTest, KeyPropsAreThoseThatOrdersStillLack) {
    const auto isLacking = [this](int propId) {
        Frame();  // the answer is kept for a frame
        return Analysis().IsSufficientKeyProp(propId);
    };
    // Orders add up within a test, so this one is still open when 603 is ordered below.
    Order({{102, 2}});
    EXPECT_TRUE(isLacking(102));
    EXPECT_FALSE(isLacking(101));
    PutReady(102, 0, 0);
    PutReady(101, 0, 1);
    EXPECT_TRUE(isLacking(102));
    PutReady(101, 0, 2);
    EXPECT_FALSE(isLacking(102)) << "two loaves merge into it";

    Order({{603, 1}});
    // Here the lower levels are lacking as well, unlike 101 under the order for 102.
    for (int propId : {601, 602, 603}) EXPECT_TRUE(isLacking(propId)) << propId;
    // Four 601 would merge into a 603, but uses left in a tin are not yet biscuits and do not fill
    // the order.
    PutReady(Tin, 1, 0)->curManualCapacity = 4;
    EXPECT_TRUE(isLacking(603));
}

TEST_F(IngredientsTest, UsefulPropsLeadToAnOrderedOne) {
    Order({{102, 1}, {602, 1}});
    // Only the ordered level and those below it lead there, so 103 is out. 601 is not picked
    // either, although 602 is ordered.
    EXPECT_EQ(Sorted(Analysis().PickTaskUsefulPropID({101, 102, 103, 201, 601})), "101 102");
    Customers::Instance().orders.clear();
    Order({{701, 1}});
    EXPECT_EQ(Sorted(Analysis().PickTaskUsefulPropID({101, 103, 201, 202})), "101 201 202");
    // The dish and its direct materials, without the lower levels that merge into them.
    EXPECT_EQ(Sorted(Analysis().GetAllPropsAssociateWithTask()), "102 202 701");
}

TEST_F(IngredientsTest, TheOrdersGraphExistsOnTheMainBoardAlone) {
    Order({{102, 1}, {602, 1}});
    PutReady(101, 0, 0);
    PutReady(Tin, 0, 1)->curManualCapacity = 1;  // three of its biscuits are gone
    const auto graph = Analysis().GetCurrentPropGraph();
    // The ordered 602 takes two 601, and the tin has already given three of its four.
    EXPECT_EQ(graph->GetNodes().Find(601)->demand, 2 + 3);
    EXPECT_EQ(Sorted(Analysis().GetUsableProps({101, 102, 103})), "101 102");

    // Away from the main board each question gets its empty answer: no graph, no props, no
    // targets, and -1 for the reward.
    Board().RecentType = MergeComponentType::SmallBoard_2;
    EXPECT_FALSE(Analysis().GetCurrentPropGraph());
    EXPECT_TRUE(Analysis().GetUsableProps({101, 102, 103}).empty());
    EXPECT_FALSE(Analysis().PrepareRecycleTaskV2QuestTargets(1, 0, 10));
    EXPECT_EQ(Analysis().PrepareRecycleTaskV2RewardItemID(5), -1);
}

TEST_F(IngredientsTest, ARouteIsNeededAsFarAsDishesAreMissing) {
    const auto needsMore = [](int propId) {
        return Analysis().CheckSpecialType3PropTriggerRestorationPotionGuide(propId);
    };
    EXPECT_FALSE(needsMore(101));
    Order({{702, 3}});
    for (int i = 0; i < 3; ++i) PutReady(101, 0, i);
    // Three toasts take six loaves, and there are three.
    EXPECT_TRUE(needsMore(101));
    Store("ID|702");
    Store("ID|702");
    EXPECT_FALSE(needsMore(101)) << "two loaves make the last toast";
}

// ---- Bubbles

struct BubbleCase {
    const char* name;
    int ordered;
    // The limits expected from the discount call, written as Sorted does it; `forced` is the same
    // for the other call.
    const char* discount;
    const char* forced;
};
void PrintTo(const BubbleCase& each, std::ostream* out) {
    *out << each.name;
}
struct OrderBubbles : IngredientsTest, testing::WithParamInterface<BubbleCase> {
    OrderBubbles() {
        for (MergePropData& row : props.mergePropData) {
            row.mustDropBubble = 1;
            // The price of 103 keeps it from being offered at a discount, which the case TooDear
            // relies on.
            row.buy = row.ID == 103 ? 10000 : 50;
            if (row.Series == 1) row.Source = "303";
            if (row.ID == 104) row.bubblePossibilityString = "0.95;0.1";
            if (row.ID == 103) row.bubblePossibilityString = "0.9;0.95";
            if (row.ID == 303) row.bubblePossibilityString = "1";
        }
        OpenKitchen();
    }
};
TEST_P(OrderBubbles, ComeForWhatLeadsToAnOrder) {
    AllowErrors("ERROR AT AddPropToDiscountBubbleDic  ID");
    Order({{GetParam().ordered, 3}});
    // An entry left from before: each call must replace the whole map, so 999 may not show up in
    // any result.
    SlotMap<int, int> limits{{999, 1}};
    Analysis().ResetPropLimitToProduceDiscountBubble(limits);
    EXPECT_EQ(Sorted(limits), GetParam().discount);
    Analysis().ResetPropLimitToForceProduceBubble(limits);
    EXPECT_EQ(Sorted(limits), GetParam().forced);
    GameManager::PlayerData->SetPropHasGenerated(GetParam().ordered);
    Analysis().ResetPropLimitToProduceDiscountBubble(limits);
    EXPECT_EQ(Sorted(limits), "") << "the player has had it";
}
// An order for 103 offers the 102 below it. For 104 the lower one is too dear, so 104 itself is
// forced, as often as it is ordered. For 102 it is the source, 303, and for 101 the 302 below that
// source. 201 comes from 301, which has no lower one. A dish passes the question on to its
// materials.
INSTANTIATE_TEST_SUITE_P(All, OrderBubbles,
                         testing::Values(BubbleCase{"TheLowerOne", 103, "102:1", ""},
                                         BubbleCase{"TooDear", 104, "", "104:3"},
                                         BubbleCase{"TheSourceOfTheSecond", 102, "303:1", ""},
                                         BubbleCase{"TheLowerSourceOfTheFirst", 101, "302:1",
                                                    "303:3"},
                                         BubbleCase{"NoLowerSource", 201, "", ""},
                                         BubbleCase{"MaterialsOfADish", 702, "302:2", "303:2"}),
                         [](auto& each) { return each.param.name; });

// ---- Frozen props

struct Chains : FrozenProps, Singleton<Chains> {
    // Leaves out 101 and 102 at the low end and the dishes from 701 on.
    bool IsFrozenPropTarget(int propId) const override { return propId > 102 && propId < 700; }
};
struct FrozenTargets : IngredientsTest {
    FrozenTargets() { FrozenProps::Install<Chains>(); }
};

TEST_F(FrozenTargets, AreWhatOrdersLackAndThePlayerIsFarFrom) {
    Order({{103, 1}, {105, 1}, {603, 1}});
    EXPECT_EQ(Sorted(Analysis().GetAllFrozenPropTargets({})), "103 105 603");
    EXPECT_EQ(Sorted(Analysis().GetAllFrozenPropTargets({{105, 1}, {603, 1}})), "103");
    // A 105 is worth sixteen 101, so four of them are 4/16 = 0.25 of the way. They already make a
    // whole 103, which is therefore no target. With five, 5/16 is too near for 105 as well.
    EXPECT_EQ(Sorted(Analysis().GetBestTargets(101, {{101, 4}})), "105:0.25");
    EXPECT_EQ(Sorted(Analysis().GetBestTargets(101, {{101, 5}})), "");
    EXPECT_EQ(Sorted(Analysis().GetBestTargets(201, {})), "");
}

TEST_F(FrozenTargets, HeldPropsCountByWhatTheyMergeInto) {
    // A 103 takes four 101: two are there, and the 102 stands for two more, so 4/4. The higher 104
    // add nothing to that.
    EXPECT_FLOAT_EQ(Analysis().GetPropPotential(103, {{101, 2}, {102, 1}, {104, 9}}), 1);
    // The 102 is there and the 202 is half there, yet the result is 0.5 and not the mean of 0.75.
    EXPECT_FLOAT_EQ(Analysis().GetPropPotential(701, {{102, 1}, {201, 1}}), 0.5f);
    EXPECT_FLOAT_EQ(Analysis().GetPropPotential(301, {{301, 1}}), 0);
}

TEST_F(FrozenTargets, ComeLaterForThoseWithMuchEnergy) {
    ExpectError("Unexpected series");
    const int energy = GameManager::PlayerData->GetEnergy();
    EXPECT_EQ(Analysis().GetFrozenPropEnergyThreshold(), 250 + energy / 2);
    props.mergePropData.push_back(Prop(100514, 9, 5));
    OpenKitchen();
    PutReady(100514, 0, 0);
    // The 100514 on the board counts as 100 more energy.
    EXPECT_EQ(Analysis().GetFrozenPropEnergyThreshold(), 250 + (energy + 100) / 2);
    GameManager::PlayerData->AddEnergy(1000, PlayerDataComponent::EnergySource::Other);
    // The sum would be 800 or more by now, so this is the upper limit.
    EXPECT_EQ(Analysis().GetFrozenPropEnergyThreshold(), 500);
}

// ---- The recycle task

struct RecycleTask : IngredientsTest {
    RecycleTask() {
        rows = 4;
        for (MergePropData& row : props.mergePropData)
            row.RecycleValue = static_cast<float>(row.ID % 100);
        OpenKitchen();
        DTMergePropMergeData routes;
        for (int series : {1, 2}) {
            PropMergeData route;
            route.ID = series, route.SeriesType = series;
            routes.propMergeData.push_back(route);
        }
        GiveTable(routes);
    }
    static std::vector<int> Pick(int count, int low, int high, const std::vector<int>& last = {}) {
        // No targets at all and an empty list look the same to the tests.
        const auto targets = Analysis().PrepareRecycleTaskV2QuestTargets(count, low, high, last);
        return targets ? targets->propIDs : std::vector<int>();
    }
};

TEST_F(RecycleTask, AsksForWhatNoOrderNeeds) {
    int place = 0;
    for (int propId : {101, 102, 103, 104, 105, 501, 701}) {
        PutReady(propId, place / 3, place % 3);
        ++place;
    }
    Order({{105, 1}});
    // 105 is needed, and the lower ones would be without it; pots and dishes are no such thing.
    EXPECT_EQ(Pick(1, 4, 4), (std::vector{104}));
    // The values are added up: 1 + 2 = 3 lies within 2 to 3.
    EXPECT_EQ(Pick(2, 2, 3), (std::vector{101, 102}));
    // The dearest pair, 3 + 4 = 7, comes nearest to 900.
    EXPECT_EQ(Pick(2, 900, 901), (std::vector{103, 104})) << "the nearest, when nothing fits";
    EXPECT_NE(Pick(2, 2, 3, {101, 102}), (std::vector{101, 102})) << "not the same task again";
    EXPECT_TRUE(Pick(3, 2, 9, {101, 102, 103, 104}).empty()) << "two of three must be new";
    // Only 101 to 104 can be asked for, so six cannot be found.
    EXPECT_TRUE(Pick(6, 2, 9).empty());
}

TEST_F(RecycleTask, GivesWhatOrdersLack) {
    EXPECT_EQ(Analysis().PrepareRecycleTaskV2RewardItemID(3), -1);
    Order({{104, 1}});
    // 102 is worth 2, the nearest to 2.2. For 99 it is the dearest that leads to the order, the
    // 104 itself.
    EXPECT_EQ(Analysis().PrepareRecycleTaskV2RewardItemID(2.2f), 102);
    EXPECT_EQ(Analysis().PrepareRecycleTaskV2RewardItemID(99), 104);
}
}  // namespace
