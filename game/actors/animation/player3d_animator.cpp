/*
 * Turns skills into animator triggers and tells what the current animation allows. An ordinary
 * skill goes through request, which records the action, enters the fight pose, gives the skill's
 * data to the state's behaviour and sets the trigger last. Two routines undo this later: one
 * clears _nextHASH after half a second, the other ends the fight pose 4 seconds after the latest
 * EnterFight. CanMove needs both the recorded action and the state's tag, because the animator may
 * still show the old state just after a trigger.
 */
#include "actors/animation/player3d_animator.h"

#include "actors/actor/player3d.h"
#include "actors/animation/state_machines.h"
#include "actors/effects/particle_effect_control.h"
#include "actors/skill_effects/skill_effect3d_loader.h"
#include "combat/skills/skill_util.h"
#include "combat/skills/use_skill_param.h"
#include "core/diagnostics/log.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "protocol/records/ghost.h"
#include "tables/jumpmapdataDB.h"
#include "world/map/current_map.h"

#include <algorithm>

using InterMsg::InterGhost;

namespace {

constexpr double lockSeconds = 0.5, fightSeconds = 4;

bool isAmong(int32_t value, std::initializer_list<int32_t> values)
{
    return std::ranges::find(values, value) != values.end();
}

template<class Behaviour>
Ref<Behaviour> behaviourOf(const Ref<Animator>& animator)
{
    return animator ? animator->behaviour<Behaviour>() : nullptr;
}

}

void Player3DAnimator::onCreate()
{
    // An animator or effect control that was assigned beforehand is kept; only a missing one is
    // looked up.
    if (!animator)
        animator = node()->component<Animator>();
    if (!particleEffectControl)
        particleEffectControl = node()->component<ParticleEffectControl>();
    CollectRender();
    SetMainShader(false);
}

// Until this has set the player, IsHero is false, so EnterFight and ClearAction do nothing, and
// CanMove refuses.
void Player3DAnimator::Init(const Ref<Player3D>& owner)
{
    player = owner;
    if (particleEffectControl)
        particleEffectControl->InitSet(owner->mIsMain || owner->mIsMainSlave, node()->layer(),
                                       true);
    ResetToIdle();
}

void Player3DAnimator::ResetToIdle()
{
    // A model without a plain idle state starts in the mounted one.
    if (isLive())
        animator->play(has(STATE_IDLE) ? STATE_IDLE : STATE_MOUNT_IDLE);
}

void Player3DAnimator::Attack(const Ref<UseSkillParam>& usp, const EnterCallBack& enterCallBack)
{
    request(ATTACK_HASH, stateMachineAttack(), usp, enterCallBack);
}

void Player3DAnimator::Attack2(const Ref<UseSkillParam>& usp, const EnterCallBack& enterCallBack)
{
    request(ATTACK_HASH2, stateMachineAttack2(), usp, enterCallBack);
}

void Player3DAnimator::Attack3(const Ref<UseSkillParam>& usp, const EnterCallBack& enterCallBack)
{
    request(ATTACK_HASH3, stateMachineAttack3(), usp, enterCallBack);
}

void Player3DAnimator::Skill1(const Ref<UseSkillParam>& usp, const EnterCallBack& enterCallBack)
{
    request(SKILL_1_HASH, stateMachineSkill1(), usp, enterCallBack);
}

void Player3DAnimator::Skill2(const Ref<UseSkillParam>& usp)
{
    request(SKILL_2_HASH, stateMachineSkill2(), usp, {});
}

void Player3DAnimator::Skill3(const Ref<UseSkillParam>& usp, const EnterCallBack& enterCallBack)
{
    request(SKILL_3_HASH, stateMachineSkill3(), usp, enterCallBack);
}

void Player3DAnimator::Skill4(const Ref<UseSkillParam>& usp)
{
    request(SKILL_4_HASH, stateMachineSkill4(), usp, {});
}

void Player3DAnimator::Jump(const Ref<UseSkillParam>& usp, const EnterCallBack& enterCallBack)
{
    request(JUMP_HASH, stateMachineJump(), usp, enterCallBack);
}

void Player3DAnimator::request(int32_t action, const Ref<BQStateMachine>& behaviour,
                               const Ref<UseSkillParam>& usp, const EnterCallBack& enterCallBack)
{
    // The action is recorded even when there is no animator, so nextHASH reports it in that case
    // too.
    setNextHASH(action);
    if (!animator)
        return;
    // The second and third attack leave the run flag as it is; the other actions end the run
    // first.
    if (action != ATTACK_HASH2 && action != ATTACK_HASH3)
        Stop();
    EnterFight();
    // The behaviour must have its data before the trigger can start the state.
    if (behaviour)
        behaviour->SetSkillEffect(usp, enterCallBack);
    animator->setTrigger(action);
}

