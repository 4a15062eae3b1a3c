/*
 * Passes init and reset on to TaskTargets; a reset also runs delayed tasks marked clearTrigger.
 */
#include "framework/steps/TaskComponent.h"

#include "framework/steps/TaskTargets.h"

void TaskComponent::OnInit() {
    if (!std::exchange(isInit, true)) TaskTargets::Instance().OnInit();
}

void TaskComponent::OnReset() {
    TaskTargets::Instance().OnReset();
    ClearAllDelayTriggerTasks();
}
