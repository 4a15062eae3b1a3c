// The lists that tie the features into the game.
#include <gtest/gtest.h>

#include <set>

#include "ads/AdsModel.h"
#include "engine/frame/Device.h"
#include "engine/frame/Engine.h"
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
    EXPECT_EQ(names.size(), 79u);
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

TEST(Features, EveryEntryHasExactlyOnePlaceInItsOrder) {
    Features::Wake(Features::Choice::Everything());
    EXPECT_THAT(Features::Lists().problems, testing::IsEmpty());
    EXPECT_EQ(AllTables().size(), 113u);
    std::set<const ComponentKind*> classes;
    for (auto& each : Features::Lists().classes)
        EXPECT_TRUE(classes.insert(each.kind).second)
            << ShortTypeName(*each.kind->type) << " twice";
    Features::Wake({});
}

TEST(Features, EntriesAreSortedIntoTheirOrderAndStrangersAreReported) {
    GameLists lists;
    for (const char* name : {"Penguin", "Stranger", "Race", "Penguin"})
        Feature(name, lists, true).OnTick([](float) {});
    Feature("Fever", lists, false).OnTick([](float) {});
    lists.ArrangeHooks();

    std::string order;
    for (auto& tick : lists.tick) order += tick.name + " ";
    EXPECT_EQ(order, "Race Penguin Penguin Stranger ");
    EXPECT_THAT(lists.problems,
                testing::ElementsAre(testing::StartsWith("Penguin was handed in twice"),
                                     testing::StartsWith("Stranger has no place")));
}
