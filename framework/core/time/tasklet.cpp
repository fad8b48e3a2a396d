/*
 * Runs a routine on a host component and keeps the handle, through which it is stopped and its
 * result or failure read.
 */
#include "core/time/tasklet.h"

TaskletCancelledException::TaskletCancelledException() : Fault("the tasklet was cancelled") {}

TaskletCancelledException::TaskletCancelledException(const Text& message) : Fault(message) {}

AnyTasklet::AnyTasklet(const Ref<Component>& host, Routine routine)
    : host_(host), tasklet(host->startRoutine(std::move(routine)))
{
}

void AnyTasklet::Cancel()
{
    // A routine that has already ended keeps its result, since a late Cancel doesn't mark it as
    // cancelled.
    if (!running())
        return;
    isCancelled = true;
    host_->stopRoutine(tasklet);
}

bool AnyTasklet::running() const
{
    return tasklet.running();
}

Value AnyTasklet::result() const
{
    if (isCancelled)
        throw TaskletCancelledException();
    if (const std::exception_ptr failure = tasklet.failure())
        std::rethrow_exception(failure);
    return tasklet.last();
}
