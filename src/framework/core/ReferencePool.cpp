/*
 * Keeps a queue of free instances and a set of counters for each class, behind a single lock.
 * Acquire takes from the front and Release adds at the back; the released flag tells whether an
 * instance is free or in use. Constructors, Clear and destructors of pooled objects run outside
 * the lock, because they may use the pool themselves and one thread cannot lock the mutex twice.
 */
#include "framework/core/ReferencePool.h"

#include <deque>
#include <mutex>
#include <typeindex>

#include "engine/base/Guard.h"
#include "framework/core/FrameworkError.h"
#include "framework/core/Log.h"

namespace {
struct Collection {
    std::deque<std::unique_ptr<IReference>> free;
    ReferencePoolInfo info;
};

struct Pools {
    std::mutex lock;
    std::unordered_map<std::type_index, Collection> collections;

    // The caller must hold the lock. A class that is asked for the first time gets its collection
    // here.
    Collection& Of(const std::type_info& type) {
        Collection& found = collections[type];
        found.info.type = &type;
        return found;
    }
};

// Never destroyed: objects that outlive main() still find their pool.
Pools& AllPools() {
    static auto* const pools = new Pools;
    return *pools;
}
}  // namespace

void BackToPool::operator()(IReference* reference) const {
    // A deleter runs inside destructors, where an escaping exception would end the program.
    Safely("return to the reference pool", [&] { ReferencePool::Release(reference); });
}

IReference* ReferencePool::Acquire(const std::type_info& type, Maker make) {
    Pools& pools = AllPools();
    {
        std::lock_guard lock(pools.lock);
        Collection& collection = pools.Of(type);
        ++collection.info.usingReferenceCount;
        ++collection.info.acquireReferenceCount;
        if (!collection.free.empty()) {
            IReference* oldest = collection.free.front().release();
            collection.free.pop_front();
            oldest->released = false;
            return oldest;
        }
        ++collection.info.addReferenceCount;
    }
    return make().release();
}

void ReferencePool::Release(IReference* reference) {
    if (!reference) return Log::Warning("Reference is invalid.");
    Pools& pools = AllPools();
    {
        std::lock_guard lock(pools.lock);
        // Test and mark share one lock, so of two threads returning the same instance only the
        // first gets through.
        if (reference->released) throw FrameworkError("The reference has been released.");
        reference->released = true;
    }
    // Owned from here on: if Retire or Clear throws, the instance is destroyed and not pooled.
    std::unique_ptr<IReference> owned(reference);
    owned->Retire();
    owned->Clear();
    std::lock_guard lock(pools.lock);
    Collection& collection = pools.Of(typeid(*reference));
    collection.free.push_back(std::move(owned));
    ++collection.info.releaseReferenceCount;
    --collection.info.usingReferenceCount;
}

void ReferencePool::Add(const std::type_info& type, Maker make, int count) {
    std::deque<std::unique_ptr<IReference>> made;
    for (int i = 0; i < count; ++i) {
        made.push_back(make());
        // Marked as free from the start, so that Release refuses it until Acquire has handed it
        // out.
        made.back()->released = true;
    }
    Pools& pools = AllPools();
    std::lock_guard lock(pools.lock);
    Collection& collection = pools.Of(type);
    collection.info.addReferenceCount += static_cast<int>(made.size());
    for (auto& each : made) collection.free.push_back(std::move(each));
}

void ReferencePool::Remove(const std::type_info& type, int count) {
    std::deque<std::unique_ptr<IReference>> dropped;  // destroyed after the lock is given back
    Pools& pools = AllPools();
    std::lock_guard lock(pools.lock);
    Collection& collection = pools.Of(type);
    // Asked for 5 with 3 free, this drops 3, and only those 3 are counted.
    for (; count > 0 && !collection.free.empty(); --count) {
        dropped.push_back(std::move(collection.free.front()));
        collection.free.pop_front();
    }
    collection.info.removeReferenceCount += static_cast<int>(dropped.size());
}

void ReferencePool::RemoveAll(const std::type_info& type) {
    Remove(type, std::numeric_limits<int>::max());
}

void ReferencePool::ClearAll() {
    // Declared before the lock, so the old instances are destroyed after it is given back. Those
    // in use are untouched and go to a new collection when they return.
    std::unordered_map<std::type_index, Collection> dropped;
    Pools& pools = AllPools();
    std::lock_guard lock(pools.lock);
    dropped.swap(pools.collections);
}

int ReferencePool::Count() {
    Pools& pools = AllPools();
    std::lock_guard lock(pools.lock);
    return static_cast<int>(pools.collections.size());
}

std::vector<ReferencePoolInfo> ReferencePool::GetAllReferencePoolInfos() {
    Pools& pools = AllPools();
    std::lock_guard lock(pools.lock);
    std::vector<ReferencePoolInfo> infos;
    for (auto& [type, collection] : pools.collections) {
        infos.push_back(collection.info);
        // Set on the copy only; the stored info does not carry this number.
        infos.back().unusedReferenceCount = static_cast<int>(collection.free.size());
    }
    return infos;
}
