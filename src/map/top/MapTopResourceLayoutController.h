// Scales the counters at the top of the map as the board scales its own, and keeps the level at its
// place and the shop at its distance from the right edge.
#pragma once

#include <array>

#include "engine/base/Geometry.h"
#include "engine/base/Ref.h"

class SceneObject;
class Transform;

namespace Merge {

class MapTopResourceLayoutController {
public:
    MapTopResourceLayoutController(Transform& top, Transform& viewport, Transform& level,
                                   Transform& energy, Transform& coin, Transform& diamond,
                                   Transform& shop);

    // Each returns whether something has changed.
    bool Refresh();
    bool RefreshBeforeShow();  // fits the safe areas first
    // Does nothing while a counter is away from its parent, as in an animation.
    bool Apply(float scale, float width);

private:
    struct NodeState {
        explicit NodeState(Transform& target);
        bool IsHome() const;

        Ref<Transform> Target;
        Ref<SceneObject> Parent;
        Vector2 Position;
    };

    NodeState root, level, shop;
    std::array<NodeState, 3> counters;
    Ref<Transform> viewport;
    Vector2 rootScale;
    bool dirty = true;
    float appliedScale = 0, appliedWidth = 0;
};

}  // namespace Merge
