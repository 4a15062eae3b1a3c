// Free instances of small short-lived classes, kept for reuse. Any thread may take and return.
//
//   Pooled<PropSavedData> saved = ReferencePool::Acquire<PropSavedData>();
//   ... it goes back by itself when `saved` goes out of scope
#pragma once

#include <memory>
#include <typeinfo>
#include <vector>

#include "engine/base/Ref.h"

// Base of what can be pooled. A pooled class has a constructor without arguments.
class IReference : public Living {
public:
    // Resets the object before it waits for its next use.
    virtual void Clear() = 0;

private:
    friend class ReferencePool;
    bool released = false;
};

// How one class uses its pool.
struct ReferencePoolInfo {
    const std::type_info* type = nullptr;
    int unusedReferenceCount = 0;
    int usingReferenceCount = 0;
    int acquireReferenceCount = 0;
    int releaseReferenceCount = 0;
    int addReferenceCount = 0;
    int removeReferenceCount = 0;
};

struct BackToPool {
    void operator()(IReference* reference) const;
};
template <class T>
using Pooled = std::unique_ptr<T, BackToPool>;

class ReferencePool {
public:
    // The instance that has been free longest, or a new one.
    template <class T>
    static Pooled<T> Acquire() {
        return Pooled<T>(static_cast<T*>(Acquire(typeid(T), &Make<T>)));
    }
    // Ends every Ref to the instance, clears it and keeps it for reuse. Fails with an ordinary
    // error when the instance is free already. (A Pooled does this by itself.)
    static void Release(IReference* reference);

    template <class T>
    static void Add(int count) {
        Add(typeid(T), &Make<T>, count);
    }
    // Drops free instances, the oldest first.
    static void Remove(const std::type_info& type, int count);
    static void RemoveAll(const std::type_info& type);
    // Drops every free instance and starts all counters anew.
    static void ClearAll();

    // Number of classes that have a pool.
    static int Count();
    static std::vector<ReferencePoolInfo> GetAllReferencePoolInfos();

private:
    using Maker = std::unique_ptr<IReference> (*)();
    template <class T>
    static std::unique_ptr<IReference> Make() {
        return std::make_unique<T>();
    }
    static IReference* Acquire(const std::type_info& type, Maker make);
    static void Add(const std::type_info& type, Maker make, int count);
};
