/*
 * Gathers the graphics of a scene subtree with the state each is drawn in. Walk goes down the tree
 * with its own copy of the state, so a change reaches an object's children but not its siblings,
 * and Collect sorts the result if a different order turned up. Entries pile up over calls of
 * Collect until Clear, which drops them together with the clips they point at.
 */
#include "engine/draw/output/DrawList.h"

#include "engine/draw/DrawOrder.h"
#include "engine/draw/Graphic.h"
#include "engine/draw/GroupAlpha.h"
#include "engine/draw/RectMask.h"
#include "engine/scene/SceneObject.h"

namespace {
enum class Role { None, Graphic, Alpha, Mask, Order };

// Asked for every component in every frame, so each class is looked at only once.
Role RoleOf(Component& component) {
    static std::unordered_map<const ComponentKind*, Role> known;
    // A new kind starts as None, which stays for classes that match nothing; where several match,
    // the last one counts.
    const auto [found, fresh] = known.try_emplace(&component.GetKind(), Role::None);
    if (fresh) {
        if (dynamic_cast<Graphic*>(&component)) found->second = Role::Graphic;
        if (dynamic_cast<GroupAlpha*>(&component)) found->second = Role::Alpha;
        if (dynamic_cast<RectMask*>(&component)) found->second = Role::Mask;
        if (dynamic_cast<DrawOrder*>(&component)) found->second = Role::Order;
    }
    return found->second;
}
}  // namespace

void DrawList::Clear() {
    entries.clear();
    clips.clear();
    ordered = false;
}

void DrawList::Collect(const SceneObject& object, const Matrix& toScreen) {
    Walk(object, {toScreen}, 0);
    if (ordered) {
        std::stable_sort(entries.begin(), entries.end(),
                         [](const Entry& a, const Entry& b) { return a.order < b.order; });
    }
}

void DrawList::Walk(const SceneObject& object, PaintState state, int order) {
    if (!object.IsActiveSelf()) return;
    const Transform& transform = object.GetTransform();
    state.toScreen = state.toScreen * transform.ToParentMatrix();
    const RectMask* mask = nullptr;
    // Marks where this object's entries begin; their state is provisional until the loop is done.
    const std::size_t firstOwn = entries.size();
    for (auto& component : object.GetComponents()) {
        const Role role = RoleOf(*component);
        if (role == Role::None || !component->IsEnabled()) continue;
        if (role == Role::Graphic) {
            auto* graphic = static_cast<Graphic*>(component.get());
            entries.push_back({graphic, state, order});
            state.grey |= graphic->grey;
        } else if (role == Role::Alpha) {
            state.alpha *= std::clamp(static_cast<GroupAlpha&>(*component).alpha, 0.0f, 1.0f);
        } else if (role == Role::Mask) {
            // Applied after the loop, so the object's own mask holds even where `ignoresMasks`
            // drops the inherited clip.
            mask = static_cast<RectMask*>(component.get());
        } else {
            const auto& own = static_cast<DrawOrder&>(*component);
            ordered |= own.order != order;
            order = own.order;
            if (own.ignoresMasks) state.clip = nullptr;
        }
    }
    if (state.alpha <= 0) {
        entries.resize(firstOwn);
        return;
    }
    if (mask) {
        const Rect r = transform.GetRect();
        const Vector2 corners[4] = {
            state.toScreen * Vector2(r.x, r.y), state.toScreen * Vector2(r.x, r.Top()),
            state.toScreen * Vector2(r.Right(), r.Top()), state.toScreen * Vector2(r.Right(), r.y)};
        // A deque does not move its elements when it grows at the end, so pointers to earlier
        // clips stay good.
        state.clip = &clips.emplace_back(Clip::Within(state.clip, corners));
    }
    // The order of an object's components does not matter for what it inherits and gives itself.
    for (std::size_t i = firstOwn; i < entries.size(); ++i) {
        entries[i].state = state;
        entries[i].order = order;
        // Set on the entry alone, so children do not inherit the tint.
        entries[i].state.tint = entries[i].graphic->tint;
    }
    if (state.clip && state.clip->IsEmpty()) return;
    for (SceneObject* child : object.GetChildren()) Walk(*child, state, order);
}
