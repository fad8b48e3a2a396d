/*
 * Steps through sprite names built from a prefix and a number, and gives the current one to all
 * sprites in the list. The names are cached, and suffixNow minus suffixBegin is the place in that
 * cache. After the last frame the animation either hides its node or starts over after a pause.
 */
#include "ui/widgets/frame_animation.h"

#include "engine/widgets/widget.h"
#include "ui/widgets/step_timer.h"

void BQFrameAnimation::ChangeAnimation(const Text& prefix, int32_t suffixBegin, int32_t suffixEnd,
                                       float updateTime)
{
    this->prefix = prefix;
    this->suffixBegin = suffixBegin;
    this->suffixEnd = suffixEnd;
    this->updateTime = updateTime;
    // The cache is checked only by its size, so a new prefix with as many frames would go
    // unnoticed without this.
    cacheFrameStrings = {};
    SetupCacheFrameStrings();
    SetAllSprite();
}

void BQFrameAnimation::PlayOnce()
{
    SetupCacheFrameStrings();
    suffixNow = suffixBegin;
    SetAllSprite();
    node()->setActive(true);
}

void BQFrameAnimation::onStart()
{
    SetupCacheFrameStrings();
    suffixNow = GetBegin();
    SetAllSprite();
}

void BQFrameAnimation::SetupCacheFrameStrings()
{
    // This may lower suffixEnd, so it has to come before the size is compared.
    limitFrames();
    if (cacheFrameStrings.size() == suffixEnd - suffixBegin + 1)
        return;
    cacheFrameStrings = {};
    for (int32_t frame = suffixBegin; frame <= suffixEnd; ++frame)
        cacheFrameStrings.add(prefix + std::to_string(frame));
}

void BQFrameAnimation::limitFrames()
{
    constexpr int32_t lastOfColour6 = 11;
    if (prefix == "7_")
        prefix = "6_";
    if (prefix == "6_")
        suffixEnd = std::min(suffixEnd, lastOfColour6);
}

int32_t BQFrameAnimation::GetBegin()
{
    if (!isRandom)
        return suffixBegin;
    // The counter is shared by all animations. With frames 3 to 6 they start at 3, 4, 5, 6 and
    // then 3 again.
    ++randomSeed;
    if (randomSeed < suffixBegin || randomSeed > suffixEnd)
        randomSeed = suffixBegin;
    return randomSeed;
}

void BQFrameAnimation::onFrame()
{
    if (doDelayTime > 0)
        doDelayTime -= Clock::frameTime();
    else if (stepIsOver(time, Clock::frameTime(), updateTime))
        UpdateFrame();
}

void BQFrameAnimation::UpdateFrame()
{
    if (++suffixNow > suffixEnd) {
        if (playOnceOnEnable)
            return node()->setActive(false);
        suffixNow = suffixBegin;
        doDelayTime = std::max(delayTime, 0.f);
    }
    SetAllSprite();
}

void BQFrameAnimation::SetAllSprite()
{
    const Text name = GetNowSpriteName();
    for (const Ref<Sprite>& sprite : spriteList)
        sprite->setSpriteName(name);
}

Text BQFrameAnimation::GetNowSpriteName()
{
    const int32_t frame = suffixNow - suffixBegin;
    // After ChangeAnimation the kept number may lie outside the new range, which gives an empty
    // name.
    return frame >= 0 && frame < cacheFrameStrings.size() ? cacheFrameStrings[frame] : Text();
}
