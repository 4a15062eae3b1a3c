// GameManager::MergePlayerData: how fast energy comes back, and since when it does.
#pragma once

#include "engine/base/DateTime.h"
#include "framework/core/GameManager.h"

class MergePlayerDataComponent : public GameFrameworkComponent {
public:
    void TakeSlot() override { GameManager::Take(GameManager::MergePlayerData, this); }

    static constexpr int RestoreEnergyInterbalInSecond = 120;  // for one energy, without passes
    static constexpr int MaxCurMergeTasksNum = 10;
    // With the passes that run now; at least a second.
    int ActualRestoreEnergyInterbalInSecond() const;

    // False when energy does not come back at present. In local time.
    bool GetSavedEnergyDateTime(DateTime& start) const;
    void SetSavedEnergyDateTime(DateTime start);
    void ClearSavedEnergyDateTime();
};
