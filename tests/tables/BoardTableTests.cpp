// Tables of the board: what generators give, what dishes need, what can be sold.
#include <gtest/gtest.h>

#include "engine/scene/Scene.h"
#include "framework/core/Singleton.h"
#include "tables/cooking/DTMergeLevelGoodsCooking.h"
#include "tables/cooking/DTMergeLevelInstrumentMaking.h"
#include "tables/fronts/KnownProps.h"
#include "tables/fronts/TableChoices.h"
#include "tables/generators/DTDynamicBoxGoods.h"
#include "tables/generators/DTMergePropGenerateData.h"
#include "tables/items/DTShopNormalBar.h"
#include "tables/items/DTShopRandomGoods.h"
#include "tables/items/MergeItemData.h"
#include "tables/props/DTLevelItemEffect.h"
#include "tables/props/DTMergePropData.h"
#include "tables/props/DTMergePropMergeData.h"
#include "tables/reading/Cells.h"
#include "tables/storage/DTMergeStorageSpecialPage.h"
#include "tests/harness/GiveTable.h"

namespace {
// One object stands behind both fronts, so a test steers what the tables ask by setting three
// fields. With the defaults the player gets full rewards, knows no prop and has no retired series.
struct Player : TableChoices, KnownProps, Singleton<Player> {
    bool hasLess = false;
    std::set<int> known, retired;
    bool UseReducedRewards() const override { return hasLess; }
    bool CheckPropHasGenerated(int prop) const override { return known.contains(prop); }
    bool IsSeriesRetired(int series) const override { return retired.contains(series); }
};

// Gives every test the same small board: series 1 and 2 with levels 1 to 3, where the ID is series
// times ten plus level (11 to 13, 21 to 23), and the collectable 50. Tests refer to these IDs
// directly, so changing them here changes what the recipes, boxes and offers below mean.
struct BoardTables : testing::Test {
    BoardTables() {
        Scene::Start();
        TableChoices::Install<Player>();
        KnownProps::Install<Player>();
        // The member is a reference to the singleton, so this assignment clears the shared object
        // itself and not a copy. The object outlives a single test, and a leftover known prop
        // would change what the next one is offered.
        player = {};
        DTMergePropData props;
        for (int series : {1, 2})
            for (int level = 1; level <= 3; ++level) {
                MergePropData row;
                row.ID = series * 10 + level;
                row.Series = series;
                row.Level = level;
                row.propType = PropType::DefaultProp_1;
                props.mergePropData.push_back(row);
            }
        // The last row at this point is 23. It has to be marked before the coin is appended, or
        // back() would be the coin.
        props.mergePropData.back().skip = 1;
        MergePropData coin;
        coin.ID = 50;
        coin.propType = PropType::CollectaleProp_9;
        props.mergePropData.push_back(coin);
        GiveTable(std::move(props));
        // The merge table is given without rows; the tests here need only the props themselves.
        GiveTable(DTMergePropMergeData());
    }
    ~BoardTables() override {
        player = {};
        Scene::Stop();
    }
    // Bound before the constructor body runs, which already assigns through it.
    Player& player = Player::Instance();
};
}  // namespace

// The same row is asked before and after the switch, so its answers must follow the player's
// current setting and not stay with the first one. A cell "101|3;102|1;" is spelled out as 101
// three times and 102 once, and its closing semicolon adds no entry.
TEST_F(BoardTables, GeneratorsHoldLessForPlayersWithSmallerRewards) {
    MergePropGenerateData row;
    row.GeneratePropString = "101|3;102|1;";
    row.maxCapacity = 20;
    row.maxCapacity_IAP = 16;
    EXPECT_EQ(row.MaxCapacity(), 20);
    EXPECT_EQ(row.GeneratePropSequenceList(), (std::vector{101, 101, 101, 102}));

    player.hasLess = true;
    EXPECT_EQ(row.MaxCapacity(), 16);
    EXPECT_EQ(row.GenerateProps().ids, (std::vector{101, 102})) << "an empty cell changes nothing";
    // Once the cell for smaller rewards is filled it replaces the regular one entirely: 103 twice,
    // and nothing of 101 or 102.
    row.GeneratePropString_IAP = "103|2";
    EXPECT_EQ(row.GeneratePropSequenceList(), (std::vector{103, 103}));
}

