// The player's seasonal task pass: its period, level and points, what was claimed and bought, and
// the day's quests. Times are Unix seconds. A quest is named by its place in the quest pool.
//
// A pass opens by itself when the player has come far enough in the orders, and runs until its
// period ends; a first pass needs no period. It is closed by its screens.
#pragma once

#include "player/behaviour/PlayerDataBase.h"
#include "player/behaviour/taskpass/DTTaskPassPeriod.h"
#include "player/saves/SeasonDays.h"

struct PlayerTaskPassData : PlayerDataBase {
    int taskPassPeriodID = 0;
    int taskPassRewardGroupID = -1;    // below 0: not looked up yet
    int taskPassPopPurchaseLevel = 0;  // the shown level at which the pass was last offered
    int taskPassAnimLevel = 0;         // the level that the player was shown
    int taskPassLevel = 0;
    int taskPassPoint = 0;     // as they counted once: a tenth of today's
    int newTaskPassPoint = 0;  // toward the next level
    bool taskPassPointSync = false;
    bool hasPurchaseBP = false;
    bool hasPurchaseSuperBP = false;
    std::vector<int> claimedTPLevelRewardList;
    std::vector<int> claimedTPPremiumRewardList;
    std::vector<int> recentTaskIDList;
    SlotMap<int, int> taskIDProgressDic;
    SlotMap<int, int> taskIDTypeDic;  // a TaskPassTaskType
    std::vector<int> claimedTaskIDList;
    int todayFinishedTaskNum = 0;
    bool todayClaimedTaskChest = false;
    int recentRecurringTaskID = 0;
    int recurringTaskProgress = 0;
    std::vector<int> finishedRecurringTaskIDList;
    std::int64_t refreshTimeStamp = 0;  // of the quests; 0: they are still to be drawn
    bool isOpen = false;
    std::int64_t startTimeStampInSecond = 0;
    std::int64_t endTimeStampInSecond = 0;
    int recentTaskPassIndex = 0;  // 0 before the first pass
    bool isTaskPassOpenMenuShown = false;
    bool isTaskPassEveryDayTaskShown = false;
    int First_Recurring_Task_ID = 401;
    int taskBonusPointV2 = 0;
    bool todayClaimedBonusPointChestV2 = false;
    HAS_FIELDS

    void IsRefreshDataByNewDay() override;
    // Also bounds what the pass counts up to: every level is looked at again and again.
    void Repair() override;

    // The period of the open pass, else the one that runs now; none when there is neither.
    const TaskPassPeriodData* GetCurrentPeriod() const;
    // Opens a pass if it is time for one; whether it did.
    bool CheckShouldOpen();
    // Goes on with today's pass where only a wrong date had ended it; whether it did.
    bool Resume();
    SeasonDays DaysOnRecord() const;  // from the period's first day on, also when it began later
    // Draws the quests of an open pass if that is still to be done; whether it did.
    bool CheckDataNeedRefresh();
    // Turns points of the old kind into new ones, once.
    void TrySyncTaskPassPoint();

private:
    void OpenTaskPass();
    void ForgetQuests();
    void DailyRefresh();
    void DrawQuests();
};
