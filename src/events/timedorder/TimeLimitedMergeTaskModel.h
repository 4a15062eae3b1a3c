// The post dog's order: at most once a day one of the current orders gets half an hour. What it
// needs is cooked at once, and serving it in time brings five props.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "events/timedorder/TimedOrderChoice.h"
#include "merge/fronts/TimeLimitedOrders.h"
#include "merge/props/PropLogic.h"
#include "player/saves/BaseModel.h"

struct TimeLimitedMergeTaskScheduleData {
    int scheduleID = 0;
    std::string startDay, endDay;
    FIELDS(TimeLimitedMergeTaskScheduleData, scheduleID, startDay, endDay)
};

struct DTTimeLimitedMergeTask {
    std::vector<TimeLimitedMergeTaskScheduleData> scheduleDatas;
    FIELDS(DTTimeLimitedMergeTask, scheduleDatas)

    const TimeLimitedMergeTaskScheduleData* GetCurrentSchedule() const;
};

struct TimeLimitedMergeTaskModelData : BaseModelData {
    int currentTaskID = 0;
    std::int64_t currentStartTimestamp = 0, currentEndTimestamp = 0;
    std::int64_t lastAppearTimestamp = 0, lastAppearTimestampBeforeCurrent = 0;
    int pendingClaimTaskID = 0;  // served in time, and its props are still owed
    bool hasStartedToday = false;
    int winStreakCount = 0, loseStreakCount = 0;
    float lastTaskRestTimePercentage = 0, lastTaskDifficulty = 0;
    float rewardReference = 0;  // what the props are measured by
    float c = 0, o = 0;         // for analytics: completion and target score at the start
    FIELDS(TimeLimitedMergeTaskModelData, currentTaskID, currentStartTimestamp, currentEndTimestamp,
           lastAppearTimestamp, lastAppearTimestampBeforeCurrent, pendingClaimTaskID,
           hasStartedToday, winStreakCount, loseStreakCount, lastTaskRestTimePercentage,
           lastTaskDifficulty, rewardReference, c, o)
};

class TimeLimitedMergeTaskModel
    : public BaseModel<TimeLimitedMergeTaskModel, TimeLimitedMergeTaskModelData>,
      public TimeLimitedOrders {
public:
    static constexpr int MinAnimLevel = 14;
    static constexpr int CooldownSeconds = 12 * 3600, DurationSeconds = 30 * 60;

    bool HasCurrentTask() const { return Data.currentTaskID > 0; }
    bool IsActive() const;  // and its time is not up
    bool IsActiveTask(int orderID) const override {
        return orderID == Data.currentTaskID && IsActive();
    }
    std::string GetLimitedSpineResourceName() const override {
        return waitingForStartPanel ? "" : "Dog_Order";
    }
    bool IsTimeLimitedStartPanelWaiting() const override { return waitingForStartPanel; }
    std::int64_t CurrentEndTimestamp() const override { return Data.currentEndTimestamp; }
    float GetTargetScore() const;
    bool ShouldShowBuff(const PropLogic& instrument);

    // Whether an order would start now.
    bool CanStartTask() { return ChooseTask().has_value(); }
    bool TryStartTask();
    bool TryExpire() override;
    void OnTaskClaimStarted(int orderID);
    bool HasPendingClaimReward() const { return Data.pendingClaimTaskID > 0; }
    // The props for that order, once. None when it is owed nothing or the main board is not live.
    std::vector<int> TakeClaimReward(int orderID);
    // Drops an order that has left the bar.
    void PostProcess();
    // The order does not count, neither for the streaks nor for the pause.
    void EndForMergeMastersNewRound();
    void OnNewDay() { Change(Data.hasStartedToday, false); }

    // For the developer console: whether an order could start now, which one, and what it would
    // bring. The log tells why.
    void DEBUG_CheckStartConditions();
    void DEBUG_SelectTask() const;
    void DEBUG_GenerateRewards() const;

    bool waitingForStartPanel = false;  // the dog has yet to run onto the card

protected:
    void Repair(TimeLimitedMergeTaskModelData& data) const override;

private:
    bool MayStart() const;
    std::optional<TimedOrderChoice::Candidate> ChooseTask();
    void ClearCurrentTask();
    void Report(const char* event, bool withTimeLeft) const;
};
