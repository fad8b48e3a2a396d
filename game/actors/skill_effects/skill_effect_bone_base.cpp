/*
 * Lends a part of an effect to a bone of the caster and takes it back later. SetBone also enters
 * this component in the caster's cache, and ResetBone undoes both, so the two belong together.
 */
#include "actors/skill_effects/skill_effect_bone_base.h"

#include "actors/actor/player3d.h"
#include "actors/models/player3d_model_util.h"
#include "core/diagnostics/log.h"
#include "core/scene/transform_helpers.h"

void SkillEffectBoneBase::SetBone(const Ref<Node>& parent, const Ref<Player3D>& caster)
{
    // Only the first call notes the parent, and ResetBone returns the part there after later casts
    // too.
    if (!_defaultParent)
        _defaultParent = node()->parent();
    if (_Effect && parent) {
        _SkillPlayer3D = caster;
        Player3DModelUtil::hang(_Effect, parent);
    }
    if (_SkillPlayer3D)
        _SkillPlayer3D->AddSkillBoneCache(this);
}

void SkillEffectBoneBase::SetRotateBone(float angle)
{
    if (_Effect)
        TransformUtil::SetEulerAnglesY(_Effect, angle);
}

void SkillEffectBoneBase::ToShow()
{
    SceneNodeExpand::BQShow(_Effect);
}

void SkillEffectBoneBase::ToHide()
{
    SceneNodeExpand::BQHide(_Effect);
}

void SkillEffectBoneBase::ResetBone(bool remove)
{
    // The caster is forgotten even without `remove`, but then his cache isn't changed.
    if (const Ref<Player3D> caster = std::exchange(_SkillPlayer3D, nullptr); caster && remove)
        caster->RemoveSkillBoneCache(this);
    if (_Effect)
        Player3DModelUtil::hang(_Effect, _defaultParent ? _defaultParent : node());
    else
        LoggerHelper::Error("ResetBone _Effect is null");
}
