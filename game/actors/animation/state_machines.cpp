/*
 * Links a requested action to the moment when the animator really plays it. SetSkillEffect must
 * run before the state begins, because onEnter and UseSkill work on the request and the effect
 * that it left behind. When blows, skills, jumps and landings end, they set the driver's last
 * action to 0, which lets the figure walk again. A leap passes through several behaviours that
 * share the animator's speed, its leap number and the hidden hands, and the one that ends the leap
 * resets all three.
 */
#include "actors/animation/state_machines.h"

#include "actors/animation/player3d_animator.h"
#include "actors/hero/player3d_main.h"
#include "actors/skill_effects/skill_cast.h"
#include "actors/skill_effects/skill_effect3d.h"
#include "actors/skill_effects/skill_effect3d_loader.h"
#include "combat/skills/skill_util.h"
#include "combat/skills/use_skill_param.h"
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "net/inter_client.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"

namespace {

using Driver = Player3DAnimator;

// The search goes upwards from the animator's node. It may find no driver, so the callers test the
// result.
Ref<Driver> driverOf(Animator& animator)
{
    return animator.node()->above<Driver>();
}

void unlockActor(Animator& animator)
{
    if (const Ref<Driver> driver = driverOf(animator))
        driver->setNextHASH(0);
}

// Switches the nodes of both hands, and with them whatever hangs there. A model may lack either
// point.
void showHands(Animator& animator, bool shown)
{
    if (const Ref<Driver> driver = driverOf(animator))
        for (const Ref<Node>& hand : {driver->weaponLPoint, driver->weaponRPoint})
            if (hand)
                hand->setActive(shown);
}

void showFlyingSword(Animator& animator, bool shown)
{
    if (const Ref<Driver> driver = driverOf(animator))
        driver->SetLeap1FeijianState(shown);
}

void recoverFromLeap(Animator& animator)
{
    animator.setInt(Driver::LEAP_HASH_STRING, 0);
    animator.speed = 1;
    showHands(animator, true);
}

// Shows the weapons again and resets the speed, if death or a skill has taken the place of the
// landing.
void recoverIfCutShort(Animator& animator)
{
    // This relies on the animator already reporting the following state while onExit runs. Either
    // leap tag means that the leap goes on, so nothing is reset yet.
    if (const int32_t next = animator.stateTag();
        next != Driver::STATE_LEAP1 && next != Driver::STATE_LEAP2)
        recoverFromLeap(animator);
}

void resetTriggers(Animator& animator, std::initializer_list<int32_t> triggers)
{
    for (const int32_t trigger : triggers)
        animator.resetTrigger(trigger);
}

void sendLeap(const ValueMap& leap)
{
    const auto number = [&](const char* key) { return toInt(leap.get(key).to<double>()); };
    Global::mInterClient->UseLeap(number("startX"), number("startY"), number("endX"),
                                  number("endY"), number("type"), 0);
}

}

void BQStateMachine::SetSkillEffect(const Ref<UseSkillParam>& request,
                                    const StateMachineEnterCallBack& onEnter)
{
    if (!request)
        return;
    if (!request->eff)
        LoggerHelper::Debug("usp.eff == null");
    // If an unplayed effect of the last request stayed here, UseSkill could play it for the new
    // one when the state begins before the new effect has loaded.
    dropEffect();
    // OnLoadSkillDone reads usp, so the request is stored before the loading starts.
    keep(request, onEnter);
    if (usp->job != 0 && CheckCanPlaySkillEffect(usp))
        SkillEffect3DLoader::Instance()->GetSkill(
            SkillEffect3DLoader::GetSkillEffectId(usp->skillType, usp->job, usp->gender),
            {this, &BQStateMachine::OnLoadSkillDone}, usp);
}

// Returns whether the effect of a skill is shown. While the game runs slowly, the skills of other
// figures show only a limited number of effects.
bool BQStateMachine::CheckCanPlaySkillEffect(const Ref<UseSkillParam>& request) const
{
    // Blows are tested first, so neither a missing eff nor the limit holds them back.
    if (SkillUtil::IsAttack(request->skillType))
        return true;
    if (!request->eff)
        return false;
    // The hero's own skills ignore the limit. With a limit of 20, another figure's skill is shown
    // at a count of 19 and left out at 20.
    const bool isOwn = DisplayMap::mTarget && request->eff->ownerID == DisplayMap::mTarget->mParam;
    return isOwn || !Global::limitSkillEffectPlay ||
           SkillEffect3D::sceneSkillEffectCount < Global::limitSkillEffectCount;
}

// Keeps the loaded effect below the caster until it is played. If the caster leaves before, the
// effect goes with him.
void BQStateMachine::OnLoadSkillDone(const Value& ret)
{
    // Two requests may follow each other while the first effect is still loading. Both results
    // then arrive here, and the earlier one has to go back.
    dropEffect();
    effectObj = ret.to<Ref<Node>>();
    if (!usp->eff)
        return;
    // The caster can disappear during the loading. With no model to hang the effect on, it is
    // given back at once.
    if (const Ref<Player3D> caster = world::model(usp->eff->ownerID); !caster)
        dropEffect();
    else if (effectObj)
        effectObj->setParent(caster->node(), true);
}

