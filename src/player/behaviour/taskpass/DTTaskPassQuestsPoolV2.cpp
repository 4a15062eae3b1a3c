/*
 * Reads the quest pool and works out what quests and the bonus chest pay. Quests are addressed by
 * their row, and the chest's reward comes from the stage that a level has reached. Reward texts
 * are parsed anew on each call here.
 */
#include "player/behaviour/taskpass/DTTaskPassQuestsPoolV2.h"

#include "engine/base/Format.h"
#include "engine/base/Numbers.h"
#include "tables/reading/Cells.h"

const TaskPassQuestDataV2* DTTaskPassQuestsPoolV2::GetQuestByIndex(int index) const {
    // The range is checked because an id from a save may lie beyond a pool that has become
    // shorter.
    const bool isThere = index >= 0 && index < static_cast<int>(taskPassQuestsPoolV2.size());
    return isThere ? &taskPassQuestsPoolV2[static_cast<std::size_t>(index)] : nullptr;
}

std::vector<const TaskPassQuestDataV2*> DTTaskPassQuestsPoolV2::GetQuestsByQuestType(
    int type) const {
    std::vector<const TaskPassQuestDataV2*> quests;
    for (auto& row : taskPassQuestsPoolV2)
        if (row.QuestType == type) quests.push_back(&row);
    return quests;
}

int DTTaskPassQuestsPoolV2::GetTotalScoreNew() const {
    int total = 0;
    // Saturated, so that huge scores can't wrap into a negative total.
    for (auto& row : taskPassQuestsPoolV2) total = AddSaturated(total, row.score_new);
    return total;
}

const TaskPassRewardStageDataV2* DTTaskPassQuestsPoolV2::GetRewardStageForPlayerLevel(
    int level) const {
    if (taskPassRewardStageV2.empty()) return nullptr;
    const TaskPassRewardStageDataV2* reached = nullptr;
    for (auto& stage : taskPassRewardStageV2) {
        // Relies on stages sorted by level, as the search ends at the first one above it. With
        // stages at 1, 10 and 20, level 15 gets the one at 10.
        if (stage.playerLevel > level) break;
        // Of two stages with the same level, the later row wins.
        if (!reached || stage.playerLevel >= reached->playerLevel) reached = &stage;
    }
    return reached ? reached : &taskPassRewardStageV2.front();
}

std::vector<MergeItemData> DTTaskPassQuestsPoolV2::GetBonusPointChestRewardList(int level) const {
    std::vector<MergeItemData> rewards;
    const TaskPassRewardStageDataV2* stage = GetRewardStageForPlayerLevel(level);
    // Without any stages the list stays empty.
    if (stage) MergeItemData::ParseMergeItemDataList(stage->questReward, rewards);
    return rewards;
}

std::string GetTaskIcon(TaskPassTaskType type) {
    return Format("ui_taskpass_icon_{0}", type);
}

std::string GetTaskDesc(TaskPassTaskType type) {
    return Format("UI.DailyChallenge.TaskTitle_{0}", type);
}

std::string GetCompleteDesc(TaskPassTaskType type) {
    return GetTaskDesc(type);
}

MergeItemData TaskPassQuestDataV2::GetPrimaryQuestRewardItem() const {
    std::vector<MergeItemData> rewards;
    MergeItemData::ParseMergeItemDataList(questReward, rewards);
    // Only the first reward counts here; further ones in the cell are ignored.
    return rewards.empty() ? MergeItemData() : rewards.front();
}

int TaskPassQuestDataV2::ConditionInt() const {
    const std::vector<int> numbers =
        Cells::Ints(condition, {"TaskPassQuestDataV2", EnumName(finishType), "condition"});
    // If the cell holds several numbers, the first is the count.
    return numbers.empty() ? 0 : numbers[0];
}
