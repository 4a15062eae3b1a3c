// Quest points, chests and the piggy bank, as tables of cases.
#include <gtest/gtest.h>

#include "offers/kit/OfferBasics.h"
#include "offers/passes/piggy/PiggyBankManager.h"
#include "offers/passes/task/TaskPassManager.h"
#include "player/PlayerDataComponent.h"
#include "player/behaviour/PlayerBehaviorModel.h"
#include "player/behaviour/taskpass/DTTaskPassLevel.h"
#include "player/behaviour/taskpass/DTTaskPassQuestsPoolV2.h"
#include "tests/harness/GiveTable.h"
#include "tests/offers/OfferTest.h"

namespace {
using PassRules = OfferTest;
constexpr int Hour = 3600;

PlayerTaskPassData& Pass() {
    return PlayerBehaviorModel::Instance().Data.TaskPassData;
}

TEST_F(PassRules, AQuestPaysOnceOrForEachMultipleWhetherItIsClaimedOrTheDayTurns) {
    Wake({"TaskPass"});
    // Seven progress on a repeatable quest of 3 pays twice and leaves 1: 2 * 20 = 40, or 60 with
    // the super pass, which adds half. The other kind pays once and keeps its progress. Scores 5,
    // 3 and 1 pin the rounding: they become 7, 5 and 1, as if the extra 2.5, 1.5 and 0.5 went to
    // the nearest even number. A condition of 0 pays nothing, although any progress would reach
    // it.
    const struct {
        bool isRepeatable;
        int condition, score, progress;
        bool hasSuperPass;
        int points, times, progressLeft;
    } cases[] = {{true, 3, 20, 7, false, 40, 2, 1},    {true, 3, 20, 7, true, 60, 2, 1},
                 {false, 3, 40, 70, false, 40, 1, 70}, {false, 3, 40, 2, true, 0, 0, 2},
                 {false, 3, 5, 3, true, 7, 1, 3},      {false, 3, 3, 3, true, 5, 1, 3},
                 {false, 3, 1, 3, true, 1, 1, 3},      {false, 0, 40, 9, false, 0, 0, 9}};
    TaskPassManager& manager = TaskPassManager::Instance();
    for (auto& one : cases) {
        SCOPED_TRACE(testing::Message() << &one - cases);
        DTTaskPassQuestsPoolV2 pool;
        // The pool holds one quest, so its place, 0, is the ID that the record and the claim below
        // use.
        TaskPassQuestDataV2& quest = pool.taskPassQuestsPoolV2.emplace_back();
        quest.QuestType = one.isRepeatable ? 1 : 0;
        quest.condition = std::to_string(one.condition);
        quest.score = one.score;
        GiveTable(std::move(pool));
        Pass().hasPurchaseSuperBP = one.hasSuperPass;
        // Both ways of paying change the record, so each starts from this same state; otherwise
        // the claim made by the taps would still stand when the day's turn is tried.
        const auto begin = [&] {
            Pass().newTaskPassPoint = Pass().taskPassLevel = Pass().todayFinishedTaskNum = 0;
            Pass().recentTaskIDList = {0};
            Pass().taskIDProgressDic[0] = one.progress;
            Pass().claimedTaskIDList.clear();
        };
        begin();
        // The second tap must add nothing: a repeatable quest has less than one multiple left, and
        // a single one is already claimed.
        for (int tap = 0; tap < 2; ++tap) manager.FinishTargetDailyTaskV2(0);
        EXPECT_EQ(Pass().newTaskPassPoint, one.points);
        EXPECT_EQ(Pass().todayFinishedTaskNum, one.times);
        EXPECT_EQ(Pass().taskIDProgressDic[0], one.progressLeft);
        begin();
        manager.SettleUnclaimedDailyTaskPassScoreV2OnDailyRefresh();
        EXPECT_EQ(Pass().newTaskPassPoint, one.points) << "at the day's turn";
    }
}

TEST_F(PassRules, TheChestForThreeQuestsOpensOnceADay) {
    Wake({"TaskPass"});
    TaskPassManager& manager = TaskPassManager::Instance();
    Pass().todayFinishedTaskNum = 2;
    EXPECT_FALSE(manager.ClaimTaskProgressChestReward());
    Pass().todayFinishedTaskNum = 3;
    EXPECT_TRUE(manager.ClaimTaskProgressChestReward());
    EXPECT_FALSE(manager.ClaimTaskProgressChestReward());
    EXPECT_EQ(credited[KeyOf(TaskPassManager::DailyTaskProgressRewardMIDList()[0])], 1);
}

TEST_F(PassRules, FullChestsThatNobodyOpenedArePaidOnceWhenTheDayTurns) {
    Wake({"TaskPass"});
    TaskPassManager& manager = TaskPassManager::Instance();
    const MergeItemData energy = TaskPassManager::DailyTaskProgressRewardMIDList()[0];
    const MergeItemData bonus = manager.GetBonusPointChestRewardList().at(0);
    // The first round stands one short of both thresholds, the other two exactly on them. Nothing
    // clears the credits between rounds, so an unchanged total after the third shows that a
    // repeated settlement pays nothing more.
    for (const int isFull : {0, 1, 1}) {
        Pass().todayFinishedTaskNum = TaskPassManager::QuestsForChest - 1 + isFull;
        Pass().taskBonusPointV2 = TaskPassManager::GetBonusPointThreshold() - 1 + isFull;
        manager.SettleUnclaimedDailyTaskPassScoreV2OnDailyRefresh();
        EXPECT_EQ(credited[KeyOf(energy)], isFull * energy.itemNum);
        EXPECT_EQ(credited[KeyOf(bonus)], isFull * bonus.itemNum);
    }
}

TEST_F(PassRules, AFullChestOfThePassesLastDayIsPaidAtItsEnd) {
    Wake({"TaskPass"});
    visitor.ComeBackAt(DateTime::Of(2026, 5, 24, 12));
    Pass().todayFinishedTaskNum = TaskPassManager::QuestsForChest;
    PlayerBehaviorModel::Instance().SaveToLocal();
    visitor.ComeBackAt(DateTime::Of(2026, 5, 24, 17));
    visitor.GoToMap();
    EXPECT_EQ(credited[KeyOf(TaskPassManager::DailyTaskProgressRewardMIDList()[0])], 1);
}

TEST_F(PassRules, TheEndlessChestPaysEachLevelBeyondTheLastOnceToOwnersOfTheSuperPass) {
    Wake({"TaskPass"});
    DTTaskPassLevel levels;
    for (int level = 0; level <= 3; ++level) {
        TaskPassLevelData& row = levels.taskPassLevelData.emplace_back();
        row.rewardGroupID = GameManager::PlayerData->GetTaskPassRewardGroupID();
        row.level = level;
        row.score = 100;
        row.reward = row.taskPassReward = "1|1002|7";
        // Rows 0 to 2 are ordinary and row 3 stands for the levels from 3 upwards, so a player at
        // level 5 has levels 3, 4 and 5 of the endless chest.
        row.isEndlessChest = level == 3;
    }
    GiveTable(std::move(levels));
    TaskPassManager& manager = TaskPassManager::Instance();
    Pass().taskPassLevel = 5;
    Pass().claimedTPLevelRewardList = {0, 1};
    Pass().hasPurchaseBP = true;
    EXPECT_FALSE(manager.ClaimFirstEndlessChestReward());
    // With levels 0 and 1 taken, the free side has level 2 left; the six match levels 0 to 5 on
    // the premium side.
    EXPECT_EQ(TaskPassManager::GetAllTaskPassUnclaimedRewardCount(), 1 + 6);
    Pass().hasPurchaseSuperBP = true;
    Pass().claimedTPPremiumRewardList = {3};
    // Level 3 is marked as claimed, so one call pays levels 4 and 5 together, 2 * 7 = 14, and the
    // next call finds nothing.
    EXPECT_TRUE(manager.ClaimFirstEndlessChestReward());
    EXPECT_FALSE(manager.ClaimFirstEndlessChestReward());
    EXPECT_EQ(credited["1|1002"], 2 * 7);
}

TEST_F(PassRules, AFreePlayerBeyondTheLastLevelHasNothingLeftWhenAllIsClaimed) {
    Wake({"TaskPass"});
    Pass().taskPassLevel = TaskPassManager::GetEndlessLevelData()->level;
    TaskPassManager::Instance().ClaimAllTaskPassUnclaimedReward();
    // Leaves the endless level unclaimed on the free side, whatever claiming everything has
    // recorded. It must not count as a waiting reward for a free player.
    std::erase(Pass().claimedTPLevelRewardList, Pass().taskPassLevel);
    EXPECT_FALSE(TaskPassManager::HasTaskPassUnclaimedReward());
}

// ---- The piggy bank

struct PiggyRules : OfferTest {
    PiggyRules() { Wake({"PiggyBank"}); }
    // Puts in a table of one row and starts a bank from it at tier 4 with 72 hours to run. The
    // cache is cleared before the start so that the manager does not go on with the row of an
    // earlier call.
    void Begin(int energyForADiamond = 10) {
        DTPiggyBank table;
        PiggyBankInfo& row = table.piggyBankInfoData.emplace_back();
        row.ID = 1;
        row.useShopPackageV2 = Offers::TableVersion();
        row.tierID = 1;
        row.shopPackageID = ProductNameType::PiggyBankV1_199;
        row.diamondNumThreshold1 = 300;
        row.diamondNumThreshold2 = 600;
        row.activityDurationInHrs = 72;
        row.activityCoolDownInHrs = 96;
        row.progressOneEveryXEnergy = energyForADiamond;
        row.noticePercentage = 25;
        GiveTable(std::move(table));
        Bank().ClearCache();
        PiggyBankModel::Instance().StartActivity(1, 4, Offers::Now() + 72 * Hour);
    }
    static PiggyBankManager& Bank() { return PiggyBankManager::Instance(); }
    static PiggyBankModelData& Data() { return PiggyBankModel::Instance().Data; }
};

TEST_F(PiggyRules, SpentEnergyFillsItToTheSecondThresholdAndItPaysTheOneThatWasReached) {
    Begin();
    EXPECT_EQ(Bank().GetPiggyBankInfo()->NoticeThresholdList(), (std::vector{150, 300, 450, 600}));
    // At 10 energy a diamond, 3005 gives 300 and leaves 5 over. The next 10 make 15: one diamond,
    // 5 over. Then 2984 make 2989: 298 diamonds, 9 over. The last 5000 stop at the second
    // threshold. Exactly 300 is still not enough; the first payout opens at 301.
    const struct {
        int energy, stored, state, toTake;
    } steps[] = {{3005, 300, PiggyBankManager::NotEnough, 0},
                 {10, 301, PiggyBankManager::CanBeTaken, 300},
                 {2984, 599, PiggyBankManager::CanBeTaken, 300},
                 {5000, 600, PiggyBankManager::Full, 600}};
    for (auto& step : steps) {
        Bank().SpendEnergy(step.energy);
        EXPECT_EQ(PiggyBankManager::AccumulatedDiamondStorage(), step.stored);
        EXPECT_EQ(Bank().IsFullState(), step.state);
        EXPECT_EQ(Bank().DiamondsToTake(), step.toTake);
        if (step.toTake == 0) EXPECT_FALSE(Bank().BuyPiggy());
    }
    EXPECT_TRUE(Bank().BuyPiggy());
    EXPECT_FALSE(Bank().BuyPiggy());
    EXPECT_EQ(credited["1|1003"], 600);
    EXPECT_EQ(Data().nextTierID, 5);
}

TEST_F(PiggyRules, AnAbsurdMomentInItsRecordKeepsNoLaterBankAway) {
    // The first two waits are too long to be real and must not block the start; 90 hours could be
    // a real rest and is respected.
    const struct {
        std::int64_t nextStart;
        bool starts;
    } cases[] = {{INT64_MAX, true},
                 {Offers::Now() + 200 * 24 * Hour, true},  // the clock was ahead
                 {Offers::Now() + 90 * Hour, false}};
    for (auto& one : cases) {
        Data().nextActivityStartTimeStamp = one.nextStart;
        PiggyBankModel::Instance().SaveToLocal();
        game.Frame();
        game.KillAndRestart();
        GameManager::PlayerData->SetAnimLevel(8);
        EXPECT_EQ(PiggyBankManager::CheckActivityStart(), one.starts) << one.nextStart;
    }
}

TEST_F(PiggyRules, ARowWithoutARateLeavesItEmpty) {
    // A rate of 0 cannot be divided by, so such a row must turn energy into no diamonds at all.
    Begin(0);
    Bank().SpendEnergy(5000);
    EXPECT_EQ(PiggyBankManager::AccumulatedDiamondStorage(), 0);
}

TEST_F(PiggyRules, AnEndedBankWaitsThreeDaysIfItIsWorthTakingAndLowersTheTierOtherwise) {
    // An end that is still an hour ahead changes nothing. 71 hours is within the three days and
    // 301 is above the first threshold, so the last chance stands and the tier waits at 4. 73
    // hours is too late even for a full bank, and 300 is not above the threshold, so both drop to
    // tier 3.
    const struct {
        int hoursSinceEnd, stored;
        bool hasLastChance;
        int nextTier;
    } cases[] = {{-1, 450, false, 4}, {71, 301, true, 4}, {73, 600, false, 3}, {1, 300, false, 3}};
    for (auto& one : cases) {
        Begin();
        Data().accumulatedDiamondStorage = one.stored;
        Data().activityEndTimeStamp = Offers::Now() - one.hoursSinceEnd * Hour;
        EXPECT_EQ(Bank().CheckActivityEndAndEndSilentlyIfNeeded(), one.hasLastChance)
            << one.hoursSinceEnd;
        EXPECT_EQ(Data().nextTierID, one.nextTier) << one.hoursSinceEnd;
    }
    // The last case ended an hour ago, so a rest counted from that end would leave 95 hours; it is
    // counted from the moment the end is noticed.
    EXPECT_EQ(Data().nextActivityStartTimeStamp, Offers::Now() + 96 * Hour) << "its rest";
}

TEST_F(PiggyRules, ABankThatAWrongDateHasEndedComesBackAndIsTakenOnce) {
    Bank().StartActivity();
    Bank().SpendEnergy(5000);
    const int toTake = Bank().DiamondsToTake();
    ASSERT_GT(toTake, 0);
    game.RestartAfter(40 * 24 * Hour);
    visitor.GoToMap();
    EXPECT_EQ(Bank().DiamondsToTake(), 0);
    game.RestartAfter(-40 * 24 * Hour);
    EXPECT_EQ(Bank().DiamondsToTake(), toTake);
    EXPECT_TRUE(Bank().BuyPiggy());
    // The bank came back once because the date was wrong. After the purchase a further restart
    // must not bring it back again.
    game.Restart();
    EXPECT_EQ(Bank().DiamondsToTake(), 0);
}
}  // namespace
