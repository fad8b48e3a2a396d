/*
 * Runs a banner through a fixed chain of timed steps: fill the label, fit the ground to it, slide
 * in, wait, slide out, destroy the node. Each step schedules the next by its name in a string, so
 * a renamed method needs its string changed too.
 */
#include "ui/connection/network_banner.h"

#include "core/global.h"
#include "engine/animation/tween.h"
#include "engine/widgets/panel.h"
#include "net/socket/network_helper.h"
#include "ui/color_format_helper.h"

void checkNetSta::onStart()
{
    if (NetworkHelper::isLocalAreaNetwork()) {
        destroy(node());
        return;
    }
    const bool isReachable = NetworkHelper::isNetworkReachable();
    NetStateLabel->setFontSize(22);
    NetStateLabel->setSpacingX(1);
    NetStateLabel->setSpacingY(6);
    NetStateLabel->setColor(
        ColorFormatHelper::GetPanelColor(isReachable ? PanelColor::white_21 : PanelColor::red_6));
    NetStateLabel->setText(Global::GetTip(isReachable ? "c_N_S_11487" : "c_N_S_11486"));
    // The ground is measured from the printed text, so this waits until the label has its text and
    // style.
    callLater("SetBGSize", 0.1f);
}

void checkNetSta::SetBGSize()
{
    if (!NetStateLabel->font())
        NetStateLabel->setFont(Global::FontDic.get("A750-14"));
    const Vec2 size = NetStateLabel->printedSize();
    // A text 200.7 wide gets a ground 210 wide, as the fraction is cut off.
    NetStateBG->setSize(int(size.x + 10), int(size.y + 10));
    ShowTipAnim();
}

static float screenTop()
{
    return Global::mRTAnchor->node()->localPosition().y;
}

void checkNetSta::ShowTipAnim()
{
    node()->setLocalPosition({0, screenTop(), 0});
    slideTo(screenTop() - float(NetStateBG->height()));
    // The slide is part of the wait: 0.3 + 10 gives 10.3 seconds before the way back starts.
    callLater("HideTipAnim", animtime + showtime);
}

void checkNetSta::HideTipAnim()
{
    slideTo(screenTop());
    callLater("StopAnim", animtime);
}

void checkNetSta::StopAnim()
{
    destroy(node());
}

void checkNetSta::slideTo(float y)
{
    const Vec3 from = node()->localPosition();
    Tweens::moveLocal(node(), {from.x, y, from.z}, animtime)->ease(Ease::Linear);
}
