/*
 * Moves the bar's fill frame by frame in a coroutine, or sets it at once; `show` keeps fill and
 * thumb together on both ways.
 */
#include "ui/kit/running_bar.h"

#include "core/scene/transform_helpers.h"
#include "engine/base/clock.h"
#include "engine/widgets/label.h"

void RunningBar::jumpTo(float share)
{
    running_.stop();
    thumb_go->setActive(false);
    target_ = share;
    show(share);
}

void RunningBar::runTo(float share, bool isOverEnd)
{
    // A hidden bar, or one that would have to shrink, doesn't run.
    if (!node()->activeInTree() || (!isOverEnd && share <= share_))
        return jumpTo(share);
    target_ = share;
    running_.start(run(share, isOverEnd));
}

void RunningBar::onDisable()
{
    // A bar hidden on its way is at its goal when it is shown again.
    jumpTo(target_);
}

Routine RunningBar::run(float share, bool isOverEnd)
{
    constexpr float sharePerSecond = 1.5f;
    thumb_go->setActive(true);
    // From 0.8 over the end to 0.3 the way is 0.3 + 1 - 0.8 = 0.5.
    float way = share + (isOverEnd ? 1.f : 0.f) - share_;
    while (way > 0) {
        const float step = std::min(way, sharePerSecond * Clock::frameTime());
        way -= step;
        show(share_ + step > 1 ? share_ + step - 1 : share_ + step);
        co_await nextFrame();
    }
    show(share);
    thumb_go->setActive(false);
}

void RunningBar::show(float share)
{
    share_ = share;
    bar_spr->setFillAmount(share);
    const auto width = float(bar_spr->width());
    TransformUtil::SetX(thumb_go, bar_spr->node()->localPosition().x + width * (share - 0.5f));
}
