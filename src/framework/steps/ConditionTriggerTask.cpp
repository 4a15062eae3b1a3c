#include "framework/steps/ConditionTriggerTask.h"

#include "engine/base/Guard.h"

ConditionTriggerTask::ConditionTriggerTask(Action<> start, std::function<bool()> isComplete,
                                           Action<> complete, Action<> fail, float timeOut)
    : start(std::move(start)),
      isComplete(std::move(isComplete)),
      complete(std::move(complete)),
      fail(std::move(fail)),
      timeOut(timeOut) {}

StartTaskStatus ConditionTriggerTask::Start() {
    started = Safely("start of a condition task", start);
    return StartTaskStatus::CanResume;
}

// The check comes first: a task that passes it as its time runs out is complete.
void ConditionTriggerTask::Update(float, float realElapseSeconds) {
    bool isNow = false;
    Safely("check of a condition task", [&] { isNow = isComplete(); });
    if (isNow) return Finish(complete);
    waitTime += realElapseSeconds;
    // What never began and has no time limit would keep its agent for ever.
    if (timeOut > 0 ? waitTime > timeOut : !started) Finish(fail);
}

void ConditionTriggerTask::Finish(const Action<>& action) {
    done = true;
    Safely("end of a condition task", action);
}
