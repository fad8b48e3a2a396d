#pragma once

#include "engine/names.h"

// Shows and hides effects by their numbers.
class EffectArrayControl : public Component {
public:
    void SetAllEffectState(bool shown);
    void SetEffectState(int32_t index, bool shown);  // does nothing if there is no such number

    List<Ref<Node>> effects;
};
