// One tab of the developer console.
#pragma once

#include "debug/frame/DebugPage.h"
#include "engine/base/Ref.h"

class IDebuggerWindow : public Living {
public:
    virtual void Initialize() {}  // once it is registered
    virtual void Shutdown() {}
    // A tab row switched to it, or away from it.
    virtual void OnEnter() {}
    virtual void OnLeave() {}
    // Every frame while it is the selected one and the console is active.
    virtual void OnUpdate(float elapseSeconds, float realElapseSeconds) {}
    virtual void OnDraw(DebugPage& page) = 0;
};
