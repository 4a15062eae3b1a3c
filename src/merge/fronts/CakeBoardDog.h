// The dog of the cake event's board, which wakes when its key is brought. Without the event: none.
#pragma once

#include "framework/core/Front.h"

class CakeBoardDog : public Front<CakeBoardDog> {
public:
    virtual int KeyId() const { return 0; }
    virtual bool IsUnlocked() const { return false; }
    virtual void Unlock() {}
};
