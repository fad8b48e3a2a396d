/*
 * Keeps routines and timed calls until their time, frame or condition comes, then continues them.
 * A routine goes in a circle: run() resumes it up to its next wait, queue() files it under that
 * wait, and runRoutines() or runEndOfFrame() takes it out and runs it again. The host's Activity
 * lists the same routines and calls, so that a component can stop its own; end() and drop()
 * therefore update both sides. Frame numbers keep a timed call or a routine in a timed or
 * per-frame queue from being continued in the frame in which it was filed.
 */
#include "engine/scene/agenda.h"

#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/scene/lifecycle.h"

namespace engine {

namespace {
struct Queues {
    // The keys are due times. Activity::calls points at the values in here, which works because a
    // multimap doesn't move its elements.
    std::multimap<double, TimedCall> calls;
    std::multimap<double, Ref<RunningRoutine>> byGameTime, byRealTime;
    // Routines that were stopped stay in these two lists until the next pass, which skips them by
    // `ended_`. Only the timed queues are cleared at once by end().
    std::vector<Ref<RunningRoutine>> eachFrame, frameEnd;
    std::vector<Ref<RunningRoutine>> due;
};
}

static Queues& queues()
{
    // Never deleted, because components may end after static objects.
    static Queues& queues = *new Queues;
    return queues;
}

// Runs none of the routine's code, since a routine starts suspended. `stack_` reads the handle
// from `routine_`, so it must stay declared after it in the class.
RunningRoutine::RunningRoutine(Component& host, Routine routine, Text name)
    : host_(&host), name_(std::move(name)), routine_(std::move(routine)), stack_{routine_.handle()}
{
    ++Lifecycle::live.routines;
}

RunningRoutine::~RunningRoutine()
{
    --Lifecycle::live.routines;
}

Text RunningRoutine::description() const
{
    return Lifecycle::describe(*host_, name_.empty() ? "a routine" : name_);
}

// Resumes the innermost routine until one has to wait. If A awaits B, the stack grows from [A] to
// [A, B] and B runs at once; when B ends, the stack is [A] again and A goes on in the same call,
// so awaiting a routine costs no frame of its own. A routine that stops itself ends the loop
// through `ended_`.
void RunningRoutine::advance()
{
    while (!ended_) {
        const Routine::Handle innermost = stack_.back();
        innermost.resume();
        Routine::promise_type& promise = innermost.promise();
        // What an inner routine yields also becomes the last value of the whole.
        if (promise.yielded)
            last_ = *std::exchange(promise.yielded, std::nullopt);
        if (innermost.done()) {
            stack_.pop_back();
            if (stack_.empty()) {
                failure_ = promise.failure;
                return;
            }
            // An inner failure goes to the routine that awaits it, which may handle it. Only the
            // failure of the outermost one ends up in `failure_`.
            stack_.back().promise().awaited->failure = promise.failure;
        } else if (promise.awaited && promise.awaited->inner.handle())
            stack_.push_back(promise.awaited->inner.handle());
        else
            return;
    }
}

bool RunningRoutine::ready()
{
    Awaiter* awaited = stack_.back().promise().awaited;
    // Without a condition there is nothing to ask: a plain wait for the next frame is over as soon
    // as takeReady() gets here.
    if (!awaited || !awaited->wait.condition)
        return true;
    try {
        return awaited->wait.condition();
    } catch (...) {  // the exception is thrown in the routine, where it waits
        awaited->failure = std::current_exception();
        return true;
    }
}

RoutineHandle Agenda::start(Component& host, Routine routine, Text name)
{
    if (!routine.handle())
        return {};
    const auto running = make<RunningRoutine>(host, std::move(routine), std::move(name));
    // A shown node runs the routine at once, up to its first wait, before start() returns. A host
    // that was never enabled keeps it for startKept(). A host that is destroyed, or hidden after
    // it was once enabled, refuses it with a warning and an empty handle.
    const bool shown = host.node_ && host.node_->inScene_ && host.node_->shown_;
    const bool ended = host.stage_ == Component::Stage::Destroyed;
    if (ended || (!shown && host.wasEnabled_)) {
        Log::warning(running->description() + " does not start: its node is " +
                     (ended ? "destroyed" : "hidden"));
        return {};
    }
    if (!host.activity_)
        host.activity_ = std::make_unique<Activity>();
    // Must come before run(): a routine that ends without waiting is taken out of this list again
    // by end(), which relies on `activity_`.
    host.activity_->routines.push_back(running);
    if (shown)
        run(*running);
    return RoutineHandle(running);
}

void Agenda::startKept(Component& host)
{
    if (!host.activity_)
        return;
    // Loops over a copy, because a routine that runs may end, stop others or start new ones and so
    // change the list. The flags are read at each turn for the same reason.
    for (const Ref<RunningRoutine>& routine : std::vector(host.activity_->routines))
        if (!routine->begun_ && !routine->ended_)
            run(*routine);
}

void Agenda::stop(const RoutineHandle& routine)
{
    // The handle must hold a routine; Component::stopRoutine() checks that it is running first.
    end(*routine.routine_);
}

void Agenda::stop(Component& host, const Text* name)
{
    if (!host.activity_)
        return;
    for (const Ref<RunningRoutine>& routine : std::vector(host.activity_->routines))
        if (!name || routine->name_ == *name)
            end(*routine);
}

// A routine may stop itself. Its code then still runs on to its next wait.
void Agenda::end(RunningRoutine& routine)
{
    if (routine.ended_)
        return;
    // The list and the queue may hold the last references, and both are cleared below.
    const Ref<RunningRoutine> keep = &routine;
    routine.ended_ = true;
    std::erase(routine.host_->activity_->routines, keep);
    // `place_` is valid only while `queue_` is set, so the two are given up together.
    if (routine.queue_)
        std::exchange(routine.queue_, nullptr)->erase(routine.place_);
    // Code that is running can't be destroyed under itself. While `busy_` is set, run() or
    // takeReady() releases it afterwards.
    if (!routine.busy_)
        routine.routine_ = {};
}

void Agenda::run(RunningRoutine& routine)
{
    const Ref<RunningRoutine> keep = &routine;
    // The routine has only a plain pointer to its host, and its code may drop the last reference
    // to it.
    const Ref<Component> host = routine.host_;
    routine.begun_ = true;
    routine.since_ = Clock::frame();
    routine.busy_ = true;
    routine.advance();
    routine.busy_ = false;

    if (routine.failure_)
        guard([&] { return routine.description(); },
              [&] { std::rethrow_exception(routine.failure_); });
    // The routine stopped itself while it ran. end() has already taken it off the lists, so only
    // its code is left to release.
    if (routine.ended_)
        routine.routine_ = {};
    else if (routine.stack_.empty())
        end(routine);
    else
        queue(routine);
}

void Agenda::queue(RunningRoutine& routine)
{
    // The innermost routine decides what the whole stack waits for. After a yield nothing is
    // awaited, and the default Wait means the next frame.
    const Awaiter* awaited = routine.stack_.back().promise().awaited;
    const Wait wait = awaited ? Wait{awaited->wait.until, awaited->wait.seconds} : Wait();
    // Waiting 2 seconds from game time 10 files the routine under 12. A negative time counts as 0.
    // The iterator lets end() remove the routine without a search.
    const auto queueAt = [&](RunningRoutine::Timed& queue, double now) {
        routine.queue_ = &queue;
        routine.place_ = queue.emplace(now + std::max(wait.seconds, 0.0), &routine);
    };
    switch (wait.until) {
    case Wait::Until::GameTime: return queueAt(queues().byGameTime, Clock::gameTime());
    case Wait::Until::RealTime: return queueAt(queues().byRealTime, Clock::frameStartTime());
    case Wait::Until::FrameEnd: return queues().frameEnd.push_back(&routine);
    case Wait::Until::Frame:
    case Wait::Until::Condition: return queues().eachFrame.push_back(&routine);
    }
}

void Agenda::runRoutines()
{
    // All due routines are collected before the first one runs, so one that waits again isn't met
    // twice in a pass. In the loop below, `ended_` is tested before `host_` is used, because a
    // component that is gone has stopped its routines.
    takeTimed(queues().byGameTime, Clock::gameTime());
    takeTimed(queues().byRealTime, Clock::frameStartTime());
    takeReady();
    // A component that is being destroyed ends with this frame. What its routines work with may
    // already be gone, so they aren't continued.
    for (const Ref<RunningRoutine>& routine : std::exchange(queues().due, {}))
        if (!routine->ended_ && !routine->host_->node()->dying())
            run(*routine);
}

void Agenda::runEndOfFrame()
{
    // The list is emptied first, so a routine that waits for the end of the frame again is left
    // for the next call.
    for (const Ref<RunningRoutine>& routine : std::exchange(queues().frameEnd, {}))
        if (!routine->ended_)
            run(*routine);
}

void Agenda::takeTimed(RunningRoutine::Timed& queue, double now)
{
    for (auto next = queue.begin(); next != queue.end() && next->first <= now + Clock::tolerance;) {
        RunningRoutine& routine = *next->second;
        // A wait of 0 seconds is due at once, but goes on in the next frame at the earliest. Later
        // entries may be older, so the search continues.
        if (routine.since_ == Clock::frame()) {
            ++next;
            continue;
        }
        // The reference in `due` must exist before the erase drops the queue's own. With `queue_`
        // null, a stop in between doesn't touch the erased place.
        queues().due.push_back(&routine);
        routine.queue_ = nullptr;
        next = queue.erase(next);
    }
}

void Agenda::takeReady()
{
    // Conditions are foreign code and may start routines, which then land in the emptied list and
    // not in the one being walked.
    std::vector<Ref<RunningRoutine>> asked = std::exchange(queues().eachFrame, {});
    size_t waiting = 0;
    for (Ref<RunningRoutine>& routine : asked) {
        if (routine->ended_)
            continue;
        bool ready = false;
        if (routine->since_ != Clock::frame()) {
            routine->busy_ = true;  // keeps the routine's code if its own condition stops it
            ready = routine->ready();
            routine->busy_ = false;
        }
        // Those still waiting move to the front in their order. From [A ended, B waiting, C ready,
        // D waiting], B goes to place 0, C to `due` and D to place 1, and the resize keeps two.
        if (routine->ended_)
            routine->routine_ = {};
        else if (ready)
            queues().due.push_back(std::move(routine));
        else if (Ref<RunningRoutine>& place = asked[waiting++]; &place != &routine)
            place = std::move(routine);
    }
    asked.resize(waiting);
    // Adds the routines that were queued while the conditions were asked.
    std::ranges::move(queues().eachFrame, std::back_inserter(asked));
    queues().eachFrame = std::move(asked);
}

void Agenda::call(Component& host, Text method, double seconds, std::optional<double> period)
{
    if (host.stage_ == Component::Stage::Destroyed)
        return;
    // The iterator is known only after the insertion, so `place` starts empty and is set next.
    // With the current frame as `since`, even a delay of 0 waits for a later frame.
    const auto place =
        queues().calls.emplace(Clock::gameTime() + std::max(seconds, 0.0),
                               TimedCall{&host, std::move(method), period, Clock::frame(), {}});
    place->second.place = place;
    if (!host.activity_)
        host.activity_ = std::make_unique<Activity>();
    host.activity_->calls.push_back(&place->second);
}

void Agenda::cancel(Component& host, const Text* method)
{
    if (!host.activity_)
        return;
    for (TimedCall* call : std::vector(host.activity_->calls))
        if (!method || call->method == *method)
            drop(*call);
}

void Agenda::drop(TimedCall& call)
{
    std::erase(call.host->activity_->calls, &call);
    // Destroys `call`, so this must stay the last step.
    queues().calls.erase(call.place);
}

// A repeated call catches up on a long frame: due at 1.0 with a period of 0.5, it runs for 1.0,
// 1.5 and 2.0 if the time is 2.2, and stays filed under 2.5.
void Agenda::runCalls()
{
    auto& calls = queues().calls;
    const double now = Clock::gameTime() + Clock::tolerance;
    for (auto next = calls.begin(); next != calls.end() && next->first <= now;) {
        if (next->second.since == Clock::frame()) {
            ++next;
            continue;
        }
        run(next->second);
        next = calls.begin();  // the call may have added or cancelled others
    }
}

void Agenda::run(TimedCall& call)
{
    // Copies, because drop() destroys the call, and the method itself may cancel it.
    const Ref<Component> host = call.host;
    const Text method = call.method;
    if (call.period) {
        if (*call.period <= 0)
            call.since = Clock::frame();  // a call with a period of 0 comes once a frame
        // Moves the same element to its new time, so pointers to the call stay valid. The new time
        // counts from the old one, not from now, so delays don't add up. This happens before the
        // method runs, which can therefore cancel its own repetition.
        auto node = queues().calls.extract(call.place);
        node.key() += std::max(*call.period, 0.0);
        call.place = queues().calls.insert(std::move(node));
    } else
        drop(call);
    Lifecycle::call(*host, method, [&] { callByName(*host, method, {}); });
}

}
