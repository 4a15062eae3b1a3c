// Demand that flows down to what props are made from, and supply that covers it.
#include "merge/inventory/PropGraph.h"

#include "tests/harness/ExpectedErrors.h"
#include "tests/merge/inventory/KitchenTest.h"

namespace {
// Text() lets a test compare the whole graph at once, nodes that should not have appeared
// included.
struct Graphs : KitchenTest {
    PropGraph graph;
    // Wanted and held: "101:4/0 102:2/1".
    std::string Text() const {
        // An ordered map puts the nodes in order of their ids, so the text does not depend on the
        // order in which GetNodes yields them.
        std::map<int, std::string> nodes;
        for (auto& [id, node] : graph.GetNodes())
            nodes[id] = Format("{0}:{1}/{2}", id, node.demand, node.supply);
        std::string text;
        for (auto& [id, node] : nodes) text += (text.empty() ? "" : " ") + node;
        return text;
    }
};

TEST_F(Graphs, AHigherPropIsWorthTwoLowerOnes) {
    // One 103 takes two 102, and each of those two 101: 1, 2, 4.
    graph.AddDemand(103, 1);
    EXPECT_EQ(Text(), "101:4/0 102:2/0 103:1/0");
    graph.AddSupply(102, 1);
    // 201 was not demanded, so its supply adds no node.
    graph.AddSupply(201, 5);
    EXPECT_EQ(Text(), "101:4/2 102:2/1 103:1/0");
    // Only the one 103 in demand counts further down: 102 rises by 2 to 3. It lacked one, so 101
    // gains 2 and reaches 4.
    graph.AddSupply(103, 2);
    EXPECT_EQ(Text(), "101:4/4 102:2/3 103:1/2");
    EXPECT_TRUE(graph.IsPropFulfilled(101).value());
    // The result is an optional, and here it is empty, which differs from a contained false.
    EXPECT_FALSE(graph.IsPropFulfilled(201));
}

TEST_F(Graphs, APropIsShortWhenWhatMakesItIsShort) {
    graph.AddDemand(102, 2);
    graph.AddSupply(101, 3);
    EXPECT_TRUE(graph.IsInShortage(102));
    graph.AddSupply(101, 1);
    EXPECT_TRUE(graph.IsInShortage(102)) << "the answer stands once it was given";

    // A fresh graph is needed, because the first one keeps its answer for 102. Here four 101 cover
    // two 102 before the question is asked.
    PropGraph enough;
    enough.AddDemand(102, 2);
    enough.AddSupply(101, 4);
    EXPECT_FALSE(enough.IsInShortage(102));
    EXPECT_FALSE(enough.IsInShortage(105));
}

TEST_F(Graphs, OneSourceYieldsSeveralProps) {
    graph.AddDemand(601, 3);
    EXPECT_EQ(Text(), "601:3/0 200056:1/0");
    EXPECT_TRUE(graph.IsPropNeedToConvert(Tin).value());
    // Three 601 need one source and five need two, so demand is rounded up from the total, not per
    // call.
    graph.AddDemand(601, 2);
    EXPECT_EQ(Text(), "601:5/0 200056:2/0");
    graph.AddSupply(601, 1);
    EXPECT_EQ(Text(), "601:5/1 200056:2/1");
    graph.AddSupply(601, 4);
    EXPECT_FALSE(graph.IsPropNeedToConvert(Tin).value());
    EXPECT_FALSE(graph.IsPropNeedToConvert(101));
}

TEST_F(Graphs, DishesTakeTheirMaterialsAndWhatIsUsedUp) {
    graph.AddDemand(702, 2);
    EXPECT_EQ(Text(), "101:4/0 702:2/0 801:2/0");
}

TEST_F(Graphs, TablesThatLeadInACircleComeToAnEnd) {
    ExpectError("Recipe Not Found");
    ExpectError("The recipe of");
    // 701 is made from 702 and 702 from 701.
    recipes.mergeLevelGoodsCooking = {Recipe(701, 5, "702|1;101|1"), Recipe(702, 5, "701|1")};
    OpenKitchen();
    graph.AddDemand(701, 1);
    EXPECT_EQ(Text(), "701:1/0") << "the table leaves such recipes out";
    graph.AddSupply(101, 1);
    EXPECT_TRUE(graph.IsInShortage(701));

    Order({{701, 1}});
    EXPECT_FALSE(Analysis().PickTaskUsefulPropID({101}).contains(101));
    EXPECT_EQ(Sorted(Analysis().GetAllPropsAssociateWithTask()), "701");
    EXPECT_FALSE(Analysis().IsSufficientKeyProp(101));
    EXPECT_EQ(Analysis().GetPropPotential(701, {}), 0);
}
}  // namespace
