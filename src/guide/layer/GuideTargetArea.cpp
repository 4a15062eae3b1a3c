/*
 * Collects rectangles tied to transforms and works out their common bounds from where the targets
 * are at the moment of the call. Nothing is cached, so a caller has to ask again for a current
 * place.
 */
#include "guide/layer/GuideTargetArea.h"

#include <algorithm>
#include <limits>

#include "engine/base/Lists.h"
#include "engine/scene/SceneObject.h"

GuideTargetArea GuideTargetArea::FromLocal(Transform* target, Vector2 center, Vector2 halfSize) {
    return {{{target, center, halfSize, false}}};
}

GuideTargetArea GuideTargetArea::FromRect(Transform* target, Vector2 padding) {
    return {{{target, {}, padding, true}}};
}

GuideTargetArea GuideTargetArea::Union(GuideTargetArea a, const GuideTargetArea& b) {
    AddAll(a.regions, b.regions);
    return a;
}

std::optional<Rect> GuideTargetArea::TryGetBounds(const Transform& background) const {
    if (regions.empty()) return std::nullopt;
    constexpr float Far = std::numeric_limits<float>::max();
    Vector2 least(Far, Far), most(-Far, -Far);
    const Matrix fromWorld = background.ToWorldMatrix().Inverse();
    for (const Region& region : regions) {
        // One lost target voids the whole union, even if others remain.
        if (!region.Target) return std::nullopt;
        const Rect own = region.Target->GetRect();
        const Vector2 center = region.UseRect ? own.Center() : region.Center;
        // A target 100 by 60 with padding 10 gives half sizes 60 and 40. Negative padding can
        // shrink them to zero, but not turn the area inside out.
        Vector2 half = region.UseRect ? region.HalfSize + own.Size() / 2 : region.HalfSize;
        half = {std::max(half.x, 0.0f), std::max(half.y, 0.0f)};

        const Matrix toBackground = fromWorld * region.Target->ToWorldMatrix();
        // A rotated target can have its extremes at any of the four corners.
        for (const Vector2 side : {Vector2(-1, -1), {1, -1}, {-1, 1}, {1, 1}}) {
            const Vector2 corner = toBackground * (center + half * side);
            least = {std::min(least.x, corner.x), std::min(least.y, corner.y)};
            most = {std::max(most.x, corner.x), std::max(most.y, corner.y)};
        }
    }
    return Rect{least.x, least.y, most.x - least.x, most.y - least.y};
}
