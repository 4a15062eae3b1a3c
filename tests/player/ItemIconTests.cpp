/*
 * Checks the sprite addresses, written as atlas[sprite], that GameUtility gives for reward items
 * and props. The lookups read tables filled here through GiveTable, so the expected addresses
 * follow from those few rows. The parameterized cases pair one item type and id with one address.
 * The skin tests instead change shared state between lookups: the task pass suffix and the cached
 * name behind a placeholder atlas.
 */
#include "player/items/ItemIcons.h"

#include "framework/util/Skins.h"
#include "framework/util/TypeNames.h"
#include "player/fronts/ItemLooks.h"
#include "player/profile/DTUserPortrait.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/DynamicAtlasManager.h"
#include "plugins/RewardBehaviours.h"
#include "tables/items/MergeItemData.h"
#include "tables/props/DTMergePropData.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/harness/GiveTable.h"
#include "tests/ui/UITest.h"

namespace {
MergePropData Prop(int id, const std::string& sprite, const std::string& atlas = "") {
    MergePropData row;
    row.ID = id;
    row.AssetName = sprite;
    row.Atlas = atlas;
    return row;
}

// Returns the reference that GiveTable hands back, so a test can look up rows again after the rest
// of the setup.
const DTMergePropData& GiveProps(std::vector<MergePropData> rows) {
    DTMergePropData table;
    table.mergePropData = std::move(rows);
    return GiveTable(std::move(table));
}

struct IconCase {
    int type, id;
    const char* address;
};
struct IconTest : UITest, testing::WithParamInterface<IconCase> {
    IconTest() {
        GiveProps({Prop(101, "Bread_1"), Prop(102, "Cup", "CupAtlas")});
        GiveTable(DTUserPortrait{{{100001, 1, "Fox"}}});
    }
};
TEST_P(IconTest, IconOfEachKindHasItsAddress) {
    // Id 999 has no row in GiveProps, so its lookup may log this. The address expected for it then
    // uses the id itself as the sprite name.
    AllowErrors("Not Found In DTMergePropData");
    const auto& [type, id, address] = GetParam();
    EXPECT_EQ(GameUtility::GetRewardIcon(MergeItemData(type, id, 1)), address);
}
// Prop 101 names no atlas and gets PropAtlas, while 102 brings its own. The sprite number need not
// equal the id: joker 4 gives JokerCard_4, but 5 gives JokerCard_6.
INSTANTIATE_TEST_SUITE_P(Items, IconTest,
                         testing::Values(IconCase{1, 1002, "ItemAtlas[1002]"},
                                         IconCase{2, 101, "PropAtlas[Bread_1]"},
                                         IconCase{16, 102, "CupAtlas[Cup]"},
                                         IconCase{2, 999, "PropAtlas[999]"},
                                         IconCase{4, 100001, "Portrait_Fox[Fox]"},
                                         IconCase{20, 3, "PackAtlas[Cardpack_3]"},
                                         IconCase{21, 4, "PackAtlas[JokerCard_4]"},
                                         IconCase{21, 5, "PackAtlas[JokerCard_6]"},
                                         IconCase{3, 0, "PropAtlas[prop_unlockStorage]"}));

struct SkinTest : UITest {};
TEST_F(SkinTest, ASuffixTakesThePlaceOfTheOneBefore) {
    const MergeItemData points(1, MergeItemData::TASKPASS_SCORE_ID, 1);
    GameUtility::SetTaskPassTaskpassNameDic("_Beach");
    // Set straight after another suffix, so an implementation that appended would give
    // 2001_Beach_Normal.
    GameUtility::SetTaskPassTaskpassNameDic("_Normal");
    EXPECT_EQ(GameUtility::GetTypeName("TaskPassMainMenuV2"), "TaskPassMainMenuV2_Normal");
    EXPECT_EQ(GameUtility::GetRewardIcon(points), "ItemAtlas[2001_Normal]");
    GameUtility::SetTaskPassTaskpassNameDic("");
    EXPECT_EQ(GameUtility::GetRewardIcon(points), "ItemAtlas[2001]");
}

TEST_F(SkinTest, APlaceholderAtlasIsTheOneThatItsEventHasOn) {
    // Static, so that the lambda can read it without a capture and it outlives the test body: the
    // behaviour goes into a shared collection and is not taken out here.
    static std::string skin;
    // Assigned apart from the declaration, because a static initializer runs once and the test
    // ends with the second name in place.
    skin = "CakeAtlas_1";
    CustomContentBehaviourCollection::Instance().Add<DynamicAtlasBehaviour>(
        DynamicAtlasKey::CBAtlas, [] { return skin; });
    const auto& cakes = GiveProps({Prop(1, "Tart", "Dynamic_CBAtlas")});
    DynamicAtlases::Install<DynamicAtlasManager>();
    auto& atlases = DynamicAtlasManager::Instance();
    atlases.ResetDynamicAtlasCache(DynamicAtlasKey::CBAtlas);
    EXPECT_EQ(GameUtility::GetPropIcon(1), "CakeAtlas_1[Tart]");
    skin = "CakeAtlas_2";
    // A new skin alone changes nothing, since the resolved atlas name is cached for its key until
    // ResetDynamicAtlasCache drops it.
    EXPECT_EQ(cakes.GetDataRow(1)->GetAtlasName(), "CakeAtlas_1");
    atlases.ResetDynamicAtlasCache(DynamicAtlasKey::CBAtlas);
    EXPECT_EQ(cakes.GetDataRow(1)->GetAtlasName(), "CakeAtlas_2");
}
}  // namespace
