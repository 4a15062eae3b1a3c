// Rectangles that are attached to scene objects. A hole of the guide's mask covers their bounds,
// and so stays on its targets while they move, scale or animate.
#pragma once

#include <optional>
#include <vector>

#include "engine/scene/Transform.h"

struct GuideTargetArea {
    struct Region {
        Ref<Transform> Target;
        Vector2 Center;    // in the target's own space
        Vector2 HalfSize;  // with UseRect: the padding around the target's rectangle
        bool UseRect = false;
    };
    std::vector<Region> regions;  // none: the hole is closed

    static GuideTargetArea FromLocal(Transform* target, Vector2 center, Vector2 halfSize);
    static GuideTargetArea FromRect(Transform* target, Vector2 padding = {});
    static GuideTargetArea Union(GuideTargetArea a, const GuideTargetArea& b);

    // In the space of `background`. None without regions, or when a target is gone.
    std::optional<Rect> TryGetBounds(const Transform& background) const;
};
