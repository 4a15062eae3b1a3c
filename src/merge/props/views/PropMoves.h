// The ways in which the picture of a prop moves, on a board and in the storage alike. Places are in
// world units.
#pragma once

#include "engine/motion/Tween.h"

namespace PropMoves {
// One frame's step.
void FollowFinger(Transform& view);
bool GlideTo(Transform& view, Vector2 goal);  // true when it is there

// The jump onto its square; it may grow out of nothing on the way.
Tween JumpTo(Component& view, Vector2 goal, bool grows);
// The small hop after that.
Tween Rebound(Component& view, Vector2 goal);
}  // namespace PropMoves
