// What the input of a board keeps of the touch at hand. For its sources only.
#pragma once

#include <optional>

#include "merge/props/PropsManager.h"

struct PropsManager::Touch {
    bool isDown = false;
    bool isDragging = false;
    bool isUnderReward = false;  // it began on the panel of a claimed reward, not on a square
    Vector2 start;
    Vector2 last;                // where it was a frame ago
    std::optional<Vector2> end;  // once it is let go
    // The last prop that would have taken the held one, for a finger that went on a little.
    Ref<PropLogic> accepted;
    double acceptedAt = 0;
    Ref<CustomPropReceiver> receiver;  // held over now
};
