// Passes that make energy come back faster, and more of it. Without any: neither.
#pragma once

#include <cstdint>
#include <vector>

#include "engine/base/DateTime.h"
#include "framework/core/Front.h"

class EnergyPasses : public Front<EnergyPasses> {
public:
    struct Pass {
        DateTime end;          // local
        int restoreBoost = 0;  // seconds off the time for one energy
        int storageBoost = 0;  // more energy at most
    };
    // Of all passes that run now.
    virtual int TotalEnergyRestoreBoost() const { return 0; }
    virtual int TotalEnergyStorageBoost() const { return 0; }
    // Computes both anew; with `record` the time counts as the last refresh.
    virtual void UpdateAfterEnergyRestore(bool /*record*/) {}
    virtual std::vector<Pass> Passes() const { return {}; }
    // In Unix seconds. Energy that came back before this moment did so without the boosts.
    virtual std::int64_t LastRefreshTimestamp() const { return 0; }
};
