/*
 * Chooses the hero's target and plays his blows, skills and jump. The three blows form a combo
 * whose progress is nowAttackState: PlayerAttack picks the blow by it, the animator's callbacks
 * OnEnterMachineAttack1 to 3 advance it, and DelayResetAttackState sets it back to 0. A
 * UseSkillParam carries the cast from the caller through the animator to the callbacks, and
 * PlayerAttack may change its skillType on the way.
 */
#include "actors/animation/player3d_animator.h"
#include "actors/hero/player3d_main.h"
#include "actors/skill_effects/skill_cast.h"
#include "combat/auto_combat/hook_controller.h"
#include "combat/skills/job.h"
#include "combat/skills/skill_util.h"
#include "combat/skills/use_skill_param.h"
#include "combat/targets/attack_target_finder.h"
#include "core/global.h"
#include "protocol/records/character.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"

using InterMsg::InterGhost;

namespace {

// While nowAttackState has this value, PlayerAttack starts no further blow.
constexpr int32_t lastBlow = 3;

// Returns whether the hero keeps his target for the next attack. He drops a monster too, since
// another one may be nearer by now.
bool staysTarget(const DisplayPixesObject& target, const Player3DMain& hero)
{
    if (target.isDie)
        return false;
    switch (target.mObjectType) {
    case InterGhost::GHOST_TYPE_NPC:
    case InterGhost::GHOST_TYPE_PLANT:
    case InterGhost::GHOST_TYPE_MONSTER: return false;
    case InterGhost::GHOST_TYPE_PLAYER:
        // What counts is where the hero himself stands, not where the target stands.
        return !world::isSafe(hero.mLogicPositionX, hero.mLogicPositionY);
    default: return true;
    }
}

// Makes the hero dismount and stand still for a skill. Returns false if he has no body yet, or if
// the skill is still playing.
bool standsReady(Player3DMain& hero, int32_t skillState)
{
    // The hero dismounts even if the result is false. The state is checked before StopMove, so
    // asking again for a skill that is still playing doesn't stop him.
    hero.DownMount3D(false);
    if (hero.IsState(skillState))
        return false;
    hero.StopMove();
    return !hero.NoAnimator();
}

void countBlow(Player3DMain& hero, int32_t blow)
{
    // The state is set first because the routine reads it to choose its wait. The earlier routine
    // is stopped because it would otherwise reset the combo while the next blow is due.
    hero.nowAttackState = blow;
    hero.stopRoutine("DelayResetAttackState");
    hero.startRoutine("DelayResetAttackState");
}

}

bool Player3DMain::autoAttack(bool isFind)
{
    if (mAttackTarget && !staysTarget(*mAttackTarget, *this))
        setAttackTarget(nullptr);
    const auto held = mAttackTarget.as<Player3D>();
    // staysTarget has already dropped a target marked isDie. This also replaces one that is merely
    // in its death animation, but only if the caller lets the hero search.
    if (isFind && (!mAttackTarget || (held && held->IsState(Player3DAnimator::STATE_DIE))))
        setAttackTarget(FindNearestTarget());
    if (!mAttackTarget) {
        if (playerAnimator)
            playerAnimator->ClearAction();
        return false;
    }
    // From here on only flags and the last target are recorded; no blow is started here.
    FindRoadAttack = true;
    DisplayMap::setMLastFindTargetName(mAttackTarget->mUniqueID);
    DisplayMap::mLastFindTargetID = mAttackTarget->mParam;
    DisplayMap::mStartAutoFight = true;
    if (_hookController)
        DisplayMap::mUseSkillNowFlag = true;
    return true;
}

Ref<Player3D> Player3DMain::FindNearestTarget()
{
    return make<AttackTargetFinder>(this)->FindNearestTarget();
}

