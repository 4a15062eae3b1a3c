// Runs actions after a number of seconds of game time:
//
//   int hint = GameManager::Task->AddDelayTriggerTask(3, On(this, &Board::ShowHint));
//   GameManager::Task->RemoveDelayTriggerTask(hint);
#pragma once

#include <vector>

#include "engine/base/Action.h"
#include "framework/core/GameFrameworkEntry.h"

class TaskManager : public GameFrameworkModule {
public:
    // A wait of 0 means the next update, never now. Returns the task's serial id, from 1 on.
    // With `clearTrigger` the action also runs when all tasks are cleared.
    int AddDelayTriggerTask(float waitTime, Action<> action, bool clearTrigger = false);
    // False when that task has run, is running or never was.
    bool RemoveDelayTriggerTask(int serialId);
    void ClearAllDelayTriggerTasks();

    // Tasks that fall due together run in the order in which they were added.
    void Update(float elapseSeconds, float realElapseSeconds) override;
    void Shutdown() override { tasks.clear(); }

private:
    struct DelayTriggerTask {
        int serialId;  // 0 once it has run or was removed
        float waitTime;
        Action<> action;
        bool clearTrigger;
    };
    Action<> End(DelayTriggerTask& task);

    std::vector<DelayTriggerTask> tasks;
    int lastSerial = 0;
};
