// The experiments that decide which column or row of a table a player gets. Without experiments:
// the plain ones.
#pragma once

#include "framework/core/Front.h"

class TableChoices : public Front<TableChoices> {
public:
    // The player belongs to the scheme that leans on purchases: columns that end in _IAP.
    virtual bool PlayerIsIAPScheme() const { return false; }
    virtual bool UseDiaBuyPropABTestColumns() const { return false; }
    // Generators and boxes of this player hold less.
    virtual bool UseReducedRewards() const { return false; }
    // The player has another first board and other orders.
    virtual bool UseMergeTaskOverrider() const { return false; }
    // The plan of the small map events: 0 and 1 the usual one, 2 group A, 3 group B.
    virtual int GetEffectiveActivityScheduleABTestArm() const { return 0; }
};
