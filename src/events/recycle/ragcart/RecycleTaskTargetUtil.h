// Which of the player's old props the rag cart asks for, and what they are worth.
#pragma once

#include <vector>

#include "engine/data/Fields.h"

struct RecycleTaskConfig {
    int propID = 0;
    int recycleValue = 0;  // energy
    FIELDS(RecycleTaskConfig, propID, recycleValue)
};

struct DTRecycleTask {
    std::vector<RecycleTaskConfig> recycleTaskConfigs;
    FIELDS(DTRecycleTask, recycleTaskConfigs)
};

namespace RecycleTaskTargetUtil {
constexpr int BitLow = 1, BitMid = 2, BitHigh = 4;

// Which parts a prop can take in a group, by its level.
int GetRecycleType(int propID);
// Props on the board and in the storage that are older than two days and have a value.
std::vector<int> PrepareRecycleTargets();
// Without those that the current orders and the next ones need, or could be merged up to.
std::vector<int> RemoveAllPropRelativeToNext14Tasks(std::vector<int> candidates);
// A high prop with a middle one or two low ones, worth as nearly 100 as can be; or none.
std::vector<int> GetCurrGroup(const std::vector<int>& candidates);
int GetEnergyRewardNumFromIds(const std::vector<int>& propIDs);
// Logs up to which level of each series the near orders need props.
void Debug_PrinSeriesToMaxLevelDic();
}  // namespace RecycleTaskTargetUtil
