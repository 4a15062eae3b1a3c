// A node of the scene tree, with a name, a transform, components and children. The scene owns it:
// it lives until it or a parent is destroyed, and its memory is freed at the end of that frame.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Transform.h"

enum class Keep { LocalPlace, WorldPlace };

class SceneObject final : public Living {
public:
    // Creates it under `parent`, or under the scene's root.
    static SceneObject& Create(std::string name, SceneObject* parent = nullptr);
    // Copies the subtree in its present state. References into the subtree are remapped to the
    // copy.
    SceneObject& Copy(SceneObject* parent = nullptr) const;
    // Detaches it and runs its hooks at once. Its tweens are killed without completing.
    void Destroy();
    ~SceneObject() override;

    const std::string& GetName() const { return name; }
    void SetName(std::string to) { name = std::move(to); }

    bool IsActiveSelf() const { return activeSelf; }
    bool IsActive() const { return activeInScene; }  // it and all its ancestors are active
    void SetActive(bool on);

    Transform& GetTransform() const { return *transform; }

    // The tree. Sibling order is drawing order: the last is drawn on top.
    SceneObject* GetParent() const { return parent; }
    void SetParent(SceneObject* to, Keep keep = Keep::LocalPlace);
    int ChildCount() const { return static_cast<int>(children.size()); }
    SceneObject& GetChild(int index) const { return *children.at(static_cast<std::size_t>(index)); }
    const std::vector<SceneObject*>& GetChildren() const { return children; }
    SceneObject* FindChild(std::string_view path) const;  // "panel/title", direct children first
    SceneObject* FindNamed(
        std::string_view name) const;  // searches all descendants, in hierarchy order
    int SiblingIndex() const;
    void SetSiblingIndex(int index);
    void SetFirstSibling() { SetSiblingIndex(0); }
    void SetLastSibling();
    bool IsAbove(
        const SceneObject& other) const;  // true for an ancestor of `other`, and for `other` itself

    // Components. T may be any class or interface that a component derives from.
    template <class T>
    T& Add() {
        return static_cast<T&>(Add(KindOf<T>()));
    }
    Component& Add(const ComponentKind& kind);
    template <class T>
    T* Find() const {
        return static_cast<T*>(Search(Where::Here, true, &Cast<T>));
    }
    template <class T>
    T& FindOrAdd() {
        T* found = Find<T>();
        return found ? *found : Add<T>();
    }
    template <class T>
    T* FindAbove(bool inactiveToo = true) const {  // itself first, then its parents
        return static_cast<T*>(Search(Where::Above, inactiveToo, &Cast<T>));
    }
    template <class T>
    T* FindBeneath(bool inactiveToo = false) const {  // itself first, then hierarchy order
        return static_cast<T*>(Search(Where::Beneath, inactiveToo, &Cast<T>));
    }
    template <class T>
    std::vector<T*> FindAllBeneath(bool inactiveToo = false) const {
        std::vector<T*> found;
        for (void* each : SearchAll(inactiveToo, &Cast<T>)) found.push_back(static_cast<T*>(each));
        return found;
    }
    const std::vector<std::unique_ptr<Component>>& GetComponents() const { return components; }

private:
    friend class Component;
    friend class Scene;
    friend class SceneBooks;
    friend class Transform;
    enum class Where { Here, Above, Beneath };
    using CastTo = void* (*)(Component&);
    template <class T>
    static void* Cast(Component& component) {
        if constexpr (std::is_final_v<T>) {  // much faster than a dynamic_cast
            return typeid(component) == typeid(T) ? static_cast<T*>(&component) : nullptr;
        } else {
            return dynamic_cast<T*>(&component);
        }
    }
    explicit SceneObject(std::string name);
    void LeaveParent();
    void* Search(Where where, bool inactiveToo, CastTo cast) const;
    std::vector<void*> SearchAll(bool inactiveToo, CastTo cast) const;
    void RefreshActive();
    void MarkActive(std::vector<Component*>& changed);
    void CollectTree(std::vector<SceneObject*>& into);

    std::string name;
    SceneObject* parent = nullptr;
    std::vector<SceneObject*> children;
    std::vector<std::unique_ptr<Component>> components;
    Transform* transform = nullptr;
    bool activeSelf = true;
    bool activeInScene = false;
    bool destroyed = false;
};
