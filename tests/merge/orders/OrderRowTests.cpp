// Orders as rows: what they ask for and bring, and which comes after which.
#include "engine/base/Lists.h"
#include "merge/fronts/MergeMastersFront.h"
#include "merge/orders/DTMergeLevelRecipe.h"
#include "merge/orders/DTMergeTaskData.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/merge/BoardTest.h"

namespace {
using Ids = std::vector<int>;

// Derives totalTaskCount from the list so that the two cannot disagree, and leaves
// explicitPreposes empty for the caller to fill.
DTMergeTaskGraph LineOf(Ids orders) {
    DTMergeTaskGraph line;
    line.orderedTaskIds = std::move(orders);
    line.totalTaskCount = static_cast<int>(line.orderedTaskIds.size());
    return line;
}
// Group(111) gives 11101 to 11107: the group number stands before the last two digits, which count
// from 1.
Ids Group(int group, int size = 7) {
    Ids orders;
    for (int i = 1; i <= size; ++i) orders.push_back(group * 100 + i);
    return orders;
}
Ids operator+(Ids a, const Ids& b) {
    AddAll(a, b);
    return a;
}

struct OrderRows : BoardTest {
    OrderRows() {
        DTMergeLevelRecipe recipes;
        // Recipe 1 leaves out the item type and recipe 2 spells it out; both are read as type 2.
        // Recipe 2 pays nothing, and recipe 3 pays item 1003, which is refused as a recipe's
        // reward.
        recipes.mergeLevelRecipeData = {
            {1, "101|1", "1|1002|10"}, {2, "2|102|2", ""}, {3, "103|1", "1|1003|5"}};
        GiveTable(recipes);
    }
    static MergeTaskData Order(int id, const std::string& recipes, const std::string& reward) {
        MergeTaskData order;
        order.ID = id;
        order.ExpNum = 15;
        order.RecipeIDString = recipes;
        order.RewardString = reward;
        return order;
    }
    static std::string Text(const std::vector<MergeItemData>& items) {
        std::string text;
        for (auto& item : items) text += (text.empty() ? "" : " ") + item.ToString();
        return text;
    }
};

// Offers one side order, 5, which is looked up below under the id 1005.
struct SomeSideOrders : MergeMastersFront, Singleton<SomeSideOrders> {
    std::vector<SideOrder> MergeMastersOrders() const override {
        return {{.id = 5, .recipeIDString = "1|1", .points = 30}};
    }
};
}  // namespace

TEST(OrderLine, AGroupOfSevenNeedsTheWholeGroupBeforeIt) {
    const DTMergeTaskGraph line = LineOf(Group(111) + Group(112));
    EXPECT_EQ(line.GetPreposeIds(11203), Group(111));
    EXPECT_EQ(line.GetSuccessorTaskIds(11105), Group(112));
    EXPECT_EQ(line.GetListIndex(11201), 7);
    // Fourteen orders fill the indexes 0 to 13, so 14 is past the end and gives 0, the mark for no
    // order.
    EXPECT_EQ(line.GetTaskIdByListIndex(14), 0);
    EXPECT_EQ(line.GetChunkIndexForTaskId(5), -1);
}

TEST(OrderLine, OtherOrdersNameWhatTheyNeed) {
    DTMergeTaskGraph line = LineOf(Group(110, 2) + Group(111) + Group(112, 6));
    // Groups 110 and 112 have two and six orders, so the rule of seven does not reach 11101 or
    // 11203 and their listed needs count, in the sequence in which they are listed.
    line.explicitPreposes = {{11002, {11001}}, {11101, {11002, 11001}}, {11203, {11107}}};
    EXPECT_EQ(line.GetPreposeIds(11101), (Ids{11002, 11001}));
    EXPECT_EQ(line.GetPreposeIds(11102), Ids()) << "the group before is not full";
    EXPECT_EQ(line.GetPreposeIds(11203), Ids{11107}) << "its own group is not full";
    // Found by looking the other way: 11002 and 11101 both name 11001 among their needs.
    EXPECT_EQ(line.GetSuccessorTaskIds(11001), (Ids{11002, 11101}));
}

TEST_F(OrderRows, BringExperienceCoinsAndWhatTheyList) {
    ExpectError("MergeTaskData");
    ExpectError("Recipe Not Found inputID");
    ExpectError("Unexpected Recipe RewardItem.ItemType");
    // Recipe 1 twice gives two of 101 and 2 x 10 = 20 coins; recipe 2 three times gives 3 x 2 = 6
    // of 102. Recipe 9 does not exist and "7" has no count, so both are reported and passed over.
    // The five of 1003 come from the order's own reward text, not from recipe 3.
    const MergeTaskData order = Order(10301, "1|2;2|3;9|1;3|1;7", "1|1003|5");
    EXPECT_EQ(Text(order.RecipeItemDataList()), "2|101|2 2|102|6 2|103|1");
    EXPECT_EQ(Text(order.RewardItemDataList()), "1|1001|15 1|1002|20 1|1003|5");
    // Without recipes the coins stay in the list with a count of 0.
    EXPECT_EQ(Text(Order(10302, "", "").RewardItemDataList()), "1|1001|15 1|1002|0");
}

TEST_F(OrderRows, MadeUpOrdersKeepTheListsThatTheyWereGiven) {
    MergeTaskData order = Order(10301, "1|2", "");
    // The empty reward list must stay empty: neither the 15 experience nor the coins of recipe 1
    // may be added. An empty list that was given thus differs from one that is still to be built.
    order.SetRecipeAndRewardItemDataListForFakeTask({{2, 104, 1}}, {});
    EXPECT_EQ(Text(order.RewardItemDataList()), "");
    EXPECT_EQ(Text(order.RecipeItemDataList()), "2|104|1");
}

TEST_F(OrderRows, AreFoundWhereverTheyComeFrom) {
    struct Rows : MainLineOrders {
        MergeTaskData row = Order(10301, "1|1", "");
        const MergeTaskData* GetDataRow(int id) override { return id == row.ID ? &row : nullptr; }
        void ClearLoadedRecipeAndRewardCache() override {}
    } rows;
    const DTMergeTaskGraph line = LineOf({10301});
    DTMergeTaskData orders;
    EXPECT_EQ(orders.GetDataRow(10301), nullptr);
    orders.BindGraph(line, rows);
    // Compares addresses: the caller gets the very row of the main line, not a copy.
    EXPECT_EQ(orders.GetDataRow(10301), &rows.row);
    EXPECT_EQ(orders.GetDataRow(DTMergeTaskData::MURMEL_ORDER_TASK_ID), nullptr);

    MergeMastersFront::Install<SomeSideOrders>();
    const MergeTaskData* master = orders.GetDataRow(1005);
    ASSERT_NE(master, nullptr);
    EXPECT_EQ(Text(master->RewardItemDataList()), "1|4001|30") << "points, and nothing else";
    EXPECT_EQ(Text(master->RecipeItemDataList()), "2|101|1");
    EXPECT_EQ(orders.GetDataRow(1006), nullptr);
}
