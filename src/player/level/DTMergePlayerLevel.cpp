/*
 * Turns total experience into a level and the progress within it, by taking off each row's need in
 * turn. With needs of 10 and 20, a total of 25 gives level 2 with 15 of 20, and 30 gives level 3,
 * behind the last row.
 */
#include "player/level/DTMergePlayerLevel.h"

#include "framework/core/Log.h"

DTMergePlayerLevel::Progress DTMergePlayerLevel::GetPlayerLevelAndThisLevelExp(int totalExp) const {
    Progress progress{1, totalExp, 0};
    for (auto& row : mergePlayerLevelData) {
        progress.needed = row.expNeededToLevelUp;
        if (progress.exp < progress.needed) break;
        progress.exp -= progress.needed;
        ++progress.level;
    }
    return progress;
}

float DTMergePlayerLevel::GetFill(int totalExp) const {
    const auto [level, exp, needed] = GetPlayerLevelAndThisLevelExp(totalExp);
    return IsBehindLastRow(level) ? 1 : static_cast<float>(exp) / static_cast<float>(needed);
}

int DTMergePlayerLevel::GetExpOfLevel(int level) const {
    int exp = 0;
    for (auto& row : mergePlayerLevelData) {
        if (--level < 1) break;
        exp += row.expNeededToLevelUp;
    }
    return exp;
}

// Searches by the row's level number, not its place; a level behind the last row normally logs an
// error and gives null.
const MergePlayerLevelData* DTMergePlayerLevel::GetDataRow(int level) const {
    for (auto& row : mergePlayerLevelData)
        if (row.level == level) return &row;
    Log::Error("Recipe Not Found inputID = {0}", level);
    return nullptr;
}
