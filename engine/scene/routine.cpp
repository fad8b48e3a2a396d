/*
 * Builds the waits that a routine can await and ties a suspended routine to its awaiter through
 * the promise. A handle without a routine reports that it isn't running, with an empty value and
 * no failure.
 */
#include "engine/scene/routine.h"

#include "engine/platform/web.h"
#include "engine/scene/agenda.h"

namespace engine {

Routine::~Routine()
{
    if (handle_)
        handle_.destroy();
}

// Returning void keeps the routine suspended. The pointer stays valid until it resumes, because
// the awaiter lies in the coroutine's own frame.
void Awaiter::await_suspend(Routine::Handle waiting)
{
    waiting.promise().awaited = this;
}

void Awaiter::await_resume() const
{
    if (failure)
        std::rethrow_exception(failure);
}

Wait nextFrame()
{
    return {};
}

Wait endOfFrame()
{
    return {Wait::Until::FrameEnd};
}

Wait seconds(double gameSeconds)
{
    return {Wait::Until::GameTime, gameSeconds};
}

Wait realSeconds(double seconds)
{
    return {Wait::Until::RealTime, seconds};
}

Wait until(std::function<bool()> condition)
{
    return {Wait::Until::Condition, 0, std::move(condition)};
}

Wait request(Ref<WebRequest> webRequest)
{
    return until([webRequest] { return webRequest->done(); });
}

bool RoutineHandle::running() const
{
    return routine_ && !routine_->ended_;
}

Value RoutineHandle::last() const
{
    return routine_ ? routine_->last_ : Value();
}

std::exception_ptr RoutineHandle::failure() const
{
    return routine_ ? routine_->failure_ : nullptr;
}

}
