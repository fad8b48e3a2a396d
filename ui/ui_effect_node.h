#pragma once

#include "engine/names.h"

// Shows an effect above all panels, or above the scene, for a time; then it goes back to its pool.
class UIEffectNode : public Component {
public:
    // In seconds; without an interval it shows once. `callback` runs when it has ended.
    void SetEffect(const Text& name, float duration, float interval, float delay, bool isScene,
                   const Callback<>& callback);
};
