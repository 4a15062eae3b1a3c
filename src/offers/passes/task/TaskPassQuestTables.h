// The quests of the pass's first version, which drew a few each day. The pass no longer asks for
// them; their tables are still loaded.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/data/Fields.h"
#include "player/TaskPassTaskType.h"
#include "tables/items/MergeItemData.h"

struct TaskPassQuestData {
    int TaskID = 0;
    int type = 0;     // 1: of the daily draw; 3: a merge quest
    int payType = 0;  // 2: the one drawn first; 1: the four after it
    TaskPassTaskType finishType = TaskPassTaskType::None_0;
    std::string condition;  // the count; "prop|count" for MergeToCreate_101
    int weight = 0;
    std::string taskIcon, taskDesc, completeDesc;
    int score = 0;
    std::string questReward;
    FIELDS(TaskPassQuestData, TaskID, type, payType, finishType, condition, weight, taskIcon,
           taskDesc, completeDesc, score, questReward)

    int ConditionInt() const;
    int ConditionInt2() const;                              // the prop; 0 for other types
    std::vector<MergeItemData> RewardItemDataList() const;  // the points come first
};

struct TaskPassMergeQuest {
    int ID = 0;
    int GeneratorSeriesID = 0, ProductSeriesID = 0, ProductID = 0;
    int MinNeedCount = 0, MaxNeedCount = 0;
    int MinPlayerLevel = 0, MaxPlayerLevel = 0;  // a negative maximum: none
    FIELDS(TaskPassMergeQuest, ID, GeneratorSeriesID, ProductSeriesID, ProductID, MinNeedCount,
           MaxNeedCount, MinPlayerLevel, MaxPlayerLevel)

    // Its count is drawn once a run.
    const TaskPassQuestData& GetTaskPassQuestDataVersion() const;

private:
    mutable std::optional<TaskPassQuestData> questData;
};

struct DTTaskPassMergeQuest {
    std::vector<TaskPassMergeQuest> taskPassMergeQuest;
    FIELDS(DTTaskPassMergeQuest, taskPassMergeQuest)

    const TaskPassMergeQuest* GetTaskPassMergeQuest(int id) const;
    // One each for three generators that the player knows.
    std::vector<TaskPassQuestData> GetRandomMergeQuest() const;
};

struct DTTaskPassQuestsPool {
    std::vector<TaskPassQuestData> taskPassQuestData;
    FIELDS(DTTaskPassQuestsPool, taskPassQuestData)

    const TaskPassQuestData* GetTaskPassQuest(int id) const;  // of this table, or a merge quest
    std::vector<TaskPassQuestData> GetRandomTask() const;     // five
};

// A whole day's draw.
std::vector<TaskPassQuestData> GetRandomTaskPassQuest();
