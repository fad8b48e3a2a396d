#pragma once

#include "engine/scene/component.h"

#include <map>

namespace engine {

// A routine from its start to its end, with the inner routines that it awaits.
class RunningRoutine final : public Object {
public:
    RunningRoutine(Component& host, Routine routine, Text name);
    ~RunningRoutine() override;

private:
    friend class Agenda;
    friend class RoutineHandle;
    using Timed = std::multimap<double, Ref<RunningRoutine>>;

    Text description() const;  // for the log
    void advance();            // runs the code to its next wait or its end
    bool ready();              // whether the condition that it waits for has come true

    Component* host_;
    Text name_;
    Routine routine_;
    // The routine and the inner ones that it awaits, the innermost last.
    std::vector<Routine::Handle> stack_;
    int64_t since_ = 0;       // the frame in which its wait began
    Timed* queue_ = nullptr;  // the queue that holds it while it waits for a time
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
    int64_t since;  // the frame in which the call was asked for
    std::multimap<double, TimedCall>::iterator place;
};

// The routines and timed calls of a component that haven't ended.
struct Activity {
    std::vector<Ref<RunningRoutine>> routines;
    std::vector<TimedCall*> calls;
};

// All that is to happen later: timed calls and waiting routines. What waits for a time costs
// nothing until then.
class Agenda {
public:
    static RoutineHandle start(Component& host, Routine routine, Text name);
    // Starts the routines that were started on the component before it was first enabled.
    static void startKept(Component& host);
    static void stop(const RoutineHandle& routine);
    static void stop(Component& host, const Text* name = nullptr);  // without a name, all of them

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
