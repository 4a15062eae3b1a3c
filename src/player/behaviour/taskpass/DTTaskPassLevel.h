// The levels of the task pass and what they reward. A period names its group of rewards.
#pragma once

#include "tables/items/LazyItems.h"

struct TaskPassLevelData {
    int rewardGroupID = 0;
    int level = 0;               // the pass begins at 0
    int score = 0;               // points to the next level; 0: there is none
    std::string reward;          // free for all
    std::string taskPassReward;  // with the pass
    int isEndlessChest = 0;      // above 0: the chest that comes again and again
    FIELDS(TaskPassLevelData, rewardGroupID, level, score, reward, taskPassReward, isEndlessChest)

    const std::vector<MergeItemData>& RewardItemDataList() const { return rewards.Of(reward); }
    const std::vector<MergeItemData>& PremiumRewardItemDataList() const {
        return premiumRewards.Of(taskPassReward);
    }

private:
    LazyItems rewards, premiumRewards;
};

struct DTTaskPassLevel {
    std::vector<TaskPassLevelData> taskPassLevelData;
    FIELDS(DTTaskPassLevel, taskPassLevelData)

    // Past the group's last level its highest row answers; none for a group without rows.
    const TaskPassLevelData* GetTaskPassLevelData(int rewardGroupID, int level) const;
    const TaskPassLevelData* GetFirstEndlessTaskPassLevelData(int rewardGroupID) const;
    std::vector<const TaskPassLevelData*> GetAllNormalTaskPassLevelDataList(
        int rewardGroupID) const;
};