void Player3DMain::PlayerAttack(int32_t baseID, const Ref<UseSkillParam>& usp)
{
    DownMount3D(false);
    if (nowAttackState == lastBlow)
        return;
    StopMove();
    if (!playerAnimator)
        return;
    if (Global::IsMainPlayerInBodyChanging()) {
        if (!Global::IsGodsSystemAttackSkill(usp->skillType))
            return;
        // In a changed body the skill comes from the body and the blow, and `baseID` isn't used.
        usp->skillType = Global::GetGodsAttackSkillID(world::self()->mBodyId, nowAttackState);
    } else if (nowAttackState != 0)
        usp->skillType = baseID + nowAttackState;

    // The state advances in the callbacks and not here, so a blow whose callback doesn't come
    // isn't counted, and the next call plays the same one again.
    switch (nowAttackState) {
    case 0: return playerAnimator->Attack(usp, {this, &Player3DMain::OnEnterMachineAttack1});
    case 1: return playerAnimator->Attack2(usp, {this, &Player3DMain::OnEnterMachineAttack2});
    case 2: return playerAnimator->Attack3(usp, {this, &Player3DMain::OnEnterMachineAttack3});
    }
}

void Player3DMain::OnEnterMachineAttack1(const Ref<UseSkillParam>&)
{
    countBlow(*this, 1);
}

void Player3DMain::OnEnterMachineAttack2(const Ref<UseSkillParam>&)
{
    countBlow(*this, 2);
}

void Player3DMain::OnEnterMachineAttack3(const Ref<UseSkillParam>&)
{
    countBlow(*this, lastBlow);
}

// Begins the combo anew if the next blow doesn't follow in time.
Routine Player3DMain::DelayResetAttackState()
{
    // After the first or second blow the player has 1.5 seconds to go on. After the third the
    // state is cleared almost at once, so that the next attack is a first blow again.
    co_await seconds(nowAttackState == lastBlow ? 0.01 : 1.5);
    nowAttackState = 0;
}

void Player3DMain::PlayerSkill1(const Ref<UseSkillParam>& usp)
{
    if (standsReady(*this, Player3DAnimator::STATE_SKILL1))
        playerAnimator->Skill1(usp);
}

void Player3DMain::PlayerSkill2(const Ref<UseSkillParam>& usp)
{
    if (standsReady(*this, Player3DAnimator::STATE_SKILL2))
        playerAnimator->Skill2(usp);
}

void Player3DMain::PlayerSkill3(const Ref<UseSkillParam>& usp)
{
    // standsReady runs first, so a hero whose job is outside this range has dismounted and stopped
    // although no skill follows.
    if (standsReady(*this, Player3DAnimator::STATE_SKILL3) && mGhostJob >= Job::ZHANSHI_INDEX &&
        mGhostJob <= Job::QIANG_INDEX)
        playerAnimator->Skill3(usp, {this, &Player3DMain::OnSkill3});
}

void Player3DMain::OnSkill3(const Ref<UseSkillParam>& usp)
{
    dash(usp);
}

void Player3DMain::PlayerSkill4(const Ref<UseSkillParam>& usp)
{
    if (standsReady(*this, Player3DAnimator::STATE_SKILL4))
        playerAnimator->Skill4(usp);
}

// Casts a skill that has no animation. The other skills ask the server when their animation begins,
// this one asks at once.
void Player3DMain::PlayerSkill5(const Ref<UseSkillParam>& usp)
{
    DownMount3D(false);
    StopMove();
    if (!playerAnimator)
        return;
    SkillUtil::UseSkill(usp->skillType, usp->targetX, usp->targetY, usp->targetParam, usp->angle);
    playerAnimator->OtherSkill(usp, {this, &Player3D::OnOtherSkill1CallBack});
}

void Player3DMain::PlayerJump(const Ref<UseSkillParam>& usp)
{
    if (!standsReady(*this, Player3DAnimator::STATE_JUMP))
        return;
    // Comes after the check, so a jump asked for during a jump doesn't end the automatic walk.
    StopAutoMove();
    playerAnimator->Jump(usp, {this, &Player3DMain::OnJumpCallBack});
}

void Player3DMain::OnJumpCallBack(const Ref<UseSkillParam>& usp)
{
    constexpr int32_t speed = 800;
    quickMoveType = 0;
    // The hero moves only once the animator calls back. `usp->eff` must be set by then, as it
    // holds the landing cell.
    QuickMoveToLogic(usp->eff->emptyX, usp->eff->emptyY, speed);
}
