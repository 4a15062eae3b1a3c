// The orders end with wave 100, and from there on the cooks' guild gives out its own. A player who
// serves the last waves and then a round of the guild must be able to reach whatever is open on the
// way: dishes, contests, offers, the Showcase, quests and the next level.
#include <gtest/gtest.h>

#include "events/challenges/EnergyChallengeManager.h"
#include "events/kit/contest/Contests.h"
#include "events/masters/MergeMastersModel.h"
#include "events/sevenday/SevenDayChallengeModel.h"
#include "events/stagecompetition/StageCompActivityManager.h"
#include "merge/board/model/MergeModel.h"
#include "offers/packs/stacked/StackedPackModel.h"
#include "offers/passes/task/TaskPassManager.h"
#include "player/PlayerDataComponent.h"
#include "player/behaviour/PlayerTaskPassData.h"
#include "player/behaviour/taskpass/DTTaskPassQuestsPoolV2.h"
#include "rewards/CreditEffects.h"
#include "tables/DataTableComponent.h"
#include "tables/storage/DTMergeStorageSpecialPage.h"
#include "tests/lives/LifeRun.h"

namespace {
constexpr int LastWave = 100;
constexpr int HoursOfAPause = 13;  // a hill walk begins after twelve without a wave

struct RoadEndCase {
    const char* name;
    int firstWave;
    int lastPause;      // there is one before each wave up to this one
    DateTime begin;     // the layer cake begins on 22 May, a day from 16 o'clock to 16 o'clock
    bool walks, bakes;  // there is time for a hill walk, and for a cake
};

StageCompActivityManager& HillWalk() {
    return StageCompActivityManager::Instance();
}

// What the open quests have counted that orders bring on.
std::map<std::string, int> QuestCounts() {
    using enum TaskPassTaskType;
    std::map<std::string, int> counts;
    const auto& mill = EnergyChallengeManager::Instance();
    if (mill.Record().scheduleID > 0 && !mill.CheckActivityEnd())
        counts["windmill"] = mill.Record().coinProgress;
    const PlayerTaskPassData& pass = TaskPassManager::Record();
    for (const TaskPassTaskType type : {FinishOrder_1, GetGold_6}) {
        const int number = static_cast<int>(type);
        if (SevenDayChallengeModel::Instance().Data.scheduleID > 0)
            counts[Format("village chores, type {0}", number)] =
                SevenDayChallengeModel::Instance().HighestProgress(number);
        for (const int id : pass.recentTaskIDList)
            if (TaskPassManager::GetTaskPassQuestV2(id)->finishType == type)
                counts[Format("notice board, quest {0}", id)] = *pass.taskIDProgressDic.Find(id);
    }
    return counts;
}

GameRun::Settings WithLongFrames() {
    GameRun::Settings with;
    with.frame = 1.0 / 15;
    return with;
}

struct RoadEnd : testing::TestWithParam<RoadEndCase> {
    RoadEnd() {
        RewardCredited().Add(On(listener, [this](const MergeItemData&, const std::string& source) {
            paidSources.insert(source);
        }));
    }

    // A player with a hill walk ahead has paid the last wave on the day before.
    void NoteTheLastWave() {
        std::int64_t& lastWave = HillWalk().Model().Data.lastFinishSingleWaveTimeStamp;
        if (GetParam().walks && GameRun::IsOnMap() && lastWave == 0)
            lastWave = Contests::Now() - 86'400;
    }

    // The cake's orders come first, as their time is short.
    void ServeTheWave(int wave) {
        const StackedPackModel& cake = StackedPackModel::Instance();
        while (Contests::Wave() == wave) {
            visitor.GoToMap();
            visitor.GoToBoard();
            visitor.ServeOrder(cake.IsRunning() ? cake.Data.currentTaskID : 0);
        }
    }

    void ExpectQuestsToCountAnOrder() {
        visitor.GoToBoard();
        const auto before = QuestCounts();
        EXPECT_GT(before.size(), 1u);
        visitor.ServeOrder();
        visitor.Settle();
        for (const auto& [quest, count] : QuestCounts())
            EXPECT_GT(count, before.at(quest)) << quest << " does not count the guild's orders";
    }

    Living listener;
    std::set<std::string> paidSources;
    const Life life{.feature = "MergeMasters",
                    .needs = {"StageCompetition", "StackedPack", "TaskPass", "EnergyChallenge",
                              "SevenDay", "Cards"},
                    .begin = GetParam().begin,
                    .level = 36,
                    .wave = GetParam().firstWave,
                    .arrange = [this] { NoteTheLastWave(); },
                    .answers = {{"MergeMastersReadyPanel", "confirmBtn"}},
                    .stations = {}};
    LifeRun run{life, WithLongFrames()};
    Visitor& visitor = run.visitor;
};

TEST_P(RoadEnd, LeavesNothingOpenThatCannotBeReached) {
    const auto& [name, firstWave, lastPause, begin, walks, bakes] = GetParam();
    for (int wave = firstWave; wave <= LastWave; ++wave) {
        if (firstWave < wave && wave <= lastPause)
            visitor.ComeBackAt(begin.AddSeconds((wave - firstWave) * HoursOfAPause * 3600));
        ServeTheWave(wave);
    }
    visitor.GoToMap();
    EXPECT_FALSE(HillWalk().IsRoundRunning()) << "it waits for silver dishes";
    EXPECT_EQ(HillWalk().Model().Data.playerRankWhenFinished > 0, walks);
    const StackedPackModelData& cake = StackedPackModel::Instance().Data;
    EXPECT_EQ(cake.currentLayer, 0) << "it waits for orders";
    EXPECT_EQ(cake.everFinishedScheduleIDList.size(), bakes ? 1u : 0u) << "cakes begun";
    EXPECT_EQ(cake.lastFinished, bakes);
    EXPECT_TRUE(paidSources.contains("MultiWaveReward")) << "the last gold dish is missing";
    EXPECT_EQ(MergeModel::Instance().GetStorageSpecialPageAvailableNum(),
              std::ssize(TableOf<DTMergeStorageSpecialPage>()->mergeStorageSpecialPageData))
        << "the Showcase waits for more waves";

    ExpectQuestsToCountAnOrder();
    const MergeMastersModel& guild = MergeMastersModel::Instance();
    ASSERT_TRUE(guild.IsPlaying());
    const int experience = GameManager::PlayerData->GetExp();
    visitor.ComeBackAt(DateTime::FromUnixSeconds(guild.Data.endTimestamp));
    if (visitor.SettleUntil("MergeMastersMainMenu")) visitor.game.Pass(8);
    visitor.Settle();
    EXPECT_GT(GameManager::PlayerData->GetExp(), experience) << "no further level can be reached";

    visitor.ComeBackAt(DateTime::Of(2026, 5, 25, 17));  // the village chores have begun
    ExpectQuestsToCountAnOrder();
}

INSTANTIATE_TEST_SUITE_P(Lives, RoadEnd,
                         testing::Values(RoadEndCase{"CakeDueInTheLastWave", 97, 100,
                                                     DateTime::Of(2026, 5, 20, 2), false, false},
                                         RoadEndCase{"HillWalkInTimeAndCakeDueInWave99", 97, 99,
                                                     DateTime::Of(2026, 5, 20, 15), true, false},
                                         RoadEndCase{"CakeInTime", 95, 95,
                                                     DateTime::Of(2026, 5, 22, 2), false, true}),
                         [](const auto& each) { return std::string(each.param.name); });
}  // namespace
