// GameManager::Process: see ProcessManager.
#pragma once

#include "framework/core/GameManager.h"
#include "framework/steps/ProcessManager.h"

// Puts the queue of steps into its GameManager slot and adds no behaviour of its own to
// ProcessManager.
class ProcessComponent : public ModuleComponent<ProcessManager> {
public:
    void TakeSlot() override { GameManager::Take(GameManager::Process, this); }
};
