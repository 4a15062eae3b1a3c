// Work spread over frames: a coroutine hosted by a component, which dies with it.
//
//   Routine Intro::Walk(Ref<Prop> prop) {
//       co_await Seconds(0.5f);
//       co_await Until([=] { return !prop || prop->AtRest(); });
//       Finish();
//   }
//   Start(Walk(prop));
//
// A routine may destroy its own host: it runs on to its next wait.
#pragma once

#include "engine/base/Coroutine.h"

#include <functional>

struct Wait {
    enum class For { Frame, EndOfFrame, Seconds, RealSeconds, Condition } what = For::Frame;
    double seconds = 0;
    std::function<bool()> condition;
};
inline Wait NextFrame() {
    return {};
}
inline Wait EndOfFrame() {
    return {Wait::For::EndOfFrame};
}
inline Wait Seconds(double scaled) {
    return {Wait::For::Seconds, scaled};
}
inline Wait RealSeconds(double real) {
    return {Wait::For::RealSeconds, real};
}
// Asked once a frame, from the next frame on.
inline Wait Until(std::function<bool()> condition) {
    return {Wait::For::Condition, 0, std::move(condition)};
}

class Routine {
public:
    struct promise_type {
        Wait wait;
        std::exception_ptr error;
        Routine get_return_object() {
            return Routine(std::coroutine_handle<promise_type>::from_promise(*this));
        }
        std::suspend_always initial_suspend() { return {}; }
        std::suspend_always final_suspend() noexcept { return {}; }
        std::suspend_always await_transform(Wait next) {
            wait = std::move(next);
            return {};
        }
        void return_void() {}
        void unhandled_exception() { error = std::current_exception(); }
    };
    using Handle = std::coroutine_handle<promise_type>;

    Routine(Routine&& other) noexcept : handle(std::exchange(other.handle, {})) {}
    Routine& operator=(Routine&& other) noexcept {
        std::swap(handle, other.handle);
        return *this;
    }
    ~Routine() {
        if (handle) handle.destroy();
    }
    Handle GetHandle() const { return handle; }

private:
    explicit Routine(Handle handle) : handle(handle) {}
    Handle handle;
};
