// The small parts of the behaviour record. Much of it is only kept for the saves' sake.
#pragma once

#include "player/behaviour/PlayerDataBase.h"
#include "tables/items/MergeItemData.h"

// The daily renewal clears only the count of returns to the map; a watched intro movie stays
// watched.
struct PlayerLevelData : PlayerDataBase {
    bool everWatchedIntroMovie = false;
    int GameToMapCountByDay = 0;
    HAS_FIELDS

    void IsRefreshDataByNewDay() override { GameToMapCountByDay = 0; }
};

// Two clocks run here: a new day clears only today's count, a new version clears the rating and
// its count.
struct PlayerRateData : PlayerDataBase {
    std::vector<int> OpenRateLevels;
    int RecordOpenRateCount = 0;       // in this version
    bool IfHaveEffectiveRate = false;  // five stars in this version
    int TodayOpenRateCount = 0;
    HAS_FIELDS

    void IsRefreshDataByNewDay() override { TodayOpenRateCount = 0; }
    // The player may be asked again after an update. OpenRateLevels and today's count are left as
    // they are.
    void IsRefreshDataByVersion() override {
        IfHaveEffectiveRate = false;
        RecordOpenRateCount = 0;
    }
};

struct DailyChallengeSimpleTaskData {
    int ID = 0;
    int taskType = 0;
    int condition = 0;
    int progress = 0;
    bool useAlternativeCondition = false;
    HAS_FIELDS
};

// A new day lowers only the flag of the daily check. The tasks and their progress stay, since they
// belong to scheduleID and not to a day.
struct PlayerDailyChallengeTaskData : PlayerDataBase {
    int scheduleID = 0;
    int totaltaskID = 0;
    bool totalTaskRewardHasCliamed = false;
    bool hasPopUp = false;
    std::vector<DailyChallengeSimpleTaskData> taskDatalist;
    int recentFinishedScheduleID = 0;
    bool todayHasCheckActivity = false;
    HAS_FIELDS

    void IsRefreshDataByNewDay() override { todayHasCheckActivity = false; }
};

// Overrides none of the renewals, so nothing here, not even todayIsOpen, is reset by this type
// itself.
struct PlayerDiaPassData : PlayerDataBase {
    int getDiaProgress = 0;
    int rewardLevelClaimFlag = 0;
    int BPRewardLevelClaimFlag = 0;
    bool hasBought = false;
    int boughtTimes = 0;
    std::vector<MergeItemData> pendingRewardList;
    bool pendingNewDayEvent = false;
    bool needToPopPassInActivityForm = false;
    bool needToPopActivityForm = false;
    int remoteConfig_DisableDiaPass20250624 = -1;
    bool todayIsOpen = false;
    std::int64_t diaPassNotOpenUtilTimeStamp = 0;
    int continuousNotBuyDiaPassNum = 0;
    HAS_FIELDS
};
