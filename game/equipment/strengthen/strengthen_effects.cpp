/*
 * Plays what follows an attempt to strengthen: a success or failure effect, the sweeps over the
 * attributes, the bursts on the new star and the crit text. The sweeps end by the timer
 * hideEffectCor and the star runs as a routine in starSequence, so both outlast the call and must
 * be stopped before a new start or redraw. The star itself is lit by SetStar at the end of that
 * routine.
 */
#include "engine/widgets/tweener.h"
#include "equipment/strengthen/equip_up_grade_logic.h"
#include "protocol/records/item.h"

namespace LogicLibrary {

void EquipUpGradeLogic::PlayEffect(bool isSuc)
{
    constexpr double sweepSeconds = 1;
    (isSuc ? difEff : sucEff).hide();
    if (!isSuc)
        return difEff.play("equipup_fail_effect", Data->effParent);
    sucEff.play("equipup_success_effect", Data->effParent);
    // Stops the timer of an earlier success too, which would otherwise cut the new sweeps short.
    HideEffect();
    for (const Ref<Sprite>& sweep : Data->AttrEffectList)
        sweep->node()->setActive(true);
    hideEffectCor.after(sweepSeconds, {this, &EquipUpGradeLogic::HideEffect});
    if (mTargetEquip)
        starSequence.start(lightStar(mTargetEquip->mUpgradeCount % 10));
}

// Plays two bursts on the new star, and then lights it. The tenth level lights the last star.
Routine EquipUpGradeLogic::lightStar(int32_t unit)
{
    // A unit of 0 is valid and stands for a full row: level 20 bursts on the last star, level 23
    // on Stars[2].
    if (unit < 0 || unit > Data->Stars.size() || Data->Stars.empty())
        co_return;
    const Ref<Sprite> star = unit > 0 ? Data->Stars[unit - 1] : Data->Stars.back();
    starEffect.play("star_effect", star);
    co_await realSeconds(0.25);
    starEffect.play("star_effect", star);
    co_await realSeconds(0.3);
    starEffect.hide();
    SetStar(unit);
}

void EquipUpGradeLogic::stopStarEffect()
{
    starSequence.stop();
    starEffect.hide();
}

void EquipUpGradeLogic::HideEffect()
{
    hideEffectCor.stop();
    for (const Ref<Sprite>& sweep : Data->AttrEffectList)
        sweep->node()->setActive(false);
}

void EquipUpGradeLogic::PlayCritEffect(const Text& text)
{
    // The tweens start from the present scale and alpha, so a second crit needs the start values
    // back first.
    ReSetEffect();
    Data->mCrit1->setText(text);
    Data->mCrit2->setText(text);
    Data->CritObj->setActive(!text.empty());
    ScaleTween::begin(Data->mCrit1->node(), 0.15f, {1, 1, 1});
    ScaleTween::begin(Data->mCrit2->node(), 0.3f, {2, 2, 1});
    const auto fade = AlphaTween::begin(Data->mCrit2->node(), 0.3f, 0);
    // Emptied first, so that repeated crits do not add the same handler again.
    fade->finished.clear();
    fade->finished.add({Data, &EquipUpGradeData::CritEffectFinished});
}

void EquipUpGradeLogic::ReSetEffect()
{
    Data->CritObj->setActive(false);
    Data->mCrit1->node()->setLocalScale({1.5f, 1.5f, 1});
    Data->mCrit2->node()->setLocalScale({1, 1, 1});
    Data->mCrit2->setAlpha(1);
}

void EquipUpGradeLogic::CritEffectFinished()
{
    Data->CritObj->setActive(false);
    for (const Ref<Tweener>& tween : Data->CritObj->allBelow<Tweener>(true))
        tween->setEnabled(false);
}

}
