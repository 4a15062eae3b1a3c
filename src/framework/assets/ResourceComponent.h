// GameManager::Resource: see ResourceManager.
#pragma once

#include "framework/assets/ResourceManager.h"
#include "framework/core/GameManager.h"

class ResourceComponent : public ModuleComponent<ResourceManager> {
public:
    // Fills the slot through which the rest of the game reaches the manager.
    void TakeSlot() override { GameManager::Take(GameManager::Resource, this); }
};
