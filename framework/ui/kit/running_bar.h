#pragma once

#include "core/time/slots.h"

namespace engine {
class Sprite;
}

// A bar that runs to its new place: `bar: {style: runningBar, at: [0, -80]}` for a field
// `Ref<RunningBar> bar`.
class RunningBar : public Component {
public:
    void jumpTo(float share);
    // With `isOverEnd` the bar fills up and begins again from 0: a level was won on the way.
    void runTo(float share, bool isOverEnd);

    Ref<Sprite> bar_spr;  // the filled part
    Ref<Node> thumb_go;   // stands at the end of the filled part while the bar runs

protected:
    void onDisable() override;

private:
    Routine run(float share, bool isOverEnd);
    void show(float share);

    float share_ = 0, target_ = 0;
    RoutineSlot running_{this};
};
