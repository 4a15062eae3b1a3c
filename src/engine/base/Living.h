// What ends together with an object: references to it, and the actions that it owns.
#pragma once

#include <utility>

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
