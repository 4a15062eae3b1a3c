// Generators in the main board's model: what they give, how their parts become points, and what goes
// when the best one comes.
#include "merge/inventory/storage/generators/AutoRecycling.h"
#include "rewards/RewardManager.h"
#include "tables/generators/DTMergeHardCodeGenerateData.h"
#include "tables/props/DTLevelGoodsIllustrated.h"
#include "tables/storage/DTMergeStorageSpecialPage.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/merge/BoardTest.h"

namespace {
// Tests the records that the main board's model keeps for generators and instruments: their
// output, the points their parts are worth, and the recycling of a series when its best prop
// comes. The fixture adds the props, and Begin restarts the game and gives it the routes. Tests
// that change the generator rows call Begin again, which also stands for a new session, as the
// records must outlive it. ReachWave opens the storage and the recycling, and Visible and Text
// turn records into strings to compare.
struct GeneratorRecords : BoardTest {
    GeneratorRecords() {
        // Generators 301 to 304, instruments 401 to 404, and 501 without a fourth.
        for (int level = 1; level <= 4; ++level) {
            // Level 1 is left out here because the base fixture already has 301.
            if (level > 1)
                props.mergePropData.push_back(Prop(300 + level, 3, level, PropType::Generator_2));
            props.mergePropData.push_back(
                Prop(400 + level, 4, level, PropType::CookingInstrument_8));
        }
        props.mergePropData.push_back(Prop(501, 5, 1, PropType::Generator_2));
        Begin();
    }
    void Begin() {
        Restart();
        // The routes are given after the restart, and the cache is cleared last, so that the model
        // does not go on with what it worked out from earlier tables.
        DTMergePropMergeData routes;
        for (const int series : {3, 4, 5}) {
            PropMergeData route;
            route.ID = series;
            route.IsGeneratorRoute = true;
            (series == 4 ? route.IndexForInstrument : route.IndexForGenerator) = series;
            routes.propMergeData.push_back(route);
        }
        GiveTable(routes);
        Model().ClearCache();
    }
    static MergeModel& Model() { return MergeModel::Instance(); }
    static void ReachWave(int wave) { Model().SetOrderSingleWaveRewardIndexAndProgress(wave, 0); }
    // An entry reads as series, parts of level 1 to 3, then points: "3: 0 0 0, 19" is series 3
    // with no loose parts and 19 points.
    static std::string Visible(bool isGenerator) {
        std::string text;
        for (auto& entry : Model().GetVisibleGeneratorStorage(isGenerator))
            text += Format("{0}: {1} {2} {3}, {4}", entry.seriesID, entry.lv1Num, entry.lv2Num,
                           entry.lv3Num, entry.lv4Score);
        return text;
    }
    static std::string Text(const std::vector<MergeItemData>& items) {
        std::string text;
        for (auto& item : items) text += (text.empty() ? "" : ";") + item.ToString();
        return text;
    }
};

// ---- Their output

TEST_F(GeneratorRecords, AGeneratorGivesEachThingAsOftenAsItsShareSays) {
    MergePropGenerateData row;
    row.ID = 301;
    // The shares 6, 3 and 1 make a round of ten, and each round gives exactly these counts in some
    // order. The tests therefore take whole rounds; part of one would give varying counts.
    row.GeneratePropString = "201|6;202|3;101|1";
    MergePropGenerateData boosted = row;
    boosted.ID = 100003;
    generators.mergePropGenerateData = {row, boosted};
    Begin();
    const auto take = [](int generator, int count) {
        std::map<int, int> given;
        for (int i = 0; i < count; ++i) ++given[Model().GetNextPropToGenerator(generator, false)];
        return given;
    };
    // Four before the restart and six after it make one round. Had the round begun anew, the sum
    // could differ from the shares.
    auto given = take(301, 4);
    Frame();
    Begin();  // it goes on where it was
    for (auto& [prop, count] : take(301, 6)) given[prop] += count;
    EXPECT_EQ(given, (std::map<int, int>{{201, 6}, {202, 3}, {101, 1}}));

    Model().SetEnergyMultiplier(8);
    EXPECT_EQ(take(301, 10), given) << "only the first generators are boosted";
    // At 8 the share of 101 grows from 1 to 4 and the round to 13; at 4 it is 2 of 11; at 2
    // nothing changes.
    EXPECT_EQ(take(100003, 13), (std::map<int, int>{{201, 6}, {202, 3}, {101, 4}}));
    Model().SetEnergyMultiplier(4);
    EXPECT_EQ(take(100003, 11), (std::map<int, int>{{201, 6}, {202, 3}, {101, 2}}));
    Model().SetEnergyMultiplier(2);
    EXPECT_EQ(take(100003, 10), given);
    // 302 has no row of outputs, and -1 says that there is nothing to give.
    EXPECT_EQ(Model().GetNextPropToGenerator(302, false), -1);
    EXPECT_EQ(Model().GetNextPropToGenerator(301, true), -1);
}

TEST_F(GeneratorRecords, ASeriesBeginsWithItsFixedOutputs) {
    DTMergeHardCodeGenerateData fixed;
    fixed.hardCodeGenerateData = {{3, "101;102"}};
    GiveTable(fixed);
    // Each fixed output comes once and in order; after the last the answer is -1.
    for (const int expected : {101, 102, -1, -1})
        EXPECT_EQ(Model().GetForceGenerateID(3), expected);
    // Series 4 has no fixed outputs yet, but being asked ends them for it as well: the list it
    // gets below comes too late.
    EXPECT_EQ(Model().GetForceGenerateID(4), -1);
    fixed.hardCodeGenerateData = {{3, "101;102;103"}, {4, "101"}};
    GiveTable(fixed);
    EXPECT_EQ(Model().GetForceGenerateID(3), -1) << "it is over for good";
    EXPECT_EQ(Model().GetForceGenerateID(4), -1);
}

TEST_F(GeneratorRecords, TheBookOffersARewardForPropsThatItKnows) {
    DTLevelGoodsIllustrated book;
    book.levelGoodsIllustratedData = {{.goodsID = 101}, {.goodsID = 102, .skip = 1}};
    GiveTable(book);
    // True means that the prop is new to the record, whether or not the book has a page for it. A
    // second call for 101 gives false.
    EXPECT_TRUE(Model().SetPropHasGenerated(102));
    EXPECT_TRUE(Model().SetPropHasGenerated(103));
    // 102 is marked to be skipped and 103 is not in the book, so neither offers a reward.
    EXPECT_FALSE(Model().ShowIllustrationRedPoint());
    EXPECT_TRUE(Model().SetPropHasGenerated(101));
    EXPECT_FALSE(Model().SetPropHasGenerated(101));
    EXPECT_TRUE(Model().ShowIllustrationRedPoint());
    EXPECT_TRUE(Model().SetPropHasClaimedIllustrationRewardList(101));
    EXPECT_FALSE(Model().SetPropHasClaimedIllustrationRewardList(101)) << "it is paid once";
    EXPECT_FALSE(Model().ShowIllustrationRedPoint());
    EXPECT_TRUE(Model().CheckPropHasGenerated(101));
}

// ---- Points for parts

TEST_F(GeneratorRecords, TheGeneratorStorageOpensWithWave87) {
    // Having had a generator of the series is what lets it show an entry once the storage opens;
    // no instrument was had, so that side stays empty.
    Model().SetPropHasGenerated(302);
    ReachWave(86);
    Model().CheckGeneratorStorageAtMap();
    EXPECT_FALSE(Model().IsGeneratorStorageMaterial(301));
    EXPECT_FALSE(Model().TryAddGeneratorStorageMaterial(301, 1, false));
    ReachWave(87);
    Model().CheckGeneratorStorageAtMap();
    EXPECT_EQ(Visible(true), "3: 0 0 0, 0");
    EXPECT_EQ(Visible(false), "") << "no instrument was ever had";
    for (const int material : {301, 303, 401})
        EXPECT_TRUE(Model().IsGeneratorStorageMaterial(material));
    // 304 is already the top level, 501 has no fourth level to become, 101 is no generator and 999
    // has no row.
    for (const int other : {304, 501, 101, 999})
        EXPECT_FALSE(Model().IsGeneratorStorageMaterial(other));
}

TEST_F(GeneratorRecords, EightPointsMakeOneOfLevelFour) {
    ReachWave(87);
    Model().CheckGeneratorStorageAtMap();
    EXPECT_TRUE(Model().TryAddGeneratorStorageMaterial(303, 4, true));
    EXPECT_TRUE(Model().TryAddGeneratorStorageMaterial(302, 1, true));
    EXPECT_TRUE(Model().TryAddGeneratorStorageMaterial(301, 1, true));
    EXPECT_FALSE(Model().TryAddGeneratorStorageMaterial(301, 0, true));
    // A part of level 3 is worth 4 points, level 2 is worth 2 and level 1 is worth 1: 4 * 4 + 2 +
    // 1 = 19.
    for (const int level : {3, 3, 3, 3, 2, 1})
        EXPECT_TRUE(Model().TryUseGeneratorStorageMaterial(3, level));
    // All the parts are used up by now, and levels 4 and 0 are no parts at all.
    for (const int level : {3, 2, 1, 4, 0})
        EXPECT_FALSE(Model().TryUseGeneratorStorageMaterial(3, level));
    EXPECT_EQ(Visible(true), "3: 0 0 0, 19");
    // 19 points make two props at 8 each. The remaining 3 stay and are still there after the
    // restart.
    EXPECT_EQ(Text(Model().CollectGeneratorStorageRewards()), "2|304|2");
    EXPECT_EQ(Text(Model().CollectGeneratorStorageRewards()), "");
    Frame();
    Begin();
    EXPECT_EQ(Visible(true), "3: 0 0 0, 3");
}

TEST(GeneratorStorage, SaysWhenItsMaterialsWouldMakeAProp) {
    MergeGeneratorStorageData entry;
    // One part of each level is worth 1 + 2 + 4 = 7 points, one short of a prop.
    entry.lv1Num = entry.lv2Num = entry.lv3Num = 1;
    EXPECT_FALSE(MergeModel::CanCraftGeneratorStorageProp(entry));
    entry.lv4Score = 1;
    EXPECT_TRUE(MergeModel::CanCraftGeneratorStorageProp(entry));
    entry = {};
    entry.lv4Score = 8;  // this one is made already
    EXPECT_FALSE(MergeModel::CanCraftGeneratorStorageProp(entry));
}

// ---- When the best one comes

struct Recycling : GeneratorRecords {
    Recycling() {
        DTMergeStorageSpecialPage page;
        // 304 comes with wave 90 and 404 with wave 95. The tests stop between the two to see that
        // only the first series is touched.
        page.mergeStorageSpecialPageData = {{1, 304, 90}, {2, 404, 95}};
        // With 304 each 101 is paid with 5 energy, with 404 each 102 with 2 cards.
        page.propRecycleConfig = {{304, 2, "101|5"}, {404, 1, "102|2"}};
        GiveTable(page);
    }
    static void Store(int id) { Model().AddPropToStorage(PropSavedData(Format("ID|{0}", id))); }
};

TEST_F(Recycling, TheBestGeneratorReplacesTheOthersWhereverTheyAre) {
    ExpectError("sortValue");
    GameManager::PlayerData->SetAnimLevel(15);
    Model().TryStartUseNewWaitingPropListIfNot();
    Model().DEBUG_ClearWaitingPropIdList();
    ReachWave(87);
    Model().CheckGeneratorStorageAtMap();
    EXPECT_FALSE(Model().GetNeedShowAutoRecyclePanel());
    // Parts of series 3 are spread over the storage, the board and the waiting list, with other
    // props between them that must stay.
    for (const int id : {302, 201, 304}) Store(id);
    Put(303, 0, 0);
    for (int column = 0; column < 3; ++column) Put(101, 1, column);
    Put(102, 2, 2);
    for (const int id : {302, 202, 302}) Model().AddAdditionalPropIdFirst(id);
    const int energy = GameManager::PlayerData->GetEnergy();

    ReachWave(90);
    EXPECT_TRUE(Model().GetNeedShowAutoRecyclePanel());
    const MergeStorageAutoRecycleInfo info = AutoRecycleMergeStorage();
    // The board comes first, then the storage, then the waiting props. Equal ids from different
    // places are not added up.
    EXPECT_EQ(Text(info.recycledLowLevelGenerators), "2|303|1;2|302|1;2|302|2");
    EXPECT_EQ(Text(info.upgradedMaxLevelGenerators), "2|304|1");
    EXPECT_EQ(Text(info.allMaxLevelGenerators), "2|304|1");
    EXPECT_EQ(Text(info.recycledProps), "2|101|3");
    // Three 101 at 5 energy each. The 102 stays on the board, since its payment belongs to 404,
    // which wave 90 does not bring.
    EXPECT_EQ(info.energyNum, 15);
    EXPECT_EQ(info.accelerateCardNum, 0);

    // Emptied slots become 0 and the rest do not move up, so 201 keeps its place.
    EXPECT_EQ(Model().GetStorageIDList(), (std::vector{0, 201, 0, 0, 0, 0, 0}));
    EXPECT_EQ(BoardTest::Text(), "102 at 2,2");
    EXPECT_EQ(Model().GetAllAdditionalPropIds(), std::vector{202});
    // The best generator leaves the common storage for the special page.
    EXPECT_EQ(Model().GetStorageSpecialPageSaveDataList(), std::vector<std::string>{"ID|304"});
    EXPECT_EQ(GameManager::PlayerData->GetEnergy(), energy + 15);

    EXPECT_FALSE(Model().GetNeedShowAutoRecyclePanel());
    // A prop that would have been paid for the first time now stays, because the series is already
    // settled.
    Put(101, 0, 0);
    EXPECT_EQ(AutoRecycleMergeStorage().energyNum, 0) << "it happens once";
    EXPECT_EQ(BoardTest::Text(), "101 at 0,0; 102 at 2,2");
}

TEST_F(Recycling, TheBestGeneratorKeepsTheExtraUsesOfThoseThatGo) {
    ReachWave(87);
    Model().CheckGeneratorStorageAtMap();
    // 8 extra uses lie on a stored 303 that goes and 32 on the 304 that stays; the one left must
    // carry all 40.
    Model().AddPropToStorage(PropSavedData("ID|303_EMC|8"));
    Put(304, 0, 0)->AddExtraManualCapacity(32);
    ReachWave(90);
    AutoRecycleMergeStorage();
    EXPECT_EQ(Model().GetStorageSpecialPageSaveDataList(),
              std::vector<std::string>{"ID|304_EMC|40"});
}

TEST_F(Recycling, AGeneratorOfARecycledSeriesIsNoMaterialAnyMore) {
    ReachWave(90);
    Model().CheckGeneratorStorageAtMap();
    // Points not yet collected lose their entry too when the series is recycled.
    Model().TryAddGeneratorStorageMaterial(303, 2, false);
    AutoRecycleMergeStorage();
    EXPECT_EQ(Visible(true), "");
    // It would vanish there: nobody sees the series again.
    EXPECT_FALSE(Model().IsGeneratorStorageMaterial(301));
    EXPECT_FALSE(Model().TryAddGeneratorStorageMaterial(301, 1, true));
    // Instruments are still parts, as 404 comes only with wave 95.
    EXPECT_TRUE(Model().IsGeneratorStorageMaterial(401));
}

TEST_F(Recycling, GeneratorsThatPayEnergyAreShownBeforeThoseThatPayCards) {
    ReachWave(95);
    for (int column = 0; column < 2; ++column) Put(102, 0, column);
    const int cards = GameManager::PlayerData->GetAccelerateItem();
    const MergeStorageAutoRecycleInfo info = AutoRecycleMergeStorage();
    // Both best props are there although the test put neither on the board.
    EXPECT_EQ(Text(info.allMaxLevelGenerators), "2|304|1;2|404|1");
    EXPECT_EQ(info.accelerateCardNum, 4);
    EXPECT_EQ(GameManager::PlayerData->GetAccelerateItem(), cards + 4);
}
}  // namespace
