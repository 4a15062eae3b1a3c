// What is saved of the village chores: the week's tasks and ribbons, and the stars of the streak.
#pragma once

#include <cstdint>

#include <vector>

#include "engine/base/Numbers.h"
#include "events/sevenday/DTSevenDayChallenge.h"
#include "player/saves/BaseModel.h"

struct SevenDayChallengeTaskProgressData {
    int taskID = 0, taskDay = 0, taskType = 0;
    int condition = 0, taskProgress = 0;
    bool taskHasBeenClaimed = false;
    FIELDS(SevenDayChallengeTaskProgressData, taskID, taskDay, taskType, condition, taskProgress,
           taskHasBeenClaimed)

    bool IsFinished() const { return taskProgress >= condition; }
    bool CanClaim() const { return IsFinished() && !taskHasBeenClaimed; }
    // Tasks to claim come first, claimed ones last.
    int CalculateSortValue() const {
        return taskID + (taskHasBeenClaimed ? 200'000 : IsFinished() ? 0 : 100'000);
    }
    // Keeps the share that is done.
    void ChangeToAltMode(int newCondition);
};

struct SevenDayChallengeModelData : BaseModelData {
    int scheduleID = 0;  // -1 after a week has ended
    int highestFinishedScheduleID = 0;
    SlotMap<int, SevenDayChallengeTaskProgressData> taskProgressDic;
    bool isUsingAltMode = false;
    int infoID = 0;
    int totalTokenNum = 0;
    int progressClaimedFlag = 0;  // a bit for each reward of the bar
    std::int64_t lastTimeLoginTimeStamp = 0, lastPopUpTimeStamp = 0;
    bool gotStarThisSchedule = false;
    int winningStreakStarNum = 0;
    bool claimedWinningStreakChest = false;
    bool havelostStarNeedToAnim = false;
    bool useLinkLotteryReward = false;
    FIELDS(SevenDayChallengeModelData, scheduleID, highestFinishedScheduleID, taskProgressDic,
           isUsingAltMode, infoID, totalTokenNum, progressClaimedFlag, lastTimeLoginTimeStamp,
           lastPopUpTimeStamp, gotStarThisSchedule, winningStreakStarNum, claimedWinningStreakChest,
           havelostStarNeedToAnim, useLinkLotteryReward)
};

class SevenDayChallengeModel
    : public BaseModel<SevenDayChallengeModel, SevenDayChallengeModelData> {
public:
    using Task = SevenDayChallengeTaskProgressData;
    static constexpr int StarsForChest = 3;

    void StartActivity(const SevenDayChallengeSchedule& schedule, int infoID,
                       const std::vector<const SevenDayChallengeInfo*>& tasks);
    void EndActivity();
    // Goes on with today's week where only a wrong date had ended it.
    void ResumeActivity();

    // Gives the tasks that this count has finished.
    std::vector<Task> UpdateProgress(int taskType, int count);
    const Task* GetProgressData(int taskID) const;
    bool ClaimTask(int taskID);
    bool CheckProgressHasClaimed(int index) const {
        return (Data.progressClaimedFlag >> index & 1) != 0;
    }
    void SetProgressHasClaimed(int index) {
        Change(Data.progressClaimedFlag, Data.progressClaimedFlag | 1 << index);
    }
    void AddTokens(int count) {
        Change(Data.totalTokenNum, AddSaturated(Data.totalTokenNum, count));
    }
    void AddStar();
    int HighestProgress(int taskType) const;

protected:
    void Repair(SevenDayChallengeModelData& data) const override;

private:
    void LoseStars(int newScheduleID);
    // As the last week left it, unless this one has brought a star.
    void RestoreStreak();
};
