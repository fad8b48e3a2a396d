#pragma once

#include "engine/base/callback.h"
#include "engine/names.h"

#include <mutex>

namespace Orvel {

// Runs tasks of other threads on the main thread. In each frame it calls its listeners, then the
// posted tasks, those that waited for a frame, and those whose time has come. When it starts or
// ends, it drops all that wait.
class Scheduler : public Component {
public:
    struct FrameListener : Object {
        Callback<> action;  // empty once the listener was removed
    };

    static Ref<Scheduler> Instance();  // made if the scene has none

    // Any thread may call this. All else is for the main thread.
    static void PostTask(Callback<> task);
    static void Delay(Callback<> task);
    static void Delay(Callback<> task, float time);  // time: in real seconds

    // The action is called in every frame, until it is removed or fails.
    static Ref<FrameListener> AddFrameListener(Callback<> action);
    static void RemoveFrameListener(const Ref<FrameListener>& handle);

    static RoutineHandle RunTasklet(Routine tasklet);
    static void StopShcTasklet(const RoutineHandle& tasklet);

protected:
    void onCreate() override;
    void onFrame() override;
    void onDestroy() override;

private:
    struct DelayTime {
        double Time;
        Callback<> Task;
    };

    static void callFrameListeners();
    static std::vector<Callback<>> takeDueTasks();
    static void dropAll();

    static inline Ref<Scheduler> instance;
    static inline List<Ref<FrameListener>> frameTasks;
    static inline std::mutex postLock;
    static inline std::vector<Callback<>> postTasks;
    static inline std::vector<Callback<>> nextFrameTasks;
    static inline std::vector<DelayTime> delayTasks;
};

}