// Drop types 1 and 2 offer the same three props, so the difference between their answers comes
// from the drop type alone.
TEST_F(BoardTables, DynamicBoxesGiveWhatThePlayerKnows) {
    DTDynamicBoxGoods table;
    const auto add = [&](int prop, int dropType, int type = 2) {
        table.dynamicBoxGoods.push_back({.type = type, .goodsID = prop, .dropType = dropType});
    };
    for (int dropType : {1, 2})
        for (int prop : {11, 12, 21}) add(prop, dropType);
    add(50, 3);
    // Same prop and drop type as the row before, but type 1. Only one 50 is expected below, so
    // this row must not be offered.
    add(50, 3, 1);
    const auto offered = [&](int dropType) {
        std::vector<int> props;
        for (auto* row : table.GetRowFromDropType(dropType)) props.push_back(row->goodsID);
        return props;
    };
    EXPECT_EQ(offered(1), std::vector<int>());
    EXPECT_EQ(offered(3), std::vector{50}) << "what is collected needs no introduction";
    player.known = {11};
    // Drop type 1 wants the prop itself to be known, which leaves out 12 and 21. Drop type 2 is
    // content with a known prop of the same series: 11 lets 12 in, while nothing of series 2 is
    // known and 21 stays out.
    EXPECT_EQ(offered(1), std::vector{11});
    EXPECT_EQ(offered(2), (std::vector{11, 12})) << "its whole route is known";
    // 11 is still known here, so a retired series outweighs knowledge of the prop.
    player.retired = {1};
    EXPECT_EQ(offered(1), std::vector<int>()) << "its parts are of no use any more";
}

// Products and times are two lists matched by position: on instrument 7, product 61 takes 60 and
// 62 takes 45. The row for 9 names two products but one time, and is then not used even for 61,
// which does have a time at its position.
TEST_F(BoardTables, AnInstrumentMakesWhatItsLevelAllows) {
    DTMergeLevelInstrumentMaking times;
    times.mergeLevelInstrumentMaking = {{7, 1, "61|62", "60|45"},
                                        {8, 1, "62", "90"},
                                        {9, 1, "61|62", "30"},  // damaged
                                        {7, 1, "61", "5"}};
    int seconds = -1;
    EXPECT_TRUE(times.TryGetMakingTime(61, 7, seconds));
    EXPECT_EQ(seconds, 60) << "the first row counts";
    EXPECT_FALSE(times.TryGetMakingTime(61, 8, seconds));
    // A failed search overwrites the result with 0; the 60 of the call before does not survive.
    EXPECT_EQ(seconds, 0);
    // The third argument is the answer when the table has none. 62 on instrument 8 has its own 90,
    // while 61 on the damaged instrument 9 falls back to 60.
    EXPECT_EQ(times.GetNeedCookingTime(62, 8, 60), 90);
    EXPECT_EQ(times.GetNeedCookingTime(61, 9, 60), 60);
    EXPECT_EQ(times.GetRecipeToTimeDicByInstrument(63), nullptr);

    DTMergeLevelGoodsCooking recipes;
    recipes.mergeLevelGoodsCooking = {{11, 1, "21|1;22|1"}, {23, 1, "12|1"}, {12, 2, "21|1"}};
    // Only the IDs of the materials are listed; the amounts after the bar are dropped.
    EXPECT_EQ(recipes.GetDataRowFromProductID(11)->MaterialIDList(), (std::vector{21, 22}));
    // 11 and 23 both name instrument 1, but the fixture marked 23 with skip. 12 belongs to
    // instrument 2.
    const auto made = recipes.GetDataRowFromInstrumentType(1);
    ASSERT_EQ(made.size(), 1u) << "the second dish is switched off";
    EXPECT_EQ(made[0]->goodsID, 11);
}

// A recipe counts as circular through its materials and also through the lower levels a material
// is merged from. 50 is the shortest loop, as it names itself, and 12 runs into it by needing 50.
TEST_F(BoardTables, ADishThatIsMadeOfItselfHasNoRecipe) {
    DTMergeLevelGoodsCooking recipes;
    recipes.mergeLevelGoodsCooking = {
        {11, 1, "22|1"}, {21, 1, "12|1"}, {12, 1, "50|1"}, {50, 1, "50|1"}};
    std::vector<int> left;
    for (int dish : {11, 21, 12, 50})
        if (recipes.GetDataRowFromProductID(dish)) left.push_back(dish);
    // 11 needs 22, whose level below needs 12, which is merged of 11.
    EXPECT_EQ(left, std::vector<int>());
    // Assigning a fresh table drops the old rows together with whatever was worked out from them,
    // so the second half starts from nothing.
    recipes = {};
    recipes.mergeLevelGoodsCooking = {{11, 1, "22|1"}, {21, 1, "50|1"}};
    // The chain now ends: 11 needs 22, 22 is merged of 21, 21 needs 50, and 50 has no recipe in
    // this table.
    EXPECT_NE(recipes.GetDataRowFromProductID(11), nullptr);
}

