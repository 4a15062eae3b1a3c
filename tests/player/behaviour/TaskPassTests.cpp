/*
 * Follows a task pass from opening through points, quests and purchases to its end. The fixture
 * supplies small tables for levels and quests, and Runs swaps in a single period;
 * CheckTaskPassShouldOpen then opens the pass that the later calls work on. Refresh renews the
 * quests each day, after the scripted screen has been asked to settle the old ones. The tests
 * write to the stored data directly where they need leftovers of an earlier pass.
 */
#include "player/behaviour/taskpass/DTTaskPassLevel.h"
#include "player/behaviour/taskpass/DTTaskPassQuestsPoolV2.h"
#include "player/fronts/TaskPassFront.h"
#include "rewards/CreditEffects.h"
#include "tests/player/behaviour/BehaviourTest.h"

namespace behaviour {
namespace {
struct Screens : TaskPassFront, Singleton<Screens> {
    // -1 means that no settlement was asked for, which 0 could not say.
    int unpaidQuests = -1;  // as the last settlement found them
    // Notes how many quests are still listed at the moment of the call, which shows whether the
    // settlement comes before or after the list is replaced.
    void SettleUnclaimedDailyTaskPassScoreV2OnDailyRefresh() override {
        unpaidQuests = static_cast<int>(
            PlayerBehaviorModel::Instance().Data.TaskPassData.recentTaskIDList.size());
    }
};

struct TaskPass : Behaviour {
    TaskPass() {
        TaskPassFront::Install<Screens>();
        // The lowest wave at which a pass may open; 2 is too low.
        Orders::Instance().wave = 3;
        GiveTable(DTTaskPassPeriod());
        DTTaskPassLevel levels;
        // Group 4 asks for 100, 150 and 200 points. Group 9 stands first so that taking rows
        // without looking at the group would show, and group 5 has a level that costs nothing.
        levels.taskPassLevelData = {Level(9, 0, 7), Level(4, 0, 100), Level(4, 1, 150),
                                    Level(4, 2, 200), Level(5, 0, 0)};
        GiveTable(std::move(levels));
        DTTaskPassQuestsPoolV2 quests;
        // Energy quests stand at 0 and 2 with another type between them, so progress has to find
        // both.
        for (const auto type : {TaskPassTaskType::SpendEnergy_5, TaskPassTaskType::Merge_2,
                                TaskPassTaskType::SpendEnergy_5})
            quests.taskPassQuestsPoolV2.emplace_back().finishType = type;
        GiveTable(std::move(quests));
    }
    static TaskPassLevelData Level(int group, int level, int score) {
        TaskPassLevelData row;
        row.rewardGroupID = group;
        row.level = level;
        row.score = score;
        return row;
    }
    // Replaces the whole period table, so one period exists at a time.
    static void Runs(int id, const char* from, const char* to, int group = 4) {
        DTTaskPassPeriod periods;
        auto& row = periods.taskPassPeriodData.emplace_back();
        row.periodID = id;
        row.startDay = from;
        row.endDay = to;
        row.rewardGroupID = group;
        GiveTable(std::move(periods));
    }
    static PlayerTaskPassData& Pass() { return Record().TaskPassData; }
};

TEST_F(TaskPass, PointsGiveLevelsAndTheLastOneComesAgainAndAgain) {
    Runs(8, "2026/5/1", "2026/5/28");
    ASSERT_TRUE(Model().CheckTaskPassShouldOpen());
    // The second step holds 80 + 500 = 580 points: less 100, 150 and 200 that is level 3 with 130
    // left. Past the last row each level costs 200 again, so 130 + 70 gives level 4 with 0 left.
    struct {
        int added, level, rest;
    } const steps[] = {{80, 0, 80}, {500, 3, 130}, {70, 4, 0}, {199, 4, 199}, {1, 5, 0}};
    for (auto& step : steps) {
        Model().AddTaskPassPoint(step.added);
        EXPECT_EQ(Model().GetTaskPassLevel(), step.level);
        EXPECT_EQ(Model().GetTaskPassPoint(), step.rest);
    }
    // A cost of 0 could be paid forever; the level has to stay at 0 instead of climbing without
    // end.
    Pass().taskPassRewardGroupID = 5;  // a level that cannot be left
    Pass().taskPassLevel = 0;
    Model().AddTaskPassPoint(1000);
    EXPECT_EQ(Model().GetTaskPassLevel(), 0);
}

TEST_F(TaskPass, QuestsAreFoundByTypeAndTellTheirFirstReward) {
    DTTaskPassQuestsPoolV2 quests;
    quests.taskPassQuestsPoolV2.resize(3);
    quests.taskPassQuestsPoolV2[1].QuestType = 1;
    quests.taskPassQuestsPoolV2[2].questReward = "1|1002|40;1|1004|5";
    // Row 1 has another type, so the second match is the quest with index 2, the very same object.
    // Of its two rewards the one before the semicolon is the primary, and a quest without a reward
    // gives an empty item.
    const auto normal = quests.GetQuestsByQuestType(0);
    ASSERT_EQ(normal.size(), 2u);
    EXPECT_EQ(normal[1], quests.GetQuestByIndex(2));
    EXPECT_EQ(normal[1]->GetPrimaryQuestRewardItem(), MergeItemData("1|1002|40"));
    EXPECT_EQ(normal[0]->GetPrimaryQuestRewardItem(), MergeItemData());
}

TEST_F(TaskPass, OpensWhenThePlayerHasComeFarEnoughAndAPeriodRuns) {
    Runs(8, "2026/5/6", "2026/5/28");
    Orders::Instance().wave = 2;
    At(DateTime::Of(2026, 5, 6));
    EXPECT_FALSE(Model().CheckTaskPassShouldOpen());
    Orders::Instance().wave = 3;
    // Leftovers of an earlier pass, which opening has to clear away: the purchase, the claimed
    // levels and the quests.
    Pass().hasPurchaseSuperBP = true;  // in the last one
    Pass().claimedTPLevelRewardList = {1, 2};
    Pass().recentTaskIDList = {0, 1};
    EXPECT_TRUE(Model().CheckTaskPassShouldOpen());
    // The pass is open now, so a second call has nothing to open.
    EXPECT_FALSE(Model().CheckTaskPassShouldOpen());
    EXPECT_EQ(Pass().taskPassPeriodID, 8);
    // The end day counts up to the last second before 16:00 UTC, where the game day turns.
    EXPECT_EQ(TimeUtil::TimeStampInSecondsToUtcDateTime(Pass().endTimeStampInSecond),
              DateTime::Of(2026, 5, 28, 15, 59, 59));
    EXPECT_FALSE(Model().GetTaskPassHasPurchaseSuperBP());
    EXPECT_FALSE(Model().GetTargetTPLevelRewardClaimed(1));
    EXPECT_EQ(Model().GetRecentTaskIDList(), (std::vector{0, 1, 2}));
    EXPECT_EQ(Screens::Instance().unpaidQuests, 0);  // the old quests earn nothing in the new pass
}

TEST_F(TaskPass, OneThatOpensOnTheLastDayRunsADayLonger) {
    Runs(8, "2026/5/1", "2026/5/28");
    const std::int64_t end =
        TimeUtil::DateTimeToTimeStampInSeconds(DateTime::Of(2026, 5, 28, 15, 59, 59));
    // With exactly a day left the pass keeps its end; one second less and it gets another 86,400
    // seconds.
    At(DateTime::FromUnixSeconds(end - 86'400));
    Model().CheckTaskPassShouldOpen();
    EXPECT_EQ(Model().GetTaskPassEndTimestampInSecond(), end);
    // The pass has to be ended first, as an open one would keep its stored end.
    Model().EndTaskPass();
    At(DateTime::FromUnixSeconds(end - 86'399));
    Model().CheckTaskPassShouldOpen();
    EXPECT_EQ(Model().GetTaskPassEndTimestampInSecond(), end + 86'400);
}

// The period with id 0 opens although its dates are long past, and runs for 30 days from now. It
// does so once: closing it by hand does not bring it back.
TEST_F(TaskPass, FirstPassOpensWithoutAPeriodAndHasQuests) {
    Runs(0, "2020/1/1", "2020/1/28");
    ASSERT_TRUE(Model().CheckTaskPassShouldOpen());
    EXPECT_EQ(Model().GetTaskPassEndTimestampInSecond(), Now() + 30 * 86'400);
    EXPECT_EQ(Model().GetRecentTaskIDList().size(), 3u);
    Pass().isOpen = false;
    EXPECT_FALSE(Model().CheckTaskPassShouldOpen());
}

TEST_F(TaskPass, QuestsBeginAnewEachDayUntilThePassIsOver) {
    Runs(8, "2026/5/1", "2026/5/5");
    Model().Refresh();
    Model().CheckTaskPassShouldOpen();
    // The 77 shows what happens to the caller's list: an open pass replaces it with the quests
    // that moved on, a closed one leaves it untouched.
    std::vector<int> affected = {77};
    const auto spend = [&] {
        Model().AddTPTaskTypeProgress(static_cast<int>(TaskPassTaskType::SpendEnergy_5), 10,
                                      affected);
    };
    spend();
    EXPECT_EQ(affected, (std::vector{0, 2}));
    EXPECT_EQ(Model().GetTaskIDProgress(2), 10);
    EXPECT_EQ(Model().GetTaskIDProgress(1), 0);
    Pass().claimedTaskIDList = {2};

    At(DateTime::Of(2026, 5, 4, 16));
    Model().Refresh();
    // All three quests were still listed during the settlement, so points earned the day before
    // can be paid out before progress and claims are wiped.
    EXPECT_EQ(Screens::Instance().unpaidQuests, 3);  // paid before they go
    EXPECT_EQ(Model().GetTaskIDProgress(2), 0);
    EXPECT_TRUE(Pass().claimedTaskIDList.empty());
    spend();
    // One second after the end at 15:59:59. Refresh must not start new quests now, so the progress
    // of 10 stays until the pass is ended.
    At(DateTime::Of(2026, 5, 5, 16));
    Model().Refresh();
    EXPECT_TRUE(Model().GetTaskPassShouldEnd());
    EXPECT_EQ(Model().GetTaskIDProgress(2), 10);

    Model().EndTaskPass();
    affected = {77};
    spend();
    EXPECT_EQ(affected, std::vector{77});
}

// Without the quest table the pass still opens, with an empty list; the first look after the table
// arrives fills it.
TEST_F(TaskPass, QuestsThatWereMissingComeWhenTheTablesDo) {
    Runs(8, "2026/5/1", "2026/5/28");
    GameManager::DataTable->DestroyDataTable<DTTaskPassQuestsPoolV2>();
    Model().CheckTaskPassShouldOpen();
    EXPECT_TRUE(Model().GetRecentTaskIDList().empty());
    GiveTable(DTTaskPassQuestsPoolV2()).taskPassQuestsPoolV2.resize(2);
    EXPECT_EQ(Model().GetRecentTaskIDList().size(), 2u);
}

// Each offer is remembered as the new starting level: from 3 the next is due at 5, from 5 at 7.
// The levels 4, 6 and 8 stay quiet.
TEST_F(TaskPass, IsOfferedAgainEveryTwoLevels) {
    Pass().taskPassPopPurchaseLevel = 3;
    std::string offered;
    for (int level = 4; level < 9; ++level) {
        Model().SetTaskPassAnimLevel(level);
        offered += Model().CheckNeedToPopPurchase() ? 'x' : '-';
    }
    EXPECT_EQ(offered, "-x-x-");
}

// Twelve old points count tenfold, so with the 5 added there are 125. The old value is put back
// before the second sync to show that it is not turned over again. A level is worth 100 here, so
// the sum holds whether or not the points became a level.
TEST_F(TaskPass, OldPointsAreTurnedIntoNewOnesOnceAndTakeNoneAway) {
    Pass().taskPassPoint = 12;
    Model().AddTaskPassPoint(5);
    Pass().taskPassPoint = 12;
    Model().TrySyncTaskPassPoint();
    EXPECT_EQ(Model().GetTaskPassPoint() + 100 * Model().GetTaskPassLevel(), 125);
}

struct Key {
    bool hadPass;
    int id;
    std::pair<bool, bool> passes;  // then bought: the pass, the super pass
};
struct BoughtPass : TaskPass, testing::WithParamInterface<Key> {};
TEST_P(BoughtPass, IsCreditedByItsKey) {
    Model().SetTaskPassHasPurchaseBP(GetParam().hadPass);
    const MergeItemData key(5, GetParam().id, 1);
    for (auto& effect : CreditEffects()) {
        // The effects are tried in order and the first that fits takes the key; going on could
        // credit one purchase twice.
        if (!effect.fits(key)) continue;
        effect.credit(key, "IAP", true);
        break;
    }
    EXPECT_EQ(
        std::pair(Model().GetTaskPassHasPurchaseBP(), Model().GetTaskPassHasPurchaseSuperBP()),
        GetParam().passes);
}
// 3101 brings the pass, 3102 both passes at once. 3103 is the step up from the pass to the super
// pass: it works for a player who has the pass and gives nothing to one who does not.
INSTANTIATE_TEST_SUITE_P(Keys, BoughtPass,
                         testing::Values(Key{false, 3101, {true, false}},
                                         Key{false, 3102, {true, true}},
                                         Key{false, 3103, {false, false}},
                                         Key{true, 3103, {true, true}}));
}  // namespace
}  // namespace behaviour
