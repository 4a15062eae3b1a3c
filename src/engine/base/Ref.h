// Weak references. Game code keeps references to objects that others destroy or give back to a
// pool; a Ref then reads as "none", and using it all the same raises an ordinary error.
#pragma once

#include <stdexcept>
#include <string>
#include <type_traits>

class MissingObject : public std::runtime_error {
public:
    explicit MissingObject(const std::string& what) : std::runtime_error(what) {}
};

// One life of an object, shared by all who refer to it. Main thread only.
struct LifeMark {
    int uses = 0;
    bool alive = true;
};

// Holds a life mark and tells whether that life still lasts. An empty token counts as ended.
class LifeToken {
public:
    LifeToken() = default;
    explicit LifeToken(LifeMark* mark) : mark(mark) { Hold(); }
    LifeToken(const LifeToken& other) : mark(other.mark) { Hold(); }
    LifeToken(LifeToken&& other) noexcept : mark(other.mark) { other.mark = nullptr; }
    LifeToken& operator=(LifeToken other) noexcept {
        std::swap(mark, other.mark);
        return *this;
    }
    ~LifeToken() {
        if (mark && --mark->uses == 0) delete mark;
    }
    bool Alive() const { return mark && mark->alive; }
    bool operator==(const LifeToken& other) const { return mark == other.mark; }

private:
    void Hold() const {
        if (mark) ++mark->uses;
    }
    LifeMark* mark = nullptr;
};

// Base of everything that can be referred to weakly or own an action.
class Living {
public:
    Living() = default;
    Living(const Living&) {}  // a copy has a life of its own
    Living& operator=(const Living&) { return *this; }
    virtual ~Living() { Retire(); }

    // Ends this life: every Ref and every action bound to it becomes empty, though the memory may
    // be used again (pooled objects call this when they are released).
    void Retire() const {
        if (!mark) return;
        mark->alive = false;
        if (--mark->uses == 0) delete mark;
        mark = nullptr;
    }
    LifeToken Life() const {
        if (!mark) {
            mark = new LifeMark;
            mark->uses = 1;
        }
        return LifeToken(mark);
    }

private:
    mutable LifeMark* mark = nullptr;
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
