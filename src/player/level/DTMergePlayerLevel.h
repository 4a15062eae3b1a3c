// How much experience each level takes, and what it rewards.
#pragma once

#include <string>
#include <vector>

#include "tables/items/LazyItems.h"

struct MergePlayerLevelData {
    int level = 0;
    int section = 0;
    int expNeededToLevelUp = 0;          // from this level to the next
    std::string rewardString;            // free for all
    std::string battlepassRewardString;  // with the level pass
    FIELDS(MergePlayerLevelData, level, section, expNeededToLevelUp, rewardString,
           battlepassRewardString)

    const std::vector<MergeItemData>& RewardItemDataList() const {
        return rewards.Of(rewardString);
    }
    const std::vector<MergeItemData>& BattlePassRewardItemDataList() const {
        return passRewards.Of(battlepassRewardString);
    }

private:
    LazyItems rewards, passRewards;
};

struct DTMergePlayerLevel {
    std::vector<MergePlayerLevelData> mergePlayerLevelData;
    FIELDS(DTMergePlayerLevel, mergePlayerLevelData)

    struct Progress {
        int level;
        int exp;     // within the level
        int needed;  // for the next
        bool operator==(const Progress&) const = default;
    };
    // A level is the row's place, whatever its number says. Behind the last row there is one more.
    Progress GetPlayerLevelAndThisLevelExp(int totalExp) const;
    // The part of the way to the next level, for a bar: full where no level follows.
    float GetFill(int totalExp) const;
    bool IsBehindLastRow(int level) const { return level > std::ssize(mergePlayerLevelData); }
    int GetExpOfLevel(int level) const;  // with which it begins
    const MergePlayerLevelData* GetDataRow(int level) const;
};