// Plays the take-off of a leap. The server is told of a leap at once, and not when its animation
// begins.
bool Player3DAnimator::Leap(const Ref<UseSkillParam>& usp, const EnterCallBack& enterCallBack,
                            const Ref<jumpmapdataDB>& jumpaniData)
{
    // The lock is set and the run stopped even if the leap is then refused with false.
    setNextHASH(LEAP_HASH);
    Stop();
    if (!usp || !usp->OtherParam.is<ValueMap>() || !jumpaniData || !has(LEAP_HASH))
        return false;
    const int32_t kind = jumpaniData->_jumpani;
    // A leap of another kind has no take-off animation but still returns true. False means that
    // the skill's data, the table row or the leap state is missing.
    if (kind != 1 && kind != 2)
        return true;
    if (const auto behaviour = kind == 1 ? Ref<StateMachineLeap>(stateMachineLeap())
                                         : Ref<StateMachineLeap>(stateMachineLeap2())) {
        // At a speed of 0 the animator would never leave the state again.
        behaviour->_AniSpeed = float(std::max(jumpaniData->_leapspeed, 1));
        behaviour->SetSkillEffect(usp, enterCallBack);
        behaviour->SendSkill();
    }
    animator->setTrigger(kind == 1 ? "leapTrigger" : "leapTrigger2");
    return true;
}

void Player3DAnimator::Landing(int32_t leapAni)
{
    // The landing is chosen by a number and not by a trigger; other values of leapAni leave that
    // number unchanged.
    if ((leapAni == 1 || leapAni == 2) && has(LEAP_HASH))
        animator->setInt(LEAP_HASH_STRING, leapAni == 1 ? LEAP_Landing_HASH1 : LEAP_Landing_HASH2);
}

void Player3DAnimator::OtherSkill(const Ref<UseSkillParam>& usp,
                                  const Callback<Value, Value>& callBack)
{
    // No lock and no trigger is set here: the loader gets the skill directly. The parameter usp
    // must not be null.
    Stop();
    EnterFight();
    SkillEffect3DLoader::Instance()->GetSkill(usp->skillType, callBack, usp);
    CheckIfPetSkill(usp->skillType);
}

void Player3DAnimator::CheckIfPetSkill(int32_t skillId)
{
    // Each missing link, be it the player, its record, a pet id other than 0 or the pet's model,
    // leads to a null pet and ends the method. A skill that is not a pet's ends it in the same
    // way.
    const Ref<InterGhost> owner =
        player && SkillUtil::IsPetSkill(skillId) ? player->record() : nullptr;
    const Ref<Player3D> pet = owner && owner->mPetID != 0 ? world::model(owner->mPetID) : nullptr;
    if (!pet)
        return;
    pet->TurnLookPlayer(player);
    if (pet->playerAnimator)
        pet->playerAnimator->PetUseSkill();
}

void Player3DAnimator::PetUseSkill()
{
    // The pet's trigger bypasses request, so the pet gets no lock, fight pose or skill effect from
    // this call.
    if (has(SKILL_1_HASH))
        animator->setTrigger(SKILL_1_HASH);
}

void Player3DAnimator::SetLeap1FeijianState(bool show)
{
    if (player)
        player->SetLeap1FeijianState(show);
}

void Player3DAnimator::ClearAction()
{
    if (!IsHero() || !animator)
        return;
    // A trigger stays set until the animator uses it, so an old one could start an action much
    // later. The leap triggers are not in this list; Relive resets them.
    for (const int32_t action : {ATTACK_HASH, ATTACK_HASH2, ATTACK_HASH3, SKILL_1_HASH,
                                 SKILL_2_HASH, SKILL_3_HASH, SKILL_4_HASH, JUMP_HASH})
        animator->resetTrigger(action);
    setNextHASH(0);
}

void Player3DAnimator::EnterFight()
{
    if (!IsHero() || !has(STATE_FIGHT_IDLE))
        return;
    animator->setBool(FIGHT_HASH, true);
    // Each call starts the wait again: with calls at seconds 0 and 3, the pose ends at second 7.
    stopRoutine(leavingFight);
    if (node()->activeInTree())
        leavingFight = startRoutine(leaveFightLater());
    // The player can't be null here, since IsHero was true.
    if (player->mIsMain)
        MsgDispatch::SendMsg(LocalMsgType::SHOW_SKILL_BUTTON, {}, true);
}

Routine Player3DAnimator::leaveFightLater()
{
    co_await seconds(fightSeconds);
    OutFight();
    // The server may have named another player's mount during the fight.
    if (player && !player->mIsMain)
        player->UpMount3D();
}

void Player3DAnimator::OutFight()
{
    // The flag may already be off, as after an early leaveFightPose; the main player's buttons are
    // then hidden once more.
    if (!animator)
        return;
    animator->setBool(FIGHT_HASH, false);
    if (player && player->mIsMain)
        MsgDispatch::SendMsg(LocalMsgType::HIDE_SKILL_BUTTON, {}, true);
}

int32_t Player3DAnimator::nextHASH() const
{
    return _nextHASH;
}

void Player3DAnimator::setNextHASH(int32_t action)
{
    _nextHASH = action;
    if (action == 0 || !node()->activeInTree())
        return;
    // The old routine must go first, or it would clear the new action too early: with actions at 0
    // and 0.4 seconds, the second would be unlocked at 0.5 and not at 0.9.
    stopRoutine(unlocking);
    unlocking = startRoutine(unlockLater());
}

