/*
 * Moves tasks from a waiting list, kept sorted by priority, to a working list once their start
 * returns CanResume, and drops them when they are done or removed. Tasks may change the pool from
 * within their own calls, so Update walks copies of both lists, whose shared pointers keep a task
 * alive, and checks that it is still listed before going on with it.
 */
#include "framework/steps/TaskPool.h"

#include "engine/base/Guard.h"
#include "engine/base/Lists.h"

int TaskPool::AddTask(std::unique_ptr<TaskBase> task) {
    task->serialId = ++lastSerial;
    // Stops at the first smaller priority, so equals keep their order: a 5 added to 9, 5, 3 goes
    // right before the 3.
    auto place = std::find_if(waiting.begin(), waiting.end(),
                              [&](auto& other) { return other->priority < task->priority; });
    waiting.insert(place, std::move(task));
    return lastSerial;
}

void TaskPool::Update(float elapseSeconds, float realElapseSeconds) {
    if (paused) return;
    for (auto& task : Tasks(working)) {
        if (!Contains(working, task)) continue;
        // A task that sets done in its own update holds its agent until this test in the next one;
        // it then leaves without a Stop.
        if (task->done) {
            std::erase(working, task);
        } else {
            Safely("task", [&] { task->Update(elapseSeconds, realElapseSeconds); });
        }
    }
    for (auto& task : Tasks(waiting)) {
        if (FreeAgentCount() <= 0) return;
        if (!Contains(waiting, task)) continue;
        // Stands unless Start returns a status; the task is then dropped below, just as one that
        // is Done.
        auto status = StartTaskStatus::UnknownError;
        Safely("start of a task", [&] { status = task->Start(); });
        // A task that has to wait keeps its place, but those behind it still get their try in this
        // update. One that was removed during its own Start must not enter the working list.
        if (status == StartTaskStatus::HasToWait || !Contains(waiting, task)) continue;
        std::erase(waiting, task);
        if (status == StartTaskStatus::CanResume) working.push_back(task);
    }
}

std::vector<TaskInfo> TaskPool::GetAllTaskInfos() const {
    std::vector<TaskInfo> infos;
    auto add = [&](const TaskBase& task, TaskStatus status) {
        infos.push_back({task.serialId, task.tag, task.priority, task.userData, status});
    };
    for (auto& task : working) add(*task, task->done ? TaskStatus::Done : TaskStatus::Doing);
    for (auto& task : waiting) add(*task, TaskStatus::Todo);
    return infos;
}

std::vector<TaskInfo> TaskPool::GetTaskInfos(const std::string& tag) const {
    auto infos = GetAllTaskInfos();
    std::erase_if(infos, [&](auto& info) { return info.tag != tag; });
    return infos;
}

std::optional<TaskInfo> TaskPool::GetTaskInfo(int serialId) const {
    for (auto& info : GetAllTaskInfos())
        if (info.serialId == serialId) return info;
    return std::nullopt;
}

int TaskPool::Remove(auto&& fits) {
    auto count = std::erase_if(waiting, fits);
    for (auto& task : Tasks(working)) {
        if (!fits(task)) continue;
        // Off the list before Stop runs, so Stop already finds the agent free. Waiting tasks above
        // get no Stop, as no agent ran them.
        std::erase(working, task);
        Safely("stop of a task", [&] { task->Stop(); });
        ++count;
    }
    return static_cast<int>(count);
}

bool TaskPool::RemoveTask(int serialId) {
    return Remove([&](auto& task) { return task->serialId == serialId; }) > 0;
}

int TaskPool::RemoveTasks(const std::string& tag) {
    return Remove([&](auto& task) { return task->tag == tag; });
}

int TaskPool::RemoveAllTasks() {
    return Remove([](auto&) { return true; });
}
