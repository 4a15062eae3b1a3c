// The village chores' weeks, their tasks, and what the ribbons and the stars pay.
#pragma once

#include <string>
#include <vector>

#include "engine/data/Fields.h"
#include "tables/items/MergeItemData.h"
#include "tables/schedules/ActivityScheduleData.h"

struct SevenDayChallengeSchedule : ActivityScheduleData {
    int skinID = 0;
    int starReward = 0;     // above 0: the final box holds a star of the winning streak
    int lotteryReward = 0;  // above 0: the rewards that are linked to the carousel apply
    FIELDS_AFTER(SevenDayChallengeSchedule, ActivityScheduleData, skinID, starReward, lotteryReward)
};

// One task. What it asks for and pays depends on the player's scheme.
struct SevenDayChallengeInfo {
    int infoID = 0, taskDay = 0, taskID = 0;
    int taskType = 0, taskType_IAP = 0;
    int condition = 0, condition_IAP = 0;
    int altCondition = 0, altCondition_IAP = 0;  // while the merge masters run; 0: the same
    std::string questRewardString, questRewardString_IAP;
    std::string questRewardString_LinkLottery, questRewardString_LinkLotteryIAP;
    FIELDS(SevenDayChallengeInfo, infoID, taskDay, taskID, taskType, taskType_IAP, condition,
           condition_IAP, altCondition, altCondition_IAP, questRewardString, questRewardString_IAP,
           questRewardString_LinkLottery, questRewardString_LinkLotteryIAP)

    int TaskType() const;
    int Condition() const;
    int AltCondition() const;
    int GetCondition() const;  // in the mode that is on
    std::vector<MergeItemData> QuestRewardList(bool linkLottery) const;
};

// The five rewards along the bar.
struct SevenDayProgressRewardInfo {
    static constexpr int Count = 5, Final = Count - 1;

    int infoID = 0;
    int tokenNumThreshold1 = 0, tokenNumThreshold2 = 0, tokenNumThreshold3 = 0,
        tokenNumThreshold4 = 0, tokenNumThreshold5 = 0;
    std::string rewardString1, rewardString1_IAP, rewardString1_LinkLottery,
        rewardString1_LinkLotteryIAP;
    std::string rewardString2, rewardString2_IAP, rewardString2_LinkLottery,
        rewardString2_LinkLotteryIAP;
    std::string rewardString3, rewardString3_IAP, rewardString3_LinkLottery,
        rewardString3_LinkLotteryIAP;
    std::string rewardString4, rewardString4_IAP, rewardString4_LinkLottery,
        rewardString4_LinkLotteryIAP;
    std::string finalRewardString, finalRewardString_IAP;
    FIELDS(SevenDayProgressRewardInfo, infoID, tokenNumThreshold1, tokenNumThreshold2,
           tokenNumThreshold3, tokenNumThreshold4, tokenNumThreshold5, rewardString1,
           rewardString1_IAP, rewardString1_LinkLottery, rewardString1_LinkLotteryIAP,
           rewardString2, rewardString2_IAP, rewardString2_LinkLottery,
           rewardString2_LinkLotteryIAP, rewardString3, rewardString3_IAP,
           rewardString3_LinkLottery, rewardString3_LinkLotteryIAP, rewardString4,
           rewardString4_IAP, rewardString4_LinkLottery, rewardString4_LinkLotteryIAP,
           finalRewardString, finalRewardString_IAP)

    // `index` counts from 0.
    int Threshold(int index) const;
    std::vector<MergeItemData> Rewards(int index, bool linkLottery) const;
};

struct SevenDayWinningStreakStarReward {
    std::string rewardString;
    FIELDS(SevenDayWinningStreakStarReward, rewardString)
};

struct DTSevenDayChallenge {
    std::vector<SevenDayChallengeSchedule> sevenDayChallengeSchedule;
    std::vector<SevenDayChallengeInfo> sevenDayChallengeInfo;
    std::vector<SevenDayProgressRewardInfo> sevenDayProgressRewardInfo;
    std::vector<SevenDayWinningStreakStarReward> sevenDayWinningStreakStarReward;
    FIELDS(DTSevenDayChallenge, sevenDayChallengeSchedule, sevenDayChallengeInfo,
           sevenDayProgressRewardInfo, sevenDayWinningStreakStarReward)

    const SevenDayChallengeSchedule* GetScheduleData(int scheduleID) const;
    const SevenDayChallengeSchedule* GetNowSchedule() const;
    // The tasks of a set, in table order; those of set 1 when it has none.
    std::vector<const SevenDayChallengeInfo*> GetTasks(int infoID) const;
    const SevenDayProgressRewardInfo* GetProgressRewardInfo(int infoID) const;
    std::vector<MergeItemData> GetWinningStreakMIDList() const;
};
