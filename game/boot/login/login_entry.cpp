/*
 * Takes an authenticated player from the character list into the game. ListCharacter either asks
 * for the list or, after a hand-over, enters at once with the remembered character.
 * Process_LIST_CHARACTER then chooses between a reconnect, the first character and the creation of
 * a new one. userEntergame starts the preload, or leaves for the character's home server; later
 * ENTERGAME leads to processEnterOK, which sends the request that Process_ENTER_GAME evaluates.
 * mCharacterName and mCharacterUid carry the choice across these steps and across reconnects.
 */
#include "assets/config.h"
#include "boot/login/login_controller.h"
#include "boot/preload/net_loader_master.h"
#include "boot/reports/game_http_reported_manager.h"
#include "boot/sdk/game_sdk_manager.h"
#include "core/diagnostics/log.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "engine/base/clock.h"
#include "engine/platform/device.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "net/features.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "ui/dialog/system_dialog.h"
#include "ui/panels/ui_manager.h"
#include "world/map/display_map.h"

#include <fmt/format.h>

namespace {

// NotSent is no answer of the server: processEnterOK passes it on when EnterGame throws, and
// refusalKey gives it the default text.
enum EnterResult : int32_t { Entered = 100, EnteredAskAgain = 106, NotSent = 999 };

const char* refusalKey(int32_t result)
{
    switch (result) {
    case 101:
    case 102: return "L_C_11496";
    case 103: return "L_C_11497";
    case 104: return "L_C_11498";
    case 105: return "L_C_11499";
    default: return "L_C_11500";
    }
}

// Leaves "serverID" out, which userEntergame reads as a character that lives on this server.
ValueMap entryOf(const Text& name, int64_t roleId)
{
    return {{"enterCharName", name}, {"enterCharUid", roleId}};
}

// Clears the chat, which still holds what another character has read.
void forgetChat()
{
    for (const auto* lines :
         {&Global::ZongHeChatList, &Global::ShiJieChatList, &Global::GongHuiChatList,
          &Global::DuiWuChatList, &Global::FuJinChatList, &Global::ZhuBoChatList,
          &Global::XiTongChatList})
        lines->clear();
    Global::FriendChatDic.clear();
    if (const Ref<Object> chatBox = Global::uiMsgReceive->_ChatMessage)
        callFeature(chatBox, "ClearChatText");
}

}

void LoginController::ListCharacter()
{
    Global::uiMsgReceive->showLoadingIcon(true);
    // A name is left here when userEntergame has sent the player to another server. It is taken
    // out at once, so the next login asks for the list again. The entry carries no server id, so
    // it can't start a second hand-over.
    if (!crossPlayName.empty()) {
        LoggerHelper::Debug("ListCharacter----->>>" + crossPlayName);
        return enterAs(entryOf(std::exchange(crossPlayName, {}), mCharacterUid));
    }
    LoggerHelper::Debug("ListCharacter----->>>null");
    Global::mInterClient->ListCharacter(StringExpand::BQToInt(DisplayMap::mGameArea));
    awaitReply();
}

// The count is ignored; the list itself is read from the client. Three ways lead on: a reconnect
// enters with the remembered character, an account with characters enters with the first, and an
// empty one goes on to character creation or to the notice about the limit.
void LoginController::Process_LIST_CHARACTER(int32_t)
{
    if (!takeReply())
        return;
    Global::uiMsgReceive->showLoadingIcon(false);
    const Ref<InterClient> client = Global::mInterClient;
    if (DisplayMap::mIsAutoLogin) {
        LoggerHelper::Debug("DisplayMap.mIsAutoLogin---------------------------->>>>");
        // The network client runs the routine, so that the routine ends with the connection.
        client->startRoutine(DelayAutoEnterGame(entryOf(mCharacterName, mCharacterUid)));
        return;
    }
    LoggerHelper::Debug("DisplayMap.mIsAutoLogin--------------------noooooooo-------->>>>");
    // Happens only without automatic login. LimitedCreateCharacterBack has to open the panel again
    // if no character may be made.
    UIManager::Close("login");
    if (!client->mCharList.empty())
        return enterFirstCharacter();
    forgetChat();
    if (CheckCanCreateCharacter())
        PlayMovie();
    else
        LimitCreateCharacter();
}

void LoginController::enterFirstCharacter()
{
    // Name and role id come from two lists in the same order, so both fronts belong to one
    // character.
    const Ref<InterMsg::InterChar> character = Global::mInterClient->mCharList.front();
    const ValueMap entry = entryOf(character->mName, ullRoleIDList.front());
    // A server id of 0 or less names no home, so the character enters here. With 12, the entry
    // gets "serverID" 12, and userEntergame compares it with its own server.
    if (character->mServerID < 1) {
        forgetChat();
        return enterAs(entry);
    }
    LoggerHelper::Debug(fmt::format("角色当前所在的服务器id------------------------------->>>{}",
                                    character->mServerID));
    entry.set("serverID", character->mServerID);
    // The chat is cleared only if another role was here last. A player who changes servers with
    // the same role keeps what he has read.
    if (const Text id = std::to_string(ullRoleIDList.front());
        id != Settings::getText("last_roleid")) {
        forgetChat();
        Settings::set("last_roleid", id);
    }
    enterAs(entry);
}

