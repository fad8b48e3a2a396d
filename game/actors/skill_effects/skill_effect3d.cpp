#include "actors/skill_effects/skill_effect3d.h"

#include "actors/effects/particle_effect_control.h"
#include "actors/skill_effects/skill_cast.h"
#include "actors/skill_effects/skill_effect3d_loader.h"
#include "world/map/current_map.h"

void SkillEffect3D::onCreate()
{
    if (!particleEffectControl)
        particleEffectControl = node()->component<ParticleEffectControl>();
}

void SkillEffect3D::onEnable()
{
    ++sceneSkillEffectCount;
}

void SkillEffect3D::onDisable()
{
    --sceneSkillEffectCount;
}

void SkillEffect3D::Init(const Ref<Eff>& cast)
{
    eff = cast;
    if (particleEffectControl)
        particleEffectControl->InitSet(eff && world::isSelf(eff->ownerID), node()->layer(), true);
}

void SkillEffect3D::Play()
{
    if (skillID != 0 && recycleSkill)
        callLater("RecycleSelf", playTime);
    else
        destroy(node(), playTime);
}

// Gives the effect back to the loader. Its parts may hang on the target or stand in the world, so
// they are collected first.
void SkillEffect3D::RecycleSelf()
{
    cancelCalls("RecycleSelf");
    for (const Ref<Node>& part : {objEffect, objEffect2, objEffect3})
        if (part) {
            part->setActive(false);
            part->setParent(node());
        }
    SkillEffect3DLoader::Instance()->RecycleSkill(this);
}

Ref<Eff> SkillEffect3D::EFF() const
{
    return eff;
}
