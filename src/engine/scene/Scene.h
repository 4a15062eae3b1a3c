// The scene of a run: its root, the frame hooks, and questions by point.
#pragma once

#include <string_view>
#include <vector>

#include "engine/base/Action.h"
#include "engine/base/Geometry.h"
#include "engine/scene/Component.h"

class Collider;
class Graphic;
class SceneObject;

class Scene {
public:
    // The canvas: as large as the screen in layout units, scaled so that 960 of them make a world
    // unit.
    static SceneObject& Root();
    static SceneObject* Find(std::string_view name);
    // Runs once, after the layout of this frame and before it is drawn.
    static void AtEndOfFrame(Action<> work);

    // Component classes that layouts and tables may name; the name is the short class name.
    static void Register(const ComponentKind& kind);
    template <class... Classes>
    static void Register() {
        (Register(KindOf<Classes>()), ...);
    }
    static std::vector<const ComponentKind*> GetKinds();  // by name
    static const ComponentKind* FindKind(std::string_view name);
    static const ComponentKind* FindKind(const std::type_info& type);

    // What takes touches under a screen point, front to back: group alphas, masks and the holes of
    // dimming images count.
    static std::vector<Graphic*> GraphicsAt(Vector2 screenPoint);
    // The top collider under a world point, or none.
    static Collider* ColliderAt(Vector2 worldPoint);

    // For the engine, in the order of a frame.
    static void Start();
    static void RunFrameHooks();
    static void RunRoutines();
    static void RunLateHooks();
    static void RunEndOfFrame();
    static void FreeDestroyed();
    static void Stop();
};

// While one lives, new components wait for their hooks: a tree is first built whole, its members
// bound, then created (parents first) and enabled.
class Assembly {
public:
    Assembly();
    ~Assembly();
    Assembly(const Assembly&) = delete;
    Assembly& operator=(const Assembly&) = delete;
};
