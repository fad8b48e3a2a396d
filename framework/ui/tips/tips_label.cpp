/*
 * Moves and removes notices of a gain, and plays series of pictures on sprites. A notice takes its
 * path from noticePlaces and is destroyed by a delayed Vanish(), which makeRoom() can bring
 * forward. The picture player switches between play() and pause() by the time it has played, and
 * both share mEffectTime as their clock.
 */
#include "ui/tips/tips_label.h"

#include "engine/animation/tween.h"
#include "engine/base/clock.h"
#include "ui/panels/ui_manager.h"
#include "ui/tips/notice_places.h"

void TipsLabel::onStart()
{
    constexpr float secondsSeen = 2.5f;
    rise();
    // makeRoom() may have been called before the start, and its earlier end must stand.
    if (!isCallPending("Vanish"))
        callLater("Vanish", secondsSeen);
}

void TipsLabel::onFrame()
{
    if (isOverWorld_ && UIManager::HasWindow())
        rise();  // otherwise it would cover what the new window shows
}

void TipsLabel::rise()
{
    constexpr float z = -2000, speed = 112;
    if (rising_)
        rising_->kill();
    isOverWorld_ = !UIManager::HasWindow();
    const auto [from, to] = noticePlaces::gain(number);
    node()->setLocalPosition({from.x, from.y, z});
    // The time follows from the distance: 40 units below a window take about 0.36 seconds, 10
    // units without one about 0.09.
    rising_ = Tweens::moveLocal(node(), {to.x, to.y, z}, (to.y - from.y) / speed);
    rising_->ease(Ease::Linear);
}

void TipsLabel::makeRoom()
{
    constexpr double secondsOfRise = 1;
    cancelCalls("Vanish");
    // A notice begun at 10.0 and called at 10.4 has 0.6 seconds left; after a full second it goes
    // without delay.
    callLater("Vanish", float(std::max(begun_ + secondsOfRise - Clock::gameTime(), 0.)));
}

void TipsLabel::Vanish()
{
    destroy(node());
}

Routine TipsLabel::Signout()
{
    // The background's alpha decides the end. From 1 it takes about half a second.
    while (LabelBg->alpha() > 0) {
        co_await seconds(0.05);
        Label->setAlpha(Label->alpha() - 0.1f);
        LabelBg->setAlpha(LabelBg->alpha() - 0.1f);
    }
    destroy(node());
}

void TipsLabel::WaitTime() {}

void TipsLabel::WhenStopMove() {}

void TipsLabel::CreateGodHoodEffect(int32_t) {}

void TipsEffectUV::onFrame()
{
    mEffectTime += Clock::unscaledFrameTime();
    if (mEffectPlayTimeCount == 0 || mEffectPlayTime < mEffectPlayTimeCount)
        play();
    else if (mDelay)
        pause();
}

void TipsEffectUV::play()
{
    if (mEffectTime < mSpeed)
        return;
    mEffectPlayTime += std::exchange(mEffectTime, 0);
    for (const Ref<Sprite>& sprite : drawnSprites()) {
        sprite->setSpriteName(mHead + std::to_string(frame));
        if (mIsMakePixelPerfect)
            sprite->fitToPixels();
    }
    // The picture numbered mCount is shown too, so an mCount of 3 plays 0, 1, 2, 3 and then 0
    // again.
    frame = frame < mCount ? frame + 1 : 0;
}

void TipsEffectUV::pause()
{
    // The sprites are off until the delay is over. Then both times restart, but frame doesn't, so
    // playing goes on with the next picture.
    const bool isOver = mEffectTime >= mDelayTime;
    if (isOver)
        mEffectTime = mEffectPlayTime = 0;
    for (const Ref<Sprite>& sprite : drawnSprites())
        sprite->setEnabled(isOver);
}

List<Ref<Sprite>> TipsEffectUV::drawnSprites() const
{
    return mSpriteType == SpriteType::UIsprite ? mEffectSprites : List<Ref<Sprite>>();
}
