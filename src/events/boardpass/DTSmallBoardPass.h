// The stamp card that runs beside a board event: which run of which event it belongs to, and its
// tasks with their rewards.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/data/Fields.h"
#include "tables/reading/LazyIndex.h"

struct SeasonDays;

struct SmallBoardPassSchedule {
    int scheduleID = 0;              // grows with time: an earlier one never starts
    std::string targetActivityName;  // the host, as its SmallBoardPassTargetBehaviour is called
    int targetActivitySchedule = 0;
    std::string tasks;   // ids joined by ",", as they are shown
    std::string suffix;  // of its panels
    HAS_FIELDS

    std::vector<int> TaskIDs() const;
    bool TargetActivityAvailable() const;
    SeasonDays TargetActivityDays() const;  // none without a host
};

struct SmallBoardPassTask {
    static constexpr int CollectProp = 1, ReachCount = 2;  // values of `taskType`
    static constexpr int Versions = 5;

    int taskID = 0;
    int taskType = 0;
    int taskTarget = 0;
    std::string taskContent;  // the prop to collect
    std::string freeReward;
    // The paid reward by price scheme and price point.
    std::string reward_v1_1, reward_v1_2, reward_v1_3, reward_v1_4, reward_v1_5;
    std::string reward_v2_1, reward_v2_2, reward_v2_3, reward_v2_4, reward_v2_5;
    HAS_FIELDS

    int PropID() const;
    // Under the player's price scheme; empty for a version outside 1 to 5.
    std::string PaidReward(int version) const;
};

struct DTSmallBoardPass {
    std::vector<SmallBoardPassSchedule> smallBoardPassSchedules;
    std::vector<SmallBoardPassTask> smallBoardPassTasks;
    HAS_FIELDS

    const SmallBoardPassSchedule* GetSmallBoardPassSchedule(int scheduleID) const;
    const SmallBoardPassTask* GetSmallBoardPassTask(int taskID) const;
    // The last one whose host runs.
    const SmallBoardPassSchedule* GetCurrentAvailableSmallBoardPass() const;

private:
    mutable LazyIndex<int> scheduleDic{"DTSmallBoardPass"}, taskDic{"DTSmallBoardPass"};
};
