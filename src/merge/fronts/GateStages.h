// The stages of the gate event, as its gate knows them. Without the event the gate stays shut.
#pragma once

#include "framework/core/Front.h"

class GateStages : public Front<GateStages> {
public:
    // The player has made the prop that this stage asks for.
    virtual bool RecentStageGateUnlocked() const { return false; }
    virtual void OnOpenGateTapped() {}  // its tutorial goes on
    // The gate draws in the board, and the next stage begins.
    virtual void AnimateVortexProp() {}
};
