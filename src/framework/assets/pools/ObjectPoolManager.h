// The pools of the game, by name.
#pragma once

#include <limits>
#include <map>
#include <string>

#include "framework/assets/pools/ObjectPool.h"
#include "framework/core/GameFrameworkEntry.h"

class ObjectPoolManager : public GameFrameworkModule {
public:
    static constexpr int DefaultCapacity = 50;
    static constexpr float DefaultExpireTime = 12;
    // As interval and expiry: the pool keeps its objects until it is destroyed.
    static constexpr float Never = std::numeric_limits<float>::max();

    bool HasObjectPool(const std::string& name) const { return pools.contains(name); }
    ObjectPool* GetObjectPool(const std::string& name);  // or none
    // The pool of that name as it is, or else a new one.
    ObjectPool& CreateObjectPool(const std::string& name,
                                 float autoReleaseInterval = DefaultExpireTime,
                                 int capacity = DefaultCapacity,
                                 float expireTime = DefaultExpireTime);
    // Destroys its objects, also those in use. False when there is no such pool.
    bool DestroyObjectPool(const std::string& name);
    void DestroyAllObjectPool();
    void Release();  // what has expired, in all pools
    void ReleaseAllUnused();
    int Count() const { return static_cast<int>(pools.size()); }

    int Priority() const override { return 6; }
    void Update(float elapseSeconds, float realElapseSeconds) override;
    void Shutdown() override { pools.clear(); }

private:
    std::map<std::string, ObjectPool> pools;
};
