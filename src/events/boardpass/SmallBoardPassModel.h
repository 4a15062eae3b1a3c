// The one board pass that exists at a time: its tasks, what was claimed, and whether its paid
// column is open. Host events report progress; the pass's screens claim through it.
#pragma once

#include <cstdint>
#include <vector>

#include "engine/base/SlotMap.h"
#include "events/boardpass/DTSmallBoardPass.h"
#include "player/saves/BaseModel.h"
#include "player/saves/SeasonDays.h"
#include "tables/items/MergeItemData.h"

enum class ProductNameType : std::int32_t;

struct SmallBoardPassTaskStatus {
    int taskID = 0;
    int progress = 0;
    std::string paidRewardString;  // fixed when the pass starts
    bool freeRewardClaimed = false;
    bool paidRewardClaimed = false;
    bool finished = false;  // its completion was reported
    HAS_FIELDS
};

struct SmallBoardPassModelData : BaseModelData {
    int recentScheduleID = 0;  // 0: no pass has ever started
    bool paid = false;
    SlotMap<int, SmallBoardPassTaskStatus> taskStatusDic;  // in the schedule's order
    int rewardVersion = 0;                                 // the price point, 1 to 5
    bool ended = false;
    std::int64_t lastPopupTimestamp = 0;
    bool poped = false;
    HAS_FIELDS
};

// A task of the running pass with its row.
struct PassTask {
    const SmallBoardPassTask& row;
    const SmallBoardPassTaskStatus& status;

    bool IsComplete() const { return status.progress >= row.taskTarget; }
    MergeItemData FreeReward() const { return MergeItemData(row.freeReward); }
    MergeItemData PaidReward() const;
};

class SmallBoardPassModel : public BaseModel<SmallBoardPassModel, SmallBoardPassModelData> {
public:
    // The running pass's row, else row 1; null without both.
    const SmallBoardPassSchedule* GetSchedule() const;
    bool IsEnded() const { return Data.ended || Data.recentScheduleID == 0; }
    bool IsHostAvailable() const;
    bool IsRunning() const { return !IsEnded() && IsHostAvailable(); }
    std::int64_t GetEndTime() const;
    bool IsPaid() const { return Data.paid; }
    void SetPaid(bool paid);
    // The offer that opens the paid column.
    ProductNameType GetProduct() const;
    std::int64_t GetLastPopupTimestamp() const { return Data.lastPopupTimestamp; }
    // The panel pops up over a board now.
    void SetPoped();

    // Starts the pass of the host that runs, unless one is running or that one has had its turn.
    void TryStartInActivityBoard();
    void StartActivity();
    void End();
    // Goes on with the pass of today's host where only a wrong date had ended it.
    void ResumePass();

    // A host has got a new prop, or its count has changed.
    void UpdateType1Tasks(const std::string& activityName, int activitySchedule);
    void UpdateType2Tasks(const std::string& activityName, int activitySchedule);
    bool CheckAllCompleted() const;
    int GetCurrentItemIDForType2Task() const;

    // In the schedule's order; a task that the table does not know is left out.
    std::vector<PassTask> GetTasks() const;
    bool HasSomethingToTake(const PassTask& task) const;
    bool IsEverythingTaken() const;
    void SetFreeRewardClaimed(int taskID);
    void SetPaidRewardClaimed(int taskID);
    std::vector<MergeItemData> GetUnclaimedRewards() const;
    // Those of them that are still paid after the host's end: currencies and main-board props.
    std::vector<MergeItemData> GetRewardsPaidAtTheEnd() const;

    // Schedule 17 was once shipped with another event's tasks.
    void TryFixScheduleError20260316();
    void Debug_AddAllType1TaskPropToMergeBoard();

private:
    SeasonDays Days() const;  // of the host's run
    void BuildTasks(int rewardVersion);
    void UpdateTasks(int taskType, const std::string& activityName, int activitySchedule);
    int GuessShippedRewardVersion() const;
};