Routine Player3DAnimator::unlockLater()
{
    co_await seconds(lockSeconds);
    _nextHASH = 0;
}

int32_t Player3DAnimator::GetStateTag() const
{
    // The tag is read only from an active animator with a controller; -1 stands for no state.
    return animator && animator->node()->activeInTree() && animator->controller()
               ? animator->stateTag()
               : -1;
}

bool Player3DAnimator::IsStateTag(int32_t stateTag) const
{
    return GetStateTag() == stateTag;
}

bool Player3DAnimator::CanUseSkill() const
{
    // This lists the states that forbid a skill, so a figure whose state can't be read may use
    // one. It does not look at _nextHASH, so a caller that needs the lock must ask nextHASH as
    // well.
    return !isAmong(GetStateTag(), {STATE_SKILL1, STATE_SKILL2, STATE_SKILL3, STATE_SKILL4});
}

bool Player3DAnimator::IsComboSkill() const
{
    return isAmong(GetStateTag(), {STATE_ATTACK, STATE_ATTACK2});
}

bool Player3DAnimator::CanMove() const
{
    if (!player) {
        LoggerHelper::Debug("在非身体模型上调用了CanMove()");
        return false;
    }
    // A figure with job 0 may move whatever its animation shows.
    if (player->mGhostJob == 0)
        return true;
    // This lists the states that permit a move, so a tag of -1 forbids it. The test of _nextHASH
    // covers the moment when a trigger is set but the tag is still that of idle or run.
    return _nextHASH == 0 &&
           isAmong(GetStateTag(),
                   {STATE_IDLE, STATE_RUN, STATE_COLLECT, STATE_SWIM_IDLE, STATE_SWIM_RUN,
                    STATE_MOUNT_IDLE, STATE_MOUNT_IDLE1, STATE_MOUNT_IDLE2, STATE_MOUNT_IDLE3,
                    STATE_MOUNT_RUN, STATE_MOUNT_RUN1, STATE_MOUNT_RUN2, STATE_MOUNT_RUN3});
}

bool Player3DAnimator::IsHero() const
{
    // Monsters count as heroes here, so they too get the fight pose and have their actions
    // cleared.
    return player &&
           isAmong(player->mObjectType, {InterGhost::GHOST_TYPE_PLAYER, InterGhost::GHOST_TYPE_THIS,
                                         InterGhost::GHOST_TYPE_MONSTER});
}

bool Player3DAnimator::IsInFightAni() const
{
    return isLive() && animator->getBool(FIGHT_HASH);
}

bool Player3DAnimator::IsInSwimAni() const
{
    return isLive() && animator->getBool(SWIM_HASH);
}

bool Player3DAnimator::isLive() const
{
    // A hidden figure is not live, so the methods that ask this leave its parameters alone.
    return animator && node()->activeInTree();
}

bool Player3DAnimator::has(int32_t state) const
{
    // Without an animator the answer is false, so after a true one the callers use the animator
    // without another test. It says nothing about whether the node is active.
    return animator && animator->hasState(state);
}

Ref<StateMachineAttack> Player3DAnimator::stateMachineAttack() const
{
    // The behaviour is looked up anew with each call, so it follows a change of animator. It may
    // be null, which request tests for.
    return behaviourOf<StateMachineAttack>(animator);
}

Ref<StateMachineAttack2> Player3DAnimator::stateMachineAttack2() const
{
    return behaviourOf<StateMachineAttack2>(animator);
}

Ref<StateMachineAttack3> Player3DAnimator::stateMachineAttack3() const
{
    return behaviourOf<StateMachineAttack3>(animator);
}

Ref<StateMachineSkill1> Player3DAnimator::stateMachineSkill1() const
{
    return behaviourOf<StateMachineSkill1>(animator);
}

Ref<StateMachineSkill2> Player3DAnimator::stateMachineSkill2() const
{
    return behaviourOf<StateMachineSkill2>(animator);
}

Ref<StateMachineSkill3> Player3DAnimator::stateMachineSkill3() const
{
    return behaviourOf<StateMachineSkill3>(animator);
}

Ref<StateMachineSkill4> Player3DAnimator::stateMachineSkill4() const
{
    return behaviourOf<StateMachineSkill4>(animator);
}

Ref<StateMachineJump> Player3DAnimator::stateMachineJump() const
{
    return behaviourOf<StateMachineJump>(animator);
}

// Gives the behaviour for a leap of kind 1, and the next method the one for kind 2. Leap uses both
// through their base StateMachineLeap and skips the effect and the message to the server if the
// result is null.
Ref<StateMachineLeap1> Player3DAnimator::stateMachineLeap() const
{
    return behaviourOf<StateMachineLeap1>(animator);
}

Ref<StateMachineLeap2> Player3DAnimator::stateMachineLeap2() const
{
    return behaviourOf<StateMachineLeap2>(animator);
}
