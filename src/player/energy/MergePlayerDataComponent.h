// GameManager::MergePlayerData: how fast energy comes back, and since when it does.
#pragma once

#include <string>

#include "engine/base/DateTime.h"
#include "framework/core/GameManager.h"

// What one way of playing keeps in the preference store.
class MergeDataModule {
public:
    virtual ~MergeDataModule() = default;
    virtual std::string DatatableName() const = 0;
    virtual void ClearSavedData() = 0;
};

class MergeDataModule_Default : public MergeDataModule {
public:
    std::string DatatableName() const override { return ""; }
    void ClearSavedData() override;
};

class MergePlayerDataComponent : public GameFrameworkComponent {
public:
    // Makes the default module the active one.
    void Initialize() { m_CurMergeDataModule = &m_DefaultDataModule; }
    MergeDataModule* CurMergeDataModule() const { return m_CurMergeDataModule; }
    void TakeSlot() override { GameManager::Take(GameManager::MergePlayerData, this); }

    static constexpr int RestoreEnergyInterbalInSecond = 120;  // for one energy, without passes
    static constexpr int MaxCurMergeTasksNum = 10;
    // With the passes that run now; at least a second.
    int ActualRestoreEnergyInterbalInSecond() const;

    // False when energy does not come back at present. In local time.
    bool GetSavedEnergyDateTime(DateTime& start) const;
    void SetSavedEnergyDateTime(DateTime start);
    void ClearSavedEnergyDateTime();

private:
    MergeDataModule_Default m_DefaultDataModule;
    MergeDataModule* m_CurMergeDataModule = nullptr;
};
