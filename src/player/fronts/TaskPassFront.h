// The task pass, as far as the player's record of it calls for it.
#pragma once

#include "framework/core/Front.h"

class TaskPassFront : public Front<TaskPassFront> {
public:
    virtual void UpdateTask101(int /*propID*/) {}  // a waiting prop was put on the board
    virtual bool CheckTaskPassShouldOpen() const { return false; }
    // Pays for quests that were finished and not claimed. Their lists are emptied afterwards.
    virtual void SettleUnclaimedDailyTaskPassScoreV2OnDailyRefresh() {}
    virtual void RefreshBonusPointChestRewardCache() {}  // the pass or its level changed
    virtual void UpdateTaskPassChangeSkin() {}           // another period runs
};
