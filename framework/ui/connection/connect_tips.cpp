/*
 * Sends notices about the connection and drives the two views for a lost one. showUnusualTip()
 * wraps a type and a text in a message; ConnectFailTips shows such a text and removes its node
 * after 1.4 seconds.
 */
#include "ui/connection/connect_tips.h"

#include "assets/cache/assets_manager.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "engine/widgets/panel.h"
#include "ui/assets/ui_texture_manager.h"

void showUnusualTip(int32_t type, const Text& text)
{
    const auto tip = make<UnusualTipParam>();
    tip->Type = type;
    tip->Tips = text;
    MsgDispatch::SendMsg(LocalMsgType::UNUSUALTIPS, tip);
}

void ConnectFailTips::SetData(const Ref<UnusualTipParam>& param)
{
    // Without data no timer starts either, so the node stays.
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
    UITextureManager::Instance().show(mLoadBg, AssetsManager::data_loginbjPath + "login_bj");
    const Vec3 corner = Global::mRTAnchor->node()->localPosition();
    // The anchor's position is half the screen in each direction: a corner at (640, 360) gives a
    // scale of 1280 by 720.
    BlackBG->setLocalScale({2 * corner.x, 2 * corner.y, 1});
}
