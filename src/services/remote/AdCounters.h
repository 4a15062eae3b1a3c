// How many ads the player was shown and what they earned, as the ads keep it.
#pragma once

#include <string>

#include "framework/core/Front.h"

class AdCounters : public Front<AdCounters> {
public:
    // What kind of player it is, as the ads see it.
    struct Profile {
        std::string playerGroup;
        int identity = 0, state = 0;
    };
    virtual Profile GetProfile() { return {}; }
    // Returns how many there are by now.
    virtual int CountPaidAd(float /*value*/) { return 0; }
    // What the player spent and what ads earned, for support.
    virtual std::string GetIAPIAADebugString() const { return "0.00|0|0.00|0.00"; }
};
