/*
 * Shows a skill's cool-down as a shrinking shade with a number of seconds, and plays the press and
 * ready effects. EnterCD starts it when the skill enters its cool-down, SetButton when a skill is
 * put on the button, and both go through BeginCD. tickCoolDown then adds real time and draws the
 * share with SetCDFillAMount until the time is up.
 */
#include "combat/skills/skill_cd_manager.h"
#include "combat/skills/skill_util.h"
#include "core/global.h"
#include "core/scene/transform_helpers.h"
#include "engine/base/clock.h"
#include "engine/widgets/tweener.h"
#include "main_screen/combat_pad/rotary_button.h"
#include "tables/skilldefDB.h"

void RotaryButton::OnSkillEnterCd(int32_t skillID)
{
    if (skillID == ButtonID)
        EnterCD();
}

void RotaryButton::EnterCD()
{
    const Ref<skilldefDB> skill = SkillUtil::GetDefByIDAndLevel(ButtonID, -1);
    if (!skill || skill->_t_cd <= 0)
        return;
    // Milliseconds become whole seconds and the rest is dropped: 2500 gives 2.
    const int32_t wholeSeconds = skill->_t_cd / 1000;
    SkillCDManager::Instance->BeginCD(ButtonID, float(wholeSeconds));
    BeginCD(float(wholeSeconds), 0);
}

void RotaryButton::BeginCD(float cd, float fullTime)
{
    PlayEffect();
    spriteCD->setFillAmount(0);
    mCDTime = fullTime != 0 ? fullTime : cd;
    // cd is what remains of fullTime: with 3 of 10 seconds left, 7 have passed. A fullTime of 0
    // means that cd is the whole.
    mCurCDTime = fullTime > 0 && cd < fullTime ? fullTime - cd : 0;
    mCDBegin = true;
    time = Clock::realTime();
}

void RotaryButton::tickCoolDown()
{
    constexpr int32_t framesPerTick = 3;
    frameCount = (frameCount + 1) % framesPerTick;
    if (frameCount != 0 || !mCDBegin || !spriteCD)
        return;
    const double now = Clock::realTime();
    // Adding the real time since the last tick makes up for the frames skipped in between. If
    // mCDTime is 0, the cool-down ends right here.
    mCurCDTime += float(now - std::exchange(time, now));
    if (mCurCDTime < mCDTime)
        return SetCDFillAMount(mCurCDTime / mCDTime, false);
    SetCDFillAMount(0, true);
    mCDBegin = false;
}

void RotaryButton::SetCDFillAMount(float value, bool isCDOver)
{
    const bool cooling = value != 0;
    spriteCD->setFillAmount(cooling ? 1 - value : 0);
    labelCountDown->node()->setActive(cooling);
    if (cooling) {
        SceneNodeExpand::BQHide(particleEffectParent);
        // At 0.75 of 10 seconds, 2.5 remain, cut to 2; adding 1 shows 3, so the last second reads
        // 1 and not 0.
        labelCountDown->setText(std::to_string(toLong(mCDTime - mCDTime * value) + 1));
    } else if (isCDOver && isGodSkill && !objLock->active())
        ShowParticleEffect(godSkillReady, false);
}

void RotaryButton::HideCD()
{
    SetCDFillAMount(0, false);
    HideEffect();
    // Makes the next tick end a cool-down that is still marked as running.
    mCDTime = 0;
}

bool RotaryButton::IsCDIng() const
{
    return mCDBegin;
}

void RotaryButton::BackLogin()
{
    if (std::exchange(mCDBegin, false))
        SetCDFillAMount(0, false);
    mCurCDTime = 0;
}

void RotaryButton::PlayEffect()
{
    effect->setActive(true);
    // Rewinding first lets a quick second press play the effect in full.
    for (const Ref<Tweener>& tween : effect->components<Tweener>()) {
        tween->toBeginning();
        tween->playForward();
    }
}

void RotaryButton::HideEffect()
{
    SceneNodeExpand::BQHide(effect);
}

void RotaryButton::ShowParticleEffect(const Text& name, bool needHide)
{
    readyEffect.show(name, particleEffectParent->component<Sprite>());
    particleEffectParent->setActive(true);
    if (needHide && node()->activeInTree()) {
        countDownCor.start(countDownHide());
    }
}

Routine RotaryButton::countDownHide()
{
    co_await seconds(0.5);
    particleEffectParent->setActive(false);
}

void RotaryButton::SetEffectPosition(Vec3) {}
