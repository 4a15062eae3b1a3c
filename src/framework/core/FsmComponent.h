// GameManager::Fsm: see FsmManager.
#pragma once

#include "framework/core/Fsm.h"
#include "framework/core/GameManager.h"

// Makes the state machine module a component and claims the Fsm slot.
class FsmComponent : public ModuleComponent<FsmManager> {
public:
    void TakeSlot() override { GameManager::Take(GameManager::Fsm, this); }
};
