/*
 * Drives a bar from an endless tween that runs from 0 to 1 in three seconds of real time. Each
 * value of the tween sets the bar's fill and moves the glow to its head. The panels built on this
 * class decide when the tween starts.
 */
#include "boot/loading/looping_bar.h"

#include "boot/loading/running_dots.h"
#include "core/scene/transform_helpers.h"
#include "engine/animation/tween.h"
#include "engine/widgets/widget.h"

void LoopingBar::onCreate()
{
    tranProgressW = float(progressSprite->width());
}

void LoopingBar::onDestroy()
{
    // The tween calls back into this object, so it must end with it.
    if (valueTo)
        valueTo->kill();
}

void LoopingBar::HideProgressUI()
{
    _instance->setActive(false);
    if (valueTo)
        valueTo->pause();
}

bool LoopingBar::ActiveSelf() const
{
    return _instance && _instance->active();
}

void LoopingBar::startBar()
{
    constexpr float secondsToFill = 3;
    OnUpdateValue(0);
    valueTo = Tweens::number([] { return 0.f; }, [this](float value) { OnUpdateValue(value); }, 1,
                             secondsToFill, Ref(this));
    valueTo->loops(-1)->realTime();
}

void LoopingBar::restartBar()
{
    if (valueTo)
        valueTo->restart();
}

void LoopingBar::OnUpdateValue(float value)
{
    progressSprite->setFillAmount(value);
    // The glow is optional. At a value of 0.25 and a width of 800 it stands at 200.
    if (progressEffect)
        TransformUtil::SetX(progressEffect, value * tranProgressW);
}

void LoopingBar::showLine(const std::optional<Text>& text)
{
    if (!ProgressTextAutoPoint)
        return;
    ProgressTextAutoPoint->node()->setActive(text.has_value());
    ProgressTextAutoPoint->SetText(text.value_or(""));
}
