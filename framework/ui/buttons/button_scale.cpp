/*
 * Shrinks the target on a press and lets it grow back on release, one movement at a time.
 * onPress() starts a movement, and scaled() decides at its end whether another must follow.
 */
#include "ui/buttons/button_scale.h"

#include "engine/widgets/tweener.h"

void BQButtonScale::onCreate()
{
    if (!tweenTarget)
        tweenTarget = node();
    selfScale = tweenTarget->localScale();
}

void BQButtonScale::onPress(bool down)
{
    isPressed = down;
    // While a movement runs, only isPressed is updated; scaled() reads it later.
    if (!tweenTarget || ScaleUp || ScaleDwon)
        return;
    (down ? ScaleDwon : ScaleUp) = true;
    scaleTo(down ? Vec3(selfScale.x * minScale, selfScale.y * minScale, 1) : selfScale);
}

void BQButtonScale::scaleTo(Vec3 scale)
{
    mScale = ScaleTween::begin(tweenTarget, duration, scale);
    mScale->curve = Ease::InOutSine;
    const Callback<> end(this, &BQButtonScale::scaled);
    // Removing it first keeps the callback registered once, even on a tween that is used again.
    mScale->finished.remove(end);
    mScale->finished.add(end);
}

// A button that was released while it still shrank grows back now.
void BQButtonScale::scaled()
{
    // If the button is still held, both flags end up false, so the release can start the growth.
    ScaleUp = std::exchange(ScaleDwon, false) && !isPressed;
    if (ScaleUp)
        scaleTo(selfScale);
}

void BQButtonScale::onEnable()
{
    reset();
}

void BQButtonScale::onDisable()
{
    reset();
}

void BQButtonScale::reset()
{
    isPressed = ScaleUp = ScaleDwon = false;
    destroy(std::exchange(mScale, nullptr));
    if (tweenTarget)
        tweenTarget->setLocalScale({1, 1, 1});
}
