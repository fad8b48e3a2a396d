/*
 * Switches a list of effect nodes on or off together and skips empty entries; the list can be
 * gathered anew from the particle systems below the node.
 */
#include "growth/pets/panel/pet_ui_effect.h"

#include "engine/render/particles.h"

void PetUIEffect::ShowEffect()
{
    for (const Ref<Node>& effect : effectList)
        if (effect)
            effect->setActive(true);
}

void PetUIEffect::HideEffect()
{
    for (const Ref<Node>& effect : effectList)
        if (effect)
            effect->setActive(false);
}

void PetUIEffect::OneKeySetEffect()
{
    effectList.clear();
    for (const auto& particles : node()->allBelow<engine::ParticleSystem>(true))
        effectList.add(particles->node());
}
