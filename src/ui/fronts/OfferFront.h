// Offers that answer a lack of diamonds or energy.
#pragma once

#include <limits>

#include "framework/core/Front.h"

class PiggyBankFront : public Front<PiggyBankFront> {
public:
    // -1 without a bank, 0 below its first threshold, 1 between the two, 2 full.
    virtual int IsFullState() const { return -1; }
};

class EndlessEnergyFront : public Front<EndlessEnergyFront> {
public:
    // Whether the chain of rewards has a link of that id.
    virtual bool HasReward(int) const { return false; }
};

// Generators give more for more energy.
class MultiEnergyFront : public Front<MultiEnergyFront> {
public:
    // From this level on, bought energy comes with it for a while.
    virtual int GetTemporaryUnlockLevel() const { return std::numeric_limits<int>::max(); }
    virtual void StartTemporary(int /*stage*/) {}
    // The popup that starts it, when there is one.
    virtual void PopupStartMenu() {}
};
