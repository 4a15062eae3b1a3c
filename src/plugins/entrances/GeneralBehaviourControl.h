// On the object of every entrance that GeneralMapTopEntranceBehaviour or
// GeneralMainBoardRightEntranceBehaviour loads: what the entrance does there.
#pragma once

#include "engine/scene/Component.h"

class GeneralBehaviourControl : public Component {
public:
    virtual void OnInit() {}  // once, when it was loaded
    virtual void OnUpdate(float /*elapseSeconds*/, float /*realElapseSeconds*/) {}
    virtual void OnRelease() {}  // before it is destroyed
    virtual void OnReopen() {}   // it may be seen again
    virtual bool OnFlyObject() { return false; }
};
