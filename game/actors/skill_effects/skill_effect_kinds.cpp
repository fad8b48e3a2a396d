/*
 * Places the effects of skills in the world, on the caster or at the target, and starts their
 * parts. Init takes the position and direction from the caster and ends in SkillEffect3D::Init,
 * which stores the cast. Play needs that stored cast to find the target, and its base version
 * schedules the end of the effect after playTime. Parts that were hung elsewhere must come back
 * before the effect is used again.
 */
#include "actors/skill_effects/skill_effect_kinds.h"

#include "actors/actor/player3d.h"
#include "actors/animation/player3d_animator.h"
#include "actors/effects/particle_effect_control.h"
#include "actors/models/player3d_model_util.h"
#include "actors/skill_effects/skill_cast.h"
#include "actors/skill_effects/skill_effect_bone_base.h"
#include "combat/skills/skill_util.h"
#include "core/global.h"
#include "core/scene/blueprint_name.h"
#include "core/scene/transform_helpers.h"
#include "core/text/parse.h"
#include "tables/skilldefDB.h"
#include "world/map/current_map.h"
#include "world/math_cast_helper.h"

namespace {

constexpr Vec3 toCellMiddle{24, 0, 0}, besideFeet{12, 0, 7};

Ref<Player3D> casterOf(const Ref<Eff>& cast)
{
    return cast ? world::model(cast->ownerID) : nullptr;
}

Ref<Node> bodyOf(const Ref<Player3D>& actor)
{
    return actor && actor->playerAnimator ? actor->playerAnimator->node() : nullptr;
}

float facingOf(const Ref<Player3D>& actor)
{
    // The direction is read from the body, because the figure's own node doesn't turn. A missing
    // body counts as 0.
    return bodyOf(actor) ? bodyOf(actor)->localEuler().y : 0;
}

void standInWorld(const Ref<Node>& part, Vec3 place, Vec3 angles)
{
    // The part is hung first because its angles are relative to the new parent, while its place is
    // given in the world.
    Player3DModelUtil::hang(part, Global::mGameReceive);
    part->setPosition(place + toCellMiddle);
    part->setLocalEuler(angles);
}

void standAtCaster(const SkillEffect3D& effect, const Ref<Player3D>& caster, float baseAngle)
{
    // A caster facing 90 with a baseAngle of 45 gives 135. The caller must have checked that the
    // caster exists.
    const Vec3 angles{0, facingOf(caster) + baseAngle, 0};
    standInWorld(effect.node(), caster->node()->position(), angles);
    if (effect.particleEffectControl)
        effect.particleEffectControl->SetRotate(angles);
}

// Shows the part of an effect that belongs to the target, or to an empty cell. If the target has
// left, the part is shown where it is.
void showAtTarget(const Ref<Node>& part, const Ref<Eff>& cast, Vec3 angles)
{
    if (!part)
        return;
    // A target of 0 means that the cast was aimed at a cell, so emptyX and emptyY are used. A
    // target that can't be found, or a missing cast, leaves the part in its place.
    if (cast && cast->paramID == 0)
        standInWorld(part, MathCastHelper::ParsePixelPositionToLogic(cast->emptyX, cast->emptyY),
                     angles);
    else if (const Ref<Player3D> target = cast ? world::model(cast->paramID) : nullptr)
        standInWorld(part, target->node()->position(), angles);
    part->setActive(true);
}

// Returns the skill that an effect's template is named after: "skill3d1203(Clone)" belongs to the
// skill 1203.
int32_t skillNamedBy(const Node& effect)
{
    constexpr std::string_view prefix = "skill3d";
    const Text name = blueprintName(effect);
    // Another kind of name gives 0, which SkillEffect3DOwnerAngle::Init takes to mean that there
    // is no row to look up.
    return name.starts_with(prefix) ? BQUtil::ParseInt(name.substr(prefix.size())) : 0;
}

Ref<Node> boneOf(const Ref<Player3D>& caster, SkillEffect3DOwnerAngleBone::BoneType type)
{
    using enum SkillEffect3DOwnerAngleBone::BoneType;
    const Ref<Player3DAnimator> body = caster->playerAnimator;
    if (type == Default)
        return caster->node();
    // Without a body the bones can't be reached, so the switch is sent to its default and the
    // caller attaches nothing. The real Default type has already returned above.
    switch (body ? type : Default) {
    case headBone: return body->headBone;
    case weaponLPoint: return body->weaponLPoint;
    case weaponRPoint: return body->weaponRPoint;
    case wingPoint: return body->wingPoint;
    case waistPoint: return body->waistPoint;
    case followRotation: return body->node();
    default: return nullptr;
    }
}

}

void SkillEffect3DOwner::Init(const Ref<Eff>& cast)
{
    // Hanging the effect on the body first gives it the body's direction. It then moves to the
    // figure with its place in the world kept, so it follows the caster's steps but not his turns.
    if (const Ref<Player3D> caster = casterOf(cast); bodyOf(caster))
        Player3DModelUtil::hang(node(), bodyOf(caster))->setParent(caster->node(), true);
    SkillEffect3D::Init(cast);
}

void SkillEffect3DOwner::Play()
{
    SkillEffect3D::Play();
    SceneNodeExpand::BQShow(objEffect);
}

void SkillEffect3DOwnerOut::Init(const Ref<Eff>& cast)
{
    if (const Ref<Node> body = bodyOf(casterOf(cast)))
        Player3DModelUtil::hang(node(), body);
    SkillEffect3D::Init(cast);
}

