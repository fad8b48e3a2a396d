/*
 * Shows a connection failure tip that removes itself after a short wait, and fits the backdrop of
 * the reconnecting notice to the screen.
 */
#include "ui/connection/connect_tips.h"

#include "core/global.h"
#include "engine/panel.h"
#include "engine/resource.h"

void ConnectFailTips::SetData(const Ref<UnusualTipParam>& param)
{
    if (!param)
        return;
    mTipLabel->setText(param->Tips);
    startRoutine(DestroySelf());
}

Routine ConnectFailTips::DestroySelf()
{
    co_await seconds(1.4);
    DestroyThis();
}

void ConnectFailTips::DestroyThis()
{
    destroy(node());
}

void ConnectAgainTips::onStart()
{
    mLoadBg->setMainTexture(builtin<Texture>("data/CommonTex/login_bj"));
    // Needs UIMsgReceive::onCreate to have set the anchor. A corner at (640, 360) gives a scale of
    // 1280 by 720.
    const Vec3 corner = Global::mRTAnchor->node()->localPosition();
    BlackBG->setLocalScale({2 * corner.x, 2 * corner.y, 1});
}
