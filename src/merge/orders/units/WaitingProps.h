// The props that the player has won and not yet put on the board.
#pragma once

#include <vector>

#include "engine/base/Action.h"
#include "engine/base/Geometry.h"

class Prop;
class Square;
class Transform;

namespace WaitingProps {
struct Kind {
    int propId = 0, count = 0;
};
// In the order in which they are offered.
std::vector<Kind> List();

// The square on which the prop would land, near props of its kind, and clear of `cover` if it can.
// Null, with a hint to the player at `from`, when the board is full.
Square* FindSquare(int propId, Vector2 from, const Transform* cover = nullptr);
// One of them hops from a point of the world onto the square. `shown` runs once it can be seen, or
// with nothing when it cannot.
void Place(int propId, Square& square, Vector2 from, Action<Prop*> shown);
void ClearSelection();  // of the board
}  // namespace WaitingProps
