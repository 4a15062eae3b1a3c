// The boards of live events. Without any: no prop is theirs.
#pragma once

#include "framework/core/Front.h"

class SideBoards : public Front<SideBoards> {
public:
    virtual bool IsSideBoardProp(int /*propID*/) const { return false; }
};
