// The sign of one multiplier, on the open menu's dial and above the lanes.
#pragma once

#include <string>
#include <vector>

#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

class Skeleton;

class StreakMultiplierBoard : public Component {
public:
    Ref<Skeleton> MultiSkeleton, pointer;  // two layers of its celebration; hidden otherwise
    std::string activeClip;                // of the first; empty for x1, which has none
    HAS_FIELDS

    // Shows this one of the boards alone, at rest, and returns it.
    static StreakMultiplierBoard& Light(const std::vector<Ref<StreakMultiplierBoard>>& boards,
                                        int index);
    // Returns how long it takes.
    float Celebrate();
};
