// The props that the player has had once. Without a board: none.
#pragma once

#include "framework/core/Front.h"

class KnownProps : public Front<KnownProps> {
public:
    virtual bool CheckPropHasGenerated(int /*propID*/) const { return false; }
};
