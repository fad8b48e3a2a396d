/*
 * Flashes a material by raising its alpha in steps and lowering it again. PlayEffect resets the
 * state, and onFrame goes from FadeIn to FadeOut, then hides the node when mCount reaches 0. Each
 * step builds on startColor, so colours have to go through setColor, which keeps it equal to the
 * material's colour.
 */
#include "ui/widgets/tab_effect.h"

#include "engine/base/clock.h"
#include "engine/render/renderer.h"
#include "ui/color_format_helper.h"

static constexpr Color invisible{1, 1, 1, 0};

void TabEffect::onCreate()
{
    if (childQuad)
        effectMateral = childQuad->component<Renderer>()->material();
}

void TabEffect::PlayEffect()
{
    node()->setActive(true);
    setColor(invisible);
    node()->setLocalScale({175, 175, 1});
    mFadeInTime = mFadeOutTime = 0;
    mEffectStatus = EffectStatus::FadeIn;
    mCount = 1;
}

// Takes at most one step in a frame, in real time, so the flash goes on while the game is paused.
void TabEffect::onFrame()
{
    if (mCount < 1)
        return;
    const bool fadesIn = mEffectStatus == EffectStatus::FadeIn;
    float& gathered = fadesIn ? mFadeInTime : mFadeOutTime;
    gathered += Clock::unscaledFrameTime();
    // At 60 frames a second a step up comes in each frame, but a step down in every second one,
    // since 0.017 doesn't exceed 0.03 and 0.033 does.
    if (gathered <= (fadesIn ? mFadeInSp : mFadeOutSp))
        return;
    gathered = 0;

    Color next = startColor;
    next.a += fadesIn ? mFadeInSize : -mFadeInSize;
    if (fadesIn && next.a >= 1) {
        next = ColorFormatHelper::GetColor("white");
        mEffectStatus = EffectStatus::FadeOut;
    } else if (!fadesIn && next.a <= 0) {
        next = invisible;
        mEffectStatus = EffectStatus::FadeIn;
        if (--mCount <= 0)
            node()->setActive(false);
    }
    setColor(next);
}

void TabEffect::setColor(Color color)
{
    startColor = color;
    effectMateral->setColor("_MainColor", color);
}
