/*
 * Looks up the reward rows of one group by walking the whole table, so rows of several groups may
 * be mixed.
 */
#include "player/behaviour/taskpass/DTTaskPassLevel.h"

const TaskPassLevelData* DTTaskPassLevel::GetTaskPassLevelData(int rewardGroupID, int level) const {
    const TaskPassLevelData* highest = nullptr;
    for (auto& row : taskPassLevelData) {
        if (row.rewardGroupID != rewardGroupID) continue;
        if (row.level == level) return &row;
        // Remembered in case the level is not found: in a group that ends at 30, level 35 gets row
        // 30. A gap within the group also gets the highest row.
        if (!highest || row.level > highest->level) highest = &row;
    }
    return highest;
}

const TaskPassLevelData* DTTaskPassLevel::GetFirstEndlessTaskPassLevelData(
    int rewardGroupID) const {
    // The first in table order, which need not be the lowest level.
    for (auto& row : taskPassLevelData)
        if (row.rewardGroupID == rewardGroupID && row.isEndlessChest > 0) return &row;
    return nullptr;
}

std::vector<const TaskPassLevelData*> DTTaskPassLevel::GetAllNormalTaskPassLevelDataList(
    int rewardGroupID) const {
    std::vector<const TaskPassLevelData*> rows;
    for (auto& row : taskPassLevelData)
        if (row.rewardGroupID == rewardGroupID && row.isEndlessChest == 0) rows.push_back(&row);
    return rows;
}
