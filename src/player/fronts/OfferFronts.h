// Offers that answer a lack of diamonds or energy.
#pragma once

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
    // Credits that link if it is free. The day that opened it is over.
    virtual void PayFreeReward(int) {}
};
