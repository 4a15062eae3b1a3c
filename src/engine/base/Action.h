// The callback type of every asynchronous call. It knows its owner, and does not run once the owner
// is gone.
//
//   button.onClick.Add(On(this, [=, this] { Buy(id); }));      skipped once `this` is gone
//   pool.Spawn(name, On(this, &Board::Place, giveBack));       giveBack runs instead then
//   tasks.Add(2, Always([id] { Forget(id); }));                always runs: values and Refs only
//
// A capturing lambda without On or Always does not compile, since it could outlive what it
// captured.
#pragma once

#include <cstring>
#include <memory>
#include <type_traits>
#include <typeinfo>
#include <utility>
#include <vector>

#include "engine/base/Guard.h"
#include "engine/base/Ref.h"

struct NoCall {
    void operator()() const {}
};

// The result of On() and Always(); converts to any Action with matching arguments.
template <class F, class Otherwise = NoCall>
struct OwnedCall {
    LifeToken owner;
    F function;
    Otherwise otherwise;
};
template <class F>
struct FreeCall {
    F function;
};
template <class Owner, class Method>
struct MethodCall {
    LifeToken life;
    Owner* owner;
    Method method;
};

template <class F>
requires(!std::is_member_function_pointer_v<F>) OwnedCall<F> On(const Living* owner, F function) {
    return {owner->Life(), std::move(function), {}};
}
template <class F>
requires(!std::is_member_function_pointer_v<F>) OwnedCall<F> On(const Living& owner, F function) {
    return {owner.Life(), std::move(function), {}};
}
template <class F, class Otherwise>
OwnedCall<F, Otherwise> On(const Living* owner, F function, Otherwise otherwise) {
    return {owner->Life(), std::move(function), std::move(otherwise)};
}
// Equal to every other On() of the same owner and method, so that it can be removed again.
template <class Owner, class Method>
requires std::is_member_function_pointer_v<Method> MethodCall<Owner, Method> On(Owner* owner,
                                                                                Method method) {
    return {owner->Life(), owner, method};
}
template <class F>
FreeCall<F> Always(F function) {
    return {std::move(function)};
}

template <class... Args>
class Action {
public:
    Action() = default;
    Action(std::nullptr_t) {}
    template <class F>
    requires(std::is_empty_v<F> && !std::is_same_v<F, Action>) Action(F function)
        : call(Share(new Plain<F>(std::move(function)))) {}
    template <class F, class Otherwise>
    Action(OwnedCall<F, Otherwise> from) : call(Share(new Owned<F, Otherwise>(std::move(from)))) {}
    template <class F>
    Action(FreeCall<F> from) : call(Share(new Plain<F>(std::move(from.function)))) {}
    template <class Owner, class Method>
    Action(MethodCall<Owner, Method> from) : call(Share(new Bound<Owner, Method>(from))) {}

    explicit operator bool() const { return call != nullptr; }
    // Running an empty action does nothing. An action may destroy the object that holds it.
    void operator()(Args... args) const {
        if (auto running = call) running->Run(args...);
    }
    // False when it is empty or its owner is gone.
    bool Alive() const { return call && call->Alive(); }
    bool operator==(const Action& other) const {
        return call == other.call || (call && other.call && call->Same(*other.call));
    }

private:
    struct Call {
        virtual ~Call() = default;
        virtual void Run(Args... args) = 0;
        virtual bool Alive() const { return true; }
        virtual bool Same(const Call&) const { return false; }
    };
    // Not make_shared, which is slow to compile and would be instantiated for every lambda.
    static std::shared_ptr<Call> Share(Call* made) { return std::shared_ptr<Call>(made); }
    // A callee may leave out the arguments that it does not need.
    template <class F>
    static void Invoke(F& function, Args... args) {
        if constexpr (std::is_invocable_v<F&, Args...>) {
            function(static_cast<Args&&>(args)...);
        } else {
            function();
        }
    }
    template <class F>
    struct Plain : Call {
        explicit Plain(F from) : function(std::move(from)) {}
        void Run(Args... args) override { Invoke(function, static_cast<Args&&>(args)...); }
        bool Same(const Call& other) const override {
            return std::is_empty_v<F> && typeid(other) == typeid(*this);
        }
        F function;
    };
    template <class F, class Otherwise>
    struct Owned : Call {
        explicit Owned(OwnedCall<F, Otherwise> from) : from(std::move(from)) {}
        void Run(Args... args) override {
            if (from.owner.Alive()) {
                Invoke(from.function, static_cast<Args&&>(args)...);
            } else {
                Invoke(from.otherwise, static_cast<Args&&>(args)...);
            }
        }
        bool Alive() const override { return from.owner.Alive(); }
        OwnedCall<F, Otherwise> from;
    };
    template <class Owner, class Method>
    struct Bound : Call {
        explicit Bound(MethodCall<Owner, Method> from) : from(from) {}
        void Run(Args... args) override {
            if (!from.life.Alive()) return;
            if constexpr (std::is_invocable_v<Method, Owner*, Args...>) {
                (from.owner->*from.method)(static_cast<Args&&>(args)...);
            } else {
                (from.owner->*from.method)();
            }
        }
        bool Alive() const override { return from.life.Alive(); }
        bool Same(const Call& other) const override {
            auto* same = dynamic_cast<const Bound*>(&other);
            return same && same->from.life == from.life && same->from.method == from.method;
        }
        MethodCall<Owner, Method> from;
    };

    std::shared_ptr<Call> call;
};

// A list of actions that run once, in order; an exception in one is logged and the rest still run.
// It can be moved. Destroying it unrun releases whatever the actions hold (a mask, an open step).
class ActionList {
public:
    ActionList() = default;
    ActionList(ActionList&&) = default;
    ActionList& operator=(ActionList&&) = default;

    void Append(Action<> action) {
        if (action) actions.push_back(std::move(action));
    }
    void Append(ActionList other) {
        for (auto& action : other.actions) actions.push_back(std::move(action));
    }
    // Removes the latest equal action.
    bool Remove(const Action<>& action);
    ActionList Take() { return std::exchange(*this, {}); }
    // Empties the list first, so that an action may fill it anew.
    void Run(std::string_view where = "action list");
    void Clear() { actions.clear(); }
    bool Empty() const { return actions.empty(); }

private:
    std::vector<Action<>> actions;
};
