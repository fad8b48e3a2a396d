/*
 * Collects work in static queues, which one instance empties in each frame. Only the posted tasks
 * are shared between threads, so only they have a lock. Tasks are first gathered in one list and
 * then run, so a task that queues another one doesn't disturb the pass.
 */
#include "device/scheduler.h"

#include "engine/base/clock.h"

namespace Orvel {

Ref<Scheduler> Scheduler::Instance()
{
    return instance ? instance : Node::create("Scheduler")->add<Scheduler>();
}

void Scheduler::PostTask(Callback<> task)
{
    const std::lock_guard hold(postLock);
    postTasks.push_back(std::move(task));
}

void Scheduler::Delay(Callback<> task)
{
    nextFrameTasks.push_back(std::move(task));
}

void Scheduler::Delay(Callback<> task, float time)
{
    delayTasks.push_back({Clock::realTime() + time, std::move(task)});
}

Ref<Scheduler::FrameListener> Scheduler::AddFrameListener(Callback<> action)
{
    const auto listener = make<FrameListener>();
    listener->action = std::move(action);
    frameTasks.add(listener);
    return listener;
}

void Scheduler::RemoveFrameListener(const Ref<FrameListener>& handle)
{
    // Only empties the action. The entry stays in the list until callFrameListeners has finished
    // its loop, so a removal from within a listener doesn't shift the indexes.
    if (handle)
        handle->action = nullptr;
}

RoutineHandle Scheduler::RunTasklet(Routine tasklet)
{
    return Instance()->startRoutine(std::move(tasklet));
}

void Scheduler::StopShcTasklet(const RoutineHandle& tasklet)
{
    Instance()->stopRoutine(tasklet);
}

// A scene that is loaded again brings a second Scheduler, which destroys itself and leaves the work
// to the first.
void Scheduler::onCreate()
{
    dropAll();
    if (instance) {
        setEnabled(false);
        return destroy(node());
    }
    instance = this;
    keepOnReload(node());
}

void Scheduler::onFrame()
{
    callFrameListeners();
    for (const Callback<>& task : takeDueTasks())
        guard("a scheduled task", task);
}

void Scheduler::onDestroy()
{
    // A second Scheduler that destroys itself must not drop the work of the first.
    if (!instance || instance == this)
        dropAll();
}

// Goes by index, so that a listener that is added meanwhile is called in this frame too.
void Scheduler::callFrameListeners()
{
    for (int i = 0; i < frameTasks.size(); ++i) {
        const Ref<FrameListener> listener = frameTasks[i];
        if (!guard("a frame listener", listener->action))
            RemoveFrameListener(listener);
    }
    frameTasks.removeIf([](const Ref<FrameListener>& listener) { return !listener->action; });
}

std::vector<Callback<>> Scheduler::takeDueTasks()
{
    std::vector<Callback<>> executing;
    {
        const std::lock_guard hold(postLock);
        // The swap ends the lock before any task runs. A task can therefore call PostTask itself,
        // and the new task waits for the next frame.
        executing.swap(postTasks);
    }
    std::ranges::move(nextFrameTasks, std::back_inserter(executing));
    nextFrameTasks.clear();

    // The time is read once for both passes below. With a second reading, a task could fall due
    // between them and be erased without having run.
    const auto isDue = [now = Clock::realTime()](const DelayTime& delayed) {
        return delayed.Time <= now;
    };
    for (const DelayTime& delayed : delayTasks)
        if (isDue(delayed))
            executing.push_back(delayed.Task);
    std::erase_if(delayTasks, isDue);
    return executing;
}

void Scheduler::dropAll()
{
    frameTasks.clear();
    // Called for its side effect: it empties the posted and next-frame queues, and the result is
    // thrown away.
    takeDueTasks();
    delayTasks.clear();
}

}
