// GameManager::MergeEnergy: energy comes back by itself, one after another, up to a most. It goes
// on while the game is closed: the saved start of the recovery tells how long that was.
//
// Passes make it faster and raise the most while they run. One may end while nobody plays, so the
// time away is taken apart into phases of constant rules.
#pragma once

#include <cstdint>
#include <vector>

#include "engine/base/DateTime.h"
#include "framework/core/GameManager.h"

class MergeEnergyComponent : public GameFrameworkComponent {
public:
    void TakeSlot() override { GameManager::Take(GameManager::MergeEnergy, this); }
    void WhenCreated() override;
    void EachFrame() override;

    // At the start and after a save was loaded: gives what came back meanwhile, and goes on.
    void Initialize();
    // Begins to count when there is less energy than the most; else forgets the start.
    void StartRestoreEnergy();
    void StopRestoreEnergy();
    void Shutdown();  // until Initialize

    static constexpr int MaxRestoreEnergyNum = 100;  // without passes
    int CurrentMaxRestoreEnergyNum() const;
    double RemainRestoreTime() const;  // seconds to the next energy
    bool IsRestoring() const { return isRestoring; }

    // How much comes back between two local times, and the seconds toward the next one.
    struct Recovery {
        int count = 0;
        double remainder = 0;
    };
    Recovery CalcEnergyRestoreCount(DateTime from, DateTime end) const;

private:
    void CatchUp();
    void Give(int count);
    // Goes on from the present state of the timer, or stops when there is enough.
    void Continue(bool isFull);

    bool isInit = false;
    bool isRestoring = false;
    double restoreTimer = 0;  // seconds toward the next energy
};