void SkillEffect3DOwnerOut::Play()
{
    SceneNodeExpand::BQShow(objEffect);
    SkillEffect3D::Play();
    startRoutine(stayBehind());
}

Routine SkillEffect3DOwnerOut::stayBehind()
{
    co_await seconds(1);
    // The effect keeps its place and direction in the world when it leaves the body, so it doesn't
    // jump.
    node()->setParent(Global::mGameReceive, true);
}

void SkillEffect3DOwnerAngle::Init(const Ref<Eff>& cast)
{
    if (const Ref<Player3D> caster = casterOf(cast)) {
        standAtCaster(*this, caster, baseAngle);
        const int32_t skill = skillNamedBy(*node());
        const auto row = skill > 0 ? SkillUtil::GetDefByIDAndLevel(skill, -1) : nullptr;
        // The row counts in milliseconds: 2500 gives 2.5 seconds. Without a positive time,
        // playTime keeps its value. This has to happen before Play, which uses playTime for the
        // timer.
        if (row && row->_t_effect_time > 0)
            playTime = float(row->_t_effect_time) / 1000;
    }
    SkillEffect3D::Init(cast);
}

void SkillEffect3DOwnerAngle::Play()
{
    SkillEffect3D::Play();
    SceneNodeExpand::BQShow(objEffect);
}

void SkillEffect3DOwnerTarget::Init(const Ref<Eff>& cast)
{
    if (const Ref<Player3D> caster = casterOf(cast))
        standInWorld(node(), caster->node()->position(), {0, facingOf(caster), 0});
    SkillEffect3D::Init(cast);
}

void SkillEffect3DOwnerTarget::Play()
{
    SceneNodeExpand::BQShow(objEffect);
    // The target's part takes the angles of the effect's node, so it faces the way the caster did.
    // It now hangs outside this node, and RecycleSelf of the base brings it back.
    showAtTarget(objEffect2, eff, node()->localEuler());
    SkillEffect3D::Play();
}

void SkillEffect3DOwnerTargetAngle::Init(const Ref<Eff>& cast)
{
    if (const Ref<Player3D> caster = casterOf(cast))
        standAtCaster(*this, caster, baseAngle);
    // This skips the Init of the direct base class, which would place the effect again without
    // baseAngle.
    SkillEffect3D::Init(cast);
}

void SkillEffect3DOwnerAngleBone::Init(const Ref<Eff>& cast)
{
    if (const Ref<Player3D> caster = casterOf(cast)) {
        standAtCaster(*this, caster, baseAngle);
        if (const Ref<Node> bone = boneOf(caster, BindBoneType); bone && _skillEffectBoneBase) {
            _skillEffectBoneBase->SetBone(bone, caster);
            // The figure doesn't turn, so a part hung on it must be given the caster's direction.
            // On the other bones the part follows the bone.
            if (BindBoneType == BoneType::Default)
                _skillEffectBoneBase->SetRotateBone(facingOf(caster) + baseAngle);
        }
    }
    SkillEffect3D::Init(cast);
}

void SkillEffect3DOwnerAngleBone::Play()
{
    SkillEffect3D::Play();
    SceneNodeExpand::BQShow(objEffect);
    if (_skillEffectBoneBase)
        _skillEffectBoneBase->ToShow();
    // Unlike in SkillEffect3DOwnerTarget, the target's part gets zero angles, whichever way the
    // caster faces.
    showAtTarget(objEffect2, eff, {});
}

void SkillEffect3DOwnerAngleBone::RecycleSelf()
{
    // The base class collects only its three objEffect parts. The part on the bone must be
    // returned here, before the effect goes to the loader, or it would stay with the caster.
    if (_skillEffectBoneBase) {
        _skillEffectBoneBase->ToHide();
        _skillEffectBoneBase->ResetBone(true);
    }
    SkillEffect3D::RecycleSelf();
}

void SkillEffect3DJump::Init(const Ref<Eff>& cast)
{
    if (const Ref<Player3D> caster = casterOf(cast)) {
        // The offset is applied while the effect hangs on the jumper. The effect then moves to the
        // world with its place kept, so it stays at the take-off.
        Player3DModelUtil::hang(node(), caster->node())->setLocalPosition(besideFeet);
        node()->setParent(Global::mGameReceive, true);
        if (objEffect2)
            Player3DModelUtil::hang(objEffect2, caster->node())
                ->setLocalEuler({0, facingOf(caster), 0});
    }
    SkillEffect3D::Init(cast);
}

void SkillEffect3DJump::Play()
{
    SkillEffect3D::Play();
    SceneNodeExpand::BQShow(objEffect);
    SceneNodeExpand::BQShow(objEffect2);
    startRoutine(endTrail());
}

// Takes the trail back from the jumper. The next jump needs it, and it would be destroyed with him.
Routine SkillEffect3DJump::endTrail()
{
    co_await seconds(0.6);
    // The trail may have been destroyed with the jumper during the wait, so it is tested only now.
    if (!objEffect2)
        co_return;
    objEffect2->setActive(false);
    objEffect2->setParent(node());
}

void SkillEffect3DLevelUp::Init(const Ref<Eff>& cast)
{
    // The effect stays a child of the caster and moves along with him until it is recycled or
    // destroyed.
    if (const Ref<Player3D> caster = casterOf(cast))
        Player3DModelUtil::hang(node(), caster->node())->setLocalPosition(besideFeet);
    SkillEffect3D::Init(cast);
}

void SkillEffect3DLevelUp::Play()
{
    SkillEffect3D::Play();
    SceneNodeExpand::BQShow(objEffect);
}
