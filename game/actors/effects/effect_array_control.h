#pragma once

#include "engine/names.h"

// Effects that are switched by their number.
class EffectArrayControl : public Component {
public:
    void SetAllEffectState(bool shown);
    void SetEffectState(int32_t index, bool shown);  // nothing for a number that it hasn't

    List<Ref<Node>> effects;
};
