/*
 * Fits the top of the map to the viewport by scaling the root and placing its parts from positions
 * noted at construction. Refresh takes scale and width from the viewport and passes them to Apply,
 * which skips values already applied. Working from the noted values keeps repeated calls from
 * adding up.
 */
#include "map/top/MapTopResourceLayoutController.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/SceneObject.h"
#include "player/fronts/BoardScreen.h"
#include "ui/widgets/screen/SafeArea.h"

namespace Merge {
namespace {
constexpr float UsualHalfWidth = 540;

bool IsPositive(float number) {
    return std::isfinite(number) && number > 0;
}

void RefreshSafeAreas(SceneObject& object) {
    // Ancestors are refreshed before the object itself, from the outermost inwards.
    if (object.GetParent()) RefreshSafeAreas(*object.GetParent());
    if (auto* area = object.Find<SafeArea>()) area->Refresh();
}
}  // namespace

MapTopResourceLayoutController::NodeState::NodeState(Transform& target)
    : Target(&target),
      Parent(target.GetObject().GetParent()),
      Position(target.GetLocalPosition()) {}

bool MapTopResourceLayoutController::NodeState::IsHome() const {
    return Target && Target->GetObject().GetParent() == Parent.Get();
}

MapTopResourceLayoutController::MapTopResourceLayoutController(Transform& top, Transform& viewport,
                                                               Transform& level, Transform& energy,
                                                               Transform& coin, Transform& diamond,
                                                               Transform& shop)
    : root(top),
      level(level),
      shop(shop),
      counters{NodeState(energy), NodeState(coin), NodeState(diamond)},
      viewport(&viewport),
      rootScale(top.GetScale()) {}

bool MapTopResourceLayoutController::Refresh() {
    if (!viewport) return false;
    const Vector2 size = viewport->GetSize();
    if (!IsPositive(size.x) || !IsPositive(size.y)) return false;
    return Apply(BoardScreen::Get().GetTopScale(size), size.x);
}

bool MapTopResourceLayoutController::RefreshBeforeShow() {
    if (viewport) RefreshSafeAreas(viewport->GetObject());
    return Refresh();
}

bool MapTopResourceLayoutController::Apply(float scale, float width) {
    if (!viewport || !IsPositive(scale) || !IsPositive(width)) return false;
    // A position is relative to the parent, so writing it while a part hangs elsewhere would
    // misplace it. The dirty flag makes a later call apply even an unchanged scale and width.
    if (!root.IsHome() || !level.IsHome() || !shop.IsHome() ||
        !std::ranges::all_of(counters, &NodeState::IsHome)) {
        dirty = true;
        return false;
    }
    if (!dirty && scale == appliedScale && width == appliedWidth) return false;

    root.Target->SetScale(rootScale * scale);
    // Dividing by the scale cancels the root's scaling for the place, though not for the size.
    level.Target->SetLocalPosition(level.Position / scale);
    for (const NodeState& counter : counters) counter.Target->SetLocalPosition(counter.Position);
    // The inset is measured on a half width of 540. A shop at x 440 has an inset of 100; at width
    // 1200 it belongs at 600 - 100 = 500, and with scale 1.25 is set to 400, which the root scales
    // back to 500.
    const float shopRightInset = UsualHalfWidth - shop.Position.x;
    shop.Target->SetLocalPosition(Vector2{width / 2 - shopRightInset, shop.Position.y} / scale);

    appliedScale = scale;
    appliedWidth = width;
    dirty = false;
    return true;
}

}  // namespace Merge
