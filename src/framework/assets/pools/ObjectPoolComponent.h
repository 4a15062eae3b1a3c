// GameManager::ObjectPool: gives out scene objects from named pools and takes them back.
//
//   GameManager::ObjectPool->Spawn("FX_Merge", "PropEffectPool", place, effectRoot,
//                                  On(this, [](SceneObject& made) { ... }), On(this, [] { ... }));
//   GameManager::ObjectPool->Unspawn("PropEffectPool", effect);
//
// The pool is made when it is first asked for. A free object is handed over inside the call, still
// inactive: the action shows it. Otherwise the asset is instantiated first. Exactly one of the two
// actions runs. When the one who asked is gone by then, the object goes back to its pool.
#pragma once

#include "engine/base/Action.h"
#include "engine/base/Geometry.h"
#include "framework/assets/pools/ObjectPoolManager.h"
#include "framework/core/GameManager.h"

class ObjectPoolComponent : public ModuleComponent<ObjectPoolManager> {
public:
    // The place is a point of the world.
    void Spawn(const std::string& address, const std::string& poolName, Vector2 position,
               SceneObject* parent, Action<SceneObject&> ready, Action<> failed = {});
    // Shows it, and takes it back after so many seconds, unless it is back by then.
    void SpawnWithRecycle(const std::string& address, const std::string& poolName, float useTime,
                          Vector2 position, SceneObject* parent, Action<SceneObject&> ready = {});
    // Hides it and keeps it for the next. One that no pool knows is destroyed.
    void Unspawn(const std::string& poolName, SceneObject& instance);
    // Instantiates free objects ahead of time; `made` hears of each.
    void PreloadObjectPool(const std::string& poolName, const std::string& address,
                           SceneObject* parent, int count, Action<SceneObject&> made = {});

    void TakeSlot() override { GameManager::Take(GameManager::ObjectPool, this); }
};
