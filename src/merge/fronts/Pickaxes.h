// What breaks the minerals of the excavation event. Without the event there are none.
#pragma once

#include "framework/core/Front.h"

class Pickaxes : public Front<Pickaxes> {
public:
    virtual int PickaxeNum() const { return 0; }
    virtual void UseOne() {}
    virtual void OnMineralBroken(int /*propId*/) {}  // its tutorial goes on
};
