// The dog of the cake event's board, which wakes when its key is brought. Without the event: none.
#pragma once

#include <string>

#include "engine/base/Geometry.h"
#include "framework/core/Front.h"

class CakeBoardDog : public Front<CakeBoardDog> {
public:
    virtual int PropId() const { return 0; }
    virtual int KeyId() const { return 0; }
    virtual bool IsUnlocked() const { return false; }
    virtual void Unlock() {}
    virtual bool IsInBubble() const { return false; }  // its prop waits in a bubble of the board
    // With the picture of its key or of the dog.
    virtual void ShowHint(const std::string& /*term*/, Vector2 /*worldPosition*/) {}
};
