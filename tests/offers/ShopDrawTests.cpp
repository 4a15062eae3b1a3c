// The shop's daily draw, in a small kitchen: 101 to 105 are one route, 201 and 202 another, 601 a
// third, and the pie 701 is made of 102 and 202.
#include <set>

#include "merge/board/model/MergeModel.h"
#include "tables/items/DTShopRandomGoods.h"
#include "tests/merge/inventory/KitchenTest.h"

namespace {
// The expected sets are compared for equality, so a prop that fails to turn up breaks a case just
// as a wrong one does. The number of draws must stay high enough for each possible prop to come at
// least once.
constexpr int Draws = 200;
using Props = std::set<int>;

// One order, the props at hand and an optional change to the row of 104, with the sets expected
// from many draws. Designated initialisers must follow the order of the members here. The change
// is a plain function pointer, so its lambdas cannot capture.
struct DrawCase {
    const char* name;
    int ordered;
    std::vector<int> owned{};
    void (*changeRowOf104)(ShopRandomGoodsData&) = nullptr;
    Props first;                              // all that ever comes in the first place
    Props anywhere{101, 102, 104, 202, 601};  // and in any of the six
};

// Expected props follow from the routes and from what is sold. The pie 701 needs 102 and 202: the
// first gives 101 and 102 as leaders, the second only 202, since 201 has no row.
const DrawCase Cases[] = {
    {.name = "AnOrderedPropAndThoseBelowItLead", .ordered = 104, .first = {101, 102, 104}},
    // Once every route has had a place, the last one fills the rest: the first does not come again.
    {.name = "NothingAboveTheOrderedPropLeads",
     .ordered = 103,
     .first = {101, 102},
     .anywhere = {101, 102, 202, 601}},
    {.name = "ADishLeadsToItsMaterials",
     .ordered = 701,
     .first = {101, 102, 202},
     .anywhere = {101, 102, 202, 601}},
    {.name = "AMaterialAtHandDoesNotLead", .ordered = 701, .owned = {102}, .first = {202}},
    {.name = "WithAllAtHandAnythingLeads",
     .ordered = 103,
     .owned = {103},
     .first = {101, 102, 104, 202, 601}},
    {.name = "ARowThatIsSwitchedOffNeverComes",
     .ordered = 104,
     .changeRowOf104 = [](ShopRandomGoodsData& row) { row.discard = 1; },
     .first = {101, 102},
     .anywhere = {101, 102, 202, 601}},
    {.name = "OnlyPropsAreSold",
     .ordered = 104,
     .changeRowOf104 = [](ShopRandomGoodsData& row) { row.itemType = 1; },
     .first = {101, 102},
     .anywhere = {101, 102, 202, 601}},
    {.name = "ARowWithoutWeightNeverComes",
     .ordered = 104,
     .changeRowOf104 = [](ShopRandomGoodsData& row) { row.weight = 0; },
     .first = {101, 102},
     .anywhere = {101, 102, 202, 601}},
    {.name = "ALockedPropWaitsUntilThePlayerHasHadIt",
     .ordered = 104,
     .changeRowOf104 = [](ShopRandomGoodsData& row) { row.needUnlock = 1; },
     .first = {101, 102},
     .anywhere = {101, 102, 202, 601}},
    {.name = "ALockedPropThatThePlayerHasHadComes",
     .ordered = 104,
     .changeRowOf104 =
         [](ShopRandomGoodsData& row) {
             row.needUnlock = 1;
             // The row is locked here as in the case before; this mark alone lets 104 lead again.
             MergeModel::Instance().SetPropHasGenerated(row.id);
         },
     .first = {101, 102, 104}},
};

struct ShopDraw : KitchenTest, testing::WithParamInterface<DrawCase> {};

TEST_P(ShopDraw, FillsSixPlaces) {
    const DrawCase& one = GetParam();
    DTShopRandomGoods goods;
    // 103, 201 and 701 get no row: they can be ordered or needed, but a draw cannot return them.
    for (const int id : {101, 102, 104, 202, 601}) {
        ShopRandomGoodsData& row = goods.ShopRandomGoods.emplace_back();
        // Assigns the whole row, so a case's change has to come after it. Item type 2 is what the
        // draw sells, and equal weights favour no prop.
        row = {.id = id, .goodsID = id, .itemType = 2, .weight = 5};
        if (id == 104 && one.changeRowOf104) one.changeRowOf104(row);
    }
    GiveTable(goods);
    Order({{one.ordered, 1}});
    for (const int id : one.owned) Store(Format("ID|{0}", id).c_str());
    MergeModel::Instance().SetFinishedMergeTaskIds("10804");  // opens the shop

    Props first, anywhere;
    for (int draw = 0; draw < Draws; ++draw) {
        const auto ids = Board().GetRandomDailyPropArea2IDsByMergeTask();
        first.insert(ids[0]);
        anywhere.insert(ids.begin(), ids.end());
        // Dividing by 100 gives the route: 102 becomes 1, 202 becomes 2 and 601 becomes 6. Three
        // different values in the first three places mean that each route had its turn.
        const Props routes{ids[0] / 100, ids[1] / 100, ids[2] / 100};
        ASSERT_EQ(routes.size(), 3u) << "a route came again before the others";
    }
    EXPECT_EQ(first, one.first);
    EXPECT_EQ(anywhere, one.anywhere);
}
// Names each case by its text instead of an index; googletest wants these names unique and made of
// letters, digits and underscores.
INSTANTIATE_TEST_SUITE_P(Of, ShopDraw, testing::ValuesIn(Cases),
                         [](auto& info) { return info.param.name; });
}  // namespace