// The rows are given as 3, 1, 2 on purpose. Sorted by their first column they hold 31, 32 and 33,
// so the first slot asks for 2 plates, and place 2, counted from zero, is 33.
TEST_F(BoardTables, SlotsOfTheSpecialPageAreSortedByIndex) {
    DTMergeStorageSpecialPage page;
    page.mergeStorageSpecialPageData = {{3, 33, 10}, {1, 31, 2}, {2, 32, 5}};
    page.propRecycleConfig = {{31, 2, "7|2;7|5;8|1"}, {32, 1, ""}, {33, 2, ""}};
    EXPECT_EQ(page.FirstRequiredSilverPlateNum(), 2);
    EXPECT_EQ(page.GetDataRow(2)->propID, 33);
    EXPECT_EQ(page.GetDataRow(3), nullptr);
    // 31 lies at place 0 and 32 at place 1. The second column of the recycle rows sets them apart:
    // with 2 the answer starts from 1000, with 1 it is the plain place. A prop that is not on the
    // page gives -1.
    EXPECT_EQ(page.GetPropIndex(31), 1000);
    EXPECT_EQ(page.GetPropIndex(32), 1) << "pays cards";
    EXPECT_EQ(page.GetPropIndex(34), -1);
    // 7 is named twice and the first amount, 2, stays.
    EXPECT_EQ(page.GetPropRecycleConfig(31)->RecycleConfigDic(),
              (std::unordered_map<int, int>{{7, 2}, {8, 1}}));
}

// Each row holds a prop and three numbers, and each part of the test depends on another of them:
// series shares on the first, the place drawn on the second, the camera on the third.
TEST_F(BoardTables, WandsAndCamerasFavourWhatTheirTableSays) {
    DTLevelItemEffect effects;
    effects.levelItemEffectData = {{11, 1, 0, 1}, {21, 0, 5, 2}, {12, 9, 1, 3}, {50, 3, 1, 4}};
    std::vector<int> copied;
    for (int camera = 0; camera <= 5; ++camera) {
        int props = 0;
        // The answer is a bool, so the sum counts the props this camera can copy.
        for (int prop : {11, 21, 12, 50}) props += effects.TargetPropCanBeCopy(prop, camera);
        copied.push_back(props);
    }
    // 11 asks for camera 1, 21 for 2 and 12 for 3, which makes 0, 1, 2, 3. The row of 50 names 4,
    // yet the count stays at 3 for cameras 4 and 5: the collectable is not copied.
    EXPECT_EQ(copied, (std::vector{0, 1, 2, 3, 3, 3}));

    const auto times = effects.GetSeriesIDTimesDicForTargetTimes(40, {1, 2});
    // The only row of series 2 is 21 with share 0, so all 40 times go to series 1.
    EXPECT_EQ(*times.Find(1), 40) << "the second series weighs nothing";
    EXPECT_EQ(effects.GetSeriesIDTimesDicForTargetTimes(4, {}).size(), 0u);
    // 11 weighs 0 and 21 weighs 5, which makes the draw certain: place 1 is 21.
    EXPECT_EQ(effects.GetRandomPropPlace({11, 21}), 1);
}

TEST_F(BoardTables, TheShopSellsWhatIsKnownAtRisingPrices) {
    ShopNormalBarData offer;
    offer.price = "1|10;2|20;3|40";
    std::vector<int> prices;
    // The argument is how many were bought before, so 0 asks for the first price, 10. After the
    // third purchase the last price, 40, goes on for good.
    for (int bought = 0; bought < 5; ++bought) prices.push_back(offer.GetPrice(bought));
    EXPECT_EQ(prices, (std::vector{10, 20, 40, 40, 40}));

    DTShopRandomGoods goods;
    const auto add = [&](int prop, bool needUnlock, bool discard, int type = 2) {
        goods.ShopRandomGoods.push_back({.id = prop,
                                         .goodsID = prop,
                                         .itemType = type,
                                         .needUnlock = needUnlock,
                                         .discard = discard});
    };
    add(11, true, false);
    add(12, false, false);
    add(13, false, true);
    add(14, false, false, 1);
    // Only 12 is left: 11 waits to be unlocked, 13 is discarded and 14 was added with type 1.
    // Knowing 11 later makes it two.
    EXPECT_EQ(goods.GetAllAvailableRandomGoodsData().size(), 1u);
    player.known = {11};
    EXPECT_EQ(goods.GetAllAvailableRandomGoodsData().size(), 2u);
    EXPECT_EQ(goods.GetRandomGoodsData(13), nullptr);
}
