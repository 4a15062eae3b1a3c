// The flight of a token that a merge has paid: it hops off the board, then speeds along a slight
// bow to a target that may move meanwhile.
#pragma once

#include "engine/base/Action.h"
#include "engine/scene/Transform.h"

struct MergeTokenFlight {
    Vector2 from;  // world units
    Ref<Transform> target;
    float lift = 0.3f;        // added to the upward part of the hop's direction
    int delayStep = 0;        // tenths of a second before it starts; odd ones bow the other way
    bool isStraight = false;  // at once to the target, without hop and bow

    // Moves `token` and scales its `picture`. Killing the token's tweens ends it without `landed`.
    void Start(Transform& token, Transform& picture, Action<> landed) const;

    // Where the token is at `time` (0 to 1) of its bow, which is at most `strength` / 4 wide.
    static Vector2 PointOnBow(Vector2 start, Vector2 end, float strength, float time);
};
