/*
 * Wraps a running routine so that its starter can cancel it and read a typed result. StartTasklet
 * builds the object, whose constructor starts the routine at once, and Value converts what the
 * base class hands over or lets its exception through.
 */
#pragma once

#include "engine/names.h"

class TaskletCancelledException : public Fault {
public:
    TaskletCancelledException();
    explicit TaskletCancelledException(const Text& message);
};

// A running routine whose last co_yield is its result.
class AnyTasklet : public Object {
public:
    AnyTasklet(const Ref<Component>& host, Routine routine);

    void Cancel();
    bool running() const;

protected:
    // Throws what ended the routine, if something went wrong.
    engine::Value result() const;

private:
    Ref<Component> host_;
    RoutineHandle tasklet;
    bool isCancelled = false;
};

template<class T>
class Tasklet final : public AnyTasklet {
public:
    using AnyTasklet::AnyTasklet;

    T Value() const
    {
        const engine::Value last = result();
        // A last value that tests false gives a default T, such as 0 for int32_t.
        return last ? last.to<T>() : T();
    }
};

class SceneBehaviourExt {
public:
    template<class T>
    static Ref<Tasklet<T>> StartTasklet(const Ref<Component>& component, Routine routine)
    {
        return make<Tasklet<T>>(component, std::move(routine));
    }
};
