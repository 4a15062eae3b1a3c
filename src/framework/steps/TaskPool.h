// Runs queued tasks with a fixed number of agents: each free agent takes the waiting task of the
// highest priority and keeps it until it is done. With one agent the tasks run one after another.
#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Value.h"

enum class TaskStatus { Todo, Doing, Done };

enum class StartTaskStatus {
    Done,         // nothing more to do
    CanResume,    // the agent keeps the task
    HasToWait,    // try again at the next update
    UnknownError  // given up
};

class TaskBase {
public:
    virtual ~TaskBase() = default;
    virtual StartTaskStatus Start() = 0;
    virtual void Update(float elapseSeconds, float realElapseSeconds) = 0;
    // The task was removed while an agent ran it.
    virtual void Stop() {}
    int SerialId() const { return serialId; }

    std::string tag;
    std::int32_t priority = 0;
    Value userData;
    bool done = false;  // frees the agent at the next update

private:
    friend class TaskPool;
    int serialId = 0;
};

struct TaskInfo {
    int serialId = 0;
    std::string tag;
    std::int32_t priority = 0;
    Value userData;
    TaskStatus status = TaskStatus::Todo;
};

class TaskPool {
public:
    explicit TaskPool(int agents) : agents(agents) {}

    // Equal priorities start in the order in which they were added. Returns the serial id, from 1
    // on.
    int AddTask(std::unique_ptr<TaskBase> task);
    // Advances what runs, then starts what waits.
    void Update(float elapseSeconds, float realElapseSeconds);
    bool IsPaused() const { return paused; }
    void SetPaused(bool on) { paused = on; }

    int TotalAgentCount() const { return agents; }
    int WorkingAgentCount() const { return static_cast<int>(working.size()); }
    int FreeAgentCount() const { return agents - WorkingAgentCount(); }
    int WaitingTaskCount() const { return static_cast<int>(waiting.size()); }

    std::optional<TaskInfo> GetTaskInfo(int serialId) const;
    std::vector<TaskInfo> GetTaskInfos(const std::string& tag) const;
    std::vector<TaskInfo> GetAllTaskInfos() const;  // the running ones first

    bool RemoveTask(int serialId);
    int RemoveTasks(const std::string& tag);
    int RemoveAllTasks();

private:
    // Shared, since a task may remove itself while it runs.
    using Tasks = std::vector<std::shared_ptr<TaskBase>>;
    int Remove(auto&& fits);

    int agents;
    int lastSerial = 0;
    bool paused = false;
    Tasks working;
    Tasks waiting;
};
