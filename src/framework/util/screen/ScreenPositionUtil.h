// Fits rectangles to the screen, and finds what lies under a point of it.
#pragma once

#include "engine/draw/Graphic.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"

namespace ScreenPositionUtil {
float RealHeight();  // of the screen, in layout units
// Moves the lower edge to a height of the screen, in pixels from below; the upper edge stays.
void RectTransfromResize(Transform& rectangle, float targetY);
// Ties an object to the point of its parent at which it stands, so that it keeps its relative place
// when the parent's size changes.
void AnchorsPivotAdapt(SceneObject& object);
// Whether a point, in pixels, is on an object or on what takes touches for it around its picture.
bool IsOver(const SceneObject& object, Vector2 point);

// The T on the topmost graphic under a point, in pixels; null when that one has none.
template <class T>
T* RaycastFindClick(Vector2 point) {
    const auto touched = Scene::GraphicsAt(point);
    return touched.empty() ? nullptr : touched.front()->GetObject().Find<T>();
}
// The first T from the top, whatever lies above it.
template <class T>
T* RaycastFindClickMul(Vector2 point) {
    for (const Graphic* graphic : Scene::GraphicsAt(point))
        if (T* found = graphic->GetObject().Find<T>()) return found;
    return nullptr;
}
}  // namespace ScreenPositionUtil
