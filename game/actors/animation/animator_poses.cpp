/*
 * Changes a figure's pose by setting flags, numbers and triggers of its animator, while a few
 * methods play a state directly. A new pose first clears what would compete with it, such as the
 * fight pose, the run or waiting actions. The flags last until a counterpart clears them:
 * EndCollect ends BeginCollect, and Relive ends both Die and QuickDie. Methods that share such a
 * flag must therefore be called in pairs.
 */
#include "actors/animation/player3d_animator.h"
#include "actors/effects/particle_effect_control.h"
#include "core/scene/transform_helpers.h"
#include "engine/animation/animator.h"

void Player3DAnimator::Run()
{
    if (!isLive() || !has(STATE_RUN))
        return;
    animator->setBool(RUN_HASH, true);
    animator->resetTrigger(INJURE_HASH);  // else the figure would flinch when it stops
}

void Player3DAnimator::Stop()
{
    if (isLive() && has(STATE_RUN))
        animator->setBool(RUN_HASH, false);
}

void Player3DAnimator::Injure()
{
    if (!isLive())
        return;
    // Even a figure without an injure state enters the fight pose, and each hit starts its
    // countdown anew.
    EnterFight();
    if (has(STATE_INJURE))
        animator->setTrigger(INJURE_HASH);
}

void Player3DAnimator::Die()
{
    if (!isLive())
        return;
    leaveFightPose();
    Stop();
    // An attack trigger that is still waiting could otherwise fire after the death.
    ClearAction();
    animator->setBool(DIE_HASH, true);
    ShowBoxAnimator();
}

// Opens the lid of a treasure chest, which is how a chest dies. The lid has an animator of its own.
void Player3DAnimator::ShowBoxAnimator()
{
    const Text& name = node()->name();
    if (!name.starts_with("70019") && !name.starts_with("70020") && !name.starts_with("70021"))
        return;
    // An animator whose node has the same name as the chest is passed over, so the chest's own
    // stays untouched.
    for (const Ref<Animator>& lid : node()->allBelow<Animator>())
        if (lid->node()->name() != name) {
            lid->setEnabled(true);
            SceneNodeExpand::BQHideShow(lid->node());
        }
}

void Player3DAnimator::QuickDie()
{
    if (!isLive())
        return;
    Stop();
    ClearAction();
    if (has(STATE_DIE))
        animator->setBool(QUICK_DIE_HASH, true);
}

void Player3DAnimator::Relive()
{
    if (!isLive())
        return;
    Stop();
    ClearAction();
    // Death may have come through Die or through QuickDie, so both flags are cleared.
    animator->setBool(DIE_HASH, false);
    animator->setBool(QUICK_DIE_HASH, false);
    // These may be left from a chain of leaps that death has cut short.
    animator->resetTrigger("leapTrigger");
    animator->resetTrigger("leapTrigger2");
}

void Player3DAnimator::BeginCollect()
{
    if (!isLive())
        return;
    leaveFightPose();
    animator->setBool(RUN_HASH, false);
    animator->setBool(COLLECT_HASH, true);
}

void Player3DAnimator::EndCollect()
{
    if (isLive() && IsHero() && has(STATE_COLLECT))
        animator->setBool(COLLECT_HASH, false);
}

void Player3DAnimator::SitDown()
{
    if (isLive() && has(STATE_SITDOWN))
        animator->setBool(SITDOWN_HASH, true);
}

void Player3DAnimator::BeginSitting()
{
    if (!isLive())
        return;
    leaveFightPose();
    animator->setBool(RUN_HASH, false);
    animator->setBool(SITDOWN_HASH, true);
}

void Player3DAnimator::EndSitting()
{
    if (isLive() && IsHero() && has(STATE_SITDOWN))
        animator->setBool(SITDOWN_HASH, false);
}

void Player3DAnimator::SetMountAniIndex(int32_t mount_index, int32_t mount_fly_index)
{
    if (!isLive())
        return;
    animator->setInt(MOUNT_FLY_INDEX_HASH, mount_fly_index);
    animator->setInt(MOUNT_INDEX_HASH, mount_index);
}

void Player3DAnimator::UpMount()
{
    Stop();
    if (isLive())
        animator->setBool(MOUNT_HASH, true);
}

void Player3DAnimator::DownMount()
{
    if (isLive())
        animator->setBool(MOUNT_HASH, false);
}

void Player3DAnimator::BeginSwim()
{
    // The run flag goes off here, but a figure that is still walking sets it again with the next
    // step, through Run.
    Stop();
    if (!isLive())
        return;
    leaveFightPose();
    animator->setBool(SWIM_HASH, true);
}

void Player3DAnimator::EndSwim()
{
    Stop();
    if (isLive())
        animator->setBool(SWIM_HASH, false);
}

// Ends the fight pose early, which also hides the main player's skill buttons. The countdown of
// EnterFight is not stopped and will call OutFight once more.
void Player3DAnimator::leaveFightPose()
{
    if (has(STATE_FIGHT_IDLE))
        OutFight();
}

// Only shows the attack: unlike the overload with a skill, it sets no lock, no fight pose and no
// skill effect.
void Player3DAnimator::Attack()
{
    if (isLive())
        animator->play(STATE_ATTACK);
}

void Player3DAnimator::AniShow()
{
    if (!isLive() || !has(SHOW_HASH))
        return;
    // SHOW_HASH is used as a state here, so the animator jumps to it without a trigger.
    animator->play(SHOW_HASH);
    if (particleEffectControl)
        particleEffectControl->PlayExhibitionEffect(true);
}

// Jumps straight to the sitting state. Only with loop is the flag set as well, and then EndSitting
// has to clear it.
void Player3DAnimator::PlaySitting(bool loop)
{
    if (isLive())
        animator->play(STATE_SITDOWN);
    if (loop)
        BeginSitting();
}

void Player3DAnimator::Sitting()
{
    if (has(STATE_SITDOWN))
        PlaySitting(true);
}

void Player3DAnimator::Greet()
{
    if (has(GREET_HASH))
        animator->setTrigger(GREET_HASH);
}

// Leaves the fight flag off, where ShowAttack turns it on after its wait. Neither starts the
// countdown of EnterFight, so the flag stays as they set it until something else changes it.
void Player3DAnimator::ShowIdle()
{
    if (!animator)
        return;
    animator->setBool(FIGHT_HASH, false);
    animator->setTrigger(SHOW_IDLE_HASH);
}

void Player3DAnimator::ShowAttack(float wait)
{
    if (animator)
        startRoutine(showAttackLater(wait));
}

Routine Player3DAnimator::showAttackLater(float wait)
{
    co_await seconds(wait);
    animator->setTrigger(SHOW_ATTACk_HASH);
    animator->setBool(FIGHT_HASH, true);
}
