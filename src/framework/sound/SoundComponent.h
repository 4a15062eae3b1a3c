// GameManager::Sound: see SoundManager. Makes the game's sound groups with their players.
#pragma once

#include "framework/core/GameManager.h"
#include "framework/sound/SoundManager.h"

class SoundComponent : public ModuleComponent<SoundManager> {
public:
    void TakeSlot() override { GameManager::Take(GameManager::Sound, this); }
    void WhenCreated() override;
};
