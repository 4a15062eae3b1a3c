// GameManager::Task: see TaskManager.
#pragma once

#include "framework/core/GameManager.h"
#include "framework/steps/TaskManager.h"

class TaskComponent : public ModuleComponent<TaskManager> {
public:
    // Makes the managers of goals ready; only the first call does anything.
    void OnInit();
    // Resets them, and clears all delayed tasks.
    void OnReset();
    void TakeSlot() override { GameManager::Take(GameManager::Task, this); }

private:
    bool isInit = false;
};
