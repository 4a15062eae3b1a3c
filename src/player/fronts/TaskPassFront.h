// The task pass, as others call for it: the player's record of it, and what offers it.
#pragma once

#include "framework/core/Front.h"

class TaskPassFront : public Front<TaskPassFront> {
public:
    virtual bool IsOpen() const { return false; }
    virtual int GetPeriodID() const { return 0; }
    virtual bool GetTaskPassHasPurchaseBP() const { return false; }
    virtual bool GetTaskPassHasPurchaseSuperBP() const { return false; }

    // Pays for quests that were finished and not claimed. Their lists are emptied afterwards.
    virtual void SettleUnclaimedDailyTaskPassScoreV2OnDailyRefresh() {}
    virtual void RefreshBonusPointChestRewardCache() {}  // the pass or its level changed
    virtual void UpdateTaskPassChangeSkin() {}           // another period runs
};
