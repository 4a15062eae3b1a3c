// What props are given for: orders, the shop, the storage's special page. And the items that any
// table gives or takes.
#include "../Phrase.h"
#include "../orders/OrderStep.h"
#include "References.h"
#include "merge/orders/DTMergeLevelRecipe.h"
#include "merge/orders/DTMergeTaskData.h"
#include "merge/orders/OrderWaveTables.h"
#include "tables/DataTableManager.h"
#include "tables/items/DTShopNormalBar.h"
#include "tables/items/DTShopRandomGoods.h"
#include "tables/storage/DTMergeStorageSpecialPage.h"

namespace content {

namespace {

// Serves the orders of the main line and the others alike. In both recipe columns the first number
// of a pair must be the ID of a recipe; the second only has to be a number.
void CheckOrder(const MergeTaskData& order, const References& known,
                const DTMergeLevelRecipe& recipes, const Place& place) {
    for (auto& [text, column] : {std::pair(&order.RecipeIDString, "RecipeIDString"),
                                 std::pair(&order.RecipeIDString_Alter, "RecipeIDString_Alter")})
        for (auto& [id, count] : known.Pairs(*text, place, column))
            if (std::ranges::find(recipes.mergeLevelRecipeData, id, &MergeLevelRecipeData::ID) ==
                recipes.mergeLevelRecipeData.end())
                known.Error(place, column, "there is no recipe " + std::to_string(id));
    // Pairs takes an empty cell without an error, so the main column needs this check of its own.
    // The _Alter column may stay empty.
    if (order.RecipeIDString.empty())
        known.Error(place, "RecipeIDString", "an order asks for something");
    known.Items(order.RewardString, place, "RewardString");
    known.Items(order.RewardString_Alter, place, "RewardString_Alter");
    known.Items(order.RewardString_251208, place, "RewardString_251208");
}

void CheckOrders(Compiler& compiler, const References& known) {
    // Read once here and handed to CheckOrder for each order. What the recipes themselves give is
    // checked first.
    const TableSheets<DTMergeLevelRecipe> recipes(compiler);
    recipes.Each("mergeLevelRecipeData", recipes->mergeLevelRecipeData,
                 [&](const MergeLevelRecipeData& row, const Place& place) {
                     known.Items(row.Deliverables, place, "Deliverables");
                     known.Items(row.reward, place, "reward");
                 });

    const auto check = [&](const MergeTaskData& order, const Place& place) {
        CheckOrder(order, known, *recipes, place);
    };
    const TableSheets<DTMergeTaskDataOverrider> others(compiler);
    others.Each("mergeTaskData", others->mergeTaskData, check);
    const std::filesystem::path file = compiler.Source() / MainLineFile;
    // Without a main line file there is nothing more to do; the other orders have been checked by
    // now.
    if (!std::filesystem::exists(file)) return;
    // Each finds the lines of the rows under the name "orders" given here. Under another name it
    // would find none and return without checking a single row.
    const TableSheets<OrderSheet> mainLine({{compiler.NameOf(file), "orders", ReadWhole(file)}});
    mainLine.Each("orders", mainLine->orders, check);
}

void CheckWaves(Compiler& compiler, const References& known) {
    const TableSheets<DTOrderSingleWaveReward> silver(compiler);
    // The sheet's name and the list's name differ here: the text names the sheet whose lines are
    // wanted, the member holds its rows.
    silver.Each("OrderSingleWaveReward", silver->waves,
                [&](const OrderSingleWaveReward& wave, const Place& place) {
                    known.Items(wave.reward, place, "reward");
                    known.Items(wave.reward_251208, place, "reward_251208");
                    if (wave.orderNum < 1) known.Error(place, "orderNum", "a wave has orders");
                });
    const TableSheets<DTOrderMultiWaveReward> gold(compiler);
    gold.Each("OrderMultiWaveReward", gold->multiWaves,
              [&](const OrderMultiWaveReward& row, const Place& place) {
                  known.Items(row.reward, place, "reward");
              });
}

// Lists of weights, curves and times may look the same, so a column of items is known by its name.
bool HoldsItems(std::string_view column) {
    // These are parts of names: "Reward" also finds RewardString and RewardString_Alter. Case
    // counts, so "reward" stands beside it.
    constexpr std::string_view Names[] = {"reward",       "Reward",       "priceString",
                                          "defaultItems", "customString", "InfoString"};
    // RewardScore contains "Reward" and has to be taken out by its full name.
    return column != "RewardScore" && std::ranges::any_of(Names, [column](std::string_view name) {
               return column.find(name) != column.npos;
           });
}

// Takes several lists in a cell. The checks that know their column are stricter: one list.
void CheckItems(const Sheet& sheet, const References& known) {
    for (std::size_t column = 0; column < sheet.columns.size(); ++column) {
        if (!HoldsItems(sheet.columns[column])) continue;
        for (const SheetRow& row : sheet.rows) {
            // "_" and "," stand between several lists, "#" before what else a step says.
            std::string cell = row.cells[column];
            // Makes one separator of three, so that a single Split is enough.
            // "1|1002|5,2|101551|1" becomes two lists, while ";" stays, as it parts the items
            // within a list.
            for (char& c : cell)
                if (c == ',' || c == '#') c = '_';
            for (const std::string_view list : Split(cell, '_'))
                if (list.find('|') != list.npos)
                    known.Items(std::string(list), sheet.At(row, column), sheet.columns[column]);
        }
    }
}

}  // namespace

// First sweeps all tables for columns that hold items by their name, then runs the checks that
// know what a column means. All of them only add errors, so one failing row does not keep the next
// from being checked.
void CheckTrade(Compiler& compiler, const References& known) {
    Report repeated;  // the step that compiles the tables has said it
    repeated.Silence();
    for (const TableKind& kind : AllTables())
        for (const SheetText& text : SheetsOf(compiler, kind.name))
            CheckItems(ReadSheet(text.file, text.text, repeated), known);
    CheckOrders(compiler, known);
    CheckWaves(compiler, known);

    const TableSheets<DTShopNormalBar> offers(compiler);
    offers.Each("shopNormalBarData", offers->shopNormalBarData,
                [&](const ShopNormalBarData& row, const Place& place) {
                    known.Items(row.reward, place, "reward");
                    // The result is empty for an empty cell and also when no piece could be read;
                    // in the second case this error comes on top of the one from Pairs.
                    if (known.Pairs(row.price, place, "price").empty())
                        known.Error(place, "price", "an offer has a price");
                });
    const TableSheets<DTShopRandomGoods> goods(compiler);
    goods.Each("ShopRandomGoods", goods->ShopRandomGoods,
               [&](const ShopRandomGoodsData& row, const Place& place) {
                   known.Prop(row.goodsID, place, "goodsID");
                   // The row's id and its goodsID have to be the same number, and that number a
                   // known prop.
                   if (row.id != row.goodsID)
                       known.Error(place, "id", "it must be the prop's own number");
               });

    const TableSheets<DTMergeStorageSpecialPage> page(compiler);
    page.Each("mergeStorageSpecialPageData", page->mergeStorageSpecialPageData,
              [&](const MergeStorageSpecialPageData& slot, const Place& place) {
                  known.Prop(slot.propID, place, "propID");
                  // Ties the two lists of this table together: each prop on the page needs its
                  // entry in propRecycleConfig.
                  if (!page->GetPropRecycleConfig(slot.propID))
                      known.Error(place, "propID", "propRecycleConfig says nothing of it");
              });
    page.Each("propRecycleConfig", page->propRecycleConfig,
              [&](const PropRecycleConfig& rule, const Place& place) {
                  // The first number of each pair must be a known prop. The second is read but not
                  // compared with anything.
                  for (auto& [id, pays] : known.Pairs(rule.recycleConfig, place, "recycleConfig"))
                      known.Prop(id, place, "recycleConfig");
              });
}

}  // namespace content
