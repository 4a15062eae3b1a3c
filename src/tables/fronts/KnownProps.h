// What the player has met of the main board's props. Without a board: nothing.
#pragma once

#include "framework/core/Front.h"

class KnownProps : public Front<KnownProps> {
public:
    virtual bool CheckPropHasGenerated(int /*propID*/) const { return false; }
    // Whether the best generator of a series has left for the storage: its parts are of no use then.
    virtual bool IsSeriesRetired(int /*series*/) const { return false; }

    // Whether the player has had any prop of its chain, and parts of it are still of use.
    bool KnowsChainOf(int propID) const;
};
