#pragma once

#include "engine/base/callback.h"
#include "engine/names.h"

#include <mutex>

namespace Orvel {

// The door from other threads into the main one. Once a frame it calls its listeners, then what was
// posted, what waited a frame, and what has fallen due. Its start and its end drop all that waits.
class Scheduler : public Component {
public:
    struct FrameListener : Object {
        Callback<> action;  // none once it was removed
    };

    static Ref<Scheduler> Instance();  // the scene's; made where it has none

    static void PostTask(Callback<> task);  // for any thread; all else is for the main one
    static void Delay(Callback<> task);
    static void Delay(Callback<> task, float time);  // in real seconds

    // Called every frame, until it is removed or fails.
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
