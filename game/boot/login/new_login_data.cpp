/*
 * Connects the login panel to its logic: creation makes the logic object and announces the panel,
 * after which life cycle calls and button taps go to the callbacks that the logic has set.
 */
#include "boot/login/new_login_data.h"

#include "boot/sdk/game_sdk_manager.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/scene/transform_helpers.h"
#include "main_screen/controller/ui_msg_receive.h"

void NewLoginData::onCreate()
{
    typeObj = HotInterface::InitObject("LogicLibrary.NewLoginLogic");
    MsgDispatch::SendMsg("NewLogin_Awake", Ref(this), true);
    for (const Ref<Node>& button : hideButtons)
        SceneNodeExpand::BQHide(button);
}

void NewLoginData::onStart()
{
    LogicStart({});
    // The exchange clears the request as it is read, so one request opens the bulletin once.
    if (std::exchange(Global::uiMsgReceive->needPushBullentinPanel, false))
        ShowBullentinPanel();
}

void NewLoginData::onDestroy()
{
    LogicOnDestroy({});
}

void NewLoginData::Change_Server()
{
    LogicChange_Server({});
}

void NewLoginData::Enter_Game()
{
    // Automatic starts call the logic's Enter_Game directly and so skip this SDK call.
    GameSdkManager::_instance()->ToWaitAndTryLogin();
    LogicEnter_Game({});
}

void NewLoginData::ShowBullentinPanel()
{
    MsgDispatch::SendMsg(LocalMsgType::OPENMAINBULLENTIN);
}

void NewLoginData::Play_Movie()
{
    MsgDispatch::SendMsg(LocalMsgType::PLAY_GAME_MOVIE, "movie1");
}

void NewLoginData::IPInput()
{
    LogicIPInput({});
}

void NewLoginData::ServerInput()
{
    LogicServerInput({});
}

void NewLoginData::ChangeAccount()
{
    LogicChangeAccount({});
}

void NewLoginData::Help()
{
    LogicHelp({});
}
