// The picture of an item flies over the live board: a hop, a rest, and the way to its target. It
// only shows something that has happened already.
//
//   CopyFlight{.endScale = 0.32f}.Start(prop, square.GetPosition(), slot, On(Showing(), ...));
#pragma once

#include "engine/base/Action.h"
#include "engine/base/Geometry.h"
#include "engine/base/Ref.h"

class Transform;
struct MergeItemData;

struct CopyFlight {
    float startScale = 0.6f;
    float endScale = 0;  // 0: it keeps its size
    bool glows = true;
    bool bursts = true;   // hops 50 to 100 units in a random direction
    float rise = 0;       // or so many units upward
    bool shakes = false;  // as it sets out
    float rest = 0.15f;
    float seconds = 0;  // of the way; 0: by its length

    static float SecondsFor(Vector2 from, Vector2 to);

    // Follows its target while that moves. `landed` runs in any case, also without a picture.
    void Start(const MergeItemData& item, Vector2 from, Ref<Transform> target,
               Action<> landed) const;
};
