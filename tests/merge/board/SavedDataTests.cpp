/*
 * Turns lines of saved prop data into key and value pairs and back. A line has the form key|value,
 * with an underscore between pairs, and the cases compare what Save() or a question to the object
 * gives with what the line should hold. Refused and damaged pairs leave the others as they were,
 * and taking out a material keeps the lists beside CML in step.
 */
#include <gtest/gtest.h>

#include "framework/core/Log.h"
#include "merge/board/SavedData.h"
#include "tests/harness/ExpectedErrors.h"

namespace {
TEST(SavedData, GoesThroughItsLineUnchanged) {
    PropSavedData saved;
    EXPECT_EQ(saved.Save(), "");
    saved.SetData("ID", 101);
    saved.SetData("BTH", "20577");
    // A key set twice keeps its first place and takes the last value, so ID stays before BTH.
    saved.SetData("ID", 102);
    EXPECT_EQ(saved.Save(), "ID|102_BTH|20577");
    EXPECT_EQ(PropSavedData(saved.Save()), saved);
}

struct Refused {
    const char *key, *value;
};
class RefusedPairs : public testing::TestWithParam<Refused> {};
TEST_P(RefusedPairs, LeaveTheOldValue) {
    // An empty key leaves two spaces in this message.
    AllowErrors("SavedData SetData() - Key  is invalid");
    AllowErrors("SavedData SetData() - Key A_B is invalid");
    AllowErrors("SavedData SetData() - Key A|B is invalid");
    AllowErrors("SavedData SetData() - Key ID 's Value");
    PropSavedData saved("ID|101");
    saved.SetData(GetParam().key, GetParam().value);
    EXPECT_EQ(saved.Save(), "ID|101");
}
INSTANTIATE_TEST_SUITE_P(, RefusedPairs,
                         testing::Values(Refused{"ID", ""}, Refused{"ID", "1$2"},
                                         Refused{"ID", "1#2"}, Refused{"A_B", "1"},
                                         Refused{"", "1"}, Refused{"A|B", "1"}));

TEST(SavedData, ADamagedPieceIsLeftOutAlone) {
    Log::SetLogHelper(std::make_unique<DefaultLogHelper>());
    ExpectError("Saved data LMRT");
    ExpectError("is damaged and is left out");
    // Here BTH has no bar and |5 has no key, so both go. Of the two CMC pieces the first one
    // counts, unlike with SetData().
    const PropSavedData saved("ID|101_BTH_|5_CMC|3_CMC|9_LMRT|x");
    EXPECT_EQ(saved.Save(), "ID|101_CMC|3_LMRT|x");
    std::int64_t stamp = 7;
    // Neither an unreadable value nor an absent key touches the variable.
    saved.Read("LMRT", stamp);
    saved.Read("LART", stamp);
    EXPECT_EQ(stamp, 7);
}

struct Taking {
    std::string before;
    int material;
    std::string after;
};
class TakenMaterials : public testing::TestWithParam<Taking> {};
TEST_P(TakenMaterials, LeaveTheOthersWithWhatBelongsToThem) {
    const auto& [before, material, after] = GetParam();
    PropSavedData saved(before);
    EXPECT_EQ(saved.RemoveTargetPropIDFromCMLList(material), before != after);
    EXPECT_EQ(saved.Save(), after);
}
// The three lists go by position. Taking 7, the second of CML, takes the 3 from CMLE and the 2
// from CMLB; CMLE then holds nothing and its key goes too.
INSTANTIATE_TEST_SUITE_P(
    , TakenMaterials,
    testing::Values(Taking{"ID|9_CML|5", 5, "ID|9"}, Taking{"CML|5;7", 7, "CML|5"},
                    Taking{"CML|15;25", 5, "CML|15;25"},  // part of a longer id
                    Taking{"CML|5;5;7", 5, "CML|5;7"},    // one for each call
                    Taking{"CML|5;7;8_CMLE|;3;_CMLB|1;2;3", 7, "CML|5;8_CMLB|1;3"},
                    Taking{"CML|5;7;8_CMLE|;3;_CMLB|1;2;3", 5, "CML|7;8_CMLE|3;_CMLB|2;3"},
                    Taking{"ID|9", 5, "ID|9"}));

TEST(SavedData, TellsWhetherAnInstrumentCooks) {
    EXPECT_FALSE(PropSavedData("ID|9").IsCookingOrCookingFinished());
    EXPECT_FALSE(PropSavedData("SCTS|0").IsCookingOrCookingFinished());
    EXPECT_TRUE(PropSavedData("SCTS|1777896000").IsCookingOrCookingFinished());
    EXPECT_TRUE(PropSavedData("CML|15;25").ContainingMaterialListContainsTargetPropID(25));
    EXPECT_FALSE(PropSavedData("CML|15;25").ContainingMaterialListContainsTargetPropID(5));
}
}  // namespace
