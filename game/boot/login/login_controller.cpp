/*
 * Connects the login's handlers to the event bus and runs the progress bar that lies over the
 * login picture. onCreate finds the network node and builds the bar, onEnable subscribes the
 * handlers, and onDisable undoes that and forgets queued attempts. The bar is a child of mBg, so
 * showing or hiding it also moves the whole picture between the loading and background layers.
 */
#include "boot/login/login_controller.h"

#include "boot/loading/progress_ui_panel.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/scene/transform_helpers.h"
#include "engine/assets/resource.h"
#include "protocol/inter_protocol.h"
#include "ui/panels/ui_manager.h"

using InterMsg::InterProtocol;

void LoginController::onCreate()
{
    // openConnection and probeServer add their components to this node, so it must be found before
    // the first attempt.
    mRecieve = findNode("BQ_Recieve");
    progressUIPanel =
        instantiate(builtin<Node>("progressuipanel"), mBg)->component<ProgressUIPanel>();
    UIManager::ChangeSpecificLayer(mBg, UILayerType::Background);
}

void LoginController::onEnable()
{
    listen(LocalMsgType::CONNECTSERVER, &LoginController::connectServer);
    // Without this handler attemptsQueued would never fall again, and takeReply would refuse the
    // replies of every attempt.
    listen(attemptBegins, &LoginController::onAttemptBegins);
    listen(InterProtocol::cResConnetSta, &LoginController::Process_CONNECT);
    listen(InterProtocol::cResAuthenticate, &LoginController::checkLogin);
    listen(InterProtocol::cResListCharacter, &LoginController::Process_LIST_CHARACTER);
    listen(LocalMsgType::USERENTERGAME, &LoginController::userEntergame);
    listen(LocalMsgType::ENTERGAME, &LoginController::processEnterOK);
    listen(InterProtocol::cResEnterGame, &LoginController::Process_ENTER_GAME);
    listen(InterProtocol::cNotifyMapEnter, &LoginController::onMapEnter);
    listen(LocalMsgType::PLAY_GAME_MOVIE, &LoginController::PLAY_GAME_MOVIE);
    listen(LocalMsgType::PLAY_MOVIE_OVER, &LoginController::PLAY_MOVIE_OVER);
    listen(LocalMsgType::UPDATE_PROGRESS, &LoginController::UpdateProgress);
    listen(LocalMsgType::UPDATE_PROGRESS_TEXT, &LoginController::UpdateProgressText);
    listen(LocalMsgType::HIDE_PROGRESS, &LoginController::HIDE_PROGRESS);
    listen(LocalMsgType::SHOWBG, &LoginController::ShowStaticBG);
    listen(LocalMsgType::HIDEBG, &LoginController::HideStaticBG);
    listen(LocalMsgType::CHANGE_UI_SIZE, &LoginController::fitPicture);
    listen(LocalMsgType::UPDATE_CHECK_COMPLETE, &LoginController::OnUpdateCheckComplete);
    listen(LocalMsgType::OPENMAINBULLENTIN, &LoginController::Open_BullentinPanel);
    // Sent last, when the handlers above are already in place.
    MsgDispatch::SendMsg(LocalMsgType::CLEARSOCKET);
}

void LoginController::onStart()
{
    ShowStaticBG(0);
    SceneNodeExpand::BQHide(LoginButtonA);
    SceneNodeExpand::BQHide(LoginButtonB);
}

void LoginController::onDisable()
{
    unlistenAll();
    // With the handlers gone, queued attemptBegins events no longer count down. A leftover count
    // would block replies after the controller is enabled again.
    attemptsQueued = 0;
}

void LoginController::UpdateProgress(int32_t value)
{
    // Any value brings the bar up, even -1, so a caller that wants it gone must hide it
    // afterwards.
    ShowProgressUI();
    progressUIPanel->UpdateProgress(value);
}

void LoginController::UpdateProgressText(const Value& text)
{
    progressUIPanel->UpdateProgressText(text);
}

void LoginController::ShowProgressUI()
{
    progressUIPanel->ShowProgressUI();
    UIManager::ChangeSpecificLayer(mBg, UILayerType::Loading);
}

void LoginController::HideProgressUI()
{
    progressUIPanel->HideProgressUI();
    UIManager::ChangeSpecificLayer(mBg, UILayerType::Background);
}

void LoginController::HIDE_PROGRESS()
{
    // The order matters: UpdateProgress shows the bar, and HideProgressUI then hides it and puts
    // the picture back into the background.
    UpdateProgress(-1);
    HideProgressUI();
}

void LoginController::ResetStartCollider() {}
