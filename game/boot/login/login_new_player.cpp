/*
 * Handles accounts that have no character yet. If the server takes new characters, PlayMovie goes
 * straight to the end of the opening movie, and PLAY_MOVIE_OVER runs the bar and opens character
 * creation. If it doesn't, the player returns to the login panel with an offer to go to the
 * recommended server. The wait for a created character uses the same timer and the same takeReply
 * as the connection.
 */
#include "boot/loading/progress_ui_panel.h"
#include "boot/login/login_controller.h"
#include "boot/sdk/game_sdk_manager.h"
#include "boot/update/game_http_manager.h"
#include "core/diagnostics/log.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/format_text.h"
#include "core/text/parse.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "net/inter_client.h"
#include "ui/dialog/system_dialog.h"
#include "ui/panels/ui_manager.h"
#include "ui/windows/bq_window_mgr.h"
#include "world/map/display_map.h"

// What follows when the progress bar has ended.
enum Sequel : int32_t { TheWorld, RoleCreation, Nothing };

bool LoginController::CheckCanCreateCharacter()
{
    const Ref<ServerItem> server =
        GameHttpManager::_instance()->FindServer(GameSdkManager::GetPlatServerID());
    // An unknown server or a limit of 0 allows creation. With a limit of 1, an account with an
    // empty list is refused, and one that already has a character passes.
    return !server || server->role_limit <= 0 || !Global::mInterClient->mCharList.empty();
}

// New players don't see the opening movie, unless a script shows it here.
void LoginController::PlayMovie()
{
    PLAY_MOVIE_OVER("movie1");
}

void LoginController::PLAY_GAME_MOVIE(const Value& movie)
try {
    UIManager::Open("playmovieobj", movie);
} catch (const std::exception& problem) {
    LoggerHelper::Error(Text("PLAY_GAME_MOVIE Error: ") + problem.what());
}

void LoginController::PLAY_MOVIE_OVER(const Text& name)
try {
    // "movie1" gives 1 and goes on to character creation. "movie2000005" gives 2000005, which
    // divided by 1'000'000 is 2, so it counts as a story movie and nothing follows. Other numbers
    // are logged as errors.
    const int32_t number = StringExpand::BQToInt(replaceAll(name, "movie", ""));
    if (const bool isOfTheStory = number / 1'000'000 == 2; isOfTheStory)
        return;
    if (number != 1)
        return LoggerHelper::Error("PLAY_MOVIE_OVER " + name);
    Global::uiMsgReceive->PlayDengLuSound();
    // Creation starts only on a live connection whose list is empty, and not while
    // DisplayMap::mTarget is set.
    if (DisplayMap::mTarget || !Global::mInterClient || !Global::mInterClient->mCharList.empty())
        return;
    UpdateProgress(0);
    startRoutine(PlayProgress(RoleCreation));
} catch (const std::exception& problem) {
    LoggerHelper::Error(Text("PLAY_MOVIE_OVER Error: ") + problem.what());
}

Routine LoginController::PlayProgress(int32_t type)
{
    if (progressUIPanel->ActiveSelf())
        UpdateProgress(100);
    // For RoleCreation the bar isn't hidden here. For TheWorld it stays up for another second
    // while the interface and the picture take their new size.
    if (type == RoleCreation)
        MsgDispatch::SendMsg(LocalMsgType::SELECTCHARACTERPANEL, {}, true);
    else if (type == Nothing)
        HideProgressUI();
    else if (type == TheWorld) {
        Global::SetUICameraSize(DisplayMap::ChangeCameraParam);
        if (BqWindowMgr::Instance)
            BqWindowMgr::Instance->SetScaleSize(DisplayMap::ChangeCameraParam);
        MsgDispatch::SendMsg(LocalMsgType::CHANGE_UI_SIZE);
        co_await seconds(1);
        HideProgressUI();
    }
}

void LoginController::awaitCreation()
{
    Global::uiMsgReceive->showLoadingIcon(true);
    // Without an answer connectTimeout fires after 8 seconds, as it does for a lost login reply.
    Global::uiMsgReceive->loginController->awaitReply();
}

bool LoginController::takeCreation()
{
    // A refused answer leaves the loading icon alone, since it may belong to a newer attempt.
    if (!Global::uiMsgReceive->loginController->takeReply())
        return false;
    Global::uiMsgReceive->showLoadingIcon(false);
    return true;
}

void LoginController::LimitCreateCharacter()
{
    LimitedCreateCharacterBack();
    ShowCreateCharacterLimitedTips();
}

void LoginController::LimitedCreateCharacterBack()
{
    HideProgressUI();
    // Process_LIST_CHARACTER has closed this panel, so it has to be opened again.
    MsgDispatch::SendMsg(LocalMsgType::LOGINPANEL, 1);
    MsgDispatch::SendMsg(LocalMsgType::SHOWBG, true, true);
}

void LoginController::ShowCreateCharacterLimitedTips()
{
    const auto offer = make<TipParam>();
    offer->isSystemTip = true;
    offer->Text = Global::GetTip("TIP_LIMIT_CREATECHARACTER");
    // Only acceptance is given a callback here; the login panel is already back for a player who
    // declines.
    offer->RCallBack = {this, &LoginController::EnterRecommondServer};
    showDialog(offer);
}

void LoginController::EnterRecommondServer()
{
    // Without a recommended server nothing happens. Otherwise the flag is set before the message,
    // so that its receiver can already read it.
    if (const Ref<ServerItem> server = GameHttpManager::_instance()->FindRecommendServer()) {
        limitCreateCharAutoEnter = true;
        MsgDispatch::SendMsg(LocalMsgType::CHAGESERVER, server);
    }
}