// Takes the entry by value, because the routine outlives the temporary map it is called with.
Routine LoginController::DelayAutoEnterGame(ValueMap entry)
{
    co_await seconds(2);
    enterAs(entry);
}

void LoginController::enterAs(const ValueMap& entry)
{
    // The bar is raised after the entry has begun. If that was a hand-over, BackToLogin has left
    // the bar alone, so it covers the change of servers.
    userEntergame(entry);
    UpdateProgress(1);
}

void LoginController::userEntergame(const ValueMap& entry)
{
    mCharacterName = entry.at("enterCharName").to<Text>();
    if (const Value* uid = entry.find("enterCharUid"))
        mCharacterUid = uid->to<int64_t>();
    else
        showNoticeDialog(Global::GetTip("L_C_11495"), {this, &LoginController::Back2Login});

    // Without "serverID" the default equals this server, and the preload starts directly.
    const auto home = entry.get("serverID", config::serverThisID).to<int32_t>();
    if (home != config::serverThisID) {
        LoggerHelper::Debug("跨服重新链接------------------>>>>");
        // Both values must be set before BackToLogin, which reads the id to decide whether the bar
        // stays. After the next authentication, ListCharacter picks up the name. The false keeps
        // the account signed in.
        crossPlayiMasterCrossServerID = home;
        crossPlayName = mCharacterName;
        return Global::uiMsgReceive->BackToLogin(false);
    }
    DisplayMap::netloaderM = make<InterSource::NetLoaderMaster>();
    DisplayMap::netloaderM->TheInit();
}

void LoginController::processEnterOK()
{
    if (!Global::mInterClient)  // the connection has ended during the preload, with a notice
        return;
    LoggerHelper::Debug(fmt::format(
        "processEnterOK------------------->mCharacterName:{}    mCharacterUid:{}    time:{:.2f}",
        mCharacterName, mCharacterUid, Clock::realTime()));
    // Armed before the request, so that the call of Process_ENTER_GAME in the catch block finds
    // the timer and stops it. Armed afterwards, it would run on after a failure and report a
    // timeout.
    awaitReply();
    try {
        Global::mInterClient->EnterGame(mCharacterName, mCharacterUid);
    } catch (const std::exception& problem) {
        LoggerHelper::Error(problem.what() + ("\n" + mCharacterName));
        Process_ENTER_GAME(NotSent);
    }
}

void LoginController::Process_ENTER_GAME(int32_t result)
{
    if (!takeReply())
        return;
    Global::uiMsgReceive->showLoadingIcon(false);
    LoggerHelper::Debug(fmt::format("Process_ENTER_GAME {}", result));
    // 100 and 106 both mean that the player is in; 106 also makes onEntered send the request once
    // more.
    if (result == Entered || result == EnteredAskAgain)
        onEntered(result);
    else
        ShowEnterGameFailTips(result, Global::GetTip(refusalKey(result)));
}

// Tells the SDK, the server, the interface and the reports that the character is in. The delayed
// calls started here end with the connection, because endConnection cancels them.
void LoginController::onEntered(int32_t result)
{
    const auto sdk = GameSdkManager::_instance();
    const Ref<InterClient> client = Global::mInterClient;
    sdk->ReportLoginRole();
    client->LuaMsg("plugin", 104, {});
    client->UpdateChinaLimit({}, {}, GameSdkManager::isChild());
    client->IconTalk("FunctionLevel", {}, "100");
    UIManager::Close("login");
    callLater("CheckOffLine", 4);
    // The second request goes through processEnterOK, so its answer is handled by
    // Process_ENTER_GAME like the first.
    if (result == EnteredAskAgain)
        startRoutine(InvokeEnter());
    if (Global::GetMapID().empty())
        awaitReply();  // waits for the first map; until it comes, no ping notices a dead connection
    MsgDispatch::SendMsg(LocalMsgType::UIENTERGAME, result);

    const auto reports = GameHttpReportedManager::_instance();
    reports->ReportedJoinSceneLog();
    reports->ReportedRoleLoginLog();
    reports->ReportedRoleDataUpdateLog();
    sdk->ReportRebateEvent(GameSdkManager::GetRoleID());
}

void LoginController::onMapEnter()
{
    // Called for its effect on the timer: the first map has come, so the wait begun in onEntered
    // ends.
    takeReply();
}

Routine LoginController::InvokeEnter()
{
    // Lets onEntered finish before the request is repeated.
    co_await endOfFrame();
    processEnterOK();
}

// Asks what the character has earned while the player was away.
void LoginController::CheckOffLine()
{
    // In the four seconds before this call, ResetGameData may have dropped the client.
    if (Global::mInterClient)
        Global::mInterClient->IconTalk("lxgj", {}, "101");
}

void LoginController::ShowEnterGameFailTips(int32_t state, const Text& strText)
{
    LoggerHelper::Debug(fmt::format("ENTER_GAME_ERROR : {}", state));
    // Puts the panel back and hides the bar before the notice is shown; the connection itself
    // isn't closed here.
    backToLoginPanel();
    showNoticeDialog(strText);
}

void LoginController::Back2Login()
{
    // A callback without parameters for the dialog in userEntergame. The true also switches the
    // account.
    Global::uiMsgReceive->BackToLogin(true);
}