void BQStateMachine::UseSkill()
{
    if (!usp)
        return;
    // Taking the effect out of the field means that it is played once, and that a later dropEffect
    // can't recycle it while it plays.
    if (const Ref<Node> loaded = std::exchange(effectObj, nullptr))
        if (const auto effect = loaded->component<SkillEffect3D>()) {
            effect->Init(usp->eff);
            effect->Play();
        }
    // The effect above plays in either case; isReq decides only whether the server is told.
    if (!usp->isReq)
        return;
    // A leap goes to the server by its own call, with the start and end points from OtherParam.
    // Without that map or a client, nothing is sent.
    if (usp->skillType != leapSkill)
        SkillUtil::UseSkill(usp->skillType, usp->targetX, usp->targetY, usp->targetParam,
                            usp->angle);
    else if (usp->OtherParam.is<ValueMap>() && Global::mInterClient)
        sendLeap(usp->OtherParam.to<ValueMap>());
}

void BQStateMachine::keep(const Ref<UseSkillParam>& request,
                          const StateMachineEnterCallBack& onEnter)
{
    // A null request leaves the previous request and its callback in place. The jump and the leap
    // rely on this test, as they pass null on.
    if (!request)
        return;
    usp = request;
    enterCallBack = onEnter;
}

void BQStateMachine::callBack()
{
    enterCallBack(usp);
}

void BQStateMachine::dropEffect()
{
    if (const Ref<Node> waiting = std::exchange(effectObj, nullptr))
        if (const auto effect = waiting->component<SkillEffect3D>())
            effect->RecycleSelf();
}

void StateMachineAction::onEnter(Animator&)
{
    // The requester comes first, so a change that it makes to the request still reaches the effect
    // and the server.
    callBack();
    UseSkill();
}

void StateMachineAction::onExit(Animator& animator)
{
    unlockActor(animator);
}

void StateMachineAttack::onEnter(Animator& animator)
{
    // Clearing these on entry means that the second blow has to be requested while this one plays.
    resetTriggers(animator, {Driver::ATTACK_HASH2, Driver::ATTACK_HASH3});
    StateMachineAction::onEnter(animator);
}

void StateMachineAttack::onExit(Animator& animator)
{
    unlockActor(animator);
    // ATTACK_HASH2 is left alone, since it may hold the request that leads on to the second blow.
    resetTriggers(animator, {Driver::ATTACK_HASH});
}

void StateMachineAttack2::onEnter(Animator& animator)
{
    resetTriggers(animator, {Driver::ATTACK_HASH, Driver::ATTACK_HASH3});
    StateMachineAction::onEnter(animator);
}

void StateMachineAttack2::onExit(Animator& animator)
{
    unlockActor(animator);
    // In the same way, ATTACK_HASH3 stays set here for the third blow.
    resetTriggers(animator, {Driver::ATTACK_HASH, Driver::ATTACK_HASH2});
}

void StateMachineAttackOver::onExit(Animator& animator)
{
    // The combo ends here, so no blow can follow and all three triggers are cleared.
    resetTriggers(animator, {Driver::ATTACK_HASH, Driver::ATTACK_HASH2, Driver::ATTACK_HASH3});
    unlockActor(animator);
}

// A request without eff is logged but still kept. On entry UseSkill finds no effect to play, and
// only sends the jump if isReq is set.
void StateMachineJump::SetSkillEffect(const Ref<UseSkillParam>& request,
                                      const StateMachineEnterCallBack& onEnter)
{
    if (request && !request->eff)
        LoggerHelper::Debug("usp.eff == null");
    keep(request, onEnter);
}

void StateMachineLeap::SetSkillEffect(const Ref<UseSkillParam>& request,
                                      const StateMachineEnterCallBack& onEnter)
{
    keep(request, onEnter);
}

// Needs SetSkillEffect before it, or UseSkill has no request or still the last one. As a leap
// loads no effect here, this only tells the server.
void StateMachineLeap::SendSkill()
{
    UseSkill();
}

void StateMachineLeap::onEnter(Animator& animator)
{
    // The landing of the last leap may not have been played.
    animator.setInt(Driver::LEAP_HASH_STRING, 0);
    // The flying states set no speed, so they run at this one until the landing sets its own.
    animator.speed = _AniSpeed;
    callBack();
    showHands(animator, false);
}

void StateMachineLeap::onExit(Animator& animator)
{
    recoverIfCutShort(animator);
}

void StateMachineFlying1::onEnter(Animator& animator)
{
    showFlyingSword(animator, true);
}

void StateMachineFlying1::onExit(Animator& animator)
{
    // The sword goes away whatever state follows, while the weapons return only if the leap was
    // cut short.
    showFlyingSword(animator, false);
    recoverIfCutShort(animator);
}

void StateMachineFlying2::onExit(Animator& animator)
{
    recoverIfCutShort(animator);
}

void StateMachineLanding1::onEnter(Animator& animator)
{
    animator.speed = _AniSpeed;
}

void StateMachineLanding1::onExit(Animator& animator)
{
    unlockActor(animator);
    // No test of the next state is needed, because the leap is over whether the landing was
    // finished or interrupted.
    recoverFromLeap(animator);
}
