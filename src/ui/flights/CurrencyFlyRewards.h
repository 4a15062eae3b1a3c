// The icons of the currencies.
#pragma once

#include "ui/flights/BurstFlight.h"

class CoinFlyReward : public BurstFlight {
public:
    // Its kind shows no big picture outside a panel.
    CoinFlyReward();
};

// Its protected constructors take a kind, so that a subclass can bring its own.
class DiamondFlyReward : public BurstFlight {
public:
    DiamondFlyReward();

protected:
    using BurstFlight::BurstFlight;
};

// A bought pile, which sparkles and scatters.
class DiamondFlyReward_ForIAPDiamond : public DiamondFlyReward {
public:
    DiamondFlyReward_ForIAPDiamond();
    Ref<Particles> diamondChangeParticle;
    HAS_FIELDS

protected:
    // The small icons need not wait until the pile has faded.
    float Burst() override;
};

class EnergyFlyReward : public BurstFlight {
public:
    EnergyFlyReward();

protected:
    using BurstFlight::BurstFlight;
};

class ExpFlyReward : public BurstFlight {
public:
    ExpFlyReward();
};
