// A scene component of which there is one, found in the scene or made when it is first asked for.
#pragma once

#include "engine/base/Names.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"

template <class T>
class ComponentSingleton : public Component {
public:
    static bool Exists() { return static_cast<bool>(instance); }
    static T& Instance() {
        if (!instance) instance = Scene::Root().FindBeneath<T>(true);
        if (!instance) {
            SceneObject& object = SceneObject::Create(ShortTypeName<T>());
            instance = &object.Add<T>();
        }
        return *instance;
    }
    static void DestroySingleton() {
        if (instance) instance->GetObject().Destroy();
    }

    // A second one is destroyed again.
    void WhenCreated() override {
        if (instance && instance != static_cast<T*>(this)) return GetObject().Destroy();
        instance = static_cast<T*>(this);
    }

private:
    static inline Ref<T> instance;
};
