/*
 * Connects the named pools with the asset system. Spawn serves a free object at once, or
 * instantiates one and registers it as in use; Unspawn hides it and returns it to its pool.
 * SpawnWithRecycle adds a timed return to Spawn, and PreloadObjectPool fills a pool with free
 * objects. Pools are looked up again by name in each answer, since they may have been destroyed
 * while the asset was loading.
 */
#include "framework/assets/pools/ObjectPoolComponent.h"

#include "engine/assets/Assets.h"
#include "engine/base/EngineLog.h"
#include "engine/scene/SceneObject.h"
#include "framework/steps/TaskComponent.h"

void ObjectPoolComponent::Spawn(const std::string& address, const std::string& poolName,
                                Vector2 position, SceneObject* parent, Action<SceneObject&> ready,
                                Action<> failed) {
    if (SceneObject* free = CreateObjectPool(poolName).Spawn(address)) {
        free->SetParent(parent);
        free->GetTransform().SetPosition(position);
        return ready(*free);
    }
    const auto made = [=, this](const AssetRequest& answer) {
        if (!answer.Succeeded()) {
            EngineLog::Warning("no {0} for the pool {1}: {2}", address, poolName,
                               answer.GetError());
            return failed();
        }
        const Ref<SceneObject> instance = answer.GetObject();
        instance->GetTransform().SetPosition(position);
        // Without its pool the object is still handed over, but unregistered, so a later Unspawn
        // destroys it.
        if (ObjectPool* pool = GetObjectPool(poolName)) pool->Register(address, *instance, true);
        // Asked before the call, because the action itself may end the one who asked. An object
        // that nobody awaited goes straight back.
        const bool awaited = ready.Alive();
        ready(*instance);
        if (!awaited && instance) Unspawn(poolName, *instance);
    };
    Assets::Instantiate(address, parent, On(this, made));
}

void ObjectPoolComponent::SpawnWithRecycle(const std::string& address, const std::string& poolName,
                                           float useTime, Vector2 position, SceneObject* parent,
                                           Action<SceneObject&> ready) {
    const auto show = [=, this](SceneObject& spawned) {
        const Ref<SceneObject> instance = &spawned;
        ready(spawned);
        // The action may have returned or destroyed the object already. With a time of 0 or less,
        // showing it and returning it are left to the caller.
        if (useTime <= 0 || !instance) return;
        instance->SetActive(true);
        const auto takeBack = [=, this] {
            // Returning an object ends all references to it. If it came back after 1 of 2 seconds
            // and was spawned again, this one is empty, and the timer leaves the new use alone.
            if (instance) Unspawn(poolName, *instance);
        };
        GameManager::Task->AddDelayTriggerTask(useTime, On(this, takeBack), true);
    };
    Spawn(address, poolName, position, parent, On(this, show));
}

void ObjectPoolComponent::Unspawn(const std::string& poolName, SceneObject& instance) {
    ObjectPool* pool = GetObjectPool(poolName);
    if (!pool || !pool->Has(instance)) return Assets::ReleaseInstance(instance);
    instance.SetActive(false);
    // Moved under this component's object, so that it does not depend on its former parent while
    // it waits.
    instance.SetParent(&GetObject());
    pool->Unspawn(instance);
}

void ObjectPoolComponent::PreloadObjectPool(const std::string& poolName, const std::string& address,
                                            SceneObject* parent, int count,
                                            Action<SceneObject&> made) {
    ObjectPool& pool = CreateObjectPool(poolName);
    // Only ever raises the capacity: 80 objects lift 50 to 80, while 20 leave it at 50.
    pool.SetCapacity(std::max(pool.Capacity(), count));
    const auto keep = [=, this](const AssetRequest& answer) {
        ObjectPool* pool = GetObjectPool(poolName);
        if (!answer.Succeeded())
            return EngineLog::Warning("{0} for the pool {1}", answer.GetError(), poolName);
        if (!pool) return Assets::ReleaseInstance(*answer.GetObject());
        pool->Register(address, *answer.GetObject(), false);
        made(*answer.GetObject());
    };
    for (int i = 0; i < count; ++i) Assets::Instantiate(address, parent, On(this, keep));
}
