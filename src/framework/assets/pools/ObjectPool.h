// Scene objects that come and go often (flying icons, effects, list slots), kept for reuse. A pool
// knows each by the address that it was made from. Features go through GameManager::ObjectPool.
#pragma once

#include <string>
#include <vector>

#include "engine/base/Action.h"

class SceneObject;

class ObjectPool {
public:
    // Seconds: between two looks for objects that nobody needs, and how long one must have been
    // free for that.
    ObjectPool(std::string name, float autoReleaseInterval, int capacity, float expireTime);

    const std::string& Name() const { return name; }
    int Count();
    int CanReleaseCount();  // the free ones
    int Capacity() const { return capacity; }
    // With more objects than this, each return is followed by a look for expired ones. So is a new
    // capacity. It cannot be negative.
    void SetCapacity(int count);
    float AutoReleaseInterval() const { return autoReleaseInterval; }
    void SetAutoReleaseInterval(float seconds) { autoReleaseInterval = seconds; }
    float ExpireTime() const { return expireTime; }
    // Looks for expired objects at once. It cannot be negative.
    void SetExpireTime(float seconds);

    void Register(const std::string& address, SceneObject& instance, bool spawned);
    bool CanSpawn(const std::string& address);
    // The free object that was registered first, or none.
    SceneObject* Spawn(const std::string& address);
    bool Has(const SceneObject& instance) const;
    // References to the object end, so that nobody who kept one reaches into its next use.
    void Unspawn(SceneObject& instance);

    // Destroys one that is free; false for any other.
    bool ReleaseObject(SceneObject& instance);

    struct Object {
        std::string address;
        Ref<SceneObject> instance;
        double lastUseTime;  // by Clock::UnscaledTime
        bool spawned;
    };
    // Destroys the free objects that the filter leaves in the list. It also hears how many objects
    // there are beyond the capacity, and since when an object must be unused to have expired.
    void Release(const Action<std::vector<Object>&, int, double>& filter);

    void Release();           // destroys the free ones that have expired
    void ReleaseAllUnused();  // destroys all free ones
    void ReleaseAll();        // also those in use
    void Update(float realElapseSeconds);

private:
    int ReleaseThose(auto&& fits);  // returns how many there were
    double LatestExpired() const;
    void ForgetDestroyed();  // by whoever had spawned them

    std::string name;
    float autoReleaseInterval;
    int capacity;
    float expireTime;
    float autoReleaseTime = 0;
    std::vector<Object> objects;  // in the order of registration
};
