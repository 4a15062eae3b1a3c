// GameManager::Fsm: see FsmManager.
#pragma once

#include "framework/core/GameManager.h"
#include "framework/core/states/Fsm.h"

// A component for FsmManager; TakeSlot passes it to GameManager for the Fsm slot.
class FsmComponent : public ModuleComponent<FsmManager> {
public:
    void TakeSlot() override { GameManager::Take(GameManager::Fsm, this); }
};
