/*
 * Adds up counts per target and passes the totals, like init and reset, to the registered
 * managers. Each round goes over a list of pointers gathered beforehand, so a manager that
 * registers another during its call does not upset the loop; the new one is first served in the
 * next round.
 */
#include "framework/steps/TaskTargets.h"

#include "framework/core/Log.h"

void TaskTargets::AddTaskManager(TaskManagerBase& manager) {
    if (std::ranges::count(LivingManagers(), &manager) == 0) taskManagerList.emplace_back(&manager);
}

void TaskTargets::RemoveTaskManager(TaskManagerBase& manager) {
    std::erase_if(taskManagerList,
                  [&](const Ref<TaskManagerBase>& each) { return each == &manager; });
}

std::vector<TaskManagerBase*> TaskTargets::LivingManagers() const {
    std::vector<TaskManagerBase*> managers;
    for (const auto& each : taskManagerList)
        if (each) managers.push_back(each.Get());
    return managers;
}

void TaskTargets::OnInit() {
    for (TaskManagerBase* manager : LivingManagers()) manager->OnInit();
}

void TaskTargets::OnReset() {
    for (TaskManagerBase* manager : LivingManagers()) manager->OnReset();
}

std::vector<TaskTarget> TaskTargets::GetAllTaskTargets() const {
    std::vector<TaskTarget> targets;
    for (const TaskManagerBase* manager : LivingManagers()) {
        const TaskTarget target = manager->GetTaskTarget();
        // Managers that ask for GetStars, None, GetStars and FirstPass give GetStars, FirstPass.
        if (target != TaskTarget::None && std::ranges::count(targets, target) == 0)
            targets.push_back(target);
    }
    return targets;
}

int TaskTargets::GetTargetCollectNum(TaskTarget target) const {
    const auto found = targetCollection.find(target);
    if (found != targetCollection.end()) return found->second;
    // Nothing collected at all is an ordinary 0; only a target missing among others is logged.
    if (!targetCollection.empty()) Log::Warning("task target not match");
    return 0;
}

void TaskTargets::ConfirmTargetCollection() {
    for (TaskManagerBase* manager : LivingManagers())
        manager->ConfirmTargetCollection(targetCollection);
    // Only after the loop, since the managers get this very map by reference. Counts added during
    // the loop are dropped too.
    ClearTargetCollection();
}
