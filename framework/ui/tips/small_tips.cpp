/*
 * Three small hints: a text with a fitted background, words that sway on a tween, and a hint that
 * moves itself up and down on each frame until it is closed.
 */
#include "ui/tips/small_tips.h"

#include "core/global.h"
#include "engine/base/clock.h"
#include "engine/widgets/panel.h"
#include "engine/widgets/tweener.h"
#include "ui/color_format_helper.h"

void NotEnoughTipsData::SetTips(const Text& tips, const Text& tipsColor)
{
    constexpr int32_t margin = 12;
    const Text color = tipsColor.empty() ? ColorFormatHelper::GetDefaultColorHex() : tipsColor;
    tips_lbl->setText(color + tips + "[-]");
    // The height is read after the text was set, as it depends on it. A label 20 high gives a
    // background of 44.
    back->setHeight(tips_lbl->height() + 2 * margin);
}

void WordsTipsPanelData::Init(const Text& text, Vec3 target, float duration, int32_t depth)
{
    tips_lbl->setText(text);
    startRoutine(fitBackground());

    // Returning to zero first keeps a second call from starting where the last sway had got to.
    tween_tf->setLocalPosition({});
    const auto sway = PositionTween::begin(tween_tf, duration, target);
    sway->style = Tweener::Style::PingPong;
    sway->toBeginning();
    node()->component<Panel>()->setDepth(depth);
}

Routine WordsTipsPanelData::fitBackground()
{
    co_await nextFrame();
    bg_spr->setSize(tips_lbl->width() + 45, tips_lbl->height() + 30);
}

void FlyShowTipAnim::onEnable()
{
    dir = 1;
    node()->setLocalPosition({0, 75});
}

void FlyShowTipAnim::onStart()
{
    close->events().click = {this, &FlyShowTipAnim::OnCloseClick};
}

void FlyShowTipAnim::onFrame()
{
    // This makes 15 units a second, so one way of 10 units takes about two thirds of a second. The
    // direction turns after a limit is passed, so the hint may overshoot by one frame's step.
    const float way = Clock::frameTime() * float(dir) * distance * 1.5f;
    offset += way;
    if (offset > distance)
        dir = -1;
    else if (offset < 0)
        dir = 1;
    node()->setLocalPosition(node()->localPosition() + Vec3{0, way});
}

void FlyShowTipAnim::OnCloseClick()
{
    node()->setActive(false);
}
