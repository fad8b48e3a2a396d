/*
 * Shows, hides or moves to another layer the nodes in effectList, which OneKeySetEffect replaces
 * with those of the particle systems it finds.
 */
#include "actors/models/model_effect.h"

#include "core/scene/transform_helpers.h"
#include "engine/render/particles.h"

void ModelEffect::ShowEffect()
{
    for (const Ref<Node>& effect : effectList)
        SceneNodeExpand::BQShow(effect);
}

void ModelEffect::HideEffect()
{
    for (const Ref<Node>& effect : effectList)
        SceneNodeExpand::BQHide(effect);
}

void ModelEffect::OneKeySetEffect()
{
    effectList = {};
    for (const Ref<ParticleSystem>& system : node()->allBelow<ParticleSystem>())
        effectList.add(system->node());
}

void ModelEffect::ChangeEffectLayer()
{
    // Changes the listed nodes themselves, not their children; Model3DLoader::Clone without a
    // layer leaves nodes in this layer alone.
    for (const Ref<Node>& effect : effectList)
        if (effect)
            effect->setLayer(layerNumber("Effect"));
}
