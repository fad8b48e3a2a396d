/*
 * Animates one floating combat text from Play until it goes back to its pool. Play notes where the
 * node stands, picks a motion by RisingTextType and has EndStage run when that motion completes.
 * EndStage also runs when the node is hidden, or when a window opens over an experience text. The
 * kind, direction, cut type and head position are read as the motion is built, so they must be set
 * before Play.
 */
#include "combat/damage_text/rising_text.h"

#include "engine/animation/animator.h"
#include "engine/animation/tween.h"
#include "engine/base/clock.h"
#include "engine/widgets/label.h"
#include "ui/panels/ui_manager.h"

// The sign's place in signs picks the word at the same place in words. With signs "+-", the text
// "-120" becomes words[1] followed by "120". The check for an empty text comes first because
// front() needs a character.
void RisingText::setText(const Text& text)
{
    const size_t sign = text.empty() ? Text::npos : signs.find(text.front());
    labelQuill->setText(sign == Text::npos ? text : words[int(sign)] + text.substr(1));
}

void RisingText::SetPlayerHeadPos(Vec3 position)
{
    HeadPosv3 = position;
}

void RisingText::Play(bool isMainPlayer)
{
    isPlaying = true;
    if (!node()->activeInTree())  // hidden already, so onDisable would never end the text
        return EndStage();
    // Earlier motions leave the node shrunk or the label faded to 0, so both are restored before a
    // reused text moves again.
    node()->setLocalScale({1, 1, 1});
    SetTextMeshAlpha(labelQuill, 1);
    // The motions below are placed relative to this point, so it must be read before they move the
    // node.
    Posv3 = node()->localPosition();
    switch (RisingTextType) {
    case LabelType::AddHp: animSequence = heal(); break;
    case LabelType::CutHp: animSequence = isMainPlayer ? sinkFromHero() : leapFromVictim(); break;
    case LabelType::AddExp: animSequence = gainExperience(); break;
    case LabelType::FlyQuillSkillPicture: animSequence = announceSkill(); break;
    case LabelType::FlyCombatSkillPicture: animSequence = popUp(); break;
    }
    if (animSequence)
        animSequence->onComplete({this, &RisingText::EndStage});
}

void RisingText::EndStage()
{
    // An early end must stop the tween, or it would go on moving a text that the pool may hand out
    // again. Emptying the member first leaves a repeated call nothing to kill.
    if (const Ref<Tween> motion = std::exchange(animSequence, nullptr))
        motion->kill();
    isPlaying = false;
    if (FightLabelManager::Instance)
        FightLabelManager::Instance->Recycle(this);
}

void RisingText::SetTextMeshAlpha(const Ref<Label>& label, float alpha)
{
    if (label)
        label->setAlpha(alpha);
}

void RisingText::onFrame()
{
    if (isPlaying && risesOverWorld && UIManager::HasWindow())
        EndStage();  // it would lie on what the new window shows
}

void RisingText::onDisable()
{
    EndStage();
}

Ref<Tween> RisingText::heal()
{
    node()->setLocalPosition(Posv3 + Vec3{Random::between(-20.f, 40.f), 40});
    return Tweens::sequence()
        ->append(Tweens::scale(node(), scaled(1.2f), 0.5f)->ease(Ease::OutElastic))
        ->wait(0.5f)
        ->append(Tweens::scale(node(), {0.1f, 0.1f, 1}, 0.2f)->ease(Ease::Linear));
}

Ref<Tween> RisingText::sinkFromHero()
{
    node()->setLocalScale({1.1f, 1.1f, 1.1f});
    // The fade starts at 0.4 s and takes 0.6 s, so it ends together with the move of one second.
    return Tweens::sequence()
        ->append(Tweens::moveLocal(node(), Posv3 + Vec3{float(Random::between(-100, 99)), -50}, 1))
        ->insert(0.4f, Tweens::fade(labelQuill, 0, 0.6f));
}

Ref<Tween> RisingText::leapFromVictim()
{
    const float height = float(Random::between(50, 79));
    const float aside = RisingTextDir == LabelDir::Left    ? -100
                        : RisingTextDir == LabelDir::Right ? 100
                                                           : 0;
    // The fall goes on to the side of the first leap: for Left, aside is -100 and the text lands
    // 230 to the left of the head and 100 below it. Top and Down give 0, a straight leap.
    const Vec3 landing = HeadPosv3 + Vec3{2.3f * aside, -100};
    node()->setLocalScale(Vec3{1, 1, 1} * (RisingCutType == CutType::Crit ? 5 : 2));
    // The steps last 0.15, 0.1 and 0.7 s, 0.95 s in all. The fade runs from 0.65 to 0.95 s, so the
    // text vanishes as it lands.
    return Tweens::sequence()
        ->append(Tweens::scale(node(), {1.1f, 1.1f, 1}, 0.15f)->ease(Ease::InCubic))
        ->join(Tweens::moveLocal(node(), Posv3 + Vec3{aside, height}, 0.15f)->ease(Ease::Linear))
        ->append(Tweens::scale(node(), {1.7f, 1.7f, 1}, 0.1f)->ease(Ease::Linear))
        ->append(Tweens::jump(node(), landing, height, 1, 0.7f)->ease(Ease::Linear))
        ->insert(0.65f, Tweens::fade(labelQuill, 0, 0.3f)->ease(Ease::Linear));
}

Ref<Tween> RisingText::gainExperience()
{
    // Only a text that began with no window open is cut short by onFrame. One that began over a
    // window plays to its end.
    risesOverWorld = !UIManager::HasWindow();
    return Tweens::sequence()
        ->append(Tweens::moveLocal(node(), {310, -300, -2}, 1)->ease(Ease::Linear))
        ->insert(0.5f, Tweens::fade(labelQuill, 0, 0.5f)->ease(Ease::Linear));
}

// A text with an animation of its own plays that until it is hidden.
Ref<Tween> RisingText::announceSkill()
{
    const Ref<Animator> animator = node()->component<Animator>();
    if (!animator)
        return Tweens::moveLocal(node(), {330, 420, 0}, 1)->ease(Ease::Linear);
    animator->setEnabled(true);
    if (animator->controller())
        animator->play(animator->controller()->states.front().name);
    return nullptr;
}

Ref<Tween> RisingText::popUp()
{
    node()->setLocalScale(scaled(1));
    // The two scale steps are over after 0.2 s, but the rise inserted at 0 keeps the sequence
    // going for 1.2 s.
    return Tweens::sequence()
        ->append(Tweens::scale(node(), scaled(1.2f), 0.1f)->ease(Ease::Linear))
        ->append(Tweens::scale(node(), scaled(1), 0.1f)->ease(Ease::Linear))
        ->insert(0, Tweens::moveLocalY(node(), Posv3.y + 100, 1.2f)->ease(Ease::Linear));
}

Vec3 RisingText::scaled(float factor) const
{
    return {factor * float(ScaleX), factor * float(ScaleX), 1};
}
