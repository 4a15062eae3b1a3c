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
#include "tables/DataTableComponent.h"
#include "tables/DataTableManager.h"
#include "tables/items/DTMergeItem.h"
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
    // insert tells through its second value whether the name was new, so the duplicate itself is
    // named in the failure.
    std::set<std::string> names;
    for (const ModelKind& kind : AllModels())
        EXPECT_TRUE(names.insert(kind.name).second) << kind.name << " twice";
}

TEST_F(Lists, WhatThePlayerPaidForComesBackWithTheSave) {
    AdsModel::Instance().SetRemoveAds(true);
    const std::string save = SaveDataUtil::SaveToString();
    // Switched off after the export, so that only the import can switch it on again.
    AdsModel::Instance().SetRemoveAds(false);
    ASSERT_TRUE(SaveDataUtil::LoadFromString(save, SaveDataUtil::GameTime::Keep,
                                             SaveDataUtil::StoreRest::Delete));
    EXPECT_TRUE(AdsModel::Instance().Data.IsRemoveAds);
}

TEST_F(Lists, LowMemoryIsReportedByTheClassOfTheDevice) {
    // Set before the restart, so that the game already starts on the pretended device.
    Device::PretendMemory(16'384, 4096);
    game.Restart();
    App::lowMemory();
    EXPECT_EQ(game.GetServices().CountOf("OnLowMemory_High"), 1);
    // The pretence belongs to Device and not to this run, so it would reach into later tests.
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
    // The lists are shared by the whole program, so the default choice is put back for the tests
    // that follow.
    Features::Wake({});
}

// An item without an effect would be shown to the player and never arrive; of two, one is unheard.
TEST(Credits, EachItemThatCanBeWonHasExactlyOneEffect) {
    GameRun::Settings settings;
    settings.begin = GameRun::Begin::Map;
    settings.assets = Device::AssetFolder();
    const GameRun game(settings);
    // Maps an item type to the ids that are tried for it.
    std::map<int, std::vector<int>> idsByType = {
        {1, {1499, 1604, 6099, 6199}},  // ends of ranges; the table has the others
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
    // Each row of the table is added to type 1, so a new merge item is tested without a change
    // here.
    for (const DTMergeItemData& row : TableOf<DTMergeItem>()->mergeItemData)
        idsByType[1].push_back(row.ID);
    for (const auto& [type, ids] : idsByType) {
        for (const int id : ids) {
            const MergeItemData item(type, id, 1);
            EXPECT_EQ(std::ranges::count_if(CreditEffects(),
                                            [&](auto& effect) { return effect.fits(item); }),
                      1)
                << item.ToString() << ": exactly one feature must hand in Credits for it";
        }
    }
}

namespace {
// Splits at each opening bracket, over line ends too, and keeps what stands before the closing
// one. An element A with attributes that holds an empty B gives an empty or blank piece, A with
// its attributes, B with its slash, and a slash with A.
std::vector<std::string> LayoutTags() {
    std::vector<std::string> tags;
    for (const auto& file :
         std::filesystem::directory_iterator(Device::AssetFolder() + "/layout")) {
        std::ifstream text(file.path());
        for (std::string part; std::getline(text, part, '<');)
            tags.push_back(part.substr(0, part.find('>')));
    }
    return tags;
}

// Ends at the first space, slash or line end, so B with its slash gives B. A closing tag begins
// with the slash and gives an empty name, which matches no class.
std::string ElementOf(const std::string& tag) {
    return tag.substr(0, tag.find_first_of(" /\n"));
}
}  // namespace

// The engine draws a generated screen for a form that no layout knows: good for a first draft only.
TEST(Screens, EveryFormStandsInALayout) {
    std::set<std::string> elements;
    for (const std::string& tag : LayoutTags()) elements.insert(ElementOf(tag));
    // No game is started here, so the kinds have to be registered by hand before the scene can
    // list them.
    RegisterComponents();
    for (const ComponentKind* kind : Scene::GetKinds()) {
        const std::string name = ShortTypeName(*kind->type);
        // A form is known by its field UIType. A kind may have no function for its fields, so that
        // is asked first.
        const bool isForm = kind->fields && kind->fields().Find("UIType");
        if (isForm)
            EXPECT_TRUE(elements.contains(name))
                << "write content/layouts/FEATURE/" << name << ".xml";
    }
}

// A button that was pressed returns to scale 1, whatever its layout says.
TEST(Screens, NoLayoutScalesAButtonItself) {
    // The ending also catches derived kinds such as DelayButton. The space before the attribute
    // keeps longer names that merely end in scale from matching.
    for (const std::string& tag : LayoutTags())
        if (ElementOf(tag).ends_with("Button"))
            EXPECT_EQ(tag.find(" scale="), std::string::npos) << tag << ": scale a Node around it";
}

TEST(Features, EntriesAreSortedIntoTheirOrderAndOthersFollow) {
    GameLists lists;
    // Handed in out of order on purpose: Race must move ahead of Penguin, Stranger has no place
    // and goes last, and the doubled Penguin stays in the list but is reported.
    for (const char* name : {"Penguin", "Stranger", "Race", "Penguin"})
        Feature(name, lists, true).OnTick([](float) {});
    // Handed in with false, so its hook must not turn up among the ticks.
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
    // Only lists marked as whole report places that nobody took; the test above leaves this unset
    // and expects a single problem.
    lists.isWhole = true;
    Feature("Regatta", lists, true).OnTick([](float) {});
    lists.ArrangeHooks();
    // Contains and not ElementsAre, since with just one feature handed in other places stay empty
    // too.
    EXPECT_THAT(lists.problems, testing::Contains(testing::StartsWith("Streak has a place")));
}
