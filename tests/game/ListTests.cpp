// The lists that tie the features into the game.
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <map>
#include <set>

#include "ads/AdsModel.h"
#include "engine/frame/Device.h"
#include "engine/frame/Engine.h"
#include "engine/scene/Scene.h"
#include "game/Components.h"
#include "game/GameLists.h"
#include "player/saves/LivingModels.h"
#include "player/saves/SaveDataUtil.h"
#include "tables/DataTableManager.h"
#include "tests/harness/GameRun.h"
#include "tests/harness/ScriptedServices.h"

namespace {
struct Lists : testing::Test {
    static GameRun::Settings OnTheMap() {
        GameRun::Settings with;
        with.begin = GameRun::Begin::Map;
        return with;
    }
    GameRun game{OnTheMap()};
};

TEST_F(Lists, EveryModelOfTheWholeSaveIsHandedInOnce) {
    std::set<std::string> names;
    for (const ModelKind& kind : AllModels())
        EXPECT_TRUE(names.insert(kind.name).second) << kind.name << " twice";
}

TEST_F(Lists, WhatThePlayerPaidForComesBackWithTheSave) {
    AdsModel::Instance().SetRemoveAds(true);
    const std::string save = SaveDataUtil::SaveToString();
    AdsModel::Instance().SetRemoveAds(false);
    ASSERT_TRUE(SaveDataUtil::LoadFromString(save, SaveDataUtil::GameTime::Keep,
                                             SaveDataUtil::StoreRest::Delete));
    EXPECT_TRUE(AdsModel::Instance().Data.IsRemoveAds);
}

TEST_F(Lists, LowMemoryIsReportedByTheClassOfTheDevice) {
    Device::PretendMemory(16'384, 4096);
    game.Restart();
    App::lowMemory();
    EXPECT_EQ(game.GetServices().CountOf("OnLowMemory_High"), 1);
    Device::StopPretending();
}
}  // namespace

TEST(Features, EveryEntryIsHandedInOnceAndEveryPlaceIsTaken) {
    Features::Wake(Features::Choice::Everything());
    EXPECT_THAT(Features::Lists().problems, testing::IsEmpty());
    std::set<const ComponentKind*> classes;
    for (auto& each : Features::Lists().classes)
        EXPECT_TRUE(classes.insert(each.kind).second)
            << ShortTypeName(*each.kind->type) << " twice";
    Features::Wake({});
}

// An item without an effect would be shown to the player and never arrive; of two, one is unheard.
TEST(Credits, EachItemThatCanBeWonHasExactlyOneEffect) {
    const std::map<int, std::vector<int>> idsByType = {
        {1, {1001,  1002,  1003,  1004,  1007,  1008,  1301,  1401,  1499,  1601, 1604, 1610,
             1620,  1701,  2001,  2002,  2003,  3032,  4001,  6001,  6099,  6101, 6199, 9001,
             10000, 10101, 10201, 10402, 10601, 10701, 10702, 10801, 10901, 11000}},
        {2, {100360}},
        {3, {1}},
        {4, {1}},
        {5, {3001, 3009, 3012, 3018, 3020,  3027,  3031,  3042,  3045, 3101,
             3103, 3230, 3242, 5001, 5002,  7001,  7017,  8001,  8101, 8201,
             8301, 8401, 8501, 8507, 10703, 11001, 11006, 11201, 11211}},
        {11, {1}},
        {14, {1}},
        {15, {1}},
        {16, {1}},
        {17, {1}},
        {18, {1}},
        {19, {1}},
        {20, {1}},
        {21, {3}}};
    Features::Wake(Features::Choice::Everything());
    for (const auto& [type, ids] : idsByType) {
        for (const int id : ids) {
            const MergeItemData item(type, id, 1);
            EXPECT_EQ(std::ranges::count_if(CreditEffects(),
                                            [&](auto& effect) { return effect.fits(item); }),
                      1)
                << item.ToString() << ": one feature must hand in Credits for it";
        }
    }
    Features::Wake({});
}

// The engine draws a generated screen for a form that no layout knows: good for a first draft only.
TEST(Screens, EveryFormStandsInALayout) {
    std::set<std::string> elements;
    for (const auto& file :
         std::filesystem::directory_iterator(Device::AssetFolder() + "/layout")) {
        std::ifstream text(file.path());
        for (std::string part; std::getline(text, part, '<');)
            elements.insert(part.substr(0, part.find_first_of(" />\n")));
    }
    RegisterComponents();
    for (const ComponentKind* kind : Scene::GetKinds()) {
        const std::string name = ShortTypeName(*kind->type);
        const bool isForm = kind->fields && kind->fields().Find("UIType");
        if (isForm)
            EXPECT_TRUE(elements.contains(name))
                << "write content/layouts/FEATURE/" << name << ".xml";
    }
}

TEST(Features, EntriesAreSortedIntoTheirOrderAndOthersFollow) {
    GameLists lists;
    for (const char* name : {"Penguin", "Stranger", "Race", "Penguin"})
        Feature(name, lists, true).OnTick([](float) {});
    Feature("Fever", lists, false).OnTick([](float) {});
    lists.ArrangeHooks();

    std::string order;
    for (auto& tick : lists.tick) order += tick.name + " ";
    EXPECT_EQ(order, "Race Penguin Penguin Stranger ");
    EXPECT_THAT(lists.problems,
                testing::ElementsAre(testing::StartsWith("Penguin was handed in twice")));
}

TEST(Features, APlaceOfARenamedFeatureIsReported) {
    GameLists lists;
    lists.isWhole = true;
    Feature("Regatta", lists, true).OnTick([](float) {});
    lists.ArrangeHooks();
    EXPECT_THAT(lists.problems, testing::Contains(testing::StartsWith("Streak has a place")));
}
