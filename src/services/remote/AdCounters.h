// How many ads the player was shown and what they earned, as the ads keep it.
#pragma once

#include "framework/core/Front.h"

class AdCounters : public Front<AdCounters> {
public:
    // Answers how many there are by now.
    virtual int CountPaidAd(float /*value*/) { return 0; }
};
