// Wherever a table lists chains of props, it knows all those that orders ask for.
#include <gmock/gmock.h>

#include "events/airdrop/DTAirDropActivity.h"
#include "events/petal/DTPetalActivity.h"
#include "tables/generators/DTDynamicBoxGoods.h"
#include "tables/items/DTShopRandomGoods.h"
#include "tables/props/DTLevelGoodsIllustrated.h"
#include "tables/props/DTLevelItemEffect.h"
#include "tables/props/DTMergePropData.h"
#include "tables/props/DTMergePropMergeData.h"
#include "tables/reading/Cells.h"
#include "tools/content/references/TableSheets.h"
#include "tools/content/tables/OrderedChains.h"

namespace {
using content::TableSheets;
using Chains = std::set<int>;  // by series

// Series that some lists leave out; the tests hand them to ExpectAll as `without`.
constexpr int Bowl = 1006, Picnic = 1005;

// Compares the chains that a sheet lists with those that orders ask for. The order of the fields
// matters: the compiler takes the report, `ordered` and `props` take the compiler, and the three
// sets are references that come from `ordered`.
struct ListedChains : testing::Test {
    content::Report report;
    content::Compiler compiler{"content", "build/assets", true, report};
    content::OrderedChains ordered{compiler};
    TableSheets<DTMergePropData> props{compiler};
    const Chains& goods = ordered.Goods();
    const Chains& generators = ordered.Generators();
    const Chains& instruments = ordered.Instruments();

