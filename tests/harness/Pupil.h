// Does what the tutorial's finger shows, and nothing else.
#pragma once

#include <functional>
#include <optional>

#include "engine/base/Geometry.h"

class GameRun;

namespace Pupil {
// In GameRun's points; a tap begins and ends at the same one.
struct Gesture {
    Vector2 from, to;
};
// What the running step shows to do now, if anything.
std::optional<Gesture> FindGesture();

// A step runs, and no popup has come before it.
bool IsTaught();
// Until the running step shows what to do; false when it ends or yields to a popup first.
bool WaitForLesson(GameRun& game);
// One tap or drag. False when there is nothing to follow.
bool Follow(GameRun& game);
// Plays eagerly, following the finger, and stops between two touches once the condition holds.
// False when this order was served first.
bool PlayUntil(GameRun& game, int orderId, const std::function<bool()>& condition);
}  // namespace Pupil
