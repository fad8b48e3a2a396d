/*
 * Holds three small effects that run by themselves or at a click: a steady turn, a swinging arrow
 * with a tip box, and a delayed clip.
 */
#include "ui/widgets/small_animators.h"

#include "engine/animation/animator.h"
#include "engine/animation/tween.h"
#include "engine/base/clock.h"

void SelfRotate::onFrame()
{
    node()->rotate(Vec3(x, y, z) * Clock::frameTime());
}

void TweenArrow::onCreate()
{
    TipsKuang->setActive(false);
    Tweens::moveLocalX(node(), float(x), 0.3f)->ease(Ease::Linear)->loops(-1, Loop::BackAndForth);
}

void TweenArrow::BG_Click()
{
    TipsKuang->setActive(true);
    // The box starts at double size and shrinks to normal in 0.25 seconds; then ScaleOver hides
    // it.
    TipsKuang->setLocalScale({2, 2, 1});
    Tweens::scale(TipsKuang, {1, 1, 1}, 0.25f)
        ->ease(Ease::Linear)
        ->onComplete({this, &TweenArrow::ScaleOver});
}

void TweenArrow::ScaleOver()
{
    Tweens::kill(TipsKuang);
    TipsKuang->setActive(false);
}

void ResultAnimation::onCreate()
{
    startRoutine(play());
}

Routine ResultAnimation::play()
{
    // Real seconds keep the wait independent of the game's time scale.
    co_await realSeconds(0.1);
    node()->component<ClipPlayer>()->play();
}
