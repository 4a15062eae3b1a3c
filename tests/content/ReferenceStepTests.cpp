// The check of what the board's sheets name.
#include <gmock/gmock.h>

#include "ContentFolder.h"
#include "tests/harness/ExpectedErrors.h"

namespace {
// A sheet that takes the place of one table, and the complaint it has to cause, from the line
// number on.
struct Fault {
    const char* table;
    const char* sheet;
    const char* complaint;
};
// gtest finds this by its name and shows the complaint when a case fails, in place of the raw
// bytes of the struct.
void PrintTo(const Fault& fault, std::ostream* out) {
    *out << fault.complaint;
}

// Starts from a small set of content without faults, so that a test need only replace the sheet it
// is about. The second base adds GetParam for the TEST_P; a TEST_F on this fixture has no
// parameter and must not call it.
struct BoardReferences : ContentFolder, testing::WithParamInterface<Fault> {
    BoardReferences() {
        Write("art/a.art", "atlas PropAtlas\nBread = plate\natlas ItemAtlas\ncoin = plate\n");
        Write("texts/English/a.txt", "Bread = Bread\nCoin = Coin\nMerging = Merge two.\n");
        Write("sound/a.sound", "merge_1 = tone 400 time=5\n");
        Sheet("DTMergePropData/mergePropData",
              "ID,PropName,PropDescription,AssetName,PropType,Series,Level,Source\n" + Props());
        Sheet("DTMergeItem/mergeItemData", "ID,name,describe,icon\n1002,Coin,Coin,coin\n");
    }
    // The levels of a series have to go up from 1 without a gap. Two levels need just the one
    // sound merge_1; a third would need merge_2 as well.
    static std::string Props() {
        return "1,Bread,null,Bread,DefaultProp_1,5,1,\n"
               "2,Bread,null,Bread,DefaultProp_1,5,2,\n";
    }
    // The errors alone.
    std::vector<std::string> Faults() {
        // Runs the check alone and drops warnings, together with messages that do not begin with a
        // path under content.
        std::vector<std::string> lines = Compile(true);
        std::erase_if(lines, [](const std::string& line) {
            return !line.starts_with("content/") || line.find(": warning: ") != line.npos;
        });
        return lines;
    }
    void Sheet(const std::string& table, const std::string& text) {
        Write("tables/" + table + ".csv", text);
    }
};
}  // namespace

// The first check shows that the content has no faults before the sheet is replaced, so the
// complaint can only come from the new sheet. Others may come along, as a new prop sheet can also
// upset what refers to it.
TEST_P(BoardReferences, WhatIsMissingIsNamed) {
    ASSERT_EQ(Faults(), std::vector<std::string>());
    const Fault& fault = GetParam();
    AllowErrors("MergeItemData Parse Failed");  // of the reader that the game has, too
    Sheet(fault.table, fault.sheet);
    const std::vector<std::string> lines = Faults();
    EXPECT_FALSE(succeeded);
    EXPECT_THAT(lines, testing::Contains("content/tables/" + std::string(fault.table) +
                                         ".csv:" + fault.complaint));
}

// The second prop names prop 1 as its source, whose row could not be read. That must not lead to a
// second complaint.
TEST_F(BoardReferences, ARowThatCannotBeReadIsOneFault) {
    Sheet("DTMergePropData/mergePropData",
          "ID,PropName,PropDescription,AssetName,PropType,Series,Level,Source\n"
          "one,Bread,null,Bread,DefaultProp_1,5,1,\n2,Bread,null,Bread,DefaultProp_1,5,2,1\n");
    EXPECT_THAT(Faults(), testing::ElementsAre(testing::HasSubstr("csv:2 [ID]: \"one\"")));
}

// Numbers count as words and as digits, and minutes are compared with seconds: "Two Coins" fits an
// amount of 2, and 30 minutes fit 1800. "Hourglass" says no number and is left alone. The
// complaint stands at the line of the text and gives the table's number as it is written there.
TEST_F(BoardReferences, ATextThatNamesAnotherNumberThanItsTableIsAFault) {
    Write("texts/English/b.txt", "Two = Two Coins\nHour = Hourglass\nWait = Saves 30 minutes.\n");
    Sheet("DTMergePropData/mergePropData",
          "ID,PropName,PropDescription,AssetName,PropType,Series,Level\n"
          "1,Two,null,Bread,CollectaleProp_9,,\n2,Hour,Wait,Bread,SingleAccelerator_24,,\n");
    Sheet("DTMergeLevelGoodsCollect/levelGoodsCollectData",
          "goodsID,itemId,amount\n1,1002,2\n2,0,1800\n");
    EXPECT_EQ(Faults(), std::vector<std::string>());
    Sheet("DTMergeLevelGoodsCollect/levelGoodsCollectData",
          "goodsID,itemId,amount\n1,1002,5\n2,0,3600\n");
    EXPECT_THAT(Faults(),
                testing::ElementsAre(
                    "content/texts/English/b.txt:1: the text says 2, and its table 5",
                    "content/texts/English/b.txt:3: the text says 30, and its table 3600"));
}