    // Turns the listed rows into series: `prop` says which field of a row holds the prop's id, and
    // the prop sheet gives its series. Several props of one chain become one entry. An id has to
    // have a row in the prop sheet, as the result is used without a check.
    template <class Row, class IsListed>
    Chains Of(const std::vector<Row>& rows, int Row::*prop, IsListed isListed) const {
        Chains found;
        for (const Row& row : rows)
            if (isListed(row)) found.insert(props->GetDataRow(row.*prop)->Series);
        return found;
    }
    // The same for a pool written as text, such as 100163|5;100183|5, of which the ids count and
    // the weights are dropped.
    Chains InPool(const std::string& pool) const {
        Chains found;
        for (const int prop : Cells::Weighted(pool, {"pool", 0, ""}).ids)
            found.insert(props->GetDataRow(prop)->Series);
        return found;
    }
    // `without`: chains that are left out on purpose. One that is listed after all is a fault, too.
    static void ExpectAll(const char* list, const Chains& listed, const std::vector<Chains>& wanted,
                          const Chains& without = {}) {
        // Gathers what is wanted but not listed. If 1, 2 and 2, 3 are wanted and 2 is listed, 1
        // and 3 are missing. The difference needs sorted input, which std::set provides.
        Chains missing;
        for (const Chains& some : wanted)
            std::ranges::set_difference(some, listed, std::inserter(missing, missing.end()));
        EXPECT_EQ(missing, without) << list;
    }
};

// A row of the effects sheet does not yet mean that a tool works on the prop: the wand needs both
// weights above zero, and the camera a copy level other than zero.
TEST_F(ListedChains, ToolsWorkOnEachOfThem) {
    const TableSheets<DTLevelItemEffect> effects(compiler);
    const auto& rows = effects->levelItemEffectData;
    ExpectAll(
        "the magic wand",
        Of(rows, &LevelItemEffectData::goodsID,
           [](auto& row) { return row.fireworksSeriesWeight > 0 && row.fireworksLevelWeight > 0; }),
        {generators});
    ExpectAll("the camera",
              Of(rows, &LevelItemEffectData::goodsID, [](auto& row) { return row.copyItemLevel; }),
              {goods});
}

// Parcels have to bring generators and instruments as well, while the shop and the chests are
// asked for goods alone. If the picnic is ever added to one of these lists, its exception here has
// to go.
TEST_F(ListedChains, BoxesAndTheShopBringEachOfThem) {
    const auto all = [](auto&) { return true; };
    const TableSheets<DTDynamicBoxGoods> boxes(compiler);
    // The bowl comes with the picnic, whose second prop is a backpack.
    ExpectAll("parcels and the daily supply",
              Of(boxes->dynamicBoxGoods, &DynamicBoxGoods::goodsID, all),
              {goods, generators, instruments}, {Picnic});
    const TableSheets<DTShopRandomGoods> shop(compiler);
    ExpectAll("the shop", Of(shop->ShopRandomGoods, &ShopRandomGoodsData::goodsID, all), {goods},
              {Picnic});
    const TableSheets<DTPetalActivity> blossom(compiler);
    // The chests are checked one by one, so a chain that one of them lacks is not made up for by
    // another.
    for (auto& chest : blossom->petalActivityCongfigs)
        ExpectAll("the blossom chest", InPool(chest.rewardPoolString), {goods}, {Picnic});
}

TEST_F(ListedChains, TheParcelFlightBringsWhatTheOrdersOfItsTimeAskFor) {
    constexpr int LastWave = 100;
    const TableSheets<DTAirDropActivity> flights(compiler);
    for (int wave = 3; wave <= LastWave; ++wave) {
        // Order ids have the wave in front and the place within it in the last two digits: wave 3
        // gives 10901, and wave 100 gives 20601.
        const int order = (106 + wave) * 100 + 1;
        const auto& rows = flights->airDropActivityConfigRows;
        // Both ends of a row's range belong to it, and the first row that fits is taken.
        const auto row = std::ranges::find_if(rows, [order](auto& each) {
            return each.startTaskID <= order && order <= each.endTaskID;
        });
        // Stops the test here, because the row is used below and the end of the list must not be.
        ASSERT_NE(row, rows.end()) << wave;
        ExpectAll(("the first parcels in wave " + std::to_string(wave)).c_str(),
                  InPool(row->milestone1RewardPool), {ordered.GoodsOfWave(wave)});
    }
}

// Here a row's ID is itself a series, so it goes into the sets without a look at the prop sheet. A
// positive SeriesType puts a chain among the scores, and a positive index of either kind puts it
// into the workshop.
TEST_F(ListedChains, TheWorkshopTakesThePartsOfEachGeneratorAndInstrument) {
    const TableSheets<DTMergePropMergeData> routes(compiler);
    Chains scored, inWorkshop;
    std::set<std::pair<int, int>> places;
    for (auto& route : routes->propMergeData) {
        if (route.SeriesType > 0) scored.insert(route.ID);
        // Has to come before the check of places: rows outside the workshop may share a pair such
        // as 0, 0 and would be taken for a clash.
        if (route.IndexForGenerator < 1 && route.IndexForInstrument < 1) continue;
        inWorkshop.insert(route.ID);
        // The pair is the place, so two routes may share one index as long as the other differs.
        EXPECT_TRUE(places.emplace(route.IndexForGenerator, route.IndexForInstrument).second)
            << "the place of " << route.ID << " is taken";
    }
    // It makes props of the fourth level, and the bowl has only two.
    ExpectAll("the workshop", inWorkshop, {generators, instruments}, {Bowl});
    ExpectAll("merge scores", scored, {goods});
}

// A row whose skip is above zero does not count as shown, so a chain with no other rows would be
// missing.
TEST_F(ListedChains, TheBookShowsEachOfThem) {
    const TableSheets<DTLevelGoodsIllustrated> book(compiler);
    ExpectAll("the book",
              Of(book->levelGoodsIllustratedData, &LevelGoodsIllustrated::goodsID,
                 [](auto& row) { return row.skip <= 0; }),
              {goods, generators, instruments});
}

// A name is made of a kind, a level and, if wanted, a range of waves, and stands for a set of
// props. Text that is no such name gives an empty result and not a fault.
TEST_F(ListedChains, NamesStandForTheirPropsAndForOneRowEach) {
    EXPECT_THAT(goods, testing::IsSupersetOf({1150, 1301, 1314}));
    EXPECT_THAT(*ordered.Props("generators 4"), testing::IsSupersetOf({101554, 103404}));
    EXPECT_THAT(*ordered.Props("goods 2 of waves 3-4"),
                testing::AllOf(testing::Contains(101581), testing::Not(testing::Contains(103412))));
    EXPECT_FALSE(ordered.Props("good morning"));

    // The name does two things here. In the first cell it makes a row for each prop; inside the
    // pool it becomes a list in which each prop has the weight 5, while the entry 7|1 stays as it
    // is.
    const std::string instruments =
        ordered.WriteOut("goodsID,pool\ninstruments 4,instruments 4|5;7|1");
    EXPECT_THAT(instruments, testing::HasSubstr("\n100163,100163|5;100183|5;"));
    // Rows made from one line are parted by the character 1e and not by a line break.
    EXPECT_THAT(instruments, testing::HasSubstr(";7|1\x1e"
                                                "100183,100163|5;"));
}
}  // namespace
