/*
 * Covers the drawing of experiment arms from remote values, their reports and their saved records,
 * and also event tiers and the daily ad value. Arms live in one shared model, which tests may fill
 * by hand to play a player from an earlier version. NewEvents returns what was sent since its last
 * call, so calling it before a step throws away the events of the preparation.
 */
#include "engine/data/Base64.h"
#include "services/experiments/ABTestManager.h"
#include "services/experiments/ABTestModel.h"
#include "services/experiments/TaichiModel.h"
#include "tests/services/ServicesTest.h"

namespace {
using testing::ElementsAre;

struct ExperimentTest : ServicesTest {
    ExperimentTest() {
        Start();
        Connect();
    }
    static ABTestModelData& Arms() { return ABTestModel::Instance().Data; }
};

struct Drawing {
    const char* key;
    const char* remote;
    // Points to the field of the arm, so one test can serve experiments whose arms are separate
    // members.
    int ABTestModelData::*member;
    int arm;
    std::vector<std::string> events;
};
struct DrawingTest : ExperimentTest, testing::WithParamInterface<Drawing> {};

TEST_P(DrawingTest, ArmIsDrawnOnceFromTheRemoteValue) {
    const Drawing& wanted = GetParam();
    remote->texts[wanted.key] = wanted.remote;
    NewEvents();
    ABTestManager::InitABTestConfigInProcedureMap();
    EXPECT_EQ(Arms().*wanted.member, wanted.arm);
    EXPECT_EQ(NewEvents(), wanted.events);
    // A changed remote value must not move the player. This holds for refused values too: a row
    // that ended at arm 0 stays there although "1" is now offered.
    remote->texts[wanted.key] = "1";
    ABTestManager::InitABTestConfigInProcedureMap();
    EXPECT_EQ(Arms().*wanted.member, wanted.arm) << "an arm is for ever";
}

using Data = ABTestModelData;
// Some values are refused and give arm 0 without an event: "3" for an experiment that does not
// know it, and " 1", because the space is not trimmed. Accepted ones may send one event or two.
INSTANTIATE_TEST_SUITE_P(
    Experiments, DrawingTest,
    testing::Values(
        Drawing{"EndlessGeneratorStyle20251111",
                "3",
                &Data::endlessGeneratorStyle20251111,
                3,
                {"EndlessGeneratorStyle20251111_3"}},
        Drawing{"LowerEnergyDiaPrice_20260409", "3", &Data::lowerEnergyDiaPrice_20260409, 0, {}},
        Drawing{"BubbleSaleSchedule_20260121",
                "2",
                &Data::bubbleSaleSchedule_20260121,
                2,
                {"BubbleSaleSchedule_20260121_Alter"}},
        Drawing{"MergeTask_20261019",
                "2",
                &Data::mergeTask_20261019,
                2,
                {"MergeTask_20261019_Trigger", "MergeTask_20261019_2_GP"}},
        Drawing{"MergeTask_20261019", " 1", &Data::mergeTask_20261019, 0, {}}));

TEST_F(ExperimentTest, ArmsOfTheLevelAndOfEarlierVersionsAreMended) {
    // These arms are set as if an earlier version had drawn them. The older schedule arm wins over
    // the remote "3" of its successor, and the payer's arm is reported once.
    Arms().multiEnergyx2ToLv12_250815 = 2;
    Arms().activityScheduleABTest_20260506 = 1;
    Arms().playerIsIAPScheme = 1;
    remote->texts["ActivityScheduleABTest_20260520"] = "3";
    GameManager::PlayerData->SetAnimLevel(14);
    NewEvents();
    ABTestManager::InitABTestConfigInProcedureMap();
    EXPECT_EQ(Arms().multiEnergyx2ToLv12_250815, 2);
    EXPECT_EQ(ABTestManager::GetEffectiveActivityScheduleABTestArm(), 1);
    EXPECT_TRUE(ABTestManager::PlayerIsIAPScheme());
    EXPECT_THAT(NewEvents(), ElementsAre("PlayerIsIAPScheme"));
    // Level 15 is where arm 2 of the first experiment becomes arm 1; at 14 it was left alone.
    GameManager::PlayerData->SetAnimLevel(15);
    NewEvents();
    ABTestManager::InitABTestConfigInProcedureMap();
    EXPECT_EQ(Arms().multiEnergyx2ToLv12_250815, 1);
    EXPECT_THAT(NewEvents(), ElementsAre()) << "told once";
}

TEST_F(ExperimentTest, TheMultiEnergyArmIsReportedOnceAndOnlyToThoseWhoTakePart) {
    remote->texts["MultiEnergyBehaviourABTest_20260616"] = "2";
    GameManager::PlayerData->SetAnimLevel(13);
    NewEvents();
    const auto draw = ABTestManager::InitABTestConfig_MultiEnergyBehaviourABTest_20260616;
    const auto report = ABTestManager::ReportMultiEnergyBehaviourABTest_20260616;
    // The argument is the highest level that takes part. At level 13 a limit of 12 draws nothing,
    // so there is nothing to report. With 13 an arm is drawn, and the second report stays silent.
    draw(12);
    report();
    EXPECT_THAT(NewEvents(), ElementsAre()) << "above the level";
    draw(13);
    report();
    report();
    EXPECT_THAT(NewEvents(), ElementsAre("ABTestEvent_20260616_MultiEnergy",
                                         "ABTestEvent_20260616_MultiEnergy_GP_2"));
}

TEST_F(ExperimentTest, RecordsOfOtherVersionsAreRead) {
    // Another version's record, of the first two experiments or of one more than there are.
    const auto record = [](int count) {
        // A record is a count, one size byte of 4 for each number, and then the numbers with the
        // lowest byte first. For two numbers that makes 1 + 2 + 8 = 11 bytes, holding 1 and 2.
        std::string bytes(1, static_cast<char>(count));
        bytes.append(static_cast<std::size_t>(count), 4);
        for (int i = 0; i < count; ++i) bytes.append({static_cast<char>(i + 1), 0, 0, 0});
        return bytes;
    };
    const auto read = [&](const std::string& bytes) {
        WholeSave save;
        save.Set("MP.ABTestModelData", Base64::Write(bytes));
        // Import returns a step that is called at once here. The test for damaged records below
        // covers both halves together.
        ABTestModel::Instance().Import(save, SaveVersion::Binary)();
    };
    read(record(2));
    EXPECT_EQ(Arms().remoteConfig_DiaPassBehaviour20250728, 2);
    EXPECT_EQ(Arms().remoteConfig_AdsActivityDisable20250805, -1);
    // One number more than the model has fields. The last field gets 46, the 47th number is
    // skipped, and writing the model again gives a record of 46.
    read(record(47));
    EXPECT_EQ(Arms().matrixPack_20261125, 46);
    EXPECT_EQ(Base64::Read(ABTestModel::Instance().Serialize(SaveVersion::Binary))->size(),
              1u + 46 + 4 * 46);
    // Cut from 236 bytes to 100, the record ends among its numbers.
    EXPECT_THROW(read(record(47).substr(0, 100)), std::exception);
    EXPECT_EQ(Arms().matrixPack_20261125, 46) << "a damaged record changes nothing";
}

TEST(EventTiers, ASecondRewardSetIsTheSameForAll) {
    const std::vector<int> entries = {5, 6, 7};
    const auto find = ABTestManager::ResolvePlayerActivityTierDictionaryEntry;
    // The second argument counts from one, so 2 finds the entry 6. With 1 as the third argument
    // both 2 and 3 find the last entry, 7, but numbers outside the list still give -1.
    EXPECT_EQ(find(entries, 2, 0), 6);
    EXPECT_EQ(find(entries, 2, 1), 7);
    EXPECT_EQ(find(entries, 3, 1), 7);
    EXPECT_EQ(find(entries, 4, 1), -1);
    EXPECT_EQ(find(entries, 0, 0), -1);
}

TEST_F(ExperimentTest, ADayOfAdsIsToldAtEachThreshold) {
    TaichiModel& day = TaichiModel::Instance();
    day.FetchThresholds();
    NewEvents();
    day.RecordAdValue(9);
    EXPECT_THAT(NewEvents(), ElementsAre()) << "no thresholds from afar";

    remote->numbers = {{"top10Threshold", 6},
                       {"top20Threshold", 5},
                       {"top30Threshold", 4},
                       {"top40Threshold", 3},
                       {"top50Threshold", 2}};
    day.FetchThresholds();
    // A day and a second later the 9 recorded before no longer counts, so the sum starts from
    // zero.
    clock->Advance(86'401);
    Frame();
    // 4.5 passes the thresholds 2, 3 and 4 but not 5, which gives three events, the lowest
    // threshold first. Adding 0.1 makes 4.6, which passes no new one, and the old ones are not
    // told again.
    day.RecordAdValue(4.5f);
    EXPECT_THAT(NewEvents(), ElementsAre("AdLTV_OneDay_Top50Percent", "AdLTV_OneDay_Top40Percent",
                                         "AdLTV_OneDay_Top30Percent"));
    day.RecordAdValue(0.1f);
    EXPECT_THAT(NewEvents(), ElementsAre());
}
}  // namespace
