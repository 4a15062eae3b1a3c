// A task of a TaskPool that begins something and then asks once an update whether it is complete.
#pragma once

#include <functional>

#include "engine/base/Action.h"
#include "framework/steps/TaskPool.h"

class ConditionTriggerTask : public TaskBase {
public:
    // `timeOut` counts real seconds; 0 means none. Exactly one of `complete` and `fail` runs, also
    // when an action or the check itself raises an error.
    ConditionTriggerTask(Action<> start, std::function<bool()> isComplete, Action<> complete,
                         Action<> fail = {}, float timeOut = 0);

    StartTaskStatus Start() override;
    void Update(float elapseSeconds, float realElapseSeconds) override;

private:
    void Finish(const Action<>& action);

    Action<> start;
    std::function<bool()> isComplete;
    Action<> complete;
    Action<> fail;
    float timeOut;
    float waitTime = 0;
    bool started = false;
};
