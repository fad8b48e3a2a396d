/*
 * Shows a bar that fills while the client connects again, and reports a missing network when it is
 * full. The view holds the widgets and sends its start, frames and end as messages; the logic
 * class answers them and keeps the state. Awake must come first, because it binds the view that
 * the later messages are compared with. StartLoadProcess then sets the bar going, and Update moves
 * it until giveUp.
 */
#include "boot/loading/loading_panel_data.h"

#include "boot/loading/map_loading.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/scene/transform_helpers.h"
#include "engine/scene/camera.h"
#include "engine/widgets/label.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "ui/widgets/step_timer.h"

void LoadingPanelData::onCreate()
{
    pairWith("LoadingPanelLogic", "loadingPanel_Awake");
}

void LoadingPanelData::StartLoadProcess(int32_t Type, bool hide)
{
    MsgDispatch::SendMsg("loadingPanel_StartLoadProcess",
                         ValueMap{{"this", Ref(this)}, {"Type", Type}, {"hide", hide}}, true);
}

void LoadingPanelData::onFrame()
{
    tellLogic("loadingPanel_Update");
}

void LoadingPanelData::onDestroy()
{
    tellLogic("loadingPanel_OnDestroy");
}

namespace LogicLibrary {

// The bar gets full in 248 steps, 12.4 seconds.
constexpr int32_t fullWidth = 992;
constexpr float secondsAStep = 0.05f;
constexpr float glowPath = 1170;
constexpr float cameraSizeAtZoom1 = 150;

LoadingPanelLogic::LoadingPanelLogic()
{
    listen("loadingPanel_Awake", &LoadingPanelLogic::Awake);
    listen("loadingPanel_StartLoadProcess", &LoadingPanelLogic::StartLoadProcess);
    listen("loadingPanel_Update", &LoadingPanelLogic::Update);
    listen("loadingPanel_OnDestroy", &LoadingPanelLogic::OnDestroy);
}

void LoadingPanelLogic::Awake(const Ref<LoadingPanelData>& view)
{
    // The logic serves one view, the first that awakes. Messages from another view fail the
    // comparisons in the methods below.
    if (loadingPanel)
        return;
    loadingPanel = LoadingPanelData::Instance = view;
    // The old zoom has to be read before the next line sets it to 1. A camera size of 300 gives
    // 300 / 150 = 2, which giveUp restores.
    camsize = Camera::forLayer(view->node()->layer())->orthographicSize / cameraSizeAtZoom1;
    Global::SetUICameraSize(1);
}

void LoadingPanelLogic::StartLoadProcess(const ValueMap& request)
{
    if (request.at("this").to<Ref<LoadingPanelData>>() != loadingPanel)
        return;
    loadingPanel->node()->setActive(true);
    const Ref<Label> label = loadingPanel->LoadingType;
    label->node()->setActive(true);
    label->node()->setLocalPosition({0, -80, 0});
    label->setText(Global::GetTip("L_P_L_10822"));

    loadingPanel->ProcessBar->setWidth(2);
    AddWidth = 4;
    StartProcess = true;
    loadAnyPicture(loadingPanel->mLoadTexture);
    MsgDispatch::SendMsg(LocalMsgType::CONNECTSERVER);
}

void LoadingPanelLogic::Update(const Ref<LoadingPanelData>& view)
{
    // The timer is asked last, so no time is counted for another view or before the process has
    // started.
    if (view != loadingPanel || !StartProcess ||
        !stepIsOver(LoadTime, Clock::frameTime(), secondsAStep))
        return;
    // The width starts at 2 and grows by 4, so 247 steps bring it to 990. The next would be 994,
    // more than 992, and giveUp runs instead.
    if (loadingPanel->ProcessBar->width() + AddWidth <= fullWidth)
        step();
    else
        giveUp();
}

void LoadingPanelLogic::step()
{
    const int32_t width = loadingPanel->ProcessBar->width() + AddWidth;
    const float share = float(width) / fullWidth;
    loadingPanel->ProcessBar->setWidth(width);
    loadingPanel->objGuangProgress->setActive(true);
    // After 62 steps the width is 250 and the share about 0.252, which puts the glow at about 295
    // of 1170.
    TransformUtil::SetX(loadingPanel->objGuangProgress, share * glowPath);
    TransformUtil::SetScaleX(loadingPanel->tranProgress, share);
}

void LoadingPanelLogic::giveUp()
{
    loadingPanel->ProcessBar->setWidth(fullWidth);
    // Without this, Update would call giveUp again after each further interval.
    StartProcess = false;
    Global::uiMsgReceive->loadController = nullptr;
    Global::SetUICameraSize(camsize);
    MsgDispatch::SendMsg(LocalMsgType::HIDE_PROGRESS, {}, true);
    MsgDispatch::SendMsg(LocalMsgType::SHOWNONETWORKTIPS, 0, true);
}

void LoadingPanelLogic::OnDestroy(const Ref<LoadingPanelData>& view)
{
    if (view == loadingPanel)
        unlistenAll();
}

}
