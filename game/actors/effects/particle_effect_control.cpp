/*
 * Decides which effect nodes of an owner are visible, plays short-lived copies of template
 * effects, and turns or scales particle systems. Visibility goes through EffectLayerControl, which
 * turns the owner's state and the settings into a quality number, and SetEffectShowAndHide, which
 * moves the four groups between DefaultLayer and a hidden layer. An owner that calls InitSet
 * between onEnable and onStart replaces the defaults that onStart would choose. Copies are kept in
 * a list until they are gone, so that they can be removed with the component.
 */
#include "actors/effects/particle_effect_control.h"

#include "actors/actor/player3d.h"
#include "actors/animation/player3d_animator.h"
#include "actors/models/model3d_loader.h"
#include "actors/skill_effects/skill_cast.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/scene/transform_helpers.h"
#include "engine/render/particles.h"
#include "settings/setting3d_static.h"
#include "world/map/current_map.h"

namespace {

constexpr int32_t noQuality = -1, bestQuality = 3;

void playGroup(const List<Ref<Node>>& group, bool shown)
{
    for (const Ref<Node>& effect : group)
        shown ? SceneNodeExpand::BQHideShow(effect) : SceneNodeExpand::BQHide(effect);
}

// Scales the curves of one effect. Their keys are shared by all copies of the effect, so the
// multiplier changes and not the keys.
void scaleCurves(ParticleCurves& curves, float scale)
{
    for (ParticleCurve* curve : {&curves.x, &curves.y, &curves.z}) {
        curve->multiplier *= scale;
        curve->least *= scale;
        curve->most *= scale;
    }
}

}

void ParticleEffectControl::onEnable()
{
    isFirstStart = true;
    listen(LocalMsgType::SETTING_EFFECTS_ACTIVE, &ParticleEffectControl::EffectLayerControl);
}

void ParticleEffectControl::onStart()
{
    // InitSet clears the flag, so an owner's layer and choice aren't overwritten here with those
    // of the node.
    if (!isFirstStart)
        return;
    DefaultLayer = node()->layer();
    EffectLayerControl(isShow);
}

void ParticleEffectControl::onDisable()
{
    unlistenAll();
}

void ParticleEffectControl::onDestroy()
{
    // Copies that aren't bound hang below mGameReceive and not below this node, so they have to be
    // destroyed one by one.
    for (const Ref<Node>& flash : list)
        destroy(flash);
}

void ParticleEffectControl::InitSet(bool isMainEffect, int32_t objlayer, bool callUpdate)
{
    isFirstStart = false;
    IsMainEffect = isMainEffect;
    DefaultLayer = objlayer;
    if (callUpdate)
        EffectLayerControl(isShow);
}

void ParticleEffectControl::SetRelateEffect(bool shown)
{
    // Only stores the state; it takes effect at the next EffectLayerControl.
    isShow = shown;
}

void ParticleEffectControl::EffectLayerControl(const Value& param)
{
    // A value of another type leaves isShow as it was, so the same method serves to apply changed
    // settings.
    if (param.is<bool>())
        isShow = param.to<bool>();
    // A main effect gets quality 3 whatever isShow and the settings say. Any other effect that
    // isn't shown gets -1, which is below the number of every group.
    if (IsMainEffect || !isShow)
        return SetEffectShowAndHide(IsMainEffect ? bestQuality : noQuality);
    const auto showUnless = [this](bool hidden) {
        SetEffectShowAndHide(hidden ? noQuality : Setting3DStatic::mQualityLevel);
    };
    switch (_EffectType) {
    case ParticleEffectType::Default: return showUnless(false);
    case ParticleEffectType::SelfEffect: return showUnless(Setting3DStatic::hideOtherBodyEffect);
    case ParticleEffectType::Skill: return showUnless(Setting3DStatic::hideOtherSkillEffect);
    }
}

void ParticleEffectControl::SetEffectShowAndHide(int32_t layerIndex)
{
    EffectLayerIndex = layerIndex;
    const int32_t hiddenLayer = Model3DLoader::layerMask(ModelLayer::MASKEFFECT);
    const auto show = [&](int32_t quality, const List<Ref<Node>>& group) {
        // Nodes stay active and only change their layer. With layerIndex 1, groups 0 and 1 go to
        // DefaultLayer, and groups 2 and 3 to the hidden layer.
        for (const Ref<Node>& effect : group)
            if (effect)
                effect->setLayer(layerIndex >= quality ? DefaultLayer : hiddenLayer);
        return layerIndex >= quality;
    };
    IsShowEffect0 = show(0, EffectsLayer0);
    IsShowEffect1 = show(1, EffectsLayer1);
    IsShowEffect2 = show(2, EffectsLayer2);
    IsShowEffect3 = show(3, EffectsLayer3);
    LuaExtendEffectShowAndHide();
}

void ParticleEffectControl::SetEffectShowAndHide(const Ref<ParticleEffectControl>& control,
                                                 int32_t layerIndex)
{
    if (control)
        control->SetEffectShowAndHide(layerIndex);
}

