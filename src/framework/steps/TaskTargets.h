// Counts what a level has collected, and hands the totals to every manager of goals when the level
// is confirmed. No feature registers such a manager today.
#pragma once

#include <map>
#include <vector>

#include "engine/base/Ref.h"
#include "framework/core/Singleton.h"

enum class TaskTarget {
    None,
    DestroyBalls,
    GenerateCannons,
    FirstPass,
    GenerateBombs,
    LevelPass,
    RemainSteps,
    GetStars,
    FallBalls,
    CollectCandies,
    MatchTiles,
    CollectClover
};
using TaskTargetCollection = std::map<TaskTarget, int>;

class TaskManagerBase : public Living {
public:
    virtual void OnInit() = 0;
    virtual void OnReset() = 0;
    virtual void ConfirmTargetCollection(const TaskTargetCollection& collection) = 0;
    virtual TaskTarget GetTaskTarget() const = 0;
};

template <class Task>
class RewardTaskManager : public TaskManagerBase {
public:
    const Task* CurrentTask() const { return currentTask; }

protected:
    const Task* currentTask = nullptr;
};

template <class Task>
class CompetitionTaskManager : public TaskManagerBase {};

class TaskTargets : public Singleton<TaskTargets> {
public:
    void AddTaskManager(TaskManagerBase& manager);  // once, however often it is added
    void RemoveTaskManager(TaskManagerBase& manager);
    void ClearTaskManager() { taskManagerList.clear(); }
    // Both are passed on to every manager.
    void OnInit();
    void OnReset();
    // What the managers ask for, each target once.
    std::vector<TaskTarget> GetAllTaskTargets() const;

    void AddTargetCollection(TaskTarget target, int count) { targetCollection[target] += count; }
    int GetTargetCollectNum(TaskTarget target) const;
    // Hands the totals to every manager, and empties them.
    void ConfirmTargetCollection();
    void ClearTargetCollection() { targetCollection.clear(); }

private:
    std::vector<TaskManagerBase*> LivingManagers() const;

    TaskTargetCollection targetCollection;
    std::vector<Ref<TaskManagerBase>> taskManagerList;
};
