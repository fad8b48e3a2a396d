#pragma once

#include "engine/base/callback.h"
#include "engine/names.h"

// Shows an effect for a time, above all panels or above the scene; its node comes from a pool.
class UIEffectNode : public Component {
public:
    using DisposeCallback = Callback<>;

    // Shows the effect after begin_delayTime, for delayTime, or without an end if that is 0; all
    // times are in seconds. With an intervalTime it is then hidden for so long, shown again, and so
    // on. `callback` runs once, when the effect has ended.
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
    RoutineHandle disposeTasklet;  // runs while the effect is shown
    RoutineHandle continueCor;     // runs while the effect is hidden
    float mInterValTime = 0, mDelayTime = 0;
    // Grows with each start and end. A copy that comes later than its turn is destroyed.
    int32_t turn = 0;
};
