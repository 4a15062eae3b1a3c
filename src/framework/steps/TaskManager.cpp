#include "framework/steps/TaskManager.h"

#include "engine/base/Guard.h"

int TaskManager::AddDelayTriggerTask(float waitTime, Action<> action, bool clearTrigger) {
    tasks.push_back({++lastSerial, waitTime, std::move(action), clearTrigger});
    return lastSerial;
}

bool TaskManager::RemoveDelayTriggerTask(int serialId) {
    for (auto& task : tasks) {
        if (task.serialId != serialId || serialId == 0) continue;
        End(task);
        return true;
    }
    return false;
}

// Ended tasks stay in place until the next update, since an action may end others while the list
// is walked. What actions add stands behind `count` and waits.
void TaskManager::ClearAllDelayTriggerTasks() {
    const std::size_t count = tasks.size();
    for (std::size_t i = 0; i < count; ++i) {
        const bool runs = tasks[i].clearTrigger && tasks[i].serialId;
        const Action<> action = End(tasks[i]);
        if (runs) Safely("cleared task", action);
    }
}

void TaskManager::Update(float elapseSeconds, float) {
    std::erase_if(tasks, [](auto& task) { return task.serialId == 0; });
    const std::size_t count = tasks.size();
    for (std::size_t i = 0; i < count; ++i) {
        if (!tasks[i].serialId) continue;
        tasks[i].waitTime -= elapseSeconds;
        if (tasks[i].waitTime <= 0) Safely("delayed task", End(tasks[i]));
    }
}

Action<> TaskManager::End(DelayTriggerTask& task) {
    task.serialId = 0;
    return std::move(task.action);
}
