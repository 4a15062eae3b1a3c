// A board with a kitchen: what is merged, what is cooked, and customers who ask for it.
//
//   Bread 101 to 105 and flour 201, 202 come from generators 301 to 303. A cake tin, 200056, turns
//   into biscuits four times, 601 to 603. Pots 501 and 502 make a pie, 701, of bread and flour; a
//   paper form, 801, is used up by toast, 702, which takes two loaves.
#pragma once

#include "engine/base/Lists.h"
#include "engine/base/SlotSet.h"
#include "framework/core/TimeUtil.h"
#include "merge/fronts/CurrentOrders.h"
#include "merge/inventory/Production.h"
#include "merge/inventory/PropsIngrediantManager.h"
#include "merge/orders/MergeTaskData.h"
#include "tests/merge/props/PropTest.h"

// Takes the place of the game's orders, so that a test decides what is wanted. It owns the orders;
// the pointers from GetRows hold only until `orders` is cleared.
struct Customers : CurrentOrders, Singleton<Customers> {
    std::vector<std::unique_ptr<MergeTaskData>> orders;
    std::vector<const MergeTaskData*> GetRows() const override {
        std::vector<const MergeTaskData*> rows;
        for (auto& order : orders) rows.push_back(order.get());
        return rows;
    }
};

struct KitchenTest : PropTest {
    static constexpr int Tin = 200056;

    KitchenTest() {
        auto& rows = props.mergePropData;
        // Bread and flour are series 1 and 2. This runs before the new rows are added, so those
        // keep the sources they are given below.
        for (MergePropData& row : rows) row.Source = row.Series < 3 ? "301" : "";
        rows.push_back(Prop(302, 3, 2, PropType::Generator_2));
        rows.push_back(Prop(303, 3, 3, PropType::Generator_2));
        rows.push_back(Prop(501, 5, 1, PropType::CookingInstrument_8));
        rows.push_back(Prop(502, 5, 2, PropType::CookingInstrument_8));
        rows.push_back(Prop(Tin, 20, 1, PropType::ChangeToOtherProp_3));
        for (int level : {1, 2, 3}) {
            rows.push_back(Prop(600 + level, 6, level));
            rows.back().Source = std::to_string(Tin);
        }
        for (int dish : {701, 702}) {
            // Each dish is a series of its own with a single level, so no dish is a step towards
            // another.
            rows.push_back(Prop(dish, dish, 1));
            rows.back().ProductionType = 1;
        }
        rows.push_back(Prop(801, 8, 1, PropType::OneTimeCookingInstrument_13));
        MergePropGenerateData tin;
        tin.ID = Tin, tin.ConversionPropString = "2|601|1";
        // Both are 4, so a new tin starts full.
        tin.initialCapacity = tin.maxCapacity = 4;
        generators.mergePropGenerateData = {tin};
        // The second number is the series of the instruments: 5 for the pots 501 and 502, 8 for
        // the paper form 801.
        recipes.mergeLevelGoodsCooking = {Recipe(701, 5, "102|1;202|1"),
                                          Recipe(702, 8, "101|1;101|1")};
        // The two lists go side by side: 100 belongs to pot 501 and 50 to pot 502.
        times.mergeLevelInstrumentMaking = {{701, 5, "501|502", "100|50"}};
        OpenKitchen();
    }
    static DTMergeLevelGoodsCookingData Recipe(int dish, int instruments, const char* materials) {
        DTMergeLevelGoodsCookingData recipe;
        recipe.goodsID = dish;
        recipe.instrumentType = instruments;
        recipe.materials = materials;
        return recipe;
    }
    // Anew, with the tables as they are now.
    void OpenKitchen() {
        Begin();
        CurrentOrders::Install<Customers>();
    }
    struct Wanted {
        int propId, count;
    };
    // Adds one order to those that are there, with no reward. The ID is the place in the list,
    // counted from 1, so it starts again at 1 once the list is cleared.
    static void Order(const std::vector<Wanted>& wanted) {
        std::vector<MergeItemData> items;
        for (auto& [propId, count] : wanted) items.emplace_back(2, propId, count);
        auto order = std::make_unique<MergeTaskData>();
        order->ID = static_cast<int>(Customers::Instance().orders.size()) + 1;
        order->SetRecipeAndRewardItemDataListForFakeTask(items, {});
        Customers::Instance().orders.push_back(std::move(order));
    }
    // Takes a slot as it is written in a save: fields joined by "_", each a key and its value with
    // "|" between them.
    static void Store(const char* saved) {
        GameManager::PlayerData->AddPropToStorage(PropSavedData(saved));
    }
    // A pot that cooks a pie since so many seconds.
    Ref<PropLogic> PutCooking(int instrument, int row, int column, int seconds) {
        const Ref<PropLogic> pot = PutReady(instrument, row, column);
        AddOnce(pot->levelGoodsCookingDataList, Production::RecipeOf(701));
        pot->Load(PropSavedData("CML|102;202"));
        // Set back in time, so that the pot is already at work without any frames having to pass.
        pot->startCookingTimeStampInSeconds = TimeUtil::GetRecentTimeStampInSeconds() - seconds;
        // The fields were set by hand, so the board is saved here to bring the save in line with
        // them.
        Board().SavePropDistributedMap();
        return pot;
    }
    static PropsIngrediantManager& Analysis() { return PropsIngrediantManager::Instance(); }
};

// "101:3 202:1", smallest id first.
template <class Number>
std::string Sorted(const SlotMap<int, Number>& counts) {
    // A SlotMap need not be in order of ids. The copy into a std::map gives one fixed text to
    // compare, and an empty map gives an empty text.
    std::map<int, Number> sorted(counts.begin(), counts.end());
    std::string text;
    for (auto& [id, count] : sorted)
        text += Format(text.empty() ? "{0}:{1}" : " {0}:{1}", id, count);
    return text;
}
inline std::string Sorted(const SlotSet<int>& ids) {
    std::set<int> sorted(ids.begin(), ids.end());
    std::string text;
    for (int id : sorted) text += Format(text.empty() ? "{0}" : " {0}", id);
    return text;
}
