/*
 * Each time the node is enabled, the icon shrinks from 2.4 times its size to normal, and three
 * real seconds later the node switches itself off.
 */
#include "bosses/notice/boss_come_effect.h"

#include "engine/animation/tween.h"

void BossComeEffect::onEnable()
{
    constexpr float far = 2.4f, seconds = 0.35f;
    Tweens::kill(icon_go);
    icon_go->setLocalScale({far, far, 1});
    Tweens::scale(icon_go, {1, 1, 1}, seconds)->ease(Ease::OutBack);
    mHideCor.start(hide());
}

Routine BossComeEffect::hide()
{
    co_await realSeconds(3);
    node()->setActive(false);
}
