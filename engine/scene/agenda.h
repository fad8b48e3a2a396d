#pragma once

#include "engine/scene/component.h"

#include <map>

namespace engine {

// A routine from its start to its end, with the inner ones that it awaits.
class RunningRoutine final : public Object {
public:
    RunningRoutine(Component& host, Routine routine, Text name);
    ~RunningRoutine() override;

private:
    friend class Agenda;
    friend class RoutineHandle;
    using Timed = std::multimap<double, Ref<RunningRoutine>>;

    Text description() const;  // for the log
    void advance();            // to its next wait or its end
    bool ready();              // whether the condition that it waits for has come true

    Component* host_;
    Text name_;
    Routine routine_;
    std::vector<Routine::Handle> stack_;  // the innermost is the last
    int64_t since_ = 0;                   // the frame in which its wait began
    Timed* queue_ = nullptr;              // where it waits for a time
    Timed::iterator place_;
    bool begun_ = false;
    bool busy_ = false;  // its code is running
    bool ended_ = false;
    Value last_;
    std::exception_ptr failure_;
};

struct TimedCall {
    Component* host;
    Text method;
    std::optional<double> period;
    int64_t since;  // the frame in which it was asked for
    std::multimap<double, TimedCall>::iterator place;
};

// What a component has going on.
struct Activity {
    std::vector<Ref<RunningRoutine>> routines;
    std::vector<TimedCall*> calls;
};

// All that is to happen later: timed calls and waiting routines. What waits for a time costs
// nothing until then.
class Agenda {
public:
    static RoutineHandle start(Component& host, Routine routine, Text name);
    static void startKept(Component& host);  // what a host has kept that was never enabled so far
    static void stop(const RoutineHandle& routine);
    static void stop(Component& host, const Text* name = nullptr);  // without a name, all

    static void call(Component& host, Text method, double seconds, std::optional<double> period);
    static void cancel(Component& host, const Text* method = nullptr);

    static void runCalls();
    static void runRoutines();
    static void runEndOfFrame();

private:
    static void run(RunningRoutine& routine);
    static void run(TimedCall& call);
    static void queue(RunningRoutine& routine);
    static void end(RunningRoutine& routine);
    static void takeTimed(RunningRoutine::Timed& queue, double now);
    static void takeReady();
    static void drop(TimedCall& call);
};

}
