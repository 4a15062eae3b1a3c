/*
 * Ties the columns of the pass's tables to their fields and turns raw cells into usable values: id
 * lists, the prop of a task, the paid reward of a price point. Whether a schedule can run is not
 * stored in its row but asked of the host behaviour it names. The choice of the current schedule
 * rests on that answer.
 */
#include "events/boardpass/DTSmallBoardPass.h"

#include "events/boardpass/SmallBoardPassTargetBehaviour.h"
#include "services/experiments/ABTestManager.h"
#include "tables/reading/Cells.h"

FIELDS_OF(SmallBoardPassSchedule, scheduleID, targetActivityName, targetActivitySchedule, tasks,
          suffix)
FIELDS_OF(SmallBoardPassTask, taskID, taskType, taskTarget, taskContent, freeReward, reward_v1_1,
          reward_v1_2, reward_v1_3, reward_v1_4, reward_v1_5, reward_v2_1, reward_v2_2, reward_v2_3,
          reward_v2_4, reward_v2_5)
FIELDS_OF(DTSmallBoardPass, smallBoardPassSchedules, smallBoardPassTasks)

std::vector<int> SmallBoardPassSchedule::TaskIDs() const {
    return Cells::Ints(tasks, {"SmallBoardPassSchedule", scheduleID, "tasks"}, ',');
}

// A name that matches no host counts as not available, so such a row is never chosen as the
// current pass.
bool SmallBoardPassSchedule::TargetActivityAvailable() const {
    const auto* host = SmallBoardPassTargetBehaviour::GetTarget(targetActivityName);
    return host && host->IsAvailable(targetActivitySchedule);
}

SeasonDays SmallBoardPassSchedule::TargetActivityDays() const {
    const auto* host = SmallBoardPassTargetBehaviour::GetTarget(targetActivityName);
    return host ? host->GetDays(targetActivitySchedule) : SeasonDays();
}

// Only the first id of the cell counts, and an empty cell gives 0.
int SmallBoardPassTask::PropID() const {
    const auto ids = Cells::Ints(taskContent, {"SmallBoardPassTask", taskID, "taskContent"});
    return ids.empty() ? 0 : ids.front();
}

std::string SmallBoardPassTask::PaidReward(int version) const {
    if (version < 1 || version > Versions) return {};
    const std::array first{&reward_v1_1, &reward_v1_2, &reward_v1_3, &reward_v1_4, &reward_v1_5};
    const std::array second{&reward_v2_1, &reward_v2_2, &reward_v2_3, &reward_v2_4, &reward_v2_5};
    const bool isSecondScheme = ABTestManager::RemoteConfig_UseShopPackageV2OrV3() >= 2;
    // Versions count from 1 and the arrays from 0: version 3 under the second scheme reads
    // second[2], which is reward_v2_3.
    return *(isSecondScheme ? second : first)[version - 1];
}

const SmallBoardPassSchedule* DTSmallBoardPass::GetSmallBoardPassSchedule(int scheduleID) const {
    return scheduleDic.Find(smallBoardPassSchedules, scheduleID,
                            [](auto& row) { return row.scheduleID; });
}

const SmallBoardPassTask* DTSmallBoardPass::GetSmallBoardPassTask(int taskID) const {
    return taskDic.Find(smallBoardPassTasks, taskID, [](auto& row) { return row.taskID; });
}

const SmallBoardPassSchedule* DTSmallBoardPass::GetCurrentAvailableSmallBoardPass() const {
    const SmallBoardPassSchedule* last = nullptr;
    // The loop runs to the end on purpose: if the hosts of rows 2 and 5 both run, row 5 wins.
    for (const auto& schedule : smallBoardPassSchedules)
        if (schedule.TargetActivityAvailable()) last = &schedule;
    return last;
}