void ParticleEffectControl::LuaExtendEffectShowAndHide() {}

void ParticleEffectControl::PlayIdleEffect(bool shown)
{
    playGroup(IdleEffects, shown);
}

void ParticleEffectControl::PlayExhibitionEffect(bool shown)
{
    playGroup(ExhibitionEffects, shown);
}

void ParticleEffectControl::PlayAttack()
{
    for (const Ref<Node>& flash : objAttackSelfBind)
        CopyEffect(flash, true, false, {}, attackContinueTime);
    for (const Ref<Node>& flash : objAttackSelf)
        CopyEffect(flash, false, false, {}, attackContinueTime);
}

void ParticleEffectControl::PlaySkill(const Ref<Eff>& eff)
{
    constexpr float boundTime = 3;
    for (const Ref<Node>& flash : objSkillSelfBind)
        CopyEffect(flash, true, false, {}, boundTime);
    // The target stays null if the skill isn't aimed, if eff is null or if its model isn't on the
    // map. CopyEffect then leaves the flash at the place of its template.
    const Ref<Player3D> victim = isTarget && eff ? world::model(eff->paramID) : nullptr;
    const Ref<Node> target = victim ? victim->saveClothMode : nullptr;
    for (const Ref<Node>& flash : objSkillSelf)
        CopyEffect(flash, false, isTarget, target, skillContinueTime);
}

void ParticleEffectControl::CopyEffect(const Ref<Node>& blueprint, bool needBind, bool atTarget,
                                       const Ref<Node>& target, float continueTime)
{
    // Drops the entries of copies that have ended, so the list doesn't grow with each attack.
    TryRemoveList();
    if (!blueprint)
        return;
    // The copy starts below the parent of its template. A bound copy stays there and moves with
    // it.
    const Ref<Node> flash = instantiate(blueprint, blueprint->parent());
    if (!needBind) {
        if (atTarget && target) {
            flash->setParent(target);
            flash->setLocalPosition(target->localPosition());
        }
        // Comes after the placing at the target, so that every unbound copy ends below
        // mGameReceive, whether it had a target or not.
        flash->setParent(Global::mGameReceive, true);
    }
    SceneNodeExpand::BQHideShow(flash);
    // The copy is destroyed after continueTime. The list entry made next lets onDestroy end it
    // sooner.
    destroy(flash, continueTime);
    list.add(flash);
}

void ParticleEffectControl::TryRemoveList()
{
    list.removeIf([](const Ref<Node>& flash) { return !flash; });
}

void ParticleEffectControl::SetRotate(Vec3 angle)
{
    if (!isTurnEffect)
        return;
    for (const MyParticleEffectParameter& effect : MyParticleEffects) {
        if (!effect._particleSystem || !effect._controlRotate)
            continue;
        // The sum is in degrees, the particle system takes radians: an angle of 90 and a start
        // angle of 90 give 180 degrees, about 3.14. The start angle is added anew at each call, so
        // turns don't pile up.
        const Vec3 radians = (angle + effect._startRotationAngle) * degrees;
        if (effect._particleSystem->rotatesByAxis)
            effect._particleSystem->startRotations = radians;
        else
            effect._particleSystem->startRotation = radians.y;
    }
}

// Scales the particles. A scale of 0 is ignored, since it could never be undone.
void ParticleEffectControl::SetScale(float scale)
{
    if (scale == lastScale || scale == 0)
        return;
    // ScaleSystem multiplies what is already there, so it needs the step from the last scale.
    // Going from 1 to 2 gives a factor of 2, and then to 3 a factor of 1.5, which makes 3 in all.
    const float factor = scale / std::exchange(lastScale, scale);
    for (const MyParticleEffectParameter& effect : MyParticleEffects)
        if (effect._particleSystem && effect._controlScale)
            ScaleSystem(effect._particleSystem, factor, true);
}

void ParticleEffectControl::Scale(const Ref<ParticleSystem>& system, float scale,
                                  bool includeChildren)
{
    // The outermost system keeps its position; only the systems below it move, so that their
    // distances grow with their sizes.
    ScaleSystem(system, scale, false);
    // The comparison in the loop keeps the system from being scaled twice if the search returns it
    // as well.
    if (includeChildren)
        for (const Ref<ParticleSystem>& below : system->node()->allBelow<ParticleSystem>())
            if (below != system)
                ScaleSystem(below, scale, true);
}

void ParticleEffectControl::ScaleSystem(const Ref<ParticleSystem>& system, float scale,
                                        bool scalePosition)
{
    if (scalePosition)
        system->node()->setLocalPosition(system->node()->localPosition() * scale);
    // These are products of the present values, so each call adds to the effect of the last one. A
    // caller with an absolute scale has to work out the factor first, as SetScale does.
    system->startSize *= scale;
    system->gravity *= scale;
    system->startSpeed *= scale;
    system->shapeRadius *= scale;
    system->shapeScale = system->shapeScale * scale;
    scaleCurves(system->velocity, scale);
    scaleCurves(system->velocityLimit, scale);
    scaleCurves(system->force, scale);
}
