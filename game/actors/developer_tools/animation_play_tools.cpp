/*
 * Runs a routine that triggers the attack and shows a text with it, then waits and begins again
 * until it is stopped.
 */
#include "actors/developer_tools/animation_play_tools.h"

#include "core/global.h"
#include "engine/animation/animator.h"
#include "engine/widgets/label.h"
#include "engine/widgets/tools.h"

void AnimationPlayTools::onTools()
{
    if (Tools::button("Play Attack")) {
        hurtText->setText("");
        PlayAttackAnim();
    }
    if (Tools::button("Stop Attack")) {
        // The routine may be stopped while its text is still visible, so the text is cleared here.
        hurtText->setText("");
        StopAttackAnim();
    }
}

void AnimationPlayTools::PlayAttackAnim()
{
    // A second press must not start a second loop.
    if (!animTasklet.running())
        animTasklet = startRoutine(keepAttacking());
}

void AnimationPlayTools::StopAttackAnim()
{
    stopRoutine(animTasklet);
}

Routine AnimationPlayTools::keepAttacking()
{
    static constexpr float textSeconds = 0.1f;
    for (;;) {
        animator->setTrigger("attack");
        hurtText->setText(Global::GetTip("A_P_T_10535"));
        co_await seconds(textSeconds);
        hurtText->setText("");
        // With an attackSpeed of 1, the waits are 0.1 and 0.9 seconds.
        co_await seconds(attackSpeed - textSeconds);
    }
}
