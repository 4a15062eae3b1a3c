// What the scene keeps account of between its objects: who waits for which hook, which trees are
// being assembled, and what is to be freed. Only the sources of this folder use it.
#pragma once

#include <memory>
#include <vector>

#include "engine/scene/Component.h"

class SceneBooks {
public:
    // Components that want one of the frame hooks. They may come and go while the list is walked.
    class Callees {
    public:
        Callees(int Component::*place, void (Component::*hook)(), const char* name)
            : place(place), hook(hook), name(name) {}
        void Add(Component& component);
        void Remove(Component& component);
        void Run();  // those that were there when it began
        void Clear() { members.clear(); }

    private:
        int Component::*place;
        void (Component::*hook)();
        const char* name;
        std::vector<Component*> members;  // null: left
        bool holes = false;
    };

    static SceneBooks& Get();

    // Runs the creation hooks of a new component, or leaves that to the assembly that is under way.
    void Welcome(Component& component);
    void BeginAssembly() { ++assemblies; }
    void EndAssembly();

    void Join(Component& component);   // became active
    void Leave(Component& component);  // became inactive
    void RunStarts();

    Callees eachFrame{&Component::framePlace, &Component::EachFrame, "EachFrame"};
    Callees lateInFrame{&Component::latePlace, &Component::LateInFrame, "LateInFrame"};
    std::vector<std::unique_ptr<SceneObject>> endedObjects;
    std::vector<std::unique_ptr<Component>> endedComponents;
    SceneObject* root = nullptr;

    void FreeEnded();
    void Clear();

private:
    std::vector<Component*> starting;
    std::vector<Component*> assembled;
    int assemblies = 0;
};
