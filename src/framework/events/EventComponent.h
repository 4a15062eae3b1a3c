// GameManager::Event: see EventManager.
#pragma once

#include "framework/core/GameManager.h"
#include "framework/events/EventManager.h"

// A component for EventManager; TakeSlot passes it to GameManager for the Event slot.
class EventComponent : public ModuleComponent<EventManager> {
public:
    void TakeSlot() override { GameManager::Take(GameManager::Event, this); }
};
