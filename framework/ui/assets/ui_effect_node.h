#pragma once

#include "engine/base/callback.h"
#include "engine/names.h"

// Shows an effect above all panels, or above the scene, for a time; then it goes back to its pool.
class UIEffectNode : public Component {
public:
    using DisposeCallback = Callback<>;

    // In seconds: shown for delayTime, which without an end is 0; with an interval hidden so long
    // and shown again and again. `callback` runs once, when it has ended.
    void SetEffect(const Text& effectName, float delayTime, float intervalTime,
                   float begin_delayTime, bool isScene, const DisposeCallback& callback);
    void DestroyNow();

protected:
    void onDestroy() override;

private:
    void request(const Text& effectName, float begin_delayTime);
    Routine endSoon();
    void hideFor(float time);
    Routine showAfter(float time);
    Routine hideAfterDuration();
    void stopWaits();

    Ref<Node> effect;
    DisposeCallback callback;
    RoutineHandle disposeTasklet;  // while it is shown
    RoutineHandle continueCor;     // while it is hidden
    float mInterValTime = 0, mDelayTime = 0;
    int32_t turn = 0;  // grows with each start and end, so that a late copy knows that it is late
};
