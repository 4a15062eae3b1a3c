// The rules of the task pass: the day's quests and their points, the two daily chests, and what the
// levels still owe. Its record is PlayerTaskPassData; screens only show what this class answers.
#pragma once

#include <string>
#include <vector>

#include "framework/core/Singleton.h"
#include "player/TaskPassTaskType.h"
#include "player/behaviour/taskpass/TaskPassEventArgs.h"
#include "player/fronts/TaskPassFront.h"
#include "tables/items/MergeItemData.h"

struct PlayerTaskPassData;
struct RewardAdEarnedRewardEventArgs;
struct TaskPassLevelData;
struct TaskPassQuestDataV2;

class TaskPassManager : public Singleton<TaskPassManager>, public TaskPassFront {
public:
    using Items = std::vector<MergeItemData>;
    enum class TaskPassChestFlySource { DailyTaskProgress = 0, BonusPointV2 = 1 };
    static constexpr int QuestsForChest = 3;
    static const Items& DailyTaskProgressRewardMIDList();

    void Init();     // once, before the map
    void OnReset();  // another save was loaded
    bool CheckTaskPassShouldOpen() const override;
    void UpdateTaskPassChangeSkin() override;
    static const PlayerTaskPassData& Record();
    // The level and the period, as most of its analytics events carry them.
    static void Report(const std::string& event);

    // ---- Quests. A task's id is its place in the pool.
    void UpdateTask(TaskPassTaskType type, int count);
    void UpdateTask101(int propID) override;
    static const TaskPassQuestDataV2* GetTaskPassQuestV2(int taskID);  // or null
    static int GetTaskPassV2ClaimTimes(int taskID);                    // how often it pays now
    static std::vector<int> GetAllFinishedDailyTasks();                // that have something to pay
    // Repeatable ones first, then finished, unfinished and paid ones.
    static std::vector<int> GetSortedTaskIDs();
    static void MoveMergeTasksToFront(std::vector<int>& taskIDs);
    // Pays the task's points, and its bonus points.
    void FinishTargetDailyTaskV2(int taskID);
    // What a quest pays when it was done so often, with the super pass's bonus.
    static int PointsFor(const TaskPassQuestDataV2& quest, int times);
    void SettleUnclaimedDailyTaskPassScoreV2OnDailyRefresh() override;

    // ---- Daily chests. A claim credits and queues the rewards; the caller shows them.
    static bool CanClaimTaskProgressChestReward();
    bool ClaimTaskProgressChestReward();
    static int GetBonusPointThreshold();
    static bool CanClaimBonusPointReward();
    bool ClaimBonusPointReward();
    const Items& GetBonusPointChestRewardList();
    void RefreshBonusPointChestRewardCache() override;
    // Credits the day's full chests, before their counts go with the day or the pass.
    void PayUnopenedChests();
    // Which of the two was opened last; it is DailyTaskProgress again afterwards.
    TaskPassChestFlySource ConsumePendingChestFlySource();

    // ---- Levels, from 0 to the present one
    static const TaskPassLevelData* GetLevelData(int level);
    static const TaskPassLevelData* GetEndlessLevelData();
    // The row that the endless chest pays next; null without an endless row.
    static const TaskPassLevelData* GetNextEndlessLevelData();
    static bool CanClaimLevelReward(int level, bool premium);
    bool ClaimLevelReward(int level, bool premium);  // credits without a panel
    // Pays all endless chests that were reached, not only the first.
    bool ClaimFirstEndlessChestReward();
    static bool HasTaskPassUnclaimedReward();
    static Items GetAllUnclaimedTaskPassRewardList();
    static Items GetTaskPassAllPremiumRewardListIfBuyBP();
    // These two mark rewards as claimed, and pay none: get the list first, and credit it.
    static void ClaimAllTaskPassUnclaimedReward();
    static void ClaimAllTaskPassPremiumReward();
    static int GetAllTaskPassUnclaimedRewardCount();
    // The number in the entrances' red dot.
    static int GetWaitingCount();

private:
    void AddProgress(int recordedType, int count);
    void OnRewardAdEarned(const RewardAdEarnedRewardEventArgs&);

    bool hasCalledInit = false;
    TaskPassChestFlySource pendingChestFlySource = TaskPassChestFlySource::DailyTaskProgress;
    Items bonusPointChestRewards;
    std::vector<int> affectedTaskIDList;
};

void FireTaskPassEvent(TaskPassEventType type = TaskPassEventType::TaskPassTaskProgressChange);
