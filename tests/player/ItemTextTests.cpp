/*
 * Checks how items are read from text: table cells parted by |, saved entries parted by ;, lists
 * of both kinds of use, and pools with weights. The ItemText fixture keeps the last logged line,
 * so a case can compare the resulting item and the reported failure together. Table cells fall
 * back to an empty item on failure, while saved entries keep the numbers read so far. The last
 * test needs no fixture, as it maps key ids to offer numbers.
 */
#include <gtest/gtest.h>

#include "engine/base/Chance.h"
#include "engine/base/EngineLog.h"
#include "framework/core/Log.h"
#include "player/items/MergeItemDataPool.h"
#include "tests/harness/ExpectedErrors.h"

namespace {
class ItemText : public testing::Test {
protected:
    ItemText() {
        Log::SetLogHelper(std::make_unique<DefaultLogHelper>());
        EngineLog::PrintFrom(LogLevel::Error);
        // Keeps the latest line and cuts it before the quoted input, so comparisons do not depend
        // on the text being read. A line without that word is kept whole, because find then
        // returns npos.
        EngineLog::Heard().Add(On(&ear, [this](LogLevel, const std::string& line) {
            logged = line.substr(0, line.find(" inputString"));
        }));
    }
    // The listener captures this fixture, so it is removed while the members it writes to still
    // exist.
    ~ItemText() override { EngineLog::Heard().Clear(); }
    Living ear;
    std::string logged;
};

// A text, the item it must give and the start of the expected log line. Left out, failure is
// empty.
struct Case {
    const char* text;
    MergeItemData item;
    const char* failure = "";  // how the logged line begins
};
constexpr const char* Malformed = "MergeItemData Parse Error";
constexpr const char* NoNumber = "MergeItemData Parse Failed";

struct TableForm : ItemText, testing::WithParamInterface<Case> {};
TEST_P(TableForm, IsReadWholeOrNotAtAll) {
    AllowErrors("MergeItemData Parse Error inputString");
    AllowErrors("MergeItemData Parse Failed no whole number");
    AllowErrors("MergeItemData Parse Failed number too large inputString");
    const Case& each = GetParam();
    EXPECT_EQ(MergeItemData(std::string_view(each.text)).ToString(), each.item.ToString());
    EXPECT_TRUE(logged.starts_with(each.failure)) << logged;
    // An empty failure is a prefix of whatever was logged, so the check above would pass on an
    // unexpected error. This one demands silence exactly when no failure is named.
    EXPECT_EQ(logged.empty(), std::string(each.failure).empty()) << logged;
}
// Two parts are an id and an amount, and the type becomes 2 for 101551. Spaces around numbers and
// a fourth part do no harm, but one bad number empties the whole item: 2|5| gives no 2 and no 5.
INSTANTIATE_TEST_SUITE_P(
    Cells, TableForm,
    testing::Values(Case{"1|1002|500", {1, 1002, 500}}, Case{"101551|3", {2, 101551, 3}},
                    Case{" 1 | 1002 | -5 ", {1, 1002, -5}}, Case{"1|1002|5|x", {1, 1002, 5}},
                    Case{"", {}, Malformed}, Case{"7", {}, Malformed}, Case{"x", {}, NoNumber},
                    Case{"2|5|", {}, NoNumber}, Case{"1|1002|99999999999", {}, NoNumber},
                    Case{"1|+-2|3", {}, NoNumber}));

struct SavedForm : ItemText, testing::WithParamInterface<Case> {};
TEST_P(SavedForm, KeepsWhatCouldBeRead) {
    AllowErrors("MergeItemData Parse Error inputString");
    AllowErrors("MergeItemData Parse Failed no whole number");
    AllowErrors("MergeItemData Parse Failed nothing to read inputString");
    const Case& each = GetParam();
    EXPECT_EQ(MergeItemData::FromSaveDataString(each.text).ToString(), each.item.ToString());
    EXPECT_TRUE(logged.starts_with(each.failure)) << logged;
}
// Unlike the table form, 2;5; keeps its 2 and 5, sets the missing amount to 0 and still reports
// the failure.
INSTANTIATE_TEST_SUITE_P(Texts, SavedForm,
                         testing::Values(Case{"1;1002;500", {1, 1002, 500}},
                                         Case{"101551;3", {2, 101551, 3}},
                                         Case{"2;5;", {2, 5, 0}, NoNumber},
                                         Case{"7", {}, Malformed}, Case{"", {}, NoNumber}));

TEST_F(ItemText, ListsKeepOneItemForEachEntry) {
    ExpectError("MergeItemData Parse Error inputString");
    ExpectError("MergeItemData Parse Failed no whole number");
    // Starts with an item in the list to show that parsing replaces the contents and does not
    // append.
    std::vector<MergeItemData> items{{1, 1, 1}};
    MergeItemData::ParseMergeItemDataList("1|1002|5;1|1003|2;", items);
    // The closing separator begins a third, empty entry, which becomes a default item.
    EXPECT_EQ(items, (std::vector<MergeItemData>{{1, 1002, 5}, {1, 1003, 2}, {}}));
    std::vector<int> ids;
    MergeItemData::ParseMergeItemDataListToIntList("101551|1;x;100360|2", ids);
    // The unreadable x leaves a 0 in its place, so later ids keep their positions.
    EXPECT_EQ(ids, (std::vector<int>{101551, 0, 100360}));
    MergeItemData::ParseMergeItemDataList("", items);
    EXPECT_TRUE(items.empty());
}

TEST_F(ItemText, PoolsDrawByWeight) {
    ExpectError("MergeItemDataPool Parse Failed a weight is missing");
    ExpectError("MergeItemDataPool Parse Failed no whole number");
    const MergeItemDataPool pool("1|1002|5:10;-1:30");
    // Weights 10 and 30 add up to 40, yet the bound is 41. The coin entry takes 11 of the 41
    // values, so 41,000 draws should give about 11,000 coins. A share of 10 in 40 would give
    // 10,250, which is outside the tolerance of 500.
    EXPECT_EQ(pool.MaxExclusive(), 41);
    // A fixed seed makes the draws repeatable.
    Chance::Seed(1);
    int coins = 0;
    for (int i = 0; i < 41'000; ++i)
        if (const auto* item = pool.RandomItem()) coins += item->IsCoin();
    EXPECT_NEAR(coins, 11'000, 500);

    const MergeItemDataPool noWeight("1|1002|5");
    EXPECT_EQ(logged, "MergeItemDataPool Parse Failed a weight is missing");
    EXPECT_EQ(noWeight.MaxExclusive(), 0);
    EXPECT_EQ(noWeight.RandomItem(), nullptr);
    // The entry with the unreadable weight does not spoil the one before it. The temporary pool
    // lives to the end of the full expression, so the returned pointer is still valid for IsCoin.
    EXPECT_TRUE(MergeItemDataPool("1|1002|5:10;1|1003|1:x").RandomItem()->IsCoin());
}

TEST(ItemKinds, KeysOpenTheirOffer) {
    const auto key = [](int id) { return MergeItemData(5, id, 1); };
    EXPECT_EQ(key(11006).GetSpirePackConfigID(), 6);
    // The same id under another type is no key, and -1 says so.
    EXPECT_EQ(MergeItemData(1, 11006, 1).GetSpirePackConfigID(), -1);
    EXPECT_EQ(key(3102).GetTaskPassKey(), 1);
    EXPECT_EQ(key(7017).GetEndlessTreasureKey(), 5117);
    // The ids for this offer have a gap: 3009 gives 2709 and 3020 continues with 2710, while 3015
    // in between gives -1.
    EXPECT_EQ(key(3009).GetEndlessTreasureType2Key(), 2709);
    EXPECT_EQ(key(3015).GetEndlessTreasureType2Key(), -1);
    EXPECT_EQ(key(3020).GetEndlessTreasureType2Key(), 2710);
    EXPECT_EQ(key(11211).GetComboFivePackKey(), 7911);
    EXPECT_EQ(key(3242).IsGeneralOnePlusTwoPackKey(), 13);
    EXPECT_EQ(key(3012).IsEnergyChallengeKey(), 1);
    EXPECT_EQ(key(3045).IsPackChallengeKey(), 5);
    EXPECT_EQ(key(5002).WeeklyPassID(), 1);
    EXPECT_EQ(key(6706).IsDiamondPassV2Key(), 6);
    EXPECT_EQ(key(8501).IsWC26ActivityStagePackKey(), 1);
}
}  // namespace
