// The text of a prop is in players' saves: what one version wrote the next one reads, and writes again
// in the same words.
#include "merge/board/PropKeys.h"
#include "merge/board/SavedData.h"
#include "tests/merge/PlayTest.h"

namespace {
// One for each set of keys, most of them from saves of a player.
constexpr const char* KeptProps[] = {
    "ID|101580_BTH|20577", "ID|100360_BTH|20524_CMC|4_EMC|0_CAC|0",
    "ID|100764_BTH|20577_RAND|4881a0_CMC|0_EMC|0_CAC|0",
    "ID|101554_BTH|20835_CMC|60_LMRT|0_EMC|0_CAC|0",
    "ID|101554_BTH|20835_CMC|7_LMRT|1777896063_EMC|12_CAC|0",
    "ID|101954_BTH|20577_CMC|0_EMC|2_CAC|1_LART|1777896063",
    // In ice; in a bubble, of the tutorial, paid for, and at a discount that an order has brought.
    "ID|100213_BTH|20577_FPBT|1777896905", "ID|101587_BTH|20577_IIB|True_BBT|1777896074",
    "ID|101587_BTH|20577_IIB|True_BBT|1777896074_IGB|True",
    "ID|101587_BTH|20577_IIB|True_BBT|1777896074_IBB|True_ICB|12_IFDB|1",
    // Locked, and being unlocked.
    "ID|100751_BTH|20577_CMC|4_EMC|0_CAC|0_SU|0",
    "ID|100751_BTH|20577_CMC|4_EMC|0_CAC|0_SU|1_SUT|1777896000",
    // An instrument that is empty, one that is partly filled, and one that cooks.
    "ID|101654_BTH|20577_CMC|0_EMC|0_CAC|0_SCTS|0",
    "ID|101655_BTH|20577_CMC|0_EMC|0_CAC|0_CML|101581;100360_CMLE|;3_CMLB|20577;20524_SCTS|0",
    "ID|101654_BTH|20577_CMC|0_EMC|0_CAC|0_CML|101580_CMLB|20577_SCTS|1777896000",
    // On boards of events: a bubble with a reward, and a prop that holds two.
    "ID|101580_BTH|20577_ISBB|True_CMID|1;1004;7",
    "ID|101580_BTH|20577_NYGRL|1;1002;50;;2;101580;1"};

struct SavedProps : PlayTest {
    static GameRun::Settings SomeDaysLater() {
        GameRun::Settings settings = OnTheMap();
        settings.start = DateTime::Of(2026, 5, 6, 12);
        return settings;
    }
    SavedProps() : PlayTest(SomeDaysLater()) { ClearBoard(); }
};

TEST_F(SavedProps, AreWrittenAgainInTheSameWords) {
    for (const std::string text : KeptProps) {
        const PropSavedData saved{text};
        MergeComponent::NewProp prop;
        saved.Read(PropKeys::PropId, prop.propId);
        prop.square = &At(4, 3);
        prop.savedData = &saved;
        const Ref<PropLogic> made = Board().GenerateProp(prop);
        ASSERT_TRUE(made) << text;
        EXPECT_EQ(made->Save().Save(), text);
        Board().ReleaseProp(made.Get(), false);
    }
}
}  // namespace
