/*
 * Tells whether a marked area covers an object's position, by a point test in the area's own space
 * and then by drawing order in the scene tree.
 */
#include "ui/widgets/screen/OpaqueArea.h"

#include <algorithm>

#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"

namespace {
// False when one of them contains the other.
bool IsDrawnOver(const SceneObject& upper, const SceneObject& lower) {
    // Climbs to the child of the nearest shared ancestor; the same is done from the other side,
    // and the later of the two siblings is drawn on top.
    const SceneObject* above = &upper;
    while (above->GetParent() && !above->GetParent()->IsAbove(lower)) above = above->GetParent();
    const SceneObject* shared = above->GetParent();
    if (!shared || shared == &lower) return false;
    const SceneObject* beneath = &lower;
    while (beneath->GetParent() != shared) beneath = beneath->GetParent();
    return beneath->SiblingIndex() < above->SiblingIndex();
}
}  // namespace

bool OpaqueArea::Hides(const SceneObject& object) {
    const Vector2 place = object.GetTransform().GetPosition();
    return std::ranges::any_of(Scene::Root().FindAllBeneath<OpaqueArea>(), [&](const auto* each) {
        const Matrix toWorld = each->GetTransform().ToWorldMatrix();
        // An area scaled to nothing has no inverse matrix and hides nothing.
        return toWorld.Determinant() != 0 &&
               each->GetTransform().GetRect().Contains(toWorld.Inverse() * place) &&
               IsDrawnOver(each->GetObject(), object);
    });
}
