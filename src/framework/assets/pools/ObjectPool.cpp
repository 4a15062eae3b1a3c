/*
 * Keeps a list of objects, each marked as free or in use. Spawn takes a free one by its address,
 * Unspawn gives it back with a new time stamp, and the release methods destroy by way of
 * ReleaseThose. Others may destroy an object too, so entries whose reference has become empty are
 * dropped before the pool counts, spawns or releases.
 */
#include "framework/assets/pools/ObjectPool.h"

#include <algorithm>

#include "engine/assets/Assets.h"
#include "engine/frame/Clock.h"
#include "engine/scene/SceneObject.h"
#include "framework/core/Log.h"

ObjectPool::ObjectPool(std::string name, float autoReleaseInterval, int capacity, float expireTime)
    : name(std::move(name)),
      autoReleaseInterval(autoReleaseInterval),
      capacity(capacity),
      expireTime(expireTime) {}

void ObjectPool::SetCapacity(int count) {
    if (count < 0) return Log::Error("Capacity is invalid");
    if (std::exchange(capacity, count) != count) Release();
}

void ObjectPool::SetExpireTime(float seconds) {
    if (seconds < 0) return Log::Error("ExpireTime is invalid.");
    if (std::exchange(expireTime, seconds) != seconds) Release();
}

void ObjectPool::ForgetDestroyed() {
    std::erase_if(objects, [](auto& each) { return !each.instance; });
}

int ObjectPool::Count() {
    ForgetDestroyed();
    return static_cast<int>(objects.size());
}

int ObjectPool::CanReleaseCount() {
    ForgetDestroyed();
    return static_cast<int>(std::ranges::count(objects, false, &Object::spawned));
}

void ObjectPool::Register(const std::string& address, SceneObject& instance, bool spawned) {
    objects.push_back({address, &instance, Clock::UnscaledTime(), spawned});
}

bool ObjectPool::CanSpawn(const std::string& address) {
    ForgetDestroyed();
    return std::ranges::any_of(
        objects, [&](auto& each) { return !each.spawned && each.address == address; });
}

SceneObject* ObjectPool::Spawn(const std::string& address) {
    ForgetDestroyed();
    for (auto& each : objects) {
        if (each.spawned || each.address != address) continue;
        each.spawned = true;
        each.lastUseTime = Clock::UnscaledTime();
        return each.instance.Get();
    }
    return nullptr;
}

bool ObjectPool::Has(const SceneObject& instance) const {
    return std::ranges::any_of(objects, [&](auto& each) { return each.instance == &instance; });
}

void ObjectPool::Unspawn(SceneObject& instance) {
    const auto found =
        std::ranges::find_if(objects, [&](auto& each) { return each.instance == &instance; });
    // A second return of the same object ends here, so it cannot renew the time stamp and put off
    // the expiry.
    if (found == objects.end() || !found->spawned)
        return Log::Warning("object {0} is not in use in pool {1}", instance.GetName(), name);
    instance.Retire();
    // Retire has ended the pool's own reference as well. It is taken anew, or the next
    // ForgetDestroyed would drop the entry.
    found->instance = &instance;
    found->spawned = false;
    found->lastUseTime = Clock::UnscaledTime();
    // The capacity is no hard limit. With 51 objects and a capacity of 50, this still destroys
    // only free ones that have expired; the one just returned is not among them unless the expiry
    // is 0.
    if (Count() > capacity) Release();
}

int ObjectPool::ReleaseThose(auto&& fits) {
    ForgetDestroyed();
    // The entries leave the list before the first object is destroyed, so nothing that happens
    // then can disturb the walk through it. References are kept because one object may go along
    // with another.
    std::vector<Ref<SceneObject>> released;
    std::erase_if(objects, [&](auto& each) {
        if (!fits(each)) return false;
        released.push_back(each.instance);
        return true;
    });
    for (auto& each : released)
        if (each) Assets::ReleaseInstance(*each);
    return static_cast<int>(released.size());
}

bool ObjectPool::ReleaseObject(SceneObject& instance) {
    return ReleaseThose([&](auto& each) { return !each.spawned && each.instance == &instance; }) >
           0;
}

void ObjectPool::Release(const Action<std::vector<Object>&, int, double>& filter) {
    // Objects in use count too: 8 objects with a capacity of 5 make a surplus of 3, even if only 2
    // are free.
    const int surplus = std::max(Count() - capacity, 0);
    // The filter works on a copy, so what it strikes out simply stays in the pool. ReleaseObject
    // checks again that each remaining one is free.
    std::vector<Object> chosen = objects;
    std::erase_if(chosen, [](auto& each) { return each.spawned; });
    filter(chosen, surplus, LatestExpired());
    for (auto& each : chosen)
        if (each.instance) ReleaseObject(*each.instance);
}

double ObjectPool::LatestExpired() const {
    // With an expiry of 12 at second 100 this is 88: an object last used at 88 goes, one used at
    // 90 stays.
    return Clock::UnscaledTime() - expireTime;
}

void ObjectPool::Release() {
    const double latest = LatestExpired();
    ReleaseThose([&](auto& each) { return !each.spawned && each.lastUseTime <= latest; });
}

void ObjectPool::ReleaseAllUnused() {
    // All free ones go now, so the next timed look is a full interval away.
    autoReleaseTime = 0;
    ReleaseThose([](auto& each) { return !each.spawned; });
}

void ObjectPool::ReleaseAll() {
    ReleaseThose([](auto&) { return true; });
}

void ObjectPool::Update(float realElapseSeconds) {
    autoReleaseTime += realElapseSeconds;
    if (autoReleaseTime < autoReleaseInterval) return;
    // The excess is not carried over, so one long frame leads to a single look.
    autoReleaseTime = 0;
    Release();
}
