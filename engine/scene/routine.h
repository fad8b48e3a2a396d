#pragma once

#include "engine/base/value.h"

#include <coroutine>
#include <exception>
#include <functional>

namespace engine {

class WebRequest;

// What a routine waits for. Every wait but endOfFrame() ends in a later frame, the first one at or
// after its time.
struct Wait {
    enum class Until { Frame, FrameEnd, GameTime, RealTime, Condition };
    Until until = Until::Frame;
    double seconds = 0;
    std::function<bool()> condition;  // asked once a frame
};

// A member function that can wait, with co_await nextFrame(), seconds(2), request(r) or another
// routine. It runs on the main thread and stops with the component that starts it. A co_yield hands
// a value to the starter and waits for the next frame.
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

// What a routine awaits. It lies in the memory of the routine while that waits.
struct Awaiter {
    Wait wait;
    Routine inner;  // the awaited routine, which runs in place of the one that awaits it
    std::exception_ptr failure;

    bool await_ready() const noexcept { return false; }
    void await_suspend(Routine::Handle waiting);
    void await_resume() const;
};

struct Routine::promise_type {
    Awaiter* awaited = nullptr;  // null after a co_yield
    std::optional<Value> yielded;
    std::exception_ptr failure;

    Routine get_return_object() { return Routine(Handle::from_promise(*this)); }
    std::suspend_always initial_suspend() noexcept { return {}; }
    std::suspend_always final_suspend() noexcept { return {}; }
    void return_void() {}
    void unhandled_exception() { failure = std::current_exception(); }
    std::suspend_always yield_value(Value value)
    {
        yielded = std::move(value);
        awaited = nullptr;
        return {};
    }
    Awaiter await_transform(Wait wait) { return {std::move(wait), {}, {}}; }
    Awaiter await_transform(Routine inner) { return {{}, std::move(inner), {}}; }
};

Wait nextFrame();
Wait endOfFrame();  // when this frame has been drawn
Wait seconds(double gameSeconds);
Wait realSeconds(double seconds);
Wait until(std::function<bool()> condition);
// Waits until the request is done. If the routine is stopped, the request is aborted.
Wait request(Ref<WebRequest> webRequest);

// A started routine, as its starter sees it.
class RunningRoutine;
class RoutineHandle {
public:
    RoutineHandle() = default;
    explicit RoutineHandle(Ref<RunningRoutine> routine) : routine_(std::move(routine)) {}

    bool running() const;
    Value last() const;  // what it yielded last
    std::exception_ptr failure() const;

private:
    friend class Agenda;
    Ref<RunningRoutine> routine_;
};

}
