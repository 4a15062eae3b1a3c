// GameManager::Task: see TaskManager.
#pragma once

#include "framework/core/GameManager.h"
#include "framework/steps/TaskManager.h"

class TaskComponent : public ModuleComponent<TaskManager> {
public:
    void TakeSlot() override { GameManager::Take(GameManager::Task, this); }
};
