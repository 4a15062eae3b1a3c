// The quests of the task pass: all of them, every day. A quest is named by its place in the list.
#pragma once

#include "player/TaskPassTaskType.h"
#include "tables/items/MergeItemData.h"

// For every feature with quests: a sprite of UITaskPassTaskTypeImage, and a term that takes the count.
std::string GetTaskIcon(TaskPassTaskType type);
std::string GetTaskDesc(TaskPassTaskType type);
std::string GetCompleteDesc(TaskPassTaskType type);  // once it is finished

struct TaskPassQuestDataV2 {
    int QuestType = 0;  // 1: pays again and again
    TaskPassTaskType finishType = TaskPassTaskType::None_0;
    std::string condition;  // how many times
    int weight = 0;
    std::string taskIcon, taskDesc;  // empty: those of its type
    std::string completeDesc;
    int score = 0;      // points of the pass
    int score_new = 0;  // toward the day's bonus chest
    std::string questReward;
    FIELDS(TaskPassQuestDataV2, QuestType, finishType, condition, weight, taskIcon, taskDesc,
           completeDesc, score, score_new, questReward)

    bool IsMergeQuest() const { return QuestType == 1; }
    bool IsNormalQuest() const { return QuestType == 0; }
    int ConditionInt() const;  // 0 for a cell that is no number
    MergeItemData GetScoreRewardItem() const {
        return {MergeItemDataType::Item, MergeItemData::TASKPASS_SCORE_ID, score};
    }
    MergeItemData GetPrimaryQuestRewardItem() const;  // of no kind without rewards
    std::string GetDisplayTaskIcon() const {
        return taskIcon.empty() ? GetTaskIcon(finishType) : taskIcon;
    }
    std::string GetDisplayTaskDesc() const {
        return taskDesc.empty() ? GetTaskDesc(finishType) : taskDesc;
    }
};

// What the bonus chest holds from a level of the pass on.
struct TaskPassRewardStageDataV2 {
    int playerLevel = 0;
    std::string questReward;
    FIELDS(TaskPassRewardStageDataV2, playerLevel, questReward)
};

struct DTTaskPassQuestsPoolV2 {
    std::vector<TaskPassQuestDataV2> taskPassQuestsPoolV2;
    std::vector<TaskPassRewardStageDataV2> taskPassRewardStageV2;
    FIELDS(DTTaskPassQuestsPoolV2, taskPassQuestsPoolV2, taskPassRewardStageV2)

    const TaskPassQuestDataV2* GetQuestByIndex(int index) const;  // or none
    std::vector<const TaskPassQuestDataV2*> GetQuestsByQuestType(int type) const;
    int GetTotalScoreNew() const;  // that the chest asks for
    // Of the stages up to this level, the highest; below the first one, that one.
    const TaskPassRewardStageDataV2* GetRewardStageForPlayerLevel(int level) const;
    std::vector<MergeItemData> GetBonusPointChestRewardList(int level) const;
};
