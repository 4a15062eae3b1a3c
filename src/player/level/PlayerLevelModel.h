// The player's experience, and what was taken from the rewards of the levels.
//
// There are two levels. `Level` follows the experience; `AnimLevel` follows it only when the player
// has been shown the level-up, and is the player's level for the rest of the game.
#pragma once

#include <vector>

#include "player/saves/BaseModel.h"

struct PlayerLevelModelData : BaseModelData {
    std::vector<int> claimedLevelRewardList;
    std::vector<int> bpAreaBoughtList;  // first levels of the level-pass areas bought
    std::vector<int> claimedBPLevelRewardList;
    int Exp = 0;
    int Level = 1;
    int AnimLevel = 1;
    int additionalExp = 0;  // credited while a reward is being shown
    int observedBoxBreakLv = 0;
    HAS_FIELDS
};

class PlayerLevelModel : public BaseModel<PlayerLevelModel, PlayerLevelModelData> {
public:
    int GetExp() const { return Data.Exp; }
    int GetLevel() const { return Data.Level; }
    int GetAnimLevel() const { return Data.AnimLevel; }
    int GetObservedBoxBreakLv() const { return Data.observedBoxBreakLv; }

    // Sets the level as well; a change of level is told to LevelReachedHandlers.
    void SetExp(int inputExp);
    void AddAdditionalExp(int num);
    void SyncExp();
    void SetAnimLevel(int inputLevel);
    void SetObservedBoxBreakLv(int inputLevel);

    // The free reward of a level can be claimed once the next one is reached.
    bool HaveLevelRewardToClaim() const;
    bool GetTargetLevelRewardIsClaimed(int level) const;
    void SetTargetLevelRewardIsClaimed(int level);
    bool GetTargetBPAreaIsBought(int startLevel) const;
    void SetTargetBPAreaIsBought(int startLevel);
    bool GetTargetLevelBPRewardIsClaimed(int level) const;
    void SetTargetLevelBPRewardIsClaimed(int level);

private:
    void Repair(PlayerLevelModelData& record) const override;
    void AddOnce(std::vector<int>& list, int level);
};
