// The village chores: each day of a week opens a few tasks. They pay ribbons, the ribbons five
// rewards, and the last of those a star; three stars in a row open a chest.
#pragma once

#include <vector>

#include "events/sevenday/DTSevenDayChallenge.h"
#include "events/sevenday/SevenDayChallengeModel.h"
#include "framework/core/Singleton.h"
#include "map/MapFronts.h"
#include "player/TaskPassTaskType.h"
#include "tables/items/MergeItemData.h"

class SevenDayChallengeManager : public Singleton<SevenDayChallengeManager>, public SevenDayOnMap {
public:
    using Task = SevenDayChallengeTaskProgressData;
    static constexpr int Days = 7;

    // ---- Weeks
    const SevenDayChallengeSchedule* ScheduleData()
        const;  // of the player's week, also after its end
    bool HasStarReward() const;
    // Opens a week that is due; true while it runs and something is left to win.
    bool ShowEntrance();
    void CheckActivityOpen();
    void OnNewDay() { todayHasCheckActivityOpen = false; }
    int CalculateRecentDay() const;  // from 1; 0 without a week
    // A week without a star has cost one, and no opening has shown that yet.
    bool HasLostStarToShow() const;
    // An opening that was cut off before the lost star broke does not count.
    bool TodayHasPopUp() const;
    void RecordPopUp();

    // ---- Tasks
    void UpdateTask(TaskPassTaskType type, int count);
    void TryUpdateLoginTask() override;
    // For the merge masters, at their start and end: their score stands in for coins.
    void TryApplyAltMode();
    void TryEndAltMode();
    // Those that have both a row and a record.
    std::vector<Task> TasksOfDay(int day) const;
    // Of a task that must have a record: without one it is null, and logged.
    const Task* GetProgressData(int taskID) const;
    int GetTargetDayCanClaimTaskNum(int day) const;
    int GetAllDayCanClaimTaskNum() const;
    bool GetTargetDayIsAllClaimed(int day) const;
    std::vector<MergeItemData> TaskRewards(int taskID) const;
    bool ClaimTaskReward(int taskID);

    // ---- The bar and the streak. A claim credits and queues its rewards to be shown.
    const SevenDayProgressRewardInfo* ProgressRewardInfo() const;
    // The final box with its star.
    std::vector<MergeItemData> ProgressRewards(int index) const;
    bool CheckHaveProgressRewardToClaim() const;
    std::vector<int> ClaimProgressReward_WithOutFinalReward();  // the indices it has claimed
    bool ClaimFinalProgressReward();
    bool CheckCanClaimWinninStreakCanClaimChest() const;
    bool ClaimWinningStreakStarBox();

    // ---- The end of a week
    bool CheckActivityEnd() const;
    // Ends a week that is over. True instead when something must be paid first.
    bool TryHandleActivityEndForProcess();
    void TryCheckActivityOpenAfterScheduleEnd();
    // Credits all that was won and not claimed, ends the week, and gives the items to be shown.
    std::vector<MergeItemData> PayUnclaimedRewards();
    void TryFixStaleScheduleAfterUnifiedScheduleTable();

private:
    const SevenDayChallengeInfo* GetSevenDayChallengeInfo(int taskID) const;
    void StartActivity(const SevenDayChallengeSchedule& schedule);
    void EndActivity();
    bool IsRunning() const { return ScheduleData() && !CheckActivityEnd(); }
    bool UseLinkLotteryReward() const;
    bool CanClaimProgress(int index) const;
    bool GetAllRewardClaimed() const;
    bool HasUnclaimedReward() const;
    void SetAltMode(bool on);
    void ReportFinished(const std::vector<Task>& tasks) const;
    std::vector<MergeItemData> OpenStreakChest(const char* report);

    bool todayHasCheckActivityOpen = false;
};

#define SEVEN_DAY_INFO_EVENT_TYPES(X) \
    X(None, 0) X(TokenNumChange, 1) X(FinishedTaskNumChange, 2) X(ActivityStart, 3)
NAMED_ENUM(SevenDayChallengeInfoEventType, SEVEN_DAY_INFO_EVENT_TYPES)

struct SevenDayChallengeInfoChangeEventArgs {
    SevenDayChallengeInfoEventType Type = SevenDayChallengeInfoEventType::None;
};
