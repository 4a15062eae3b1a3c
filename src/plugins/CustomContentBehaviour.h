// What a feature plugs into a screen or into the game's rules that do not know the feature: a popup
// of the map, an entrance, a unit of the order bar, a hook after a merge. Each kind is a class
// derived from this one; CustomContentBehaviourCollection keeps them all.
#pragma once

#include "engine/base/Ref.h"

class CustomContentBehaviour : public Living {
public:
    // Whether it takes part right now. Asked anew each time.
    virtual bool Active() const = 0;
};
