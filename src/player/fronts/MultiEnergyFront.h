// Taps that cost more energy give better props; MultiEnergyManager implements it. Without the
// feature a tap gives what was drawn.
#pragma once

#include "framework/core/Front.h"

// What a tap with a higher energy multiplier changed.
struct MultiEnergyGenerateOffset {
    int energyReturn = 0;            // energy that was not charged
    int actualUpgradeLevel = 0;      // by how many levels the output was lifted
    int actualGeneratedPropId = -1;  // to which prop; -1 when it was not
};

class MultiEnergyFront : public Front<MultiEnergyFront> {
public:
    // For the tutorial, which points at the board's node "multiEnergyButton". 1: none.
    virtual int GetHighestUnlockedMultiplier() const { return 1; }  // by the shown level
    virtual int GetLentMultiplier() const { return 1; }             // for a while only

    virtual MultiEnergyGenerateOffset GetMultiEnergyPropIDTransformResult(int drawnPropId) const {
        return {.actualGeneratedPropId = drawnPropId};
    }

    // The multiplier that energy bought with diamonds lends for a while. 1: none.
    virtual int GetMultiplierOfBoughtEnergy() const { return 1; }
    virtual void OnEnergyBought() {}
    // Starts the free period with its popup, if that is due.
    virtual void PopupStartMenu() {}
};
