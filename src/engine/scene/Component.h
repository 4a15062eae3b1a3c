// A part of a scene object. Derived classes override the hooks that they need, in public; a class
// that does not override EachFrame or LateInFrame costs nothing in a frame.
#pragma once

#include <memory>
#include <string>
#include <typeinfo>

#include "engine/base/Ref.h"

class Component;
class Routine;
class SceneObject;
class Transform;
struct RecordType;

// Run-time description of a component class: its factory, the hooks it overrides, and its fields.
struct ComponentKind {
    const std::type_info* type;
    std::unique_ptr<Component> (*create)();
    const RecordType& (*fields)();  // null when the class lists no members
    bool eachFrame;
    bool lateInFrame;
    bool starts;
};

class Component : public Living {
public:
    ~Component() override;

    SceneObject& GetObject() const { return *object; }
    Transform& GetTransform() const;
    const std::string& GetName() const;  // the object's

    // A disabled component gets no frame hooks and is not drawn; its object stays active.
    bool IsEnabled() const { return enabled; }
    void SetEnabled(bool on);
    // True when it is enabled and its object and all ancestors are active.
    bool IsActive() const;

    // Lifecycle hooks, in order. An exception thrown by a hook is caught and logged.
    virtual void WhenCreated() {}  // once, at instantiation, also under an inactive parent
    virtual void WhenEnabled() {}  // inside the call that makes it active
    virtual void WhenStarted() {}  // once, before its first frame hook
    virtual void EachFrame() {}
    virtual void LateInFrame() {}  // after the motion of this frame
    virtual void WhenDisabled() {}
    virtual void WhenDestroyed() {}  // the object still exists, but Refs to it are already null
    virtual void WhenResized() {}    // the object's real size changed
    // Called on a copy of `sample`, to copy the state that FIELDS does not list.
    virtual void WhenCopied(const Component& sample) {}

    // Starts a coroutine that ends with this component. Throws when the component is inactive.
    void Start(Routine routine);
    void StopRoutines();

    // Destroys this component alone.
    void Remove();

    const ComponentKind& GetKind() const { return *kind; }

private:
    friend class SceneObject;
    friend class SceneBooks;
    friend class Transform;
    // Runs a hook, and logs an exception with the names of class, object and hook.
    void Call(void (Component::*hook)(), const char* name);
    void RunCreated();
    void FollowActive();
    void End();

    SceneObject* object = nullptr;
    const ComponentKind* kind = nullptr;
    int framePlace = -1, latePlace = -1;  // indices in the scene's lists of frame hooks
    bool enabled = true;
    bool active = false;  // as the last WhenEnabled or WhenDisabled left it
    bool started = false;
    bool created = false;
    bool ended = false;
};

template <class T>
const ComponentKind& KindOf() {
    static const ComponentKind kind{
        &typeid(T),
        []() -> std::unique_ptr<Component> { return std::unique_ptr<Component>(new T()); },
        []() -> const RecordType& (*)() {
            if constexpr (requires { T::Fields(); })
                return &T::Fields;
            else
                return nullptr;
        }(),
        !std::is_same_v<decltype(&T::EachFrame), void (Component::*)()>,
        !std::is_same_v<decltype(&T::LateInFrame), void (Component::*)()>,
        !std::is_same_v<decltype(&T::WhenStarted), void (Component::*)()>};
    return kind;
}