// These cells have the separators of rewards but hold scores, curves or boosts. The mail is a real
// list, yet its entries of the kinds 5, 20 and 4 name neither a prop nor an item of the sheets
// above, and they pass.
TEST_F(BoardReferences, ListsThatOnlyLookLikeRewardsAreNoFaults) {
    Sheet("DTStreakContest/StreakContestRoundConfig", "ConfigID,RewardScore\n1,2|6|4\n");
    Sheet("DTRaceActivityV2/raceActivityV2AIData", "ID,useCurveID\n1,1|2|3\n");
    Sheet("DTCakeActivity/cakeActivityBoostConfigs",
          "configID,step1InfoString\n1,1|1002|10#20#60\n");
    Sheet("DTMail/mailData", "mailID,attachmentRewardString\n1,5|7001|1;20|3|1;4|200004|1\n");
    EXPECT_EQ(Faults(), std::vector<std::string>());
}

constexpr const char* PropSheet = "DTMergePropData/mergePropData";
// A macro, since only literals can be joined with the rows that follow them.
#define PROPS "ID,PropName,PropDescription,AssetName,PropType,Series,Level,Source,ProductionType\n"
INSTANTIATE_TEST_SUITE_P(
    All, BoardReferences,
    testing::Values(
        Fault{PropSheet, PROPS "1,Cake,null,Bread,1,,,,",
              "2 [PropName]: there is no text for \"Cake\""},
        Fault{PropSheet, PROPS "1,Bread,null,Cake,1,,,,",
              "2 [AssetName]: there is no picture PropAtlas[Cake]"},
        Fault{PropSheet, PROPS "1,Bread,null,Bread,1,5,1,,\n2,Bread,null,Bread,1,5,3,,",
              "3 [Level]: the levels of series 5 do not go 1, 2, 3 ..."},
        Fault{PropSheet, PROPS "1,Bread,Merging,Bread,1,5,1,,\n2,Bread,Merging,Bread,1,5,2,,",
              "3 [PropDescription]: the last of a chain cannot be merged, as this text says"},
        Fault{PropSheet,
              PROPS
              "1,Bread,null,Bread,1,5,1,,\n2,Bread,null,Bread,1,5,2,,\n3,Bread,null,Bread,1,5,3,,",
              "4 [Level]: there is no sound merge_2"},
        Fault{PropSheet, PROPS "1,Bread,null,Bread,1,,,2,\n2,Bread,null,Bread,1,,,1,",
              "2 [Source]: these lead to each other: 1 < 2 < 1"},
        Fault{PropSheet, PROPS "1,Bread,null,Bread,2,,,,",
              "2 [PropType]: no table says what it gives"},
        Fault{PropSheet, PROPS "1,Bread,null,Bread,1,,,,1",
              "2 [ProductionType]: there is no recipe for it"},
        Fault{"DTMergePropGenerateData/mergePropGenerateData",
              "ID,GeneratePropString,maxCapacity\n2,1|3;7|1,5\n",
              "2 [GeneratePropString]: there is no prop 7"},
        Fault{"DTMergeLevelInit/mergeLevelInitData", "Row,Column1,Column2\n0,1,2/2001\n",
              "2 [Column]: there is no attachment 2001"},
        Fault{"DTMergeLevelRecipe/mergeLevelRecipeData",
              "ID,Deliverables,reward\n1,2|1,1|1002|5\n2,1|1,1|1003|5\n",
              "3 [reward]: there is no item 1003"},
        Fault{"DTMail/mailData", "mailID,attachmentRewardString\n1,1|1002|5\n2,1|1002|fifty\n",
              "3 [attachmentRewardString]: \"1|1002|fifty\" is no list of items"},
        Fault{"DTShopPackageData/shopPackageDatas", "Type,RewardString\n1,12|1002|5\n",
              "2 [RewardString]: \"12|1002|5\" is no list of items"},
        Fault{"DTJungleActivity/jungleActivityInfos", "infoID,rewardString\n1,2|1|1;1|1003|5\n",
              "2 [rewardString]: there is no item 1003"},
        Fault{"DTStageCompActivity/stageCompSingleRoundData", "ID,rewards\n1,1|1002|5_2|7|1\n",
              "2 [rewards]: there is no prop 7"},
        Fault{"DTCakeActivity/cakeActivityStageRewardInfos",
              "rewardInfoID,rewardString\n1,16|7|1\n", "2 [rewardString]: there is no prop 7"}));

// A fixture of its own, so that this test has its own suite while it keeps the content that
// BoardReferences writes.
struct OrderSheets : BoardReferences {};
// At first the third order waits for the other two, which is fine as both can come. Then 10302 and
// 10303 wait for each other, so neither can ever come. Together with the unknown recipe 4 that
// makes three faults.
TEST_F(OrderSheets, AnOrderThatCanNeverComeIsNamed) {
    Sheet("DTMergeLevelRecipe/mergeLevelRecipeData", "ID,Deliverables\n1,2|1\n");
    const std::string header = "ID,after,RecipeIDString\n";
    Write("orders/MainLine.csv", header + "10301,,1|1\n10302,10301,1|1\n10303,10301;10302,1|2\n");
    EXPECT_EQ(Faults(), std::vector<std::string>());
    Write("orders/MainLine.csv", header + "10301,,1|1\n10302,10303,1|1\n10303,10302,4|1\n");
    const std::vector<std::string> lines = Faults();
    // Has to stop the test if the count differs, as the lines are used by index below.
    ASSERT_EQ(lines.size(), 3u);
    EXPECT_EQ(
        lines[0],
        "content/orders/MainLine.csv [after]: order 10302 can never come: see what it waits for");
    EXPECT_EQ(lines[2], "content/orders/MainLine.csv:4 [RecipeIDString]: there is no recipe 4");
}
