/*
 * Brings the client from its start to the request for the init information. Each step begins in
 * the callback of the one before: the expansion file if one is used, the init of GameHttpManager,
 * the init of GameSdkManager, and the loading panel.
 */
#include "boot/sdk/game_sdk_manager.h"
#include "boot/update/game_http_manager.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/text/format_text.h"
#include "core/game_config.h"
#include "core/diagnostics/log.h"
#include "ui/panels/ui_manager.h"
#include "main_screen/controller/ui_msg_receive.h"

void UIMsgReceive::OpenCheckUpdateUI()
{
    MsgDispatch::SendMsg(LocalMsgType::STOP_MAP_MUSIC);
    loadCheckUpdatePanel();
}

// An expansion file has to be unpacked first; the channel's SDK tells when it is.
void UIMsgReceive::loadCheckUpdatePanel()
{
    GameConfigManager::isUseObb = GameSdkManager::GetIsUseObb();
    engine::Log::plain("UIMsgReceive(loadCheckUpdatePanel)isUseObb------------------->>>>" +
                       textOf(GameConfigManager::isUseObb));
    if (GameConfigManager::isUseObb)
        listen(LocalMsgType::OBB_CHECK_COMPLETE, &UIMsgReceive::ObbCheckFinishCallback);
    else
        GameHttpManager::_instance()->Init({this, &UIMsgReceive::GameHttpManagerInitCallback});
}

void UIMsgReceive::ObbCheckFinishCallback(const Value& param)
{
    engine::Log::plain("UIMsgReceive(ObbCheckFinishCallback)------------------->>>>" +
                       textOf(param));
    // Removed before Init is called, so that a repeated message can't start the whole chain a
    // second time.
    unlisten(LocalMsgType::OBB_CHECK_COMPLETE, &UIMsgReceive::ObbCheckFinishCallback);
    GameHttpManager::_instance()->Init({this, &UIMsgReceive::GameHttpManagerInitCallback});
}

void UIMsgReceive::GameHttpManagerInitCallback()
{
    GameSdkManager::_instance()->Init();
    LoggerHelper::Debug("打开检测更新加载界面！");
    UIManager::Open("loadingpanel", 0, 0, {}, {this, &UIMsgReceive::loadCheckUpdatePanelDown});
}

void UIMsgReceive::loadCheckUpdatePanelDown()
{
    LoggerHelper::Debug("完成打开检测更新加载界面!");
    // Asked only now, when the panel is open and can show what the update has to tell.
    GameHttpManager::_instance()->Get_Http_InitInfo();
}
