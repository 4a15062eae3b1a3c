// The energy multiplier: a tap on a generator costs 2, 4 or 8 times the energy and lifts its output
// by 1, 2 or 3 levels. Levels unlock 2 and 4 for good; a temporary period lends the next higher
// one. The state is saved in MergeModel.
#pragma once

#include <cstdint>
#include <optional>

#include "framework/core/Singleton.h"
#include "player/fronts/MultiEnergyFront.h"

class MultiEnergyManager : public MultiEnergyFront, public Singleton<MultiEnergyManager> {
public:
    static constexpr int TempMultiEnergyAvailableLevel = 10;
    static int Multiplier2AvailableLevel();
    static int Multiplier4AvailableLevel();

    // ---- The multiplier

    int GetEnergyMultiplier() const;
    void SetEnergyMultiplier(int multiplier);
    int GetHighestUnlockedMultiplier() const override;
    // Steps to the next choice, from the highest back to 1. False when there is only one.
    bool ManuallyChangeMultiplier();
    // Outside a period, lowers a multiplier that the level has not unlocked.
    void CheckEnergyMultiplierVaild();
    // A label that floats up and says what the multiplier does.
    void ShowWeakHint();

    // ---- The temporary period

    bool TempMultiEnergyEnabled() const;
    std::int64_t GetTempMultiEnergyEndTimestamp() const;
    int GetTempMultiEnergyTarget() const;  // what a period would lend now
    int GetLentMultiplier() const override;
    // Whether the free period is due: enough energy, and long enough since the last one.
    bool TempMultiEnergyShouldOpen() const;
    void StartTempMultiEnergy(bool fromBuyEnergy);
    void OnTempMultiEnergyEnd();

    int GetMultiplierOfBoughtEnergy() const override;
    void OnEnergyBought() override;
    void PopupStartMenu() override;

    // ---- A tap

    // The lift stops at a prop that the orders need, or that completes a pair on the board; the
    // energy of the missing steps is returned.
    MultiEnergyGenerateOffset GetMultiEnergyPropIDTransformResult(int drawnPropId) const override;
    static int GetNextPropID(int propId);  // below 1 at the end of a route

private:
    bool IsUnlocked(int multiplier) const;
    std::optional<MultiEnergyGenerateOffset> FindPartnerOnBoard(int drawnPropId) const;
};
