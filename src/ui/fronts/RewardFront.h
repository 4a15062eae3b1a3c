// The panels that hand out rewards, as other screens meet them.
#pragma once

#include "framework/core/Front.h"

class RewardFront : public Front<RewardFront> {
public:
    // A panel is shown, or the panels are still loading: the back key waits.
    virtual bool IsBusy() const { return false; }
};
