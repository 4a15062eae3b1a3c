/*
 * Builds, moves, searches and destroys the tree of scene objects. An object owns its children
 * through raw pointers and its components through unique ones. SetActive, SetParent and Destroy go
 * through RefreshActive, which works out activeInScene for the subtree and then tells the changed
 * components. Destroy runs the hooks at once but leaves the memory to SceneBooks, so that pointers
 * to the object stay readable until FreeEnded.
 */
#include "engine/scene/SceneObject.h"

#include "engine/scene/Scene.h"
#include "engine/scene/SceneBooks.h"

SceneObject::SceneObject(std::string name) : name(std::move(name)) {
    // Made by hand and not by Add, so it does not pass through Welcome: it counts as created from
    // the start, and Create tells it whether it is active.
    auto made = std::make_unique<Transform>();
    transform = made.get();
    transform->object = this;
    transform->kind = &KindOf<Transform>();
    transform->created = true;
    components.push_back(std::move(made));
}

SceneObject::~SceneObject() {
    for (SceneObject* child : children) delete child;
}

SceneObject& SceneObject::Create(std::string name, SceneObject* parent) {
    if (!parent) parent = &Scene::Root();
    if (parent->destroyed) throw MissingObject("parent " + parent->name + " is destroyed");
    auto* made = new SceneObject(std::move(name));
    made->parent = parent;
    parent->children.push_back(made);
    made->activeInScene = parent->activeInScene;
    made->transform->FollowActive();
    return *made;
}

void SceneObject::Destroy() {
    if (destroyed) return;
    // Set before any hook runs, so that a Destroy called from one returns at once.
    destroyed = true;
    // `parent` itself stays readable until the hooks have run.
    LeaveParent();
    // A disable hook may still carry an object out of the tree, to give it back to a pool.
    RefreshActive();
    std::vector<SceneObject*> tree;
    CollectTree(tree);
    // From here on SetParent leaves these objects where they are and Add refuses them, so the tree
    // stays as collected.
    for (SceneObject* each : tree) each->destroyed = true;
    for (SceneObject* each : tree) {
        each->Retire();
        for (auto& component : each->components) component->Retire();
    }
    for (SceneObject* each : tree) {
        for (std::size_t i = 0; i < each->components.size(); ++i) each->components[i]->End();
        each->Retire();
    }
    parent = nullptr;
    // The children need no entry of their own: the destructor deletes them, and their flag keeps a
    // later Destroy from queueing them a second time.
    SceneBooks::Get().endedObjects.emplace_back(this);
}

void SceneObject::SetActive(bool on) {
    if (activeSelf == on) return;
    activeSelf = on;
    RefreshActive();
}

void SceneObject::SetParent(SceneObject* to, Keep keep) {
    if (!to) to = &Scene::Root();
    if (to == parent || destroyed) return;
    if (to->destroyed) throw MissingObject("parent " + to->name + " is destroyed");
    // IsAbove is also true for the object itself. A ring would send the recursive walks round
    // without end.
    if (IsAbove(*to)) throw std::logic_error(name + " cannot be put beneath itself");
    const Matrix world = keep == Keep::WorldPlace ? transform->ToWorldMatrix() : Matrix();
    LeaveParent();
    parent = to;
    parent->children.push_back(this);
    if (keep == Keep::WorldPlace) {
        // World is parent times local, so local is the inverse of the parent times world: under an
        // unturned, unscaled parent at x = 100, world x = 130 becomes local 30.
        transform->SetFromMatrix(parent->transform->ToWorldMatrix().Inverse() * world);
    }
    transform->RefreshSize();
    RefreshActive();
}

void SceneObject::LeaveParent() {
    if (parent) std::erase(parent->children, this);
}

