/*
 * Owns the pools in a map by name and passes releases and real time on to each. The map keeps its
 * elements in place, so a pointer to a pool holds while others come and go, until that pool itself
 * is destroyed.
 */
#include "framework/assets/pools/ObjectPoolManager.h"

ObjectPool* ObjectPoolManager::GetObjectPool(const std::string& name) {
    const auto found = pools.find(name);
    return found == pools.end() ? nullptr : &found->second;
}

ObjectPool& ObjectPoolManager::CreateObjectPool(const std::string& name, float autoReleaseInterval,
                                                int capacity, float expireTime) {
    // For a name that exists, the other arguments are ignored. The name is given twice: as the
    // key, and for the pool itself.
    return pools.try_emplace(name, name, autoReleaseInterval, capacity, expireTime).first->second;
}

bool ObjectPoolManager::DestroyObjectPool(const std::string& name) {
    // Taken out of the map first, so that whoever asks for the pool while its objects are being
    // destroyed no longer finds it.
    auto pool = pools.extract(name);
    if (pool) pool.mapped().ReleaseAll();
    return static_cast<bool>(pool);
}

void ObjectPoolManager::DestroyAllObjectPool() {
    while (!pools.empty()) DestroyObjectPool(pools.begin()->first);
}

void ObjectPoolManager::Release() {
    for (auto& [name, pool] : pools) pool.Release();
}

void ObjectPoolManager::ReleaseAllUnused() {
    for (auto& [name, pool] : pools) pool.ReleaseAllUnused();
}

void ObjectPoolManager::Update(float, float realElapseSeconds) {
    for (auto& [name, pool] : pools) pool.Update(realElapseSeconds);
}
