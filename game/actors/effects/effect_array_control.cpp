/*
 * Switches the nodes in a list on or off, together or singly by index, and passes over empty
 * entries.
 */
#include "actors/effects/effect_array_control.h"

void EffectArrayControl::SetAllEffectState(bool shown)
{
    for (const Ref<Node>& effect : effects)
        if (effect)
            effect->setActive(shown);
}

void EffectArrayControl::SetEffectState(int32_t index, bool shown)
{
    if (index >= 0 && index < effects.size() && effects[index])
        effects[index]->setActive(shown);
}
