/*
 * Measures in each late frame whether the object's bounds overlap the canvas, and tells of a
 * change just once.
 */
#include "ui/widgets/small/UiVisible.h"

#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"

void UiVisible::LateInFrame() {
    const Transform& canvas = Scene::Root().GetTransform();
    // The limits start far outside, so the first corner replaces them.
    Vector2 corners[4], low{1e9f, 1e9f}, high{-1e9f, -1e9f};
    GetTransform().GetWorldCorners(corners);
    for (Vector2 corner : corners) {
        const Vector2 point = canvas.ToLocal(corner);
        low = {std::min(low.x, point.x), std::min(low.y, point.y)};
        high = {std::max(high.x, point.x), std::max(high.y, point.y)};
    }
    const Rect screen = canvas.GetRect();
    // The comparisons are strict: an object that merely touches the edge is out of view.
    Change(high.x > screen.x && low.x < screen.Right() && high.y > screen.y &&
           low.y < screen.Top());
}

void UiVisible::Change(bool visible) {
    if (std::exchange(isVisible, visible) != visible) OnChangeVisibleCallback(visible);
}
