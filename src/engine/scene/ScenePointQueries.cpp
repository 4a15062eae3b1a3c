/*
 * Finds the graphics and the collider that lie under a point. For graphics, one walk from the root
 * hands matrix and drawing order down the tree, and the hits are then sorted front first.
 * Colliders enter a shared list while they are enabled, and the frontmost is found by comparing
 * places in the tree, two at a time.
 */
#include <typeinfo>
#include <unordered_map>

#include "engine/draw/DrawOrder.h"
#include "engine/draw/Graphic.h"
#include "engine/draw/GroupAlpha.h"
#include "engine/draw/RectMask.h"
#include "engine/frame/Screen.h"
#include "engine/scene/Collider.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"

namespace {
std::vector<Collider*> colliders;  // the active ones

// What a component means for touches. Remembered for each class, since a touch asks all components
// of the scene, and a cast that fails is slow.
enum class TouchPart { None, Graphic, GroupAlpha, RectMask, DrawOrder };

TouchPart PartOf(const Component& component) {
    static std::unordered_map<const std::type_info*, TouchPart> known;
    // The entry starts as None and is filled in only when the class is new, so the casts run once
    // for each class.
    const auto [entry, isNew] = known.try_emplace(&typeid(component), TouchPart::None);
    if (isNew) {
        // The first match wins: a class that is both a Graphic and a RectMask would count as a
        // Graphic.
        entry->second = dynamic_cast<const Graphic*>(&component)      ? TouchPart::Graphic
                        : dynamic_cast<const GroupAlpha*>(&component) ? TouchPart::GroupAlpha
                        : dynamic_cast<const RectMask*>(&component)   ? TouchPart::RectMask
                        : dynamic_cast<const DrawOrder*>(&component)  ? TouchPart::DrawOrder
                                                                      : TouchPart::None;
    }
    return entry->second;
}

// Walks the scene as it is drawn and gathers what lies under a point.
struct Hits {
    struct Hit {
        int order;
        Graphic* graphic;
    };
    Vector2 world;
    std::vector<Hit> found;  // back to front within one drawing order

    void Visit(const SceneObject& object, const Matrix& parentToWorld, int order) {
        // Returning here leaves out the whole subtree, so the children need no look at their
        // ancestors.
        if (!object.IsActiveSelf()) return;
        const Transform& place = object.GetTransform();
        const Matrix toWorld = parentToWorld * place.ToParentMatrix();
        // A matrix without area has no inverse; `local` is then meaningless, and the cases below
        // test `flat` before they use it.
        const bool flat = toWorld.Determinant() == 0;
        const Vector2 local = toWorld.Inverse() * world;
        // Hits from this index on belong to this object. Cutting back to it and returning drops
        // them and skips the children.
        const std::size_t before = found.size();
        for (auto& component : object.GetComponents()) {
            if (!component->IsEnabled() || component.get() == &place) continue;
            switch (PartOf(*component)) {
                case TouchPart::None:
                    break;
                case TouchPart::Graphic: {
                    auto* graphic = static_cast<Graphic*>(component.get());
                    if (graphic->takesTouches && !flat && graphic->Covers(local))
                        found.push_back({order, graphic});
                    break;
                }
                case TouchPart::GroupAlpha:
                    if (!static_cast<GroupAlpha&>(*component).blocksTouches)
                        return found.resize(before);
                    break;
                case TouchPart::RectMask:
                    if (flat || !place.GetRect().Contains(local)) return found.resize(before);
                    break;
                case TouchPart::DrawOrder:
                    order = static_cast<DrawOrder&>(*component).order;
                    break;
            }
        }
        // A DrawOrder may stand after the Graphic in the list. A hit noted with order 0 before a
        // DrawOrder of 5 is corrected to 5 here, and the children inherit 5 as well; siblings keep
        // the caller's order.
        for (std::size_t i = before; i < found.size(); ++i) found[i].order = order;
        for (SceneObject* child : object.GetChildren()) Visit(*child, toWorld, order);
    }
};

// Whether `a` is drawn after `b`.
bool IsInFront(const SceneObject& a, const SceneObject& b) {
    // An ancestor is drawn before what is beneath it. This also answers false when both are the
    // same object.
    if (a.IsAbove(b)) return false;
    // Climbs from `a` to the child of the nearest common ancestor; the loop below does the same
    // for `b`, so that two siblings can be compared.
    const SceneObject* branch = &a;
    while (branch->GetParent() && !branch->GetParent()->IsAbove(b)) branch = branch->GetParent();
    const SceneObject* common = branch->GetParent();
    const SceneObject* other = &b;
    // Here `b` is itself an ancestor of `a`, so `a` is drawn later.
    if (other == common) return true;
    while (other->GetParent() != common) other = other->GetParent();
    return branch->SiblingIndex() > other->SiblingIndex();
}
}  // namespace

std::vector<Graphic*> Scene::GraphicsAt(Vector2 screenPoint) {
    Hits hits{Screen::ToWorld(screenPoint), {}};
    hits.Visit(Root(), Matrix(), 0);
    // The sort must be stable, to keep the walk's order among equals. Hits A, B, C with orders 0,
    // 5, 0 become A, C, B, and read backwards B, C, A.
    std::stable_sort(hits.found.begin(), hits.found.end(),
                     [](const Hits::Hit& a, const Hits::Hit& b) { return a.order < b.order; });
    std::vector<Graphic*> frontFirst;
    for (auto hit = hits.found.rbegin(); hit != hits.found.rend(); ++hit)
        frontFirst.push_back(hit->graphic);
    return frontFirst;
}

Collider* Scene::ColliderAt(Vector2 worldPoint) {
    Collider* top = nullptr;
    for (Collider* each : colliders) {
        // Of two colliders on one object neither is in front, so the one enabled earlier stays.
        if (each->Contains(worldPoint) && (!top || IsInFront(each->GetObject(), top->GetObject())))
            top = each;
    }
    return top;
}

bool Collider::Contains(Vector2 worldPoint) const {
    const Matrix toWorld = GetTransform().ToWorldMatrix();
    if (toWorld.Determinant() == 0) return false;
    // The offset is taken off after the inverse, so it counts in local units and turns and scales
    // with the object.
    const Vector2 from = toWorld.Inverse() * worldPoint - offset;
    const Rect own = GetTransform().GetRect();
    // Without a size of its own the collider takes the transform's rectangle, moved by the offset.
    if (size == Vector2()) return own.Contains(from);
    // The box is centred on the offset and includes its edges: a width of 40 reaches 20 to either
    // side.
    return std::fabs(from.x) <= size.x / 2 && std::fabs(from.y) <= size.y / 2;
}

void Collider::WhenEnabled() {
    colliders.push_back(this);
}
void Collider::WhenDisabled() {
    std::erase(colliders, this);
}
