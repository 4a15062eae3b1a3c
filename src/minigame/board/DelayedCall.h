// One action that waits for its time. A new start replaces it; it ends with this object.
#pragma once

#include "framework/steps/TaskComponent.h"

class DelayedCall {
public:
    void Start(float seconds, Action<> action) {
        Cancel();
        GameManager::Task->AddDelayTriggerTask(seconds, On(waiting, [action] { action(); }));
    }
    void Cancel() { waiting.Retire(); }

private:
    Living waiting;
};
