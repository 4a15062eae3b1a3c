/*
 * Finds the host of the pass by activity name and turns the host's answers into run checks and
 * task progress.
 */
#include "events/boardpass/SmallBoardPassTargetBehaviour.h"

#include "events/boardpass/DTSmallBoardPass.h"
#include "framework/core/TimeUtil.h"
#include "plugins/CustomContentBehaviourCollection.h"

const SmallBoardPassTargetBehaviour* SmallBoardPassTargetBehaviour::GetTarget(
    const std::string& activityName) {
    auto& content = CustomContentBehaviourCollection::Instance();
    for (const auto* target : content.GetBehaviourSet<SmallBoardPassTargetBehaviour>())
        if (target->host.activityName == activityName) return target;
    return nullptr;
}

bool SmallBoardPassTargetBehaviour::IsAvailable(int scheduleID) const {
    return scheduleID == CurrentScheduleID() && Active() &&
           TimeUtil::GetRecentTimeStampInSeconds() <= GetDays(scheduleID).end;
}

// A prop task has only the values 0 and 1. A count task needs the optional counter; without it the
// empty result lets UpdateTasks keep the stored progress.
std::optional<int> SmallBoardPassTargetBehaviour::TryGetTaskProgress(
    const SmallBoardPassTask& task) const {
    if (task.taskType == SmallBoardPassTask::CollectProp)
        return host.isPropCollected(task.PropID()) ? 1 : 0;
    if (task.taskType == SmallBoardPassTask::ReachCount && host.getType2Progress)
        return host.getType2Progress();
    return std::nullopt;
}
