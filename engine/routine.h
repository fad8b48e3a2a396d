#pragma once

#include "engine/value.h"

#include <coroutine>
#include <exception>
#include <functional>

namespace engine {

class WebRequest;

// What a routine waits for: ready() is asked once a frame, from the next one on.
struct Wait {
    enum class Until { Frame, FrameEnd, GameTime, RealTime, Condition, Routine };
    Until until = Until::Frame;
    double time = 0;
    std::function<bool()> ready;
};

// A member function that waits: co_await nextFrame(), seconds(2), request(r), another routine.
// It runs on the component that starts it, on the main thread, and stops with it.
class Routine {
public:
    struct promise_type;
    using Handle = std::coroutine_handle<promise_type>;

    Routine() = default;
    Routine(Routine&& other) noexcept : handle_(std::exchange(other.handle_, nullptr)) {}
    Routine& operator=(Routine&& other) noexcept
    {
        std::swap(handle_, other.handle_);
        return *this;
    }
    ~Routine();

    Handle handle() const { return handle_; }

private:
    explicit Routine(Handle handle) : handle_(handle) {}
    Handle handle_;
};

struct Awaiter {
    Wait wait;
    Routine inner;  // runs in the place of the one that awaits it

    bool await_ready() const noexcept { return false; }
    void await_suspend(Routine::Handle waiting);
    void await_resume() const;
};

struct Routine::promise_type {
    Wait wait;
    Routine inner;
    Value last;  // what it yielded last
    std::exception_ptr failure;

    Routine get_return_object() { return Routine(Handle::from_promise(*this)); }
    std::suspend_always initial_suspend() noexcept { return {}; }
    std::suspend_always final_suspend() noexcept { return {}; }
    void return_void() {}
    void unhandled_exception() { failure = std::current_exception(); }
    std::suspend_always yield_value(Value value)
    {
        last = std::move(value);
        wait = {};
        return {};
    }
    Awaiter await_transform(Wait wait) { return {std::move(wait), {}}; }
    Awaiter await_transform(Routine inner) { return {{Wait::Until::Routine}, std::move(inner)}; }
};

Wait nextFrame();
Wait endOfFrame();
Wait seconds(double gameSeconds);
Wait realSeconds(double seconds);
Wait until(std::function<bool()> condition);
Wait request(Ref<WebRequest> webRequest);  // until it is done; stopping the routine aborts it

// A started routine, as its starter sees it.
struct RunningRoutine;
class RoutineHandle {
public:
    RoutineHandle() = default;
    explicit RoutineHandle(Ref<RunningRoutine> routine) : routine_(std::move(routine)) {}

    bool running() const;
    Value last() const;
    std::exception_ptr failure() const;
    Ref<RunningRoutine> routine() const { return routine_; }

private:
    Ref<RunningRoutine> routine_;
};

}