SceneObject* SceneObject::FindChild(std::string_view path) const {
    const SceneObject* at = this;
    while (true) {
        const auto slash = path.find('/');
        const auto wanted = path.substr(0, slash);
        const auto direct = std::find_if(at->children.begin(), at->children.end(),
                                         [&](SceneObject* child) { return child->name == wanted; });
        // A direct child wins over a deeper one of the same name. No step is taken back: if "A/B"
        // settles on an A without a B, the result is null even when another A has one.
        SceneObject* found = direct != at->children.end() ? *direct : at->FindNamed(wanted);
        if (!found || slash == std::string_view::npos) return found;
        at = found;
        path.remove_prefix(slash + 1);
    }
}

SceneObject* SceneObject::FindNamed(std::string_view wanted) const {
    for (SceneObject* child : children) {
        if (child->name == wanted) return child;
        if (SceneObject* deeper = child->FindNamed(wanted)) return deeper;
    }
    return nullptr;
}

int SceneObject::SiblingIndex() const {
    if (!parent) return 0;
    const auto& all = parent->children;
    return static_cast<int>(std::find(all.begin(), all.end(), this) - all.begin());
}

void SceneObject::SetSiblingIndex(int index) {
    if (!parent || destroyed) return;
    auto& all = parent->children;
    std::erase(all, this);
    // The index counts among the others, as the object was taken out first: of A, B, C, moving A
    // to 2 gives B, C, A. SetLastSibling passes 3 here, which is clamped to 2.
    all.insert(all.begin() + std::clamp(index, 0, static_cast<int>(all.size())), this);
}

void SceneObject::SetLastSibling() {
    if (parent) SetSiblingIndex(parent->ChildCount());
}

bool SceneObject::IsAbove(const SceneObject& other) const {
    for (const SceneObject* each = &other; each; each = each->parent)
        if (each == this) return true;
    return false;
}

Component& SceneObject::Add(const ComponentKind& kind) {
    if (destroyed) throw MissingObject(name + " is destroyed");
    components.push_back(kind.create());
    Component& made = *components.back();
    made.object = this;
    made.kind = &kind;
    // Comes last, since it may run hooks that need the object and kind set above.
    SceneBooks::Get().Welcome(made);
    return made;
}

void* SceneObject::Search(Where where, bool inactiveToo, CastTo cast) const {
    // An inactive object's components are passed over but the search goes on, so one that looks
    // above can still find an active ancestor.
    if (inactiveToo || activeInScene) {
        for (auto& component : components)
            if (void* found = cast(*component)) return found;
    }
    if (where == Where::Above && parent) return parent->Search(where, inactiveToo, cast);
    if (where == Where::Beneath) {
        for (SceneObject* child : children)
            if (void* found = child->Search(where, inactiveToo, cast)) return found;
    }
    return nullptr;
}

std::vector<void*> SceneObject::SearchAll(bool inactiveToo, CastTo cast) const {
    std::vector<void*> found;
    const auto visit = [&](const SceneObject& object, auto& self) -> void {
        // Cuts off the whole subtree, because nothing beneath an inactive object is active.
        if (!inactiveToo && !object.activeInScene) return;
        for (auto& component : object.components)
            if (void* fitting = cast(*component)) found.push_back(fitting);
        for (SceneObject* child : object.children) self(*child, self);
    };
    visit(*this, visit);
    return found;
}

// First all flags, then the hooks, so that a hook sees the whole tree as it will be.
void SceneObject::RefreshActive() {
    std::vector<Component*> changed;
    MarkActive(changed);
    for (Component* each : changed) each->FollowActive();
}

void SceneObject::MarkActive(std::vector<Component*>& changed) {
    const bool isRoot = this == SceneBooks::Get().root;
    const bool now = activeSelf && !destroyed && (isRoot || (parent && parent->activeInScene));
    // What is beneath depends on this flag and its own, so an unchanged flag means that the
    // subtree needs no visit.
    if (now == activeInScene) return;
    activeInScene = now;
    for (auto& component : components) changed.push_back(component.get());
    for (SceneObject* child : children) child->MarkActive(changed);
}

void SceneObject::CollectTree(std::vector<SceneObject*>& into) {
    into.push_back(this);
    for (SceneObject* child : children) child->CollectTree(into);
}
