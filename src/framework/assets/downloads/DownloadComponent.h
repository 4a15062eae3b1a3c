// GameManager::Download: see DownloadManager.
#pragma once

#include "framework/assets/downloads/DownloadManager.h"
#include "framework/assets/downloads/DownloadUrlManager.h"
#include "framework/core/GameManager.h"

// Puts the download manager behind GameManager::Download, and picks the content network for this
// run as soon as the component is created.
class DownloadComponent : public ModuleComponent<DownloadManager> {
public:
    void TakeSlot() override { GameManager::Take(GameManager::Download, this); }
    void WhenCreated() override {
        // This override replaces the base's step, so the base's has to be called.
        ModuleComponent::WhenCreated();
        DownloadUrlManager::ChooseForThisRun();
    }
};
