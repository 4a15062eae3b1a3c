/*
 * Keeps the lists behind the component hooks and the queue of what is to be freed. New components
 * come in through Welcome and get their creation hooks at once, or together when the outermost
 * assembly ends. Join and Leave enter and remove them as they turn active or inactive. What was
 * destroyed stays allocated until FreeEnded.
 */
#include "engine/scene/SceneBooks.h"

#include "engine/scene/SceneObject.h"

SceneBooks& SceneBooks::Get() {
    static SceneBooks books;
    return books;
}

void SceneBooks::Callees::Add(Component& component) {
    // The component remembers its own slot, so that Remove needs no search; a negative slot means
    // that it is not listed.
    component.*place = static_cast<int>(members.size());
    members.push_back(&component);
}

void SceneBooks::Callees::Remove(Component& component) {
    if (component.*place < 0) return;
    // Emptied and not erased, since Run may be walking the list by index.
    members[static_cast<std::size_t>(component.*place)] = nullptr;
    component.*place = -1;
    holes = true;
}

void SceneBooks::Callees::Run() {
    const std::size_t count = members.size();
    for (std::size_t i = 0; i < count; ++i)
        if (Component* member = members[i]) member->Call(hook, name);
    if (!holes) return;
    std::erase(members, nullptr);
    // In [A, null, C], C moves from slot 2 to 1 and must be told, or Remove would use the wrong
    // slot.
    for (std::size_t i = 0; i < members.size(); ++i) members[i]->*place = static_cast<int>(i);
    holes = false;
}

void SceneBooks::Welcome(Component& component) {
    if (assemblies > 0) {
        assembled.push_back(&component);
        return;
    }
    component.RunCreated();
    component.FollowActive();
}

void SceneBooks::EndAssembly() {
    if (--assemblies > 0) return;
    // A hook may assemble a tree of its own.
    const auto built = std::exchange(assembled, {});
    for (Component* each : built) each->RunCreated();
    for (Component* each : built) each->FollowActive();
}

void SceneBooks::Join(Component& component) {
    const ComponentKind& kind = component.GetKind();
    if (kind.starts && !component.started) starting.push_back(&component);
    if (kind.eachFrame) eachFrame.Add(component);
    if (kind.lateInFrame) lateInFrame.Add(component);
}

void SceneBooks::Leave(Component& component) {
    eachFrame.Remove(component);
    lateInFrame.Remove(component);
}

void SceneBooks::RunStarts() {
    // A start hook may bring new components, which start in the same step.
    for (std::size_t i = 0; i < starting.size(); ++i) {
        Component* each = starting[i];
        // One that was switched off before its start is dropped here; Join lists it again later,
        // as `started` is still false.
        if (each->started || !each->active) continue;
        each->started = true;
        each->Call(&Component::WhenStarted, "WhenStarted");
    }
    starting.clear();
}

void SceneBooks::FreeEnded() {
    // A component that was made and destroyed since RunStarts is still listed there.
    std::erase_if(starting, [](Component* each) { return each->ended; });
    // Moved out first: what a destructor destroys in turn waits for the next call.
    const auto objects = std::exchange(endedObjects, {});
    const auto components = std::exchange(endedComponents, {});
}

void SceneBooks::Clear() {
    starting.clear();
    assembled.clear();
    eachFrame.Clear();
    lateInFrame.Clear();
    // A destructor may destroy further objects.
    while (!endedObjects.empty() || !endedComponents.empty()) FreeEnded();
}
