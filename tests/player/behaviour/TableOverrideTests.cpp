/*
 * Applies textual changes to a loaded table and reads the table back. The fixture keeps a pointer
 * to the table it handed over, so After sees the changes in place. It hands the model a text and a
 * version, runs the override and prints the values that could have changed. Bad changes must be
 * logged one by one without stopping those behind them.
 */
#include "engine/services/RemoteConfig.h"
#include "engine/services/Services.h"
#include "player/level/DTMergePlayerLevel.h"
#include "player/overrides/DataOverriderModel.h"
#include "tests/harness/GiveTable.h"
#include "tests/player/PlayerTest.h"

namespace {
struct TableOverrides : PlayerTest {
    DTMergePlayerLevel* levels = nullptr;
    TableOverrides() {
        DTMergePlayerLevel table;
        // Level 2 appears twice on purpose: a change addressed to it may touch only the first such
        // row.
        for (const int level : {1, 2, 2}) {
            auto& row = table.mergePlayerLevelData.emplace_back();
            row.level = level;
            row.expNeededToLevelUp = 10 * level;
        }
        levels = &GiveTable(std::move(table));
    }
    // The experience of the three rows and the reward of the second, after these changes.
    std::string After(const std::string& changes, int version = 10000) {
        DataOverriderModel& model = DataOverriderModel::Instance();
        model.Data.operationString = changes;
        model.Data.overriderVersion = version;
        model.TryOverrideData();
        auto& rows = levels->mergePlayerLevelData;
        return Format("{0} {1} {2} {3}", rows[0].expNeededToLevelUp, rows[1].expNeededToLevelUp,
                      rows[2].expNeededToLevelUp, rows[1].rewardString);
    }
};
// The start of a change: table, list, row type and key member. The key's value, the member, the
// new value and a kind follow, where 0 goes with a number and 1 with text. A Δ parts one change
// from the next.
const std::string Row = "DTMergePlayerLevelδmergePlayerLevelDataδMergePlayerLevelDataδlevelδ";

TEST_F(TableOverrides, ChangeTheFirstRowWithTheKey) {
    EXPECT_EQ(After(Row + "2δexpNeededToLevelUpδ45δ0Δ" + Row + "2δrewardStringδ1|1002|5δ1"),
              "10 45 20 1|1002|5");
    EXPECT_EQ(errors.size(), 0u);
}

// The same change with another version number is left out, and the rows keep 10, 20 and 20.
TEST_F(TableOverrides, AreForOneVersionOfTheGame) {
    EXPECT_EQ(After(Row + "2δexpNeededToLevelUpδ45δ0", 10001), "10 20 20 ");
}

struct BadChange : TableOverrides, testing::WithParamInterface<std::string> {};
TEST_P(BadChange, IsLoggedAndTheOthersCount) {
    // The good change comes last, so the 11 in the first row proves that the bad one did not end
    // the work.
    EXPECT_EQ(After(GetParam() + "Δ" + Row + "1δexpNeededToLevelUpδ11δ0"), "11 20 20 ");
    EXPECT_EQ(errors.size(), 1u);
}
INSTANTIATE_TEST_SUITE_P(
    Changes, BadChange,
    testing::Values("", "DTNothingδrowsδRowδidδ1δvalueδ5δ0",
                    "DTMergePlayerLevelδrowsδMergePlayerLevelDataδlevelδ2δexpNeededToLevelUpδ5δ0",
                    "DTMergePlayerLevelδmergePlayerLevelDataδOtherδlevelδ2δexpNeededToLevelUpδ5δ0",
                    Row + "2δnothingδ5δ0", Row + "2δexpNeededToLevelUpδmanyδ0",
                    Row + "2δexpNeededToLevelUpδ5δ1", Row + "2δrewardStringδ5δ0",
                    Row + "2δexpNeededToLevelUpδ5"));
}  // namespace
