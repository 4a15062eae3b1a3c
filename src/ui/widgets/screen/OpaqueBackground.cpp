/*
 * Tells whether a marked background is drawn later than an object, by scene order alone; positions
 * and sizes play no part.
 */
#include "ui/widgets/screen/OpaqueBackground.h"

#include <algorithm>

#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"

namespace {
// False when one of them contains the other.
bool IsDrawnOver(const SceneObject& upper, const SceneObject& lower) {
    // Both objects are traced up to siblings under their nearest shared ancestor. If one contains
    // the other, both climbs end at the same sibling and the comparison is false.
    const SceneObject* above = &upper;
    while (above->GetParent() && !above->GetParent()->IsAbove(lower)) above = above->GetParent();
    const SceneObject* shared = above->GetParent();
    if (!shared || shared == &lower) return false;
    const SceneObject* beneath = &lower;
    while (beneath->GetParent() != shared) beneath = beneath->GetParent();
    return beneath->SiblingIndex() < above->SiblingIndex();
}
}  // namespace

bool OpaqueBackground::Hides(const SceneObject& object) {
    return std::ranges::any_of(
        Scene::Root().FindAllBeneath<OpaqueBackground>(),
        [&](const auto* each) { return IsDrawnOver(each->GetObject(), object); });
}
