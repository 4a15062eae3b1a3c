#include "game/Components.h"

#include "engine/assets/Elements.h"
#include "engine/scene/Scene.h"
#include "game/LivingScene.h"

// A screen or widget stands here from the day its class exists; until someone lays it out it gets a
// generated layout.
void RegisterComponents() {
    RegisterEngineElements();
    Scene::Register<LivingScene>();
}
