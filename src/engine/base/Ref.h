// Weak references. Game code keeps references to objects that others destroy or give back to a
// pool; a Ref then reads as "none", and using it all the same raises an ordinary error.
#pragma once

#include <stdexcept>
#include <string>
#include <type_traits>

#include "engine/base/Living.h"

class MissingObject : public std::runtime_error {
public:
    explicit MissingObject(const std::string& what) : std::runtime_error(what) {}
};

// Raises MissingObject for an empty or dead reference to a T.
[[noreturn]] void ThrowMissing(const std::type_info& type);

template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    template <class U>
    requires std::is_convertible_v<U*, T*> Ref(U* target) : object(target) {
        if (target) life = target->Life();
    }
    template <class U>
    requires(std::is_convertible_v<U*, T*> && !std::is_same_v<U, T>) Ref(const Ref<U>& other)
        : object(other.Get()) {
        if (object) life = other.Life();
    }

    T* Get() const { return life.Alive() ? object : nullptr; }
    explicit operator bool() const { return life.Alive(); }
    T* operator->() const { return &**this; }
    T& operator*() const {
        if (!life.Alive()) ThrowMissing(typeid(T));
        return *object;
    }
    const LifeToken& Life() const { return life; }

    // Two references are equal when both are empty or both mean the same living object.
    template <class U>
    bool operator==(const Ref<U>& other) const {
        return Get() == other.Get();
    }
    bool operator==(const T* other) const { return Get() == other; }
    bool operator==(std::nullptr_t) const { return !life.Alive(); }

private:
    T* object = nullptr;
    LifeToken life;
};
